// The ways into and out of the dream: their fades and effects, and the swap behind them.
#include "game/exploration/dream/ExtendedDreamSystem.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/locomotion/HoldPlayer.h"
#include "engine/rendering/ShaderGlobalProperty.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/state/VelinStateController.h"
#include "foundation/data/ColorDefine.h"
#include "game/exploration/dream/ExtendedDreamTable.h"
#include "game/exploration/dream/SceneSwap.h"
#include "game/menus/MenuFeedback.h"
#include "host/frame/EachFrameFor.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/picture/Camera.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

namespace Fennic::Solvane::Visor {
namespace {

using Platform::VRPlatformManager;
using Velin::VelinManager;

constexpr float FadeSeconds = 0.5f;
constexpr float EntryFadeInSeconds = 0.1f;
constexpr float ParticleSeconds = 1;   // before the sphere opens
constexpr float ParticleDistance = 5;  // metres ahead of the player
constexpr float SphereRadius = 1000;   // in metres, when it is wide open

/// A colour over the whole screen, which goes at once with its scope.
class ScreenTint {
public:
    explicit ScreenTint(const Host::Color& color)
        : m_layer(VelinManager::Screen()->BlendContainerFadeNormal().CreateElement(Priority, color)) {}
    ScreenTint(const ScreenTint&) = delete;
    ScreenTint& operator=(const ScreenTint&) = delete;
    ~ScreenTint() {
        m_layer->StopTween();
        m_layer->RequestSleep();
    }

    /// Takes real time. A token that fires ends the fade early, but without a failure.
    Host::Task<> FadeAsync(const Host::Color& to, float seconds, Host::CancellationToken token) const {
        return m_layer->TweenAsync(to, seconds, {.ignoreTimeScale = true, .token = std::move(token)});
    }

private:
    static constexpr int Priority = 20;

