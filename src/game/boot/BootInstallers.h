// What the boot is made of. The three assets are among the "installers" of project.json; the component stands in the
// permanent scene.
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

/// Offers the `BootRequest`, and the `IBootInitializer` with its steps. The step for languages comes from
/// `LocalizationInstaller`.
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

/// Offers `ICommonSetting` and `IPermanentLoader`.
class PermanentLoaderInstaller final : public Host::InstallerAsset {
    HOST_TYPE(PermanentLoaderInstaller, Host::InstallerAsset, HOST_FIELD(m_commonSetting))

protected:
    void InstallBindings() override;

private:
    Host::Ref<CommonSetting> m_commonSetting;
};

namespace TitleSceneLoad::Infrastructure {

/// Offers `ITitleSceneLoader`.
class TitleSceneLoadInstaller final : public Host::InstallerAsset {
    HOST_TYPE(TitleSceneLoadInstaller, Host::InstallerAsset, HOST_FIELD(m_titleSceneName))

protected:
    void InstallBindings() override;

private:
    std::string m_titleSceneName;
};

}  // namespace TitleSceneLoad::Infrastructure

namespace DebugMenu {

/// Copies the installer's debug-menu template, and returns the watch in it. Nobody asks it for one: the debug tools
/// come with the option --debug.
class SolvaneDebugMenuFactory final : public Host::Factory<MemoryRoom::PocketWatch> {};

}  // namespace DebugMenu

namespace Permanent::Infrastructure {

/// Offers the two hubs and the choice controller to the permanent scene, and has the engine started.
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
