// Turns the two sticks into walking, turning, crouching and teleporting. There is one, in the permanent scene. Whoever
// needs the player to stand still reserves a mode, and the highest reservation wins:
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
// A teleport is aimed for as long as the stick is held (the "teleport mode"), and happens when it is let go. No layer
// mask of the controller may include the player's own layer, which a mask that content leaves out does.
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

/// Where a teleport would end. Without a target the player cannot land, and the hit is where the arc struck.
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

    /// How many owners keep their reservation on the way back to the title: the controller itself.
    static constexpr int RESRVED_COUNT_IN_TITLE = 1;

    /// The lowest speed of a glide, in metres per second.
    static constexpr float MIN_TELEPORT_SPEED = 0.001f;

    LocomotionController();

    /// Returns the engine's controller. Empty when there is no engine, or it has none.
    static Host::Ref<LocomotionController> Find();

    void Initialize() override;

    // ---- Who may move. Only `AllowByParameter` and `AllowByCommand` let the player ----

    bool IsAllowMove() const { return m_isAllowMove; }

    /// The winning `ModeReserveType` as a number.
    Host::ReadOnlyValue<int> ReservesLocomotion() const { return m_reservesLocomotion.ReactiveCurrentPriority(); }

    /// Replaces the owner's earlier reservation. It also ends with the owner, if that is a host object.
    void ReserveLocomotionMode(ModeReserveType type, const Host::Identity& owner);
    void DisposeLocomotionMode(const Host::Identity& owner);
    std::shared_ptr<ReserveContainer::ScopeToken> CreateReserveTokenLocomotionMode(ModeReserveType type) override;

    /// Removes the reservations of all other owners. Those of tokens stay.
    void ForceResetToInitialState() override;

    // ---- Parameters ----

    /// The override of the highest priority, or the default. Empty before `Initialize`; nobody moves without one.
    const Parameter& CurrentParameter() const { return m_locomotionParameter.Value(); }
    const Parameter& DefaultParameterData() const { return m_defaultParameterData; }

    /// Priorities count from 0, and each holds one override.
    void SetParameterOverride(const Parameter& parameter, int priority);

    /// Does nothing when the priority holds another parameter by now.
    void RemoveParameterOverride(const Parameter& parameter, int priority);

    // ---- The player's options. They live in the engine's configuration record, and take effect at once ----

    StickManipulationModeType StickManipulationMode() const;
    void SetStickManipulationMode(StickManipulationModeType mode);

    /// From 0, for no vignette while he walks and turns, to 1.
    float VignetteStrength() const;
    void SetVignetteStrength(float strength);

    TurnModeType TurnType() const;
    void SetTurnType(TurnModeType type);
    bool IsTurnFade() const;
    void SetIsTurnFade(bool isTurnFade);

    /// The degrees of one snap turn.
    float TurnAngle() const;
    void SetTurnAngle(float degrees);

    /// The degrees per second of a smooth turn.
    float TurnSpeed() const;
    void SetTurnSpeed(float degreesPerSecond);

    // ==== Walking: LocomotionControllerWalking.cpp ====

    /// In metres per second.
    float PlayerSpeed() const { return m_playerSpeed; }

    /// Stops stick movement at once.
    void ClearMoveVector();

    // ==== Turning and crouching: LocomotionControllerTurning.cpp ====

    /// Make one snap turn, with its fade if the player wants that.
    void TiltLeft();
    void TiltRight();

    /// Turns the player to the right by so many degrees, and cancels a running teleport.
    void TiltRotate(float angle);

    /// Whether the player really ducks. That slows him, and may forbid teleporting. It follows his head only with
    /// `m_useCrouchByHeight`.
    bool IsCrouch() const { return m_isCrouch; }
    void SetCrouch(bool isCrouch);

    /// Whether his eye is lowered. A click of either stick toggles that.
    bool IsViewDownedForCrouch() const { return m_isViewDownedForCrouch; }
    void SetViewDownedForCrouch(bool isDowned) override { m_isViewDownedForCrouch = isDowned; }

    /// Whether the click is heard at all.
    bool IsCrouchViewAllowed() const;

    /// Locks keep the click from lowering or raising the eye, until the storyline moves on.
    bool IsDisableCrouchable() const { return !m_isAllowMove || m_isDisableCrouchable; }
    void SetDisableCrouchable(bool isDisabled) { m_isDisableCrouchable = isDisabled; }
    bool IsDisableStandable() const { return m_isDisableStandable; }
    void SetDisableStandable(bool isDisabled) { m_isDisableStandable = isDisabled; }

    // ==== Aiming: teleport/LocomotionControllerAiming.cpp ====

    /// True when the player begins to aim. False each time aiming is switched off, also when it was off already.
    Host::Observable<bool> OnTeleportModeChangedAsObservable() const { return m_subjectTeleportModeChanged; }

    /// Ends the aiming without a teleport.
    void ForceCancelTeleportMode() { DisableTeleportSystem(); }

    /// Returns the arc that a hand in this world pose casts under the parameter in force.
    CastArcArguments CalculateCastArgs(const Host::Pose& hand) const;

    /// The warm-up that begins with the aiming, in seconds. Letting go during it does not teleport.
    bool IsTeleportInCooldown() const { return m_timeCooldownTeleportCurrent > 0; }
    float TimeCooldownTeleportCurrent() const { return m_timeCooldownTeleportCurrent; }
    float TimeCooldownTeleportMax() const { return m_timeCooldownTeleportMax; }

    // ==== Where he may land: teleport/LocomotionControllerLanding.cpp ====

    /// While any zone is registered, the player lands only inside one of them. Disposing the token takes it back.
    std::shared_ptr<TeleportRestrictionToken> RegisterTeleportRestriction(Host::Ref<IParamTeleportRestriction> zone);

    /// Whether the point lies in a registered zone, or there is none.
    bool IsInRestriction(const glm::vec3& position) const;

    /// Whether something is in the way of standing at the point.
    bool CheckPositionOverlap(const glm::vec3& position) const;

    /// Finds the landing of an arc: where it strikes, or else the farthest ground below it that will do.
    TeleportLanding CastArc(const CastArcArguments& arc);

    // ==== The teleport itself: teleport/LocomotionControllerTeleport.cpp ====

    /// Glides or warps the player to the target, as the parameter in force says. Cancels a teleport that still runs.
    void TeleportToTarget(const Target& target, const glm::quat& rotation, const Host::RayHit& hit);

    bool IsTeleportInProgress() const { return m_isTeleportInProgress; }

    /// A glide stops where it is, and still reports its completion. A warp that is fading out happens at once, and
    /// reports none.
    void ForceStopTeleport() { m_ctsTeleportProgress.Cancel(); }

    /// The target of the completion is empty if it was destroyed on the way.
    Host::Observable<Target> OnTeleportStartAsObservable() const { return m_subjectOnTeleportStart; }
    Host::Observable<Target> OnTeleportCompletedAsObservable() const { return m_subjectOnTeleportCompleted; }

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    /// Empty until the engine has made him.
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
    void StartContinuousMovement(EntityPlayer& player);
    void MovePlayerContinuous(EntityPlayer& player, float targetSpeed);
    void MovePlayerVerticalContinuous(EntityPlayer& player);
    void CheckPlayerY(EntityPlayer& player) const;

    // Turning and crouching. The first three return whether the stick asks for a turn.
    bool Rotate();
    bool SnapRotate();
    bool SmoothRotate();
    void StopTurning();
    void Tilt(float angle);
    void DoTurnFade();
    void UpdateCrouch(const EntityPlayer& player);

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

    float m_threshouldMagnitudeRun = 0.95f;     // how far the stick is pushed for running, from 0 to 1
    float m_thresholdMovementRepositon = 0.8f;  // a head farther from the body is brought back when walking begins
    float m_moveSpeedLerp = 0.245f;             // the share of the missing speed that each frame gains
    float m_moveSpeedStopLerp = 0.245f;         // the share of the excess speed that each frame loses
    float m_minimumYPosition = -256;            // a player who falls below it returns to spawn 0

    float m_turnStartEaseTime = 0.4f;
    float m_turnEndEaseTime = 0.15f;
    Host::Ease m_smoothTurnEase = Host::Ease::InOutQuad;
    bool m_useCrouchByHeight = false;
    float m_threshouldCrouchHeight = 0.15f;  // a head this far below the eye height crouches

    Host::Ref<DataVisualTeleport> m_dataVisual;
    Host::Ref<ArcCaster> m_arcCaster;
    Host::Ref<TeleportReticle> m_reticle;
    bool m_rotateOnTeleport = false;        // he arrives facing the teleport direction, instead of where he looked
    bool m_rotateByControllerAxis = false;  // that direction follows the stick, instead of the hand alone
    Host::LayerMask m_layerMaskTeleport;    // of what the arc strikes
    float m_degreeLimitUp = -80;            // a hand that points up more steeply shows only a stub of the arc
    int m_maxCountCheckBackward = 100;      // the most steps of the search back along the arc
    float m_distanceMaxFloorDrop = 0;       // how far below the arc that search looks; at 0 it never lands
    Host::LayerMask m_layerMaskTeleportStopper;
    float m_teleportArcCastPrecision = 0.01f;  // the line from body to hand starts this far inside the body's height

    // The sphere that must be free above a landing point: its radius, its gap to the ground, and what blocks it.
    float m_overlapCheckRadius = 0.3f;
    float m_overlapCheckFootOffset = 0.08f;
    Host::LayerMask m_overlapCheckLayerMask;

    // ---- At run time ----

    ReservePriorityList m_reservesLocomotion{static_cast<int>(ModeReserveType::MAX)};
    bool m_isAllowMove = false;
    OverridableProperty<Parameter> m_locomotionParameter;
    std::shared_ptr<StateConfigLocomotion> m_stateConfigLocomotion;
    std::shared_ptr<ColorBlendElement> m_blendElementTeleport;  // the fade of warps and snap turns
    Host::CancellationSource m_vignetteCancellationTokenSource;

    float m_playerSpeed = 0;
    glm::vec3 m_lastMoveDirection{0};
    glm::vec3 m_continuousMoveLocalHorizontalOffset{0};  // from the body to the tracking space, along the latter's axes
    bool m_lastHasSmoothMoveInput = false;

    float m_turnProgress = 0;  // how far a smooth turn has eased in, from 0 to 1
    float m_lastXInput = 0;
    bool m_lastHasSmoothTurnInput = false;
    bool m_isCrouch = false;
    bool m_isViewDownedForCrouch = false;
    bool m_isDisableCrouchable = false;
    bool m_isDisableStandable = false;

    bool m_isTeleportMode = false;
    HandType m_teleportHand = HandType::Right;
    Host::Ref<Host::Transform> m_transformTeleportStart;  // of that hand; it stays when the aiming ends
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
