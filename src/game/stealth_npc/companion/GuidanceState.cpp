/*
 * Takes the companion through three steps: the walk to the guidance point, a timed turn there, and
 * the arrival pose. `In` copies the request and starts at the walk; `Update` then runs one step
 * per frame, and no step leads back to an earlier one. She looks only ahead until the turn is
 * done, and `Out` returns her gaze to automatic.
 */
#include "game/stealth_npc/companion/GuidanceState.h"

#include "engine/characters/CharacterAnimationContainer.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerMath.h"
#include "foundation/math/Ramp.h"
#include "game/stealth_npc/companion/CompanionStory.h"
#include "game/stealth_npc/companion/FollowerLily.h"
#include "host/frame/Clock.h"

namespace Fennic::Solvane::Lily {
namespace {

using LookMode = LillyLookAtManager::Mode;

// Measures each heading from the same forward axis, so that her own, the point's and the one
// towards the player can be compared.
float YawOf(const glm::vec3& direction) {
    return Velin::PlayerMath::YawBetween(Host::Axis::Forward, direction);
}

}  // namespace

GuidanceState::StateInParameter::StateInParameter(Host::Ref<Host::Transform> point, std::string facial,
                                                  std::string motion, GuidanceMode kind)
    : guidancePoint(std::move(point)), arrivalFacial(std::move(facial)), arrivalMotion(std::move(motion)), mode(kind) {}

void GuidanceState::In(const StateInParameterBase* parameter) {
    const auto* const guidance = dynamic_cast<const StateInParameter*>(parameter);
    if (!guidance) {
        throw Host::ArgumentException("A guidance needs to know its point.");
    }
    // Copied, because the parameter lives only as long as this call.
    m_guidance = *guidance;
    m_state = State::Move;
    m_lily.ChangeFacial(m_parameter.normalFacial);
    m_lily.SetLookAtMode(LookMode::FrontOnly);
}

void GuidanceState::Update() {
    // Checked before the steps below, since `GoalYaw` dereferences the point.
    if (!m_guidance.guidancePoint) {
        return m_lily.EndGuidance();
    }
    if (Story::IsAnySequencePlaying()) {
        // Only the walking clip is replaced, so that she does not step on the spot; another pose
        // is left as it is. Neither the mover nor the arrival timer advances meanwhile, so a turn
        // goes on later from where it stopped.
        if (m_lily.Motion() == m_parameter.moveMotion) {
            m_lily.ChangeMotion(m_parameter.idleMotion);
        }
        return;
    }
    if (m_state == State::Move) {
        Update_Move();
    } else if (m_state == State::ArrivalTurn) {
        Update_ArrivalTurn();
    } else {
        Pose(m_guidance.arrivalMotion);
    }
}

// A sequence may have left her in another pose.
void GuidanceState::Pose(const std::string& motion) {
    if (m_lily.Motion() != motion) {
        m_lily.ChangeMotion(motion);
    }
}

void GuidanceState::Out() {
    m_lily.SetLookAtMode(LookMode::Auto);
}

void GuidanceState::OnPlayerTeleportCompleted(const Host::Ref<Velin::ITeleportTarget>& /*teleportTarget*/) {
    const auto& point = m_guidance.guidancePoint;
    // With him 3 m from the point and her 8 m, she is moved; with him 10 m away she stays, and
    // keeps her lead.
    if (point && !m_lily.IsEnabledAIStopper() &&
        glm::distance(Story::Player().Standpoint()->Position(), point->Position()) < m_mover.ToDistance(*point)) {
        m_lily.PlaceBesidePlayer();
    }
}

// ---- The way there ----

void GuidanceState::Update_Move() {
    m_mover.Update();
    // Standing still is not enough: a mover that halts farther from the path's end leaves her
    // waiting in the idle pose, still in this step.
    if (!m_mover.IsMoving() && m_mover.ToPathEndDistance() <= m_parameter.arrivalDistance) {
        Arrival();
    } else {
        Pose(m_mover.IsWalking() ? m_parameter.moveMotion : m_parameter.idleMotion);
    }
}

// ---- The arrival ----

void GuidanceState::Arrival() {
    m_state = State::ArrivalTurn;
    m_arrivalTimer = 0;
    // Kept for the whole turn, because each frame of it overwrites her rotation, and blending from
    // that would compound.
    m_arrivalInYaw = YawOf(m_lily.Place()->Forward());
    // A positive difference turns her right, a negative one left. The clip only animates the turn,
    // whatever its angle; the rotation itself is set in `Update_ArrivalTurn`. With no difference
    // the clip is skipped, but the turn time still runs.
    if (const float turn = GoalDeltaYaw(); turn != 0) {
        const auto& clips = Velin::VelinManager::Objects()->CharacterAnimations();
        const std::string name = turn > 0 ? clips->GetRightTurn45MotionName(TurnNamesCharaID)
                                          : clips->GetLeftTurn45MotionName(TurnNamesCharaID);
        m_lily.ChangeMotion(name);
    }
}

void GuidanceState::Update_ArrivalTurn() {
    m_arrivalTimer += Host::Clock::FrameTime();
    const float progress = m_parameter.turnTweenCurve(Ramp(0, m_parameter.arrivalTurnTime, m_arrivalTimer));
    // The goal is worked out anew in each frame, so with `CallPlayer` the turn follows a player
    // who walks around her.
    m_lily.Place()->SetRotation(
        Host::AxisRotation(Host::LerpAngle(m_arrivalInYaw, GoalYaw(), progress), Host::Axis::Up));
    if (m_arrivalTimer >= m_parameter.arrivalTurnTime) {
        ToIdle();
    }
}

void GuidanceState::ToIdle() {
    m_state = State::ArrivalIdle;
    m_lily.ChangeFacial(m_guidance.arrivalFacial);
    m_lily.ChangeMotion(m_guidance.arrivalMotion);
    // With `LookDirection` the gaze stays `FrontOnly`, as `In` has set it.
    if (m_guidance.mode == GuidanceMode::CallPlayer) {
        m_lily.SetLookAtMode(LookMode::PlayerFaceOnly);
    }
}

float GuidanceState::GoalYaw() const {
    return YawOf(m_guidance.mode == GuidanceMode::LookDirection
                     ? m_guidance.guidancePoint->Forward()
                     : Story::Player().Standpoint()->Position() - m_lily.Place()->Position());
}

float GuidanceState::GoalDeltaYaw() const {
    return Host::AngleDifference(YawOf(m_lily.Place()->Forward()), GoalYaw());
}

}  // namespace Fennic::Solvane::Lily
