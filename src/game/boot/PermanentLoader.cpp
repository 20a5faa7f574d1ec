#include "game/boot/PermanentLoader.h"

#include "engine/core/hub/VelinManager.h"
#include "foundation/core/CommonSetting.h"
#include "host/base/TypeText.h"
#include "host/content/Scenes.h"
#include "host/frame/Waits.h"
#include "host/picture/Camera.h"
#include "platform/VRPlatformManager.h"

namespace Fennic {
namespace {

using Platform::VRPlatformManager;
using Velin::VelinManager;

/// A hub claims its instance while its scene loads, so one that is missing afterwards will never come.
template <class Hub>
Hub& Require() {
    if (!Hub::HasInstance()) {
        throw PermanentLoaderException("The permanent scene has made no " + Host::ShortTypeText(typeid(Hub)) + ".");
    }
    return *Hub::Instance();
}

/// Throws what has kept either hub from starting.
bool AreHubsReady() {
    if (const auto& failure = Require<VRPlatformManager>().ActivationFailure()) {
        std::rethrow_exception(failure);
    }
    if (const auto& failure = Require<VelinManager>().InitializationFailure()) {
        std::rethrow_exception(failure);
    }
    return VRPlatformManager::Instance()->IsInitialized() && VelinManager::IsExistAndInitialized();
}

Host::Task<> StartEngineAsync(Host::Ref<VelinManager> engine, Host::Ref<Host::Camera> eye) {
    eye->SetEnabled(false);
    try {
        co_await engine->InitializeVelinAsync();
    } catch (...) {  // the hub keeps the failure, and the loader reports it
        co_return;
    }
    eye->SetEnabled(true);
}

}  // namespace

Host::Task<> PermanentLoader::LoadAsync() {
    const SceneObject& scene = m_commonSetting->Permanent().PermanentScene();
    if (scene.IsEmpty()) {
        throw PermanentLoaderException(
            "Pernament couldn't be loaded because the scene name was not found from CommonSetting.");
    }
    if (Host::Scenes::Find(scene.Name()).IsValid()) {
        throw PermanentLoaderException("Permanent load was duplicated");
    }

    // As the active scene it receives what the engine makes while it starts, which must not go with the boot scene.
    Host::Scenes::SetActive(co_await Host::Scenes::LoadAsync(scene.Name()));
    while (!AreHubsReady()) {
        co_await Host::NextFrame();
    }
    co_await Host::Frames(DELAY_FRAME_AFTER_LOAD);
}

namespace Solvane::PermanentInitialization {

PermanentInitializer::PermanentInitializer(Host::Ref<VRPlatformManager> vrPlatformManager,
                                           Host::Ref<VelinManager> velinManager)
    : m_vrPlatformManager(std::move(vrPlatformManager)), m_velinManager(std::move(velinManager)) {}

void PermanentInitializer::Initialize() {
    StartEngineAsync(m_velinManager, m_vrPlatformManager->EyeCamera()).Forget();
}

}  // namespace Solvane::PermanentInitialization
}  // namespace Fennic
