/*
 * Works out the colour that lies over the picture, and changes between the system scene layers
 * under black. The fades of the system, the story, the recentering and the automatic fade are
 * elements of three blend containers. Layers are wanted through reservations: `OnLateUpdate`
 * darkens the picture when another layer is due, switches at black and lightens again, with an
 * event at each of the four stages. The controller listens to two of these events itself, to set
 * the camera, the laser and the story's fades. Each late update ends by letting the containers mix
 * their colours.
 */
#include "engine/core/hub/VelinScreenController.h"

#include "engine/core/contracts/IObjBackground.h"
#include "engine/core/contracts/IVelinObjectController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/StorylineController.h"
#include "foundation/core/GameUpdateManager.h"
#include "foundation/data/ColorDefine.h"
#include "host/base/Errors.h"
#include "host/base/FailureKind.h"
#include "host/base/Guarded.h"
#include "host/frame/Clock.h"
#include "platform/CameraStateController.h"
#include "platform/VRPlatformManager.h"
#include "platform/laser/LaserInputModule.h"

namespace Fennic::Velin {

using Platform::LaserInputModule;
using Platform::VRPlatformManager;
using Platform::VRDefine::LaserLayerMode;
using Platform::VRDefine::LayerMode;

namespace {

// One way takes 1 / 1.75, about 0.57 seconds, so a full change, to black and back, takes about
// 1.14.
constexpr float SpeedTransitionSystemSceneLayer = 1.75f;  // per second
constexpr float DurationRecenterFade = 0.4f;
// Just under 1, so that this alpha alone no longer meets the `>= 1` tests in `Darken` and
// `IsCovered`, though the eye sees no difference.
constexpr float AlmostBlack = 0.99999988f;

constexpr int PrioritySystemSceneLayer = 0;  // on top
// Smaller numbers lie higher: in the blink container the layer change (0) comes before the
// system's element (1), and that before the story's (10).
constexpr int PrioritySystem = 1;
constexpr int PriorityRecenter = 2;
constexpr int PrioritySequence = 10;

BlendTweenOptions StoppedBy(Host::CancellationToken token) {
    return {.token = std::move(token)};
}
BlendTweenOptions SkippedBy(Host::CancellationToken token) {
    return {.skipOnDispose = true, .token = std::move(token)};
}

bool IsOverGame(SystemSceneLayerType layer) {
    return layer != SystemSceneLayerType::InGame;
}

/// A listener that throws must not stop the fade, or the picture would stay black.
void Tell(Host::Subject<SystemSceneLayerType>& event, SystemSceneLayerType layer) {
    Host::Guarded([&] { event.Publish(layer); });
}

void StopAt(ColorBlendElement& element, const Host::Color& color) {
    // The tween is stopped first; if it ran on, it would write over the new colour.
    element.StopTween();
    element.SetValue(color);
}

}  // namespace

VelinScreenController::VelinScreenController()
    : _blendElementSystemBlink(_blendContainerFadeBlink.CreateElement(PrioritySystem)),
      _blendElementSystemNormal(_blendContainerFadeNormal.CreateElement(PrioritySystem)),
      _blendElementSequenceBlink(_blendContainerFadeBlink.CreateElement(PrioritySequence)),
      _blendElementSequenceNormal(_blendContainerFadeNormal.CreateElement(PrioritySequence)),
      _blendElementRecenterFade(_blendContainerFadeNormal.CreateElement(PriorityRecenter)),
      m_blendElementAutoFadeSystem(m_blendContainerAutoFadeSystem.CreateElement(PrioritySystem)),
      _blendElementSystemSceneLayer(_blendContainerFadeBlink.CreateElement(PrioritySystemSceneLayer)),
      _clearColor(ColorDefine::Black) {
    // The controller's own reservation. When the menus have given theirs back, the target falls
    // back to the game.
    ReserveSystemSceneLayer(SystemSceneLayerType::InGame, this);
    FollowLayers();
    VRPlatformManager::Instance()->PositionRecenteredObservable().Subscribe([this] { DoRecenterFade(); }).AddTo(this);
    ReactiveAutoFadeColorBlink()
        .Subscribe([](const Host::Color& fade) {
            // A full fade passes its own colour on, so white at alpha 1 stays white, while white
            // at alpha 0.5 gives black.
            VRPlatformManager::CameraState()->SetHiddenColor(fade.a >= 1 ? fade : ColorDefine::Black);
        })
        .AddTo(this);
    GameUpdateManager::LateUpdateObservable().Subscribe([this] { OnLateUpdate(); }).AddTo(this);
}

// While a menu lies over the game, the fades of the story do not hide it, and the laser finds only the menu.
void VelinScreenController::FollowLayers() {
    // `InStart` carries the new layer and `OutEnd` the one being left, and both come at black.
    // From one menu to another, `Darken` publishes `OutEnd` and then `InStart` in the same call,
    // so the modes are given back and taken again at once. From a menu to the game, only `OutEnd`
    // passes the filter.
    _subjectSystemSceneLayerInStart.Where(IsOverGame)
        .Subscribe([this] {
            SetIgnoreSequenceFade(true);
            VRPlatformManager::CameraState()->ReserveLayerMode(LayerMode::InGameMenu, this);
            LaserInputModule::Instance()->ReserveLayerMode(LaserLayerMode::IgnoreObject, this);
        })
        .AddTo(this);
    _subjectSystemSceneLayerOutEnd.Where(IsOverGame)
        .Subscribe([this] {
            SetIgnoreSequenceFade(false);
            VRPlatformManager::CameraState()->DisposeLayerMode(this);
            LaserInputModule::Instance()->DisposeLayerMode(this);
        })
        .AddTo(this);
}

// ---- Fades ----

Host::Task<> VelinScreenController::FadeScreenSystemNormalAsync(Color to, float duration, Token token) {
    return _blendElementSystemBlink->TweenAsync(to, duration, StoppedBy(std::move(token)));
}
Host::Task<> VelinScreenController::FadeScreenSystemNormalAsync(Color from, Color to, float duration, Token token) {
    return _blendElementSystemBlink->TweenAsync(from, to, duration, StoppedBy(std::move(token)));
}

Host::Task<> VelinScreenController::FadeScreenSystemBlinkAsync(Color to, float duration, Token token) {
    return _blendElementSystemNormal->TweenAsync(to, duration, StoppedBy(std::move(token)));
}
Host::Task<> VelinScreenController::FadeScreenSystemBlinkAsync(Color from, Color to, float duration, Token token) {
    return _blendElementSystemNormal->TweenAsync(from, to, duration, StoppedBy(std::move(token)));
}

Host::Task<> VelinScreenController::FadeScreenSequenceNormalAsync(Color to, float duration, Token token) {
    return _blendElementSequenceNormal->TweenAsync(to, duration, SkippedBy(std::move(token)));
}
Host::Task<> VelinScreenController::FadeScreenSequenceNormalAsync(Color from, Color to, float duration, Token token) {
    return _blendElementSequenceNormal->TweenAsync(from, to, duration, SkippedBy(std::move(token)));
}

Host::Task<> VelinScreenController::FadeScreenSequenceBlinkAsync(Color to, float duration, Token token) {
    return _blendElementSequenceBlink->TweenAsync(to, duration, SkippedBy(std::move(token)));
}
Host::Task<> VelinScreenController::FadeScreenSequenceBlinkAsync(Color from, Color to, float duration, Token token) {
    return _blendElementSequenceBlink->TweenAsync(from, to, duration, SkippedBy(std::move(token)));
}

Host::Task<> VelinScreenController::FadeAutoFadeBlinkAsync(Color to, float duration, Token token) {
    return m_blendElementAutoFadeSystem->TweenAsync(to, duration, SkippedBy(std::move(token)));
}
Host::Task<> VelinScreenController::FadeAutoFadeBlinkAsync(Color from, Color to, float duration, Token token) {
    return m_blendElementAutoFadeSystem->TweenAsync(from, to, duration, SkippedBy(std::move(token)));
}

void VelinScreenController::DoRecenterFade() {
    // The time scale is ignored, so the picture clears in 0.4 seconds even while the game's time
    // stands still.
    _blendElementRecenterFade
        ->TweenAsync(ColorDefine::Black, ColorDefine::TransparentBlack, DurationRecenterFade,
                     {.ignoreTimeScale = true, .skipOnDispose = true})
        .Forget();
}

void VelinScreenController::SetIgnoreSequenceFade(bool isIgnored) {
    _blendElementSequenceNormal->SetIsIgnore(isIgnored);
    _blendElementSequenceBlink->SetIsIgnore(isIgnored);
    // No colour has changed, only whether it counts, so the containers are asked to mix again.
    _blendContainerFadeNormal.RequestUpdate();
    _blendContainerFadeBlink.RequestUpdate();
}

// Only the system's fades and the automatic one count here. The story's fades, the recentering and
// a layer change do not.
bool VelinScreenController::IsFading() const {
    return _blendElementSystemBlink->IsTweenPlaying() || _blendElementSystemNormal->IsTweenPlaying() ||
           m_blendElementAutoFadeSystem->IsTweenPlaying();
}

// Each container is tested alone, and their alphas are not added: 0.6 in two of them does not
// cover the picture, 1 in one of them does.
bool VelinScreenController::IsCovered() const {
    return _blendContainerFadeNormal.Value().a >= 1 || _blendContainerFadeBlink.Value().a >= 1 ||
           m_blendContainerAutoFadeSystem.Value().a >= 1;
}

bool VelinScreenController::HasAnyFade() const {
    return _blendContainerFadeNormal.Value().a > 0 || _blendContainerFadeBlink.Value().a > 0 ||
           m_blendContainerAutoFadeSystem.Value().a > 0;
}

// This asks for the four single colours and not for the mixed values, so a layer change or a
// recentering does not count here, though it does in `HasAnyFade`.
bool VelinScreenController::HasAnyDefaultElementFade() const {
    return FadeColorSystemBlink().a > 0 || FadeColorSystemNormal().a > 0 || FadeColorSequenceNormal().a > 0 ||
           FadeColorSequenceBlink().a > 0;
}

void VelinScreenController::SetClearColor(const Color& color) {
    _clearColor.Set(color);
    VRPlatformManager::CameraState()->SetClearColor(color);
}

// ---- Layers ----

void VelinScreenController::ReserveSystemSceneLayer(SystemSceneLayerType layer, const Host::Identity& owner) {
    // The layer's number serves as its priority, and `TargetSystemSceneLayer` turns the current
    // priority back into a layer. So the values of the enum matter for which reservation wins.
    // `owner` is the key for giving it back.
    _reserveSystemSceneLayer.AddReserve(static_cast<int>(layer), owner);
}

void VelinScreenController::DisposeSystemSceneLayer(const Host::Identity& owner) {
    _reserveSystemSceneLayer.RemoveReserve(owner);
}

SystemSceneLayerType VelinScreenController::TargetSystemSceneLayer() const {
    return static_cast<SystemSceneLayerType>(_reserveSystemSceneLayer.CurrentPriority());
}

bool VelinScreenController::IsSystemSceneLayerCurrentCompletely(SystemSceneLayerType layer) const {
    // The current layer changes at black, well before it is fully seen, so the alpha must have
    // come down to 0 too.
    return IsSystemSceneLayerCurrent(layer) && !IsInTransitionSystemSceneLayer() &&
           _alphaSystemSceneLayerTransition <= 0;
}

Host::Observable<SystemSceneLayerType> VelinScreenController::SystemSceneLayerOutStartAsObservale() const {
    return _subjectSystemSceneLayerOutStart;
}
Host::Observable<SystemSceneLayerType> VelinScreenController::SystemSceneLayerOutEndAsObservale() const {
    return _subjectSystemSceneLayerOutEnd;
}
Host::Observable<SystemSceneLayerType> VelinScreenController::SystemSceneLayerInStartAsObservale() const {
    return _subjectSystemSceneLayerInStart;
}
Host::Observable<SystemSceneLayerType> VelinScreenController::SystemSceneLayerInEndAsObservale() const {
    return _subjectSystemSceneLayerInEnd;
}

void VelinScreenController::OnLateUpdate() {
    // At 0.02 seconds a frame the step is 0.035: the 29th frame reaches 1.015 and switches the
    // layer, and another 29 bring the alpha back to 0.
    const float step = Host::Clock::FrameTime() * SpeedTransitionSystemSceneLayer;
    if (IsInTransitionSystemSceneLayer()) {
        Darken(step);
    } else if (_alphaSystemSceneLayerTransition > 0) {
        Lighten(step);
    }
    _blendElementSystemSceneLayer->SetValue(ColorDefine::Black.WithAlpha(_alphaSystemSceneLayerTransition));
    _blendContainerFadeBlink.CheckUpdate();
    _blendContainerFadeNormal.CheckUpdate();
    m_blendContainerAutoFadeSystem.CheckUpdate();
}

void VelinScreenController::Darken(float step) {
    // Told only when the darkening starts from a clear picture. If a new change begins while the
    // last one is still lightening, say at alpha 0.4, it darkens on from 0.4 without another
    // `OutStart`.
    if (_alphaSystemSceneLayerTransition <= 0) {
        Tell(_subjectSystemSceneLayerOutStart, _currentSystemSceneLayer);
    }
    _alphaSystemSceneLayerTransition += step;
    if (_alphaSystemSceneLayerTransition >= 1) {
        // Listeners hear of the old layer's end first. The target is read after that, so a
        // reservation made or given back in `OutEnd` still counts. `InStart` then comes with the
        // new layer already current.
        Tell(_subjectSystemSceneLayerOutEnd, _currentSystemSceneLayer);
        _alphaSystemSceneLayerTransition = AlmostBlack;
        _currentSystemSceneLayer = TargetSystemSceneLayer();
        Tell(_subjectSystemSceneLayerInStart, _currentSystemSceneLayer);
    }
}

void VelinScreenController::Lighten(float step) {
    _alphaSystemSceneLayerTransition -= step;
    if (_alphaSystemSceneLayerTransition <= 0) {
        // The alpha is already 0 or less here, so it does not make
        // `IsSystemSceneLayerCurrentCompletely` false for a listener that asks. The assignment
        // below then removes the overshoot, such as -0.015.
        Tell(_subjectSystemSceneLayerInEnd, _currentSystemSceneLayer);
        _alphaSystemSceneLayerTransition = 0;
    }
}

// ---- The engine's life ----

void VelinScreenController::OnVelinStart() {
    SetFadeColorSystemNormal(ColorDefine::TransparentBlack);
    SetFadeColorSystemBlink(ColorDefine::TransparentBlack);

    if (const auto& objects = Neighbours::Find<IVelinObjectController>()) {
        objects->OnBackgroundChangedAsObservable()
            .Subscribe([this](const Host::Ref<IObjBackground>& background) {
                // The change may bring no background. One that does not force its colour leaves
                // the earlier clear colour in place.
                if (background && background->IsForceSetClearColor()) {
                    SetClearColor(background->ClearColor());
                }
            })
            .AddTo(this);
    }

    // The screen is black until the sequence fades it in.
    VelinManager::Storyline()
        ->OnAfterAdvSequencePreloadsAsObservable()
        .Subscribe([this] { ShowSequenceFades(ColorDefine::TransparentBlack, ColorDefine::Black); })
        .AddTo(this);
    VelinManager::Storyline()
        ->OnResetTemporaryChangesRequestedAsObservable()
        .Subscribe([this] { ShowSequenceFades(ColorDefine::TransparentBlack, ColorDefine::TransparentBlack); })
        .AddTo(this);
    // A cancellation is an ordinary end and not a failure, so it does not tint the screen. Other
    // failures lay a half-transparent red over the picture, which stays until the story's blink
    // element is set again, for example by a reset.
    VelinManager::Events()
        ->GameExceptionThrownAsObservable()
        .Where([](const std::exception_ptr& failure) { return !Host::IsFailure<Host::CancelledException>(failure); })
        .Subscribe([this] { ShowSequenceFades(ColorDefine::TransparentBlack, ColorDefine::Red.WithAlpha(0.5f)); })
        .AddTo(this);
}

void VelinScreenController::OnVelinClose() {
    ShowSequenceFades(ColorDefine::TransparentBlack, ColorDefine::TransparentBlack);
}

void VelinScreenController::ShowSequenceFades(const Color& normal, const Color& blink) {
    StopAt(*_blendElementSequenceNormal, normal);
    StopAt(*_blendElementSequenceBlink, blink);
}

}  // namespace Fennic::Velin
