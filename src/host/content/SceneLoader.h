// Loads and unloads scenes together with their services. Only the host's own sources use it; everybody else goes
// through `Scenes` and `Assets`.
#pragma once

#include "host/base/HostPart.h"
#include "host/content/ProjectFile.h"
#include "host/content/Scenes.h"
#include "host/objects/Ref.h"

#include <nlohmann/json_fwd.hpp>

#include <memory>
#include <string>

namespace Host {

class AssetStore;
class Container;
class Installer;
class Stage;
class TreeReader;
struct SceneRecord;

class SceneLoader : public HostPart<SceneLoader> {
public:
    SceneLoader(Stage& stage, AssetStore& assets, const ProjectFile& project)
        : m_stage(stage), m_assets(assets), m_project(project) {}

    const std::string& FirstScene() const { return m_project.firstScene; }

    /// Whether the project's build list has a scene of this name.
    bool IsListed(const std::string& name) const;
    std::string FileOf(const std::string& name) const;

    Task<Scene> LoadAsync(std::string name, std::string file, Scenes::Mode mode);
    Task<> UnloadAsync(Scene scene);
    Observable<Scene> UnloadingAsObservable() const { return m_onUnloading; }

private:
    using Installers = std::vector<Ref<Installer>>;

    Task<Installers> LoadInstallersAsync(std::vector<std::string> keys);
    Task<> BuildAsync(TreeReader& reader, const nlohmann::json& objects);
    Task<> PrepareAsync(const SceneRecord& record);

    void Unload(std::shared_ptr<SceneRecord> record);
    void SetUpServices(const std::shared_ptr<SceneRecord>& record, const std::string& servicesOf,
                       const Installers& installers);
    void BringToLife(const std::shared_ptr<SceneRecord>& record, const std::string& servicesOf,
                     const Installers& installers);

    Stage& m_stage;
    AssetStore& m_assets;
    const ProjectFile& m_project;
    Subject<Scene> m_onUnloading;
};

}  // namespace Host
