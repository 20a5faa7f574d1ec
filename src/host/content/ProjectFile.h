// What content/project.json says about the whole story. Assets are not listed there: every "catalogue.json" below the
// content folder is found (see AssetStore.h), and so are string tables (Localisation.h).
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
    std::vector<std::string> scenes;  // those that `Scenes` can load; each is a file in the folder "scenes"
    std::vector<std::string> layers{"Default"};
    std::vector<std::vector<std::string>> layersApart;  // the layers of one list never touch each other
    std::vector<std::string> installers;                // of the project's container
    LocalisationSettings localisation;

    /// From the content folder; everything is empty when there is none.
    static ProjectFile Read();

    /// Sets up all of that, the project's services last. To be called once the whole host stands.
    void Start() const;
};

}  // namespace Host
