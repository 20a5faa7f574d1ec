/*
 * Decides whether the player may move, and runs crouching, walking and teleporting frame by frame.
 * Every wish to allow or forbid movement is a reservation, and the resulting level sets
 * `m_isAllowMove` in `OnModeChanged`; the current parameters and the engine's busy state take part
 * in the same way. `Initialize` connects these sources, so it has to run before any of them can
 * take effect. The player's options live in the state config, which is exchanged when another
 * state is loaded.
 */
#include "engine/player/locomotion/LocomotionController.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/locomotion/DataLocomotionParameter.h"
#include "engine/player/teleport/ArcCaster.h"
#include "engine/rendering/VignetteContainer.h"
#include "engine/state/StateConfig.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "foundation/core/ReserveScope.h"
#include "foundation/data/ColorDefine.h"
#include "host/frame/Clock.h"
#include "host/streams/TimeStreams.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

namespace Fennic::Velin {

// Its own reservation is made first, because `ForceResetToInitialState` keeps only the first one.
LocomotionController::LocomotionController() : m_stateConfigLocomotion(std::make_shared<StateConfigLocomotion>()) {
    // It forbids movement until `OnParameterChanged` replaces it under the same owner.
    ReserveLocomotionMode(ModeReserveType::DisableDefault, this);
}

Host::Ref<LocomotionController> LocomotionController::Find() {
    // The result is empty while there is no engine, so callers have to check it.
    return VelinManager::HasInstance() ? VelinManager::Locomotion() : nullptr;
}

Host::Ref<EntityPlayer> LocomotionController::Player() {
    return VelinManager::HasInstance() ? VelinManager::Objects()->Player() : nullptr;
}

// ---- Life ----

void LocomotionController::Initialize() {
    constexpr int FadePriority = 15;
    m_blendElementTeleport =
        VelinManager::Screen()->BlendContainerFadeNormal().CreateElement(FadePriority, ColorDefine::TransparentBlack);
    // Modes are followed before parameters, because `OnParameterChanged` makes a reservation whose
    // effect must reach `OnModeChanged`.
    ReservesLocomotion().Subscribe([this](int level) { OnModeChanged(level); }).AddTo(this);
    m_locomotionParameter.SetDefaultValue(m_defaultParameterData);
    m_locomotionParameter.ReactiveValue().Subscribe([this] { OnParameterChanged(); }).AddTo(this);
    FollowEngine();
    FollowVignette();
}

void LocomotionController::FollowEngine() {
    // The reservation is made in the name of the events object. Under `this` it would replace the
    // controller's own reservation, and its removal would take away the permission that comes from
    // the parameters.
    VelinManager::Busy()
        ->BusyPriorityChangedAsObservable()
        .Subscribe([this, owner = Host::Identity(VelinManager::Events())](BusyPriorityType level) {
            if (level >= BusyPriorityType::NoBlackout) {
                ReserveLocomotionMode(ModeReserveType::DisableBySystem, owner);
            } else {
                DisposeLocomotionMode(owner);
            }
        })
        .AddTo(this);

    // The stick that recentres is also the one that lowers the view. In a low passage he stays down.
    Platform::VRPlatformManager::Instance()
        ->PositionRecenteredObservable()
        .Subscribe([this] { m_isViewDownedForCrouch = IsDisableStandable(); })
        .AddTo(this);

    const auto& storyline = *VelinManager::Storyline();
    // The limits on crouching and standing are lifted in both cases. The lowered view is left
    // alone by a reset of temporary changes.
    storyline.OnBeforeInitialSceneLoadAsObservable()
        .Merge(storyline.OnResetTemporaryChangesRequestedAsObservable())
        .Subscribe([this] { m_isDisableCrouchable = m_isDisableStandable = false; })
        .AddTo(this);
    storyline.OnBeforeInitialLoadAsObservable().Subscribe([this] { m_isViewDownedForCrouch = false; }).AddTo(this);

    // The loaded object is shared, not copied, so options changed later are written into the state
    // config itself. Until the first load, the one made in the constructor serves.
    VelinManager::States()
        ->OnStateConfigLoadedAsObservable()
        .Subscribe([this](const std::shared_ptr<StateConfig>& config) { m_stateConfigLocomotion = config->Locomotion; })
        .AddTo(this);
}

void LocomotionController::OnEnabled() {
    m_lastHasSmoothMoveInput = false;
}

void LocomotionController::OnFrame() {
    const auto player = Player();
    if (!CurrentParameter() || !player) {
        m_playerSpeed = 0;
        return;
    }
    // Crouching and the teleport cooldown come before the check of `m_isAllowMove`, so they go on
    // while movement is forbidden.
    UpdateCrouch(*player);
    m_timeCooldownTeleportCurrent = std::max(m_timeCooldownTeleportCurrent - Host::Clock::FrameTime(), 0.0f);
    if (!m_isAllowMove) {
        m_playerSpeed = 0;
        return;
    }
    // A running teleport moves the player by itself, so aiming and walking pause until it ends.
    if (!m_isTeleportInProgress) {
        if (m_isTeleportMode) {
            CastTeleport(*player);
        }
        UpdateCharacterMovement(*player);
    }
    UpdateTeleportInput();
    // Read again, since the input handled just above may have changed it. The aim then disappears
    // in the same frame.
    if (m_isTeleportInProgress) {
        HideAim();
    }
}

// The hand has moved since the cast, and the arc is drawn from where it is now.
void LocomotionController::OnLateFrame() {
    if (m_isTeleportMode && m_transformTeleportStart && CurrentParameter()) {
        m_arcCaster->SetLastNewArc(CalculateCastArgs(m_transformTeleportStart->GetPose()));
    }
}

void LocomotionController::OnDestroyed() {
    if (m_blendElementTeleport) {
        // A fade may be cut off half way, so the colour is cleared before the element is given up.
        // The element is empty if `Initialize` never ran.
        m_blendElementTeleport->SetValue(ColorDefine::TransparentBlack);
        m_blendElementTeleport->Dispose();
    }
}

// ---- Who may move ----

void LocomotionController::ReserveLocomotionMode(ModeReserveType type, const Host::Identity& owner) {
    m_reservesLocomotion.AddReserve(static_cast<int>(type), owner);
}

void LocomotionController::DisposeLocomotionMode(const Host::Identity& owner) {
    m_reservesLocomotion.RemoveReserve(owner);
}

std::shared_ptr<ReserveContainer::ScopeToken> LocomotionController::CreateReserveTokenLocomotionMode(
    ModeReserveType type) {
    return m_reservesLocomotion.CreateReserveToken(static_cast<int>(type));
}

void LocomotionController::ForceResetToInitialState() {
    m_reservesLocomotion.ForceRemoveFromIndex(RESRVED_COUNT_IN_TITLE);
}

void LocomotionController::OnModeChanged(int level) {
    // The default level is no mode. It appears only while the controller replaces its own reservation.
    if (level != ReservePriorityList::DEFAULT_PRIORITY_VALUE) {
        const auto mode = static_cast<ModeReserveType>(level);
        m_isAllowMove = mode == ModeReserveType::AllowByParameter || mode == ModeReserveType::AllowByCommand;
    }
    // While movement is forbidden, `OnFrame` returns before its walking and teleport steps, so
    // whatever is under way has to be ended here. The vignette is faded out directly, because the
    // watch in `FollowVignette` does not react at a strength of 0.
    if (!m_isAllowMove) {
        m_lastHasSmoothMoveInput = false;
        StopTurning();
        DisableTeleportSystem();
        ForceStopTeleport();
        FadeVignette(false);
    }
}

// ---- Parameters ----

void LocomotionController::SetParameterOverride(const Parameter& parameter, int priority) {
    m_locomotionParameter.SetOverrideValue(parameter, priority);
}

void LocomotionController::RemoveParameterOverride(const Parameter& parameter, int priority) {
    m_locomotionParameter.RemoveOverrideEquals(parameter, priority);
}

void LocomotionController::OnParameterChanged() {
    const bool isEnabled = CurrentParameter() && CurrentParameter()->EnableLocomotion;
    // Either value replaces the last one, as the owner is the same. With `EnableLocomotion` off
    // the level is only `DisableDefault`, which leaves room for a command to allow movement.
    ReserveLocomotionMode(isEnabled ? ModeReserveType::AllowByParameter : ModeReserveType::DisableDefault, this);
}

// ---- Options ----

StickManipulationModeType LocomotionController::StickManipulationMode() const {
    return m_stateConfigLocomotion->StickManipulationMode;
}

void LocomotionController::SetStickManipulationMode(StickManipulationModeType mode) {
    m_stateConfigLocomotion->StickManipulationMode = mode;
}

StickManipulationModeType LocomotionController::EffectiveStickMode(StickManipulationModeType choice) {
    // The left hand stands for the presence of sticks. Without it the result is `Hybrid` whatever
    // was chosen, and the stored choice stays unchanged.
    const bool hasSticks = Platform::VRPlatformManager::Platform()->GetHandAvailable(HandType::Left);
    return hasSticks ? choice : StickManipulationModeType::Hybrid;
}

float LocomotionController::VignetteStrength() const {
    return m_stateConfigLocomotion->MovementVignetteStrength;
}

void LocomotionController::SetVignetteStrength(float strength) {
    m_stateConfigLocomotion->MovementVignetteStrength = strength;
    // The stored strength alone would not reach the vignette before the next fade, so its limit is
    // updated at once.
    if (const auto vignettes = VignetteContainer::Find()) {
        vignettes->UpdateVignetteMaxStrength(ShownVignetteStrength(strength), VignetteElement::Locomotion);
    }
}

float LocomotionController::ShownVignetteStrength(float strength) {
    constexpr float ShareOnMonitor = 0.4f;
    // On a monitor, a strength of 0.5 is shown as 0.5 * 0.4 = 0.2. The option itself keeps the
    // full value.
    return Platform::VRPlatformManager::Instance()->IsVRLoaded() ? strength : strength * ShareOnMonitor;
}

TurnModeType LocomotionController::TurnType() const {
    return m_stateConfigLocomotion->TurnType;
}

void LocomotionController::SetTurnType(TurnModeType type) {
    m_stateConfigLocomotion->TurnType = type;
}

bool LocomotionController::IsTurnFade() const {
    return m_stateConfigLocomotion->IsTurnFade;
}

void LocomotionController::SetIsTurnFade(bool isTurnFade) {
    m_stateConfigLocomotion->IsTurnFade = isTurnFade;
}

float LocomotionController::TurnAngle() const {
    return m_stateConfigLocomotion->TurnAngle;
}

void LocomotionController::SetTurnAngle(float degrees) {
    m_stateConfigLocomotion->TurnAngle = degrees;
}

float LocomotionController::TurnSpeed() const {
    return m_stateConfigLocomotion->TurnSpeed;
}

void LocomotionController::SetTurnSpeed(float degreesPerSecond) {
    m_stateConfigLocomotion->TurnSpeed = degreesPerSecond;
}

// ---- The vignette, which narrows the view while the player walks or turns smoothly ----

void LocomotionController::FollowVignette() {
    // Both inputs form one flag, so going from walking to turning without a pause starts no new
    // fade. The current value is skipped, or a fade-out would run at the start.
    Host::Watch([this] { return m_lastHasSmoothMoveInput || m_lastHasSmoothTurnInput; })
        .SkipCurrent()
        .Where([this] { return !Host::NearlyEqual(VignetteStrength(), 0); })
        .Subscribe([this](bool isMoving) { FadeVignette(isMoving); })
        .AddTo(this);
}

void LocomotionController::FadeVignette(bool isShown) {
    const auto vignettes = VignetteContainer::Find();
    // The default asset stands in when there is no current parameter, so a fade-out still finds
    // its duration.
    const auto& parameter = CurrentParameter() ? CurrentParameter() : m_defaultParameterData;
    if (!vignettes || !parameter) {
        return;
    }
    const ReserveScope mode(vignettes->CreateReserveTokenVignetteMode(VignetteMode::Locomotion));
    // Cancels the fade still running, so that two never work against each other, as when the stick
    // is released 0.1 s into a fade-in of 0.3 s. The token must be taken afterwards, from the new
    // source, or the next fade would start out cancelled.
    std::exchange(m_vignetteCancellationTokenSource, {}).Cancel();
    const auto token = m_vignetteCancellationTokenSource.Token();
    if (isShown) {
        // The options menu changes the strength without telling this controller, so it is passed on each time.
        const float strength = ShownVignetteStrength(VignetteStrength());
        vignettes->UpdateVignetteMaxStrength(strength, VignetteElement::Locomotion);
        vignettes->StartVignette(strength, parameter->VignetteDuration, parameter->VignetteSmoothness,
                                 VignetteElement::Locomotion, token);
    } else {
        vignettes->EndVignette(parameter->VignetteDuration, parameter->VignetteSmoothness, VignetteElement::Locomotion,
                               token);
    }
}

}  // namespace Fennic::Velin
