// Brings scenes in and takes them out, with their services. `Scenes` and `Assets` are for everybody else.
#pragma once

#include "host/content/Project.h"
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
struct SceneRecord;

class SceneLoader {
public:
    SceneLoader(Stage& stage, AssetStore& assets, const std::string& contentFolder);
    SceneLoader(const SceneLoader&) = delete;
    SceneLoader& operator=(const SceneLoader&) = delete;
    ~SceneLoader();

    static SceneLoader& Running();

    /// Sets up what the project asks for, its services included. To be called once the whole host stands.
    void StartProject();

    const std::string& FirstScene() const { return m_project.firstScene; }

    /// Of the build list.
    std::string FileOf(const std::string& name) const;

    Task<Scene> LoadAsync(std::string name, std::string file, Scenes::Mode mode);
    Task<> UnloadAsync(Scene scene);

private:
    using Installers = std::vector<Ref<Installer>>;

    void KeepLayersApart() const;
    Task<Installers> LoadInstallersAsync(std::vector<std::string> keys);

    void Unload(std::shared_ptr<SceneRecord> record);
    void SetUpServices(const std::shared_ptr<SceneRecord>& record, const std::string& servicesOf,
                       const Installers& installers);
    void BringToLife(const std::shared_ptr<SceneRecord>& record, const std::string& servicesOf,
                     const Installers& installers);

    Stage& m_stage;
    AssetStore& m_assets;
    Project m_project;
};

}  // namespace Host
