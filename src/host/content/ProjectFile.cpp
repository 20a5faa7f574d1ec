/*
 * Reads project.json into a ProjectFile and applies it to the running host. Read just fills the
 * settings; Start hands them on in steps that build on each other: layer names come before the
 * pairs that use them, and catalogues before the installers that are looked up by key.
 */
#include "host/content/ProjectFile.h"

#include "host/base/FindFiles.h"
#include "host/base/Log.h"
#include "host/content/AssetStore.h"
#include "host/content/ContentReader.h"
#include "host/content/JsonFile.h"
#include "host/injection/Installer.h"
#include "host/objects/Layers.h"
#include "host/objects/Stage.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/physics/Queries.h"
#include "host/services/Application.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <filesystem>

namespace Host {
namespace {

void KeepApart(const std::vector<std::string>& names) {
    std::vector<int> layers;
    for (const std::string& name : names) {
        if (const int layer = Layers::Index(name); layer >= 0) {
            layers.push_back(layer);
        } else {
            Log::Error(fmt::format("The project keeps apart a layer \"{}\" that it does not list.", name));
        }
    }
    // Pairs each layer with those after it: layers 1, 2 and 3 give 1-2, 1-3 and 2-3. A name listed
    // twice gives a pair of the layer with itself, a single name gives none.
    for (auto one = layers.begin(); one != layers.end(); ++one) {
        std::for_each(one + 1, layers.end(), [&](int other) { Physics::SetMayTouch(*one, other, false); });
    }
}

}  // namespace

ProjectFile ProjectFile::Read() {
    ProjectFile project;
    const std::string file = Application::ContentFolder() + "/project.json";
    if (std::filesystem::exists(file)) {
        ContentReader(file, AssetStore::Running())
            .ReadFields(ReadJson(file), DescriptionOf<ProjectFile>(), &project, {});
    }
    return project;
}

void ProjectFile::Start() const {
    Layers::SetNames(layers);
    std::ranges::for_each(layersApart, KeepApart);

    AssetStore& assets = AssetStore::Running();
    for (const auto& catalogue : FindFiles(Application::ContentFolder(), "catalogue.json")) {
        assets.AddCatalogue(catalogue);
    }
    Localisation::Start(localisation);

    std::vector<Ref<Installer>> listed;
    for (const std::string& key : installers) {
        // Each installer is loaded inside the call, so that Install gets all of them at once and
        // in the listed order.
        listed.push_back(assets.LoadNow(assets.Require(key, typeid(InstallerAsset))).As<Installer>());
    }
    Container& services = *Stage::Running().survivors.services;
    services.Install(listed);
    services.Initialize();
}

}  // namespace Host
