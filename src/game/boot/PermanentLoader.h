// Loads the permanent scene, which stays for the whole run and holds the platform's hub and the engine's.
// `PermanentLoader` loads the scene and waits for both hubs; `PermanentInitializer`, an entry point of that scene,
// starts the engine.
#pragma once

#include "foundation/core/IPermanentLoader.h"
#include "host/injection/EntryPoint.h"
#include "host/objects/Ref.h"

namespace Fennic::Platform {
class VRPlatformManager;
}

namespace Fennic::Velin {
class VelinManager;
}

namespace Fennic {

class ICommonSetting;

class PermanentLoader final : public IPermanentLoader {
public:
    explicit PermanentLoader(Host::Ref<ICommonSetting> commonSetting) : m_commonSetting(std::move(commonSetting)) {}

    /// Completes two frames after both hubs are ready. If a hub cannot start, throws that hub's failure.
    Host::Task<> LoadAsync() override;

private:
    static constexpr int DELAY_FRAME_AFTER_LOAD = 2;

    Host::Ref<ICommonSetting> m_commonSetting;
};

}  // namespace Fennic

namespace Fennic::Solvane::PermanentInitialization {

/// Starts the engine. The eye camera stays off until the engine has started.
class PermanentInitializer final : public Host::EntryPoint {
public:
    PermanentInitializer(Host::Ref<Platform::VRPlatformManager> vrPlatformManager,
                         Host::Ref<Velin::VelinManager> velinManager);

    void Initialize() override;

private:
    Host::Ref<Platform::VRPlatformManager> m_vrPlatformManager;
    Host::Ref<Velin::VelinManager> m_velinManager;
};

}  // namespace Fennic::Solvane::PermanentInitialization