    std::shared_ptr<ColorBlendElement> m_layer;
};

glm::vec3 OnTheFloorAhead() {
    const Host::Transform& player = *VelinManager::Objects()->Player()->Standpoint();
    return player.Position() + player.Forward() * ParticleDistance;
}

}  // namespace

// ---- The toggle and the forced return, which run one at a time ----

Host::Task<> ExtendedDreamSystem::TryExtendedDreamAsync(Token token) {
    return TryPlayEndEffectExtendedDreamAsync(Host::CancellationSource::Linked(token, Lifetime()).Token());
}

Host::Task<> ExtendedDreamSystem::TryPlayEndEffectExtendedDreamAsync(Token token) {
    ++m_toggleCount;
    const Host::Finally released([this] {
        --m_toggleCount;
        // A change of scene leaves the flag alone during a toggle, even one that has taken the whole area away.
        if (m_dreamedArea && !m_dreamedScene.IsValid()) {
            SetDreamedArea(nullptr);
        }
        LeaveUnlessInsideAsync().Forget();  // he may have stepped over the border meanwhile
    });
    const auto standing = Velin::HoldPlayer();
    co_await InTurnAsync([this, token] { return EnterOrLeaveAsync(token); }, token);
}

Host::Task<> ExtendedDreamSystem::TryForcedCancelExtendedDreamAsync(Token token) {
    if (!IsExtendedDream()) {
        m_isForceCancel = true;
    } else if (!IsLocked()) {
        co_await InTurnAsync([this, token] { return ThrowBackAsync(token); }, token);
    }
}

Host::Task<> ExtendedDreamSystem::InTurnAsync(Transition flow, Token token) {
    co_await Velin::CommandUtility::WaitWhileAsync([this] { return m_isFlowRunning; }, token);
    m_isFlowRunning = true;
    const Host::Finally released([this] { m_isFlowRunning = false; });
    co_await flow();
}

// ---- The flows. Once the scenes are swapped, a cancellation only hurries them, so the switch follows the flag ----

Host::Task<> ExtendedDreamSystem::EnterOrLeaveAsync(Token token) {
    if (IsExtendedDream()) {
        co_return co_await ChangeToNormalAsync(token);
    }
    co_await PlayEntryAsync([this, token] { return ChangeExtendedDreamSceneAsync(true, token); }, token);
    if (IsExtendedDream()) {
        SetInDreamSwitch(true);
    }
}

Host::Task<> ExtendedDreamSystem::ChangeToDreamAsync(Transition transition, Token token) {
    co_await PlayEntryAsync(std::move(transition), Host::CancellationSource::Linked(token, Lifetime()).Token());
    SetInDreamSwitch(true);
}

Host::Task<> ExtendedDreamSystem::PlayEntryAsync(Transition transition, Token token) {
    const ScreenTint tint(ColorDefine::TransparentBlack);
    const Host::Finally cleared([this] { SwitchEffectsOff(); });
    co_await tint.FadeAsync(ColorDefine::Black, FadeSeconds, token);
    token.ThrowIfCancelled();
    co_await transition();
    StartEffect();
    SetEffect({}, 0);
    if (!token.IsCancelled()) {
        co_await tint.FadeAsync(ColorDefine::TransparentBlack, EntryFadeInSeconds, token);
    }
    if (!token.IsCancelled()) {
        co_await PlayTransitionParticleAsync();
    }
    Lifetime().ThrowIfCancelled();
}

Host::Task<> ExtendedDreamSystem::ChangeToNormalAsync(Token token) {
    PlayMenuCue(m_seExit);
    const Host::Finally cleared([this] { SwitchEffectsOff(); });
    const glm::vec3 eye = VRPlatformManager::Instance()->EyeCamera()->Place()->Position();
    StartEffect();
    co_await RampEffectAsync(eye, false);
    token.ThrowIfCancelled();
    SetEffect(eye, 0);
    const ScreenTint tint(ColorDefine::Black);
    co_await ChangeExtendedDreamSceneAsync(false, token);
    SwitchEffectsOff();
    co_await tint.FadeAsync(ColorDefine::TransparentBlack, FadeSeconds, token);
    Lifetime().ThrowIfCancelled();
    SetInDreamSwitch(false);
}

Host::Task<> ExtendedDreamSystem::ThrowBackAsync(Token token) {
    if (!IsExtendedDream()) {  // the flow for which this one has waited has woken the player
        co_return;
    }
    const ScreenTint tint(ColorDefine::TransparentBlack);
    co_await tint.FadeAsync(ColorDefine::Cyan, FadeSeconds, token);
    token.ThrowIfCancelled();
    co_await ChangeExtendedDreamSceneAsync(false, token);
    PlayMenuCue("SE_cmn_dream_out_LPE");
    co_await tint.FadeAsync(ColorDefine::TransparentBlack, FadeSeconds, token);
    token.ThrowIfCancelled();
    SetInDreamSwitch(false);
    m_thrownBack.Publish();
}

// ---- The effects, which only the component's end cuts short ----

Host::Task<> ExtendedDreamSystem::PlayTransitionParticleAsync() {
    const glm::vec3 position = OnTheFloorAhead();
    PlayMenuCue(m_seEnter);
    if (m_TransitionParticle) {
        m_TransitionParticle->Place()->SetPosition(position);
        m_TransitionParticle->SetActive(true);
    }
    co_await Host::Delay(ParticleSeconds, Lifetime());
    co_await RampEffectAsync(position, true);
}

Host::Task<> ExtendedDreamSystem::RampEffectAsync(glm::vec3 centre, bool isOpening) {
    const auto show = [&](float progress) {
        SetEffect(centre, m_TransitionEasing.Evaluate(isOpening ? progress : 1 - progress, 1));
    };
    co_await Host::EachFrameFor(TRANSITION_DURATION, show, Lifetime());
}

/// A sequence may close the world by the same sphere. Whoever has begun last shows it.
void ExtendedDreamSystem::StartEffect() {
    m_effect = ShaderGlobalProperty::TransitionChanging().Start(Lifetime());
}

/// At `t` = 0 the world is black but for a point. From 1 on the effect is off.
void ExtendedDreamSystem::SetEffect(const glm::vec3& centre, float t) const {
    if (m_effect && m_effect->IsNewest()) {
        ShaderGlobalProperty::SetTransition(centre, ColorDefine::Black, m_TransitionEdgeColor, m_TransitionEdgeWidth, t,
                                            SphereRadius, 0);
    }
}

void ExtendedDreamSystem::SwitchEffectsOff() const {
    SetEffect({}, 1);
    if (m_TransitionParticle) {
        m_TransitionParticle->SetActive(false);
    }
}

// ---- The swap and the flag ----

Host::Task<> ExtendedDreamSystem::ChangeExtendedDreamSceneAsync(bool isEntering, Token token) {
    const auto standing = Velin::HoldPlayer();
    const Area area = isEntering ? CurrentArea() : m_dreamedArea;
    if (!area) {
        co_return;
    }
    const Area before = m_dreamedArea;
    SetDreamedArea(isEntering ? area : nullptr);
    m_attachingColliders.clear();
    try {
        if (isEntering) {
            m_dreamedScene = VelinManager::Scenes()->GetCurrentManagedScene()->Scene();
            co_await SceneSwap::ToTwinAsync(*area, token);
        } else {
            SceneSwap::ToBase(*area);
        }
    } catch (...) {
        SetDreamedArea(before);
        throw;
    }
}

/// Null stands for the waking world. The area's status and the mode's flag follow.
void ExtendedDreamSystem::SetDreamedArea(Area area) {
    if (const Area left = std::exchange(m_dreamedArea, area)) {
        left->MatchAreaStatus(false);
    }
    if (area) {
        area->MatchAreaStatus(true);
    }
    SetExtendedFlagMode(area != nullptr);
}

void ExtendedDreamSystem::SetExtendedFlagMode(bool flag) {
    if (flag == IsExtendedDream()) {
        return;
    }
    m_reactiveIsExtendedDream.Set(flag);
    if (!VelinManager::HasInstance()) {  // the system goes together with the engine
        return;
    }
    VelinManager::Scenes()->SetExtendedDream(flag);
    if (flag) {
        VelinManager::States()->LockAutoSave(this);
    } else {
        VelinManager::States()->UnlockAutoSave(this);
    }
}

void ExtendedDreamSystem::SetInDreamSwitch(bool isOn) const {
    VelinManager::States()->SetFileSwitch(m_idIsInDreamFileFlag, isOn);
}

}  // namespace Fennic::Solvane::Visor
