// The installers that bind the services of the boot. The three assets are listed under "installers" in project.json;
// the component belongs to the permanent scene.
#pragma once

#include "host/injection/Factory.h"
#include "host/injection/Installer.h"

namespace Fennic {
class CommonSetting;
}

namespace Fennic::Platform {
class VRPlatformManager;
}

namespace Fennic::Velin {
class VelinManager;
}

namespace Fennic::Solvane::MemoryRoom {
class PocketWatch;
}

namespace Fennic::Solvane {

namespace BootInitialization::Infrastructure {

/// Binds the `BootRequest`, and the `IBootInitializer` with its steps for save records and sound.
/// `LocalizationInstaller` binds the step for languages.
class BootInitializationInstaller final : public Host::InstallerAsset {
    HOST_TYPE(BootInitializationInstaller, Host::InstallerAsset, HOST_FIELD(m_errorHandlerPrefab),
              HOST_FIELD(m_initializerPrefab), HOST_FIELD(m_runtimePrefab), HOST_FIELD(m_soundManagerPrefab))

protected:
    void InstallBindings() override;

private:
    Host::Ref<Host::SceneObject> m_errorHandlerPrefab;  // with a `SoundErrorLog`
    Host::Ref<Host::SceneObject> m_initializerPrefab;   // with a `SoundOutput`
    Host::Ref<Host::SceneObject> m_runtimePrefab;       // with a `SoundRuntime`
    Host::Ref<Host::SceneObject> m_soundManagerPrefab;  // with a `SoundManagerSolvane` on its root
};

}  // namespace BootInitialization::Infrastructure

/// Binds `ICommonSetting` and `IPermanentLoader`.
class PermanentLoaderInstaller final : public Host::InstallerAsset {
    HOST_TYPE(PermanentLoaderInstaller, Host::InstallerAsset, HOST_FIELD(m_commonSetting))

protected:
    void InstallBindings() override;

private:
    Host::Ref<CommonSetting> m_commonSetting;
};

namespace TitleSceneLoad::Infrastructure {

/// Binds `ITitleSceneLoader`.
class TitleSceneLoadInstaller final : public Host::InstallerAsset {
    HOST_TYPE(TitleSceneLoadInstaller, Host::InstallerAsset, HOST_FIELD(m_titleSceneName))

protected:
    void InstallBindings() override;

private:
    std::string m_titleSceneName;
};

}  // namespace TitleSceneLoad::Infrastructure

namespace DebugMenu {

/// Instantiates the installer's debug-menu template, and returns the `PocketWatch` in it. The game itself never calls
/// it: its debug tools come with the option --debug.
class SolvaneDebugMenuFactory final : public Host::Factory<MemoryRoom::PocketWatch> {};

}  // namespace DebugMenu

namespace Permanent::Infrastructure {

/// Binds the platform's hub, the engine's hub and the factory of the choice controller for the permanent scene. Also
/// binds the entry point that starts the engine.
class PermanentSceneInstaller final : public Host::InstallerComponent {
    HOST_TYPE(PermanentSceneInstaller, Host::InstallerComponent, HOST_FIELD(m_vRPlatformManager),
              HOST_FIELD(m_velinManager), HOST_FIELD(m_velinDebugMenu))

protected:
    void InstallBindings() override;

private:
    Host::Ref<Platform::VRPlatformManager> m_vRPlatformManager;
    Host::Ref<Velin::VelinManager> m_velinManager;
    Host::Ref<Host::SceneObject> m_velinDebugMenu;  // for `SolvaneDebugMenuFactory`; may be empty
};

}  // namespace Permanent::Infrastructure
}  // namespace Fennic::Solvane
