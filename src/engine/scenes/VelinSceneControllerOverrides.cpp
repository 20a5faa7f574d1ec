// What scenes and sequences override for a while: the camera, the lasers' layers and the fog.
#include "engine/scenes/VelinSceneController.h"

#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/state/StorylineController.h"
#include "foundation/animation/TweenObservableExtension.h"
#include "platform/CameraStateController.h"
#include "platform/VRPlatformManager.h"
#include "platform/laser/LaserInputModule.h"

namespace Fennic::Velin {
namespace {

using Platform::LaserInputModule;
using Platform::VRPlatformManager;

// Both ends of a linear fade use it: EnterThinFogObservable starts here and ExitThinFogObservable
// returns here.
constexpr float ThinFogEndDistance = 1000;  // metres: so far away that linear fog is not seen

// Lets only the InGame layer through, so a change of another layer leaves the fog override as it
// is.
Host::Observable<SystemSceneLayerType> OfTheGameLayer(const Host::Observable<SystemSceneLayerType>& layers) {
    return VelinEventHelper::TakeWhileVelin(
        layers.Where([](SystemSceneLayerType layer) { return layer == SystemSceneLayerType::InGame; }));
}

/// The setting that says how thick the fog is in its current mode.
float& FogReach(Host::Atmosphere& air) {
    // The two settings run in opposite directions: a larger end distance makes the fog thinner, a
    // larger density makes it thicker. The choice follows the mode at the moment of the call, so
    // set the mode before asking for the reference.
    return air.fogMode == Host::FogMode::Linear ? air.fogEnd : air.fogDensity;
}

}  // namespace

void VelinSceneController::SubscribeOverrides() {
    // The value at subscription is skipped, so the renderer's fog stays as it is until the
    // override first changes.
    m_overrideFogEnable.ReactiveValue()
        .SkipCurrent()
        .Subscribe([this](bool isOn) { SetIsFogActiveInRenderer(isOn); })
        .AddTo(this);
    VelinManager::Storyline()
        ->OnResetTemporaryChangesRequestedAsObservable()
        .Subscribe([this] { ResetTemporaryChanges(); })
        .AddTo(this);
    // The system's and the sequence's overrides are separate entries. Fog that a sequence has
    // switched on therefore keeps its entry while the game layer is away, and still has it when
    // the system entry is removed here.
    OfTheGameLayer(VelinManager::Screen()->SystemSceneLayerInStartAsObservale())
        .Subscribe([this] { m_overrideFogEnable.RemoveOverride(OVERRIDE_PRIORITY_SYSTEM); })
        .AddTo(this);
    OfTheGameLayer(VelinManager::Screen()->SystemSceneLayerOutEndAsObservale())
        .Subscribe([this] { m_overrideFogEnable.SetOverrideValue(false, OVERRIDE_PRIORITY_SYSTEM); })
        .AddTo(this);
}

void VelinSceneController::ResetTemporaryChanges() {
    if (VRPlatformManager::CameraState()) {  // the end of the program also ends the running node
        ResetCameraClips();
        DisposeCameraLayerMode();
    }
    DisposeLaserLayerMode();
    // This ends a running fade and takes back only the sequence's override. It does not force the
    // fog off.
    SetFogEnable(false);
}

void VelinSceneController::ReleaseOverrides() {
    // The platform may be gone already when this runs. The fog part does not need it and is
    // released in either case.
    if (VRPlatformManager::HasInstance()) {
        DisposeCameraLayerMode();
        DisposeLaserLayerMode();
    }
    // Set before the property is cleared and disposed, so that SetFogEnable and the thin fog
    // methods, which ask for it first, no longer touch the property from here on.
    m_isClosed = true;
    m_overrideFogEnable.Clear();
    m_overrideFogEnable.Dispose();
}

// ---- Camera and lasers ----

void VelinSceneController::SetCameraNearClip(float distance) {
    VRPlatformManager::CameraState()->SetNearClip(distance);
}

void VelinSceneController::SetCameraFarClip(float distance) {
    VRPlatformManager::CameraState()->SetFarClip(distance);
}

void VelinSceneController::ResetCameraNearClip() {
    VRPlatformManager::CameraState()->ResetNearClipToDefault();
}

void VelinSceneController::ResetCameraFarClip() {
    VRPlatformManager::CameraState()->ResetFarClipToDefault();
}

void VelinSceneController::ResetCameraClips() {
    VRPlatformManager::CameraState()->ResetClipsToDefault();
}

void VelinSceneController::SetCameraClearColor(const Host::Color& color) {
    VRPlatformManager::CameraState()->SetClearColor(color);
}

// The reservation is made in the name of its source, and DisposeCameraLayerMode has to name the
// same source to take it back.
void VelinSceneController::ReserveCameraLayerMode(LayerMode mode, const Host::Identity& source) {
    VRPlatformManager::CameraState()->ReserveLayerMode(mode, source);
}

void VelinSceneController::DisposeCameraLayerMode(const Host::Identity& source) {
    VRPlatformManager::CameraState()->DisposeLayerMode(source);
}

void VelinSceneController::ReserveLaserLayerMode(LaserLayerMode mode, const Host::Identity& source) {
    // Without a laser module the request is dropped, not kept for a module that appears later.
    if (const auto& lasers = LaserInputModule::Instance()) {
        lasers->ReserveLayerMode(mode, source);
    }
}

void VelinSceneController::DisposeLaserLayerMode(const Host::Identity& source) {
    if (const auto& lasers = LaserInputModule::Instance()) {
        lasers->DisposeLayerMode(source);
    }
}

// ---- Fog ----

void VelinSceneController::SetFogEnable(bool flag) {
    if (m_isClosed) {
        return;
    }
    // ExitThinFogObservable reads this to tell whether there is any sequence fog to fade out.
    m_isFogActiveInSequence = flag;
    if (flag) {
        m_overrideFogEnable.SetOverrideValue(true, OVERRIDE_PRIORITY_SEQUENCE);
    } else {
        m_fogChanging.Cancel();  // or a fade would go on in the scene's own fog
        // Removing the entry, instead of setting it to false, lets the remaining overrides or the
        // base value decide again.
        m_overrideFogEnable.RemoveOverride(OVERRIDE_PRIORITY_SEQUENCE);
    }
}

void VelinSceneController::EnterThinFogInstant(Host::FogMode mode, float density, const Host::Color& color) {
    if (m_isClosed) {
        return;
    }
    // A running fade has to stop first, or its next step would overwrite the value set at the end
    // of this method.
    m_fogChanging.Cancel();
    SetFogEnable(true);
    SetFogDrawMode(mode);
    SetFogStartDistance(0);
    SetFogColor(color);
    // Comes after SetFogDrawMode because the mode decides what `density` means. With Linear, 30
    // becomes the end distance, and the fog grows from 0 to 30 metres; with another mode, 0.05
    // becomes the fog density.
    FogReach(Air()) = density;
}

Host::Observable<Host::Sequence> VelinSceneController::EnterThinFogObservable(Host::Ease easeType, float duration,
                                                                              Host::FogMode mode, float density,
                                                                              const Host::Color& color,
                                                                              bool skipOnDispose) {
    if (m_isClosed) {
        // An empty stream completes at once, so a sequence that waits for the fade simply goes on.
        return Host::Observable<Host::Sequence>::Empty();
    }
    // Switches the fog on with its final mode and colour and cancels the previous fade. The next
    // two lines then make it invisible again before the fade begins, so they must come after this
    // call.
    EnterThinFogInstant(mode, density, color);
    // Both settings are reset without asking for the mode, as the fade moves only the one in use.
    // Linear with density 30 fades the end distance from 1000 to 30; another mode with 0.05 fades
    // the density from 0 to 0.05.
    SetFogDensity(0);
    SetFogEndDistance(ThinFogEndDistance);
    return TweenObservableExtension::PlayAsObservable(FadeFog(m_fogChanging.Start(), easeType, duration, density),
                                                      skipOnDispose);
}

Host::Observable<Host::Sequence> VelinSceneController::ExitThinFogObservable(Host::Ease easeType, float duration,
                                                                             bool skipOnDispose) {
    // Without fog from a sequence there is nothing to fade, and moving the values would alter the
    // scene's own fog.
    if (m_isClosed || !m_isFogActiveInSequence) {
        return Host::Observable<Host::Sequence>::Empty();
    }
    // Starting a new run overtakes a fade-in that is still going on. The fade-out then continues
    // from the value reached so far, without a jump.
    const auto change = m_fogChanging.Start();
    // The invisible end of the scale depends on the mode: linear fog that ended at 30 moves out to
    // 1000, while a density of 0.05 sinks to 0.
    const float clear = FogDrawMode() == Host::FogMode::Linear ? ThinFogEndDistance : 0;
    Host::Sequence fade = FadeFog(change, easeType, duration, clear);
    // The switch-off is bound to this run. If new fog is entered before the fade ends, the old
    // fade's last step does not switch the new fog off.
    fade.Call(change.WhileNewest([this] { SetFogEnable(false); }));
    return TweenObservableExtension::PlayAsObservable(fade, skipOnDispose);
}

/// A fade that a later change of the fog overtakes runs on for those who wait for it, and moves nothing any more.
Host::Sequence VelinSceneController::FadeFog(const Host::RunSlot::Run& change, Host::Ease easeType, float duration,
                                             float target) {
    // The setting is chosen once, when the fade is built. A later change of mode does not redirect
    // a fade that is already running.
    float* const reach = &FogReach(Air());
    const auto moveTo = change.WhileNewest([=](float value) { *reach = value; });
    Host::Sequence fade;
    // The tween reads its start value from the setting itself, so callers have to put the fog into
    // its starting state before. The link ties the fade to this controller's life.
    fade.Append(Host::Tween::To([=] { return *reach; }, moveTo, target, duration).Ease(easeType)).LinkTo(this);
    return fade;
}

}  // namespace Fennic::Velin
