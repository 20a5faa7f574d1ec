// Turns the input of the two sticks into walking, turning, crouching and teleporting. There is one controller, in the
// permanent scene. Code that needs the player to stand still reserves a mode; the reservation with the highest priority
// wins:
//
//     VelinManager::Locomotion()->ReserveLocomotionMode(LocomotionController::ModeReserveType::DisableBySystem, this);
//     VelinManager::Locomotion()->DisposeLocomotionMode(this);
//
// | stick mode     | left stick                           | right stick                  |
// |----------------|--------------------------------------|------------------------------|
// | `Hybrid`       | walks                                | turns; forward, it teleports |
// | `MovementOnly` | walks                                | turns                        |
// | `TeleportOnly` | teleports, and walks where it cannot | turns; forward, it teleports |
//
// The player aims a teleport while he holds the stick (the "teleport mode"), and teleports when he releases it. Set
// every layer mask of the controller in content, and leave out the player's own layer: a mask that is not set includes
// it.
#pragma once

#include "engine/core/contracts/ILocomotionController.h"
#include "engine/core/contracts/LocomotionTypes.h"
#include "foundation/core/OverridableProperty.h"
#include "foundation/core/ReservePriorityList.h"
#include "host/base/Pose.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Layers.h"
#include "host/physics/Queries.h"
#include "host/tweens/Ease.h"
#include "platform/VRDefine.h"

#include <array>
#include <memory>
#include <optional>
#include <vector>

namespace Fennic {
class ColorBlendElement;
}

namespace Fennic::Velin {

class ArcCaster;
struct CastArcArguments;
class DataLocomotionParameter;
class DataVisualTeleport;
class EntityPlayer;
class IParamTeleportRestriction;
class ITeleportTarget;
struct StateConfigLocomotion;
class TeleportRestrictionToken;
class TeleportReticle;

/// The place where a teleport would end. Without a target the player cannot land; `hit` is then where the arc struck.
struct TeleportLanding {
    Host::RayHit hit;
    Host::Ref<ITeleportTarget> target;
};

class LocomotionController final : public Host::Component, public ILocomotionController {
    HOST_TYPE(LocomotionController, Host::Component, HOST_FIELD(m_dataVisual), HOST_FIELD(m_arcCaster),
              HOST_FIELD(m_reticle), HOST_FIELD(m_threshouldMagnitudeRun), HOST_FIELD(m_thresholdMovementRepositon),
              HOST_FIELD(m_useCrouchByHeight), HOST_FIELD(m_threshouldCrouchHeight), HOST_FIELD(m_rotateOnTeleport),
              HOST_FIELD(m_rotateByControllerAxis), HOST_FIELD(m_layerMaskTeleport), HOST_FIELD(m_degreeLimitUp),
              HOST_FIELD(m_maxCountCheckBackward), HOST_FIELD(m_layerMaskTeleportStopper),
              HOST_FIELD(m_teleportArcCastPrecision), HOST_FIELD(m_distanceMaxFloorDrop),
              HOST_FIELD(m_overlapCheckRadius), HOST_FIELD(m_overlapCheckFootOffset),
              HOST_FIELD(m_overlapCheckLayerMask), HOST_FIELD(m_minimumYPosition), HOST_FIELD(m_defaultParameterData),
              HOST_FIELD(m_moveSpeedLerp), HOST_FIELD(m_moveSpeedStopLerp), HOST_FIELD(m_turnStartEaseTime),
              HOST_FIELD(m_turnEndEaseTime), HOST_FIELD(m_smoothTurnEase), HOST_OPERATION(ForceCancelTeleportMode),
              HOST_OPERATION(ForceStopTeleport), HOST_OPERATION(SetViewDownedForCrouch),
              HOST_OPERATION(SetDisableCrouchable), HOST_OPERATION(SetDisableStandable),
              HOST_OPERATION(ClearMoveVector), HOST_OPERATION(TiltLeft), HOST_OPERATION(TiltRight), HOST_ORDER(-10))

    using Parameter = Host::Ref<DataLocomotionParameter>;
    using Target = Host::Ref<ITeleportTarget>;
    using HandType = Platform::VRDefine::HandType;

public:
    using StickManipulationModeType = Velin::StickManipulationModeType;
    using TurnModeType = Velin::TurnModeType;

    /// How many owners keep their reservation on the return to the title: only the controller itself.
    static constexpr int RESRVED_COUNT_IN_TITLE = 1;

    /// The lowest speed of a glide, in metres per second.
    static constexpr float MIN_TELEPORT_SPEED = 0.001f;

    LocomotionController();

    /// Returns the engine's controller. Empty without an engine or a controller.
    static Host::Ref<LocomotionController> Find();

    void Initialize() override;

