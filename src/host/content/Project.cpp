/*
 * Fills a Project from project.json in the given folder by means of its type description. With an
 * empty folder name or without the file, it stays as it was constructed.
 */
#include "host/content/Project.h"

#include "host/content/AssetStore.h"
#include "host/content/ContentReader.h"
#include "host/content/JsonFile.h"
#include "host/objects/TypeRegistry.h"

#include <nlohmann/json.hpp>

#include <filesystem>

namespace Host {

Project Project::Read(const std::string& contentFolder) {
    Project project;
    const std::string file = contentFolder + "/project.json";
    if (!contentFolder.empty() && std::filesystem::exists(file)) {
        ContentReader(file, AssetStore::Running()).ReadFields(ReadJson(file), DescriptionOf<Project>(), &project, {});
    }
    return project;
}

}  // namespace Host
