// The settings of the whole story, from content/project.json. Assets are not listed there: every "catalogue.json" below
// the content folder is found (see AssetStore.h), and so are string tables (Localisation.h).
#pragma once

#include "host/objects/types/Type.h"
#include "host/services/Localisation.h"

#include <string>
#include <vector>

namespace Host {

struct ProjectFile {
    HOST_TYPE(ProjectFile, void, HOST_FIELD(firstScene), HOST_FIELD(scenes), HOST_FIELD(layers),
              HOST_FIELD(layersApart), HOST_FIELD(installers), HOST_FIELD(localisation))

    std::string firstScene;
    std::vector<std::string> scenes;  // the build list of `Scenes`; each is a file in the folder "scenes"
    std::vector<std::string> layers{"Default"};
    /// Layers of the same list never collide with each other. To keep a layer's own objects apart, list it twice:
    /// ["Shot", "Shot"].
    std::vector<std::vector<std::string>> layersApart;
    std::vector<std::string> installers;  // the addresses of those for the project's container
    LocalisationSettings localisation;

    /// Reads the file from the content folder. Without a file, all settings have their defaults.
    static ProjectFile Read();

    /// Applies the settings and then sets up the project's services. Call it once all parts of the host exist.
    void Start() const;
};

}  // namespace Host