    // ---- Permission. The player can move only under `AllowByParameter` and `AllowByCommand` ----

    bool IsAllowMove() const { return m_isAllowMove; }

    /// The winning `ModeReserveType` as a number.
    Host::ReadOnlyValue<int> ReservesLocomotion() const { return m_reservesLocomotion.ReactiveCurrentPriority(); }

    /// Adds a reservation for `owner`, or replaces its earlier one. If the owner is a host object, the reservation also
    /// ends when it is destroyed.
    void ReserveLocomotionMode(ModeReserveType type, const Host::Identity& owner);
    void DisposeLocomotionMode(const Host::Identity& owner);
    std::shared_ptr<ReserveContainer::ScopeToken> CreateReserveTokenLocomotionMode(ModeReserveType type) override;

    /// Removes all reservations except the controller's own and those of tokens.
    void ForceResetToInitialState() override;

    // ---- Parameters ----

    /// The override with the highest priority, or else the default. Empty before `Initialize`; without parameters the
    /// player cannot move.
    const Parameter& CurrentParameter() const { return m_locomotionParameter.Value(); }
    const Parameter& DefaultParameterData() const { return m_defaultParameterData; }

    /// Overrides the parameters. Each priority, from 0 on, holds one override.
    void SetParameterOverride(const Parameter& parameter, int priority);

    /// Removes the override. Does nothing if this priority holds other parameters by now.
    void RemoveParameterOverride(const Parameter& parameter, int priority);

    // ---- The player's options. They are stored in the engine's configuration record, and take effect at once ----

    StickManipulationModeType StickManipulationMode() const;
    void SetStickManipulationMode(StickManipulationModeType mode);

    /// Returns what this choice means on the player's device. Without a left hand there are no sticks to choose for:
    /// the keys in their place always walk and teleport.
    static StickManipulationModeType EffectiveStickMode(StickManipulationModeType choice);

    /// The strength of the vignette while the player walks and turns, from 0 (none) to 1.
    float VignetteStrength() const;
    void SetVignetteStrength(float strength);

    /// Returns how strong a vignette of this strength is drawn on the player's device. A monitor fills only a part of
    /// what he sees, and the same vignette would hide most of its picture.
    static float ShownVignetteStrength(float strength);

    TurnModeType TurnType() const;
    void SetTurnType(TurnModeType type);
    bool IsTurnFade() const;
    void SetIsTurnFade(bool isTurnFade);

    /// The angle of one snap turn, in degrees.
    float TurnAngle() const;
    void SetTurnAngle(float degrees);

    /// The speed of a smooth turn, in degrees per second.
    float TurnSpeed() const;
    void SetTurnSpeed(float degreesPerSecond);

    // ==== Walking: LocomotionControllerWalking.cpp ====

    /// The player's current walking speed in metres per second.
    float PlayerSpeed() const { return m_playerSpeed; }

    /// Stops stick movement at once.
    void ClearMoveVector();

    // ==== Turning and crouching: LocomotionControllerTurning.cpp ====

    /// Make one snap turn to the left or right, with a fade if that option is on.
    void TiltLeft();
    void TiltRight();

    /// Turns the player to the right by `angle` degrees, and cancels a running teleport.
    void TiltRotate(float angle);

    /// Whether the player crouches, in his room or by a click of the stick. That slows him, and may forbid teleporting.
    /// It is set from the height of his eyes only with `m_useCrouchByHeight`.
    bool IsCrouch() const { return m_isCrouch; }
    void SetCrouch(bool isCrouch);

    /// Whether his own knees alone make him crouch. A lowered view does not count here.
    bool IsDucking() const;

    /// Whether the view is lowered for crouching. The player toggles this with a click of either stick.
    bool IsViewDownedForCrouch() const { return m_isViewDownedForCrouch; }
    void SetViewDownedForCrouch(bool isDowned) override { m_isViewDownedForCrouch = isDowned; }

    /// Whether the player can toggle the lowered view now.
    bool IsCrouchViewAllowed() const;

    /// Locks that keep the player from lowering or raising the view, until the storyline moves on.
    bool IsDisableCrouchable() const { return !m_isAllowMove || m_isDisableCrouchable; }
    void SetDisableCrouchable(bool isDisabled) { m_isDisableCrouchable = isDisabled; }
    bool IsDisableStandable() const { return m_isDisableStandable; }
    void SetDisableStandable(bool isDisabled) { m_isDisableStandable = isDisabled; }

    // ==== Aiming: teleport/LocomotionControllerAiming.cpp ====

    /// Publishes true when the player begins to aim, and false each time aiming is switched off, even if it was off
    /// already.
    Host::Observable<bool> OnTeleportModeChangedAsObservable() const { return m_subjectTeleportModeChanged; }

    /// Stops aiming without a teleport.
    void ForceCancelTeleportMode() { DisableTeleportSystem(); }

    /// Returns the arc for a hand with this world pose, from the current parameters.
    CastArcArguments CalculateCastArgs(const Host::Pose& hand) const;

    /// The warm-up at the beginning of aiming, in seconds. Releasing the stick during the warm-up does not teleport.
    bool IsTeleportInCooldown() const { return m_timeCooldownTeleportCurrent > 0; }
    float TimeCooldownTeleportCurrent() const { return m_timeCooldownTeleportCurrent; }
    float TimeCooldownTeleportMax() const { return m_timeCooldownTeleportMax; }

    // ==== Where the player may land: teleport/LocomotionControllerLanding.cpp ====

    /// Registers a zone. While any zone is registered, the player can land only inside one of them. Dispose the token
    /// to remove the zone.
    std::shared_ptr<TeleportRestrictionToken> RegisterTeleportRestriction(Host::Ref<IParamTeleportRestriction> zone);

    /// Whether the point lies in a registered zone. True if no zone is registered.
    bool IsInRestriction(const glm::vec3& position) const;

    /// Whether the player has no room at the point: somebody stands there, or there is a solid collider anywhere from
    /// his feet up to his eyes.
    bool CheckPositionOverlap(const glm::vec3& position) const;

    /// Returns the landing for an arc: where it strikes, or else the farthest ground below the arc on which the player
    /// can land.
    TeleportLanding CastArc(const CastArcArguments& arc);

    // ==== The teleport itself: teleport/LocomotionControllerTeleport.cpp ====

    /// Glides or warps the player to the target, depending on the current parameters. Cancels a running teleport.
    void TeleportToTarget(const Target& target, const glm::quat& rotation, const Host::RayHit& hit);

    bool IsTeleportInProgress() const { return m_isTeleportInProgress; }

    /// Stops a running teleport. A glide stops where the player is, and still reports its completion. A warp that is
    /// fading out moves the player at once, and reports no completion.
    void ForceStopTeleport() { m_ctsTeleportProgress.Cancel(); }

    /// Publish the target when a teleport starts and completes. On completion it is empty if it was destroyed
    /// meanwhile.
    Host::Observable<Target> OnTeleportStartAsObservable() const { return m_subjectOnTeleportStart; }
    Host::Observable<Target> OnTeleportCompletedAsObservable() const { return m_subjectOnTeleportCompleted; }

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    /// Returns the player entity. Empty until the engine has created it.
    static Host::Ref<EntityPlayer> Player();

    void FollowEngine();
    void OnModeChanged(int level);
    void OnParameterChanged();
    void FollowVignette();
    void FadeVignette(bool isShown);

    // Walking
    bool CanAcceptMove() const;
    void UpdateCharacterMovement(EntityPlayer& player);
    float MagnitudeToMovementSpeed(float magnitude) const;
    void MovePlayerContinuous(EntityPlayer& player, float targetSpeed);
    void MovePlayerVerticalContinuous(EntityPlayer& player);
    void CheckPlayerY(EntityPlayer& player) const;

    // Turning and crouching. The first three return whether the stick is pushed for a turn.
    bool Rotate();
    bool SnapRotate();
    bool SmoothRotate();
    void StopTurning();
    void Tilt(float angle);
    void DoTurnFade();
    void UpdateCrouch(const EntityPlayer& player);
    bool IsLow(const EntityPlayer& player) const;

    // Aiming
    bool CanAcceptTeleport(HandType hand) const;
    void UpdateTeleportInput();
    void StartTeleportMode(HandType hand);
    void EndTeleportMode(bool isAccepted);
    void DisableTeleportSystem();
    void HideAim();
    void ChooseTeleportAxis();
    void CastTeleport(const EntityPlayer& player);
    bool ValidateCastable(const EntityPlayer& player, const glm::vec3& arcStart) const;
    void SetLanding(TeleportLanding landing);
    void ShowLanding();
    void ShowRefusal();
    glm::quat GetTeleportRotation() const;

    // Landing
    glm::vec3 StandingSpaceCentre(const glm::vec3& feet) const;
    Target TargetToStandOn(const Host::RayHit& hit) const;
    Target TargetToLandOn(const Host::RayHit& hit) const;
    std::optional<Host::RayHit> ProbeBelowArc(const CastArcArguments& arc, float time) const;
    std::optional<TeleportLanding> CastDropBackward(const CastArcArguments& arc, float timeCollision) const;
    std::optional<glm::vec3> GetRecommendPosition(const CastArcArguments& arc, float frontTime,
                                                  const glm::vec3& back) const;
    std::optional<glm::vec3> CalculateInRestrictionBorder(const glm::vec3& origin, const glm::vec3& front,
                                                          const glm::vec3& back) const;

    // The teleport
    Host::Task<> TeleportFastAsync(Target target, glm::quat rotation, Host::RayHit hit);
    Host::Task<glm::vec3> FadeAndWarpAsync(Host::Pose goal, Host::CancellationToken token);
    Host::Task<> GlideAsync(Host::Pose goal, Host::CancellationToken token);
    float CalculateTeleportLerpTime(float distance) const;
    glm::vec3 CheckTeleportObstacle(const glm::vec3& start, const glm::vec3& target);

    // ---- Authored. Lengths are in metres, times in seconds ----

    Parameter m_defaultParameterData;

    float m_threshouldMagnitudeRun = 0.95f;     // stick deflection from which the player runs, 0 to 1
    float m_thresholdMovementRepositon = 0.8f;  // a head farther from the body is moved back to it when walking begins
    float m_moveSpeedLerp = 0.245f;             // speeding up: factor of the speed difference, per frame
    float m_moveSpeedStopLerp = 0.245f;         // slowing down: factor of the speed difference, per frame
    float m_minimumYPosition = -256;            // who falls below this height returns to spawn 0, or to the origin

    float m_turnStartEaseTime = 0.4f;
    float m_turnEndEaseTime = 0.15f;
    Host::Ease m_smoothTurnEase = Host::Ease::InOutQuad;
    bool m_useCrouchByHeight = false;
    float m_threshouldCrouchHeight = 0.15f;  // how far his real head has to sink before he counts as crouched

    Host::Ref<DataVisualTeleport> m_dataVisual;
    Host::Ref<ArcCaster> m_arcCaster;
    Host::Ref<TeleportReticle> m_reticle;
    bool m_rotateOnTeleport = false;        // the player arrives facing the teleport direction
    bool m_rotateByControllerAxis = false;  // the stick also turns that direction
    Host::LayerMask m_layerMaskTeleport;    // layers that the arc can strike
    float m_degreeLimitUp = -80;            // pitch limit: a hand that points up more steeply shows only a stub
    int m_maxCountCheckBackward = 100;      // maximum steps of the search back along the arc
    float m_distanceMaxFloorDrop = 0;       // how far below the arc that search looks for ground; 0 finds none
    Host::LayerMask m_layerMaskTeleportStopper;
    float m_teleportArcCastPrecision = 0.01f;  // the line of sight to the hand starts this far inside the body's height

    // The column that must be free above a landing point: its radius, its distance from the ground, and the layers that
    // block it.
    float m_overlapCheckRadius = 0.3f;
    float m_overlapCheckFootOffset = 0.08f;
    Host::LayerMask m_overlapCheckLayerMask;

    // ---- At run time ----

    ReservePriorityList m_reservesLocomotion{static_cast<int>(ModeReserveType::MAX)};
    bool m_isAllowMove = false;
    OverridableProperty<Parameter> m_locomotionParameter;
    std::shared_ptr<StateConfigLocomotion> m_stateConfigLocomotion;
    std::shared_ptr<ColorBlendElement> m_blendElementTeleport;  // the screen fade of warps and snap turns
    Host::CancellationSource m_vignetteCancellationTokenSource;

    float m_playerSpeed = 0;
    glm::vec3 m_lastMoveDirection{0};
    bool m_lastHasSmoothMoveInput = false;

    float m_turnProgress = 0;  // progress of a smooth turn's easing, from 0 to 1
    float m_lastXInput = 0;
    bool m_lastHasSmoothTurnInput = false;
    bool m_isCrouch = false;
    bool m_isViewDownedForCrouch = false;
    bool m_isDisableCrouchable = false;
    bool m_isDisableStandable = false;

    bool m_isTeleportMode = false;
    HandType m_teleportHand = HandType::Right;
    Host::Ref<Host::Transform> m_transformTeleportStart;  // of that hand; kept when aiming ends
    glm::vec2 m_lastTeleportAxis{0};
    float m_timeCooldownTeleportCurrent = 0;
    float m_timeCooldownTeleportMax = 1;
    TeleportLanding m_lastLanding;
    std::vector<std::shared_ptr<TeleportRestrictionToken>> m_teleportRestrictions;
    std::array<Host::RayHit, 16> m_raycastHitsCache;

    bool m_isTeleportInProgress = false;
    Host::RunSlot m_teleportRuns;
    Host::CancellationSource m_ctsTeleportProgress;

    Host::Subject<bool> m_subjectTeleportModeChanged;
    Host::Subject<Target> m_subjectOnTeleportStart;
    Host::Subject<Target> m_subjectOnTeleportCompleted;
};

}  // namespace Fennic::Velin
