/*
 * Runs a guard from frame to frame: sight, noises and tasks give him one target and one level of
 * awareness, and his walking, turning and shooting follow from that pair. `SetTargetAware` is the
 * gate that refuses lower levels, so a distraction or a forced target holds against the sight of
 * the player. `OnFrame` counts down the stuns and then takes one of three paths: simple, halted or
 * full. His passing state lies in `m_mind`, which a respawn replaces as a whole. A second
 * component sets the angle of his sight from his alarm and the player's crouch.
 */
#include "game/stealth_npc/stealth/guards/StealthEnemy.h"

#include "game/stealth_npc/stealth/run/StealthTimeManager.h"
#include "game/stealth_npc/stealth/senses/EnemyAttack.h"
#include "game/stealth_npc/stealth/senses/SightCalculator.h"
#include "game/stealth_npc/stealth/senses/StealthSound.h"
#include "game/stealth_npc/stealth/ways/BaseEnemyMovement.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Math.h"
#include "host/base/Random.h"
#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::Stealth {

using enum LevelAwarenessType;
using Host::Clock;

// ---- His life ----

void StealthEnemy::OnStarted() {
    // `Respawn` puts him back at this pose, so it is stored before a run can start him.
    m_initialPose = Place()->GetPose();
    m_movement->SetStoppingDistance(m_distanceClosing);
    m_sight->TargetEnterSightAsObservable()
        .Subscribe([this](const auto& seen) { NoteSighting(seen, true); })
        .AddTo(this);
    m_sight->TargetExitSightAsObservable()
        .Subscribe([this](const auto& lost) { NoteSighting(lost, false); })
        .AddTo(this);
    m_soundListener->OnSoundListenedAsObservable().Subscribe([this](const auto& sound) { Hear(*sound); }).AddTo(this);
    m_stealthGameManager->OnStartStealthAsObservable()
        .Subscribe([this] {
            // This does nothing if he is active already, so `Respawn` follows in its own right and
            // resets him even when a run starts without an end before it.
            SetActive(true);
            Respawn();
        })
        .AddTo(this);
    m_stealthGameManager->OnEndStealthAsObservable().Subscribe([this] { SetActive(false); }).AddTo(this);
    SetPlayer(m_player);
}

void StealthEnemy::SetActive(bool flag) {
    if (std::exchange(m_isActive, flag) == flag) {
        return;
    }
    if (flag) {
        LookForPlayer();
    } else {  // he no longer updates his walker and his animator, so both would go on
        m_movement->SetIsAgentStop(true);
        m_animator->Set("MoveZ", 0.0f);
    }
    m_subjectActiveChanged.Publish(flag);
}

// His sight goes on while he is not active, but reports the player only when he comes into view. So he asks about a
// player who is in view already.
void StealthEnemy::LookForPlayer() {
    m_isPlayerInSight = m_sight->IsInSight(m_player);
    m_mind.timeLookingPlayer = 0;
}

// Only `m_mind` is forgotten: the permissions to walk and shoot, simple mode, the tasks and
// `m_positionLastAware` stay as they were. The walker loses its path and stops before he is moved,
// so he does not set off from his first place towards an old target.
void StealthEnemy::Respawn() {
    m_movement->ClearPath();
    m_movement->SetIsAgentStop(true);
    m_movement->SetPositionAndRotation(m_initialPose.position, m_initialPose.rotation);
    m_isDead = false;
    m_mind = {};
    LookForPlayer();
    ShowBody(true);
    m_sight->SetEnabled(true);
}

void StealthEnemy::Die() {
    if (!std::exchange(m_isDead, true)) {
        ShowBody(false);
        m_sight->SetEnabled(false);
        m_soundDeath->PlaySound();
        m_subjectDied.Publish();
    }
}

void StealthEnemy::Damage(float stunTime) {
    if (m_isDead || IsStunDamage()) {
        return;
    }
    // A positive stun is stored before any event goes out, so a listener that hits him again is
    // turned away at the top. His target is dropped after `m_subjectDamaged`, so one that a
    // listener sets there is lost.
    m_mind.timeStunDamage = stunTime;
    m_mind.turn.reset();
    BreakOffAttack();
    m_subjectDamaged.Publish();
    RemoveTargetAware();
    m_animator->Fire("Damage");
    if (m_soundDamage) {
        m_soundDamage->PlaySound();
    }
}

void StealthEnemy::ShowBody(bool isShown) const {
    for (const auto& object : m_objectsVisible) {
        if (object) {
            object->SetActive(isShown);
        }
    }
}

void StealthEnemy::AddTask(int priority, std::shared_ptr<IEnemyTask> task) {
    m_taskContainer.AddTask(priority, std::move(task));
}

// ---- Awareness ----

bool StealthEnemy::SetTargetAware(const glm::vec3& position, LevelAwarenessType awareness,
                                  bool shouldEmitTargetChanged) {
    // An equal level passes, so he can get a new target while he stays in `Look` or `Attack`.
    // During `Distract` the `Attack` that `ReactToSight` asks for fails here, and he keeps to the
    // noise.
    if (awareness < m_mind.awareness) {
        return false;
    }
    const bool isRaised = std::exchange(m_mind.awareness, awareness) != awareness;
    const glm::vec3 before = std::exchange(m_positionLastAware, position);
    if (awareness == Distract) {
        m_mind.distractReturnPosition = before;
    }
    // The turn begins before the event, so a listener that asks `IsMoveable` already learns that
    // he stands and turns.
    BeginTurnIfNeeded();
    if (isRaised || shouldEmitTargetChanged) {
        m_subjectTargetChanged.Publish({awareness, m_positionLastAware});
    }
    return true;
}

void StealthEnemy::RemoveTargetAware() {
    m_mind.awareness = Missed;
    m_subjectTargetChanged.Publish({Missed, m_positionLastAware});
}

void StealthEnemy::AddSightTarget(const Host::Ref<ISightTarget>& target) {
    m_sight->AddSightTarget(target);
}

void StealthEnemy::NoteSighting(const Host::Ref<ISightTarget>& target, bool isInSight) {
    // Sight targets other than the player do not count. A repeated report is dropped too, because
    // it would restart `timeLookingPlayer` and delay his aim.
    if (m_isActive && !m_isDead && m_isPlayerInSight != isInSight && target.As<IStealthPlayer>()) {
        m_isPlayerInSight = isInSight;
        m_mind.timeLookingPlayer = 0;
    }
}

void StealthEnemy::Hear(const StealthSound& sound) {
    if (!m_isActive || m_isSimpleMode || m_isDead || IsStunAware() || IsStunDamage()) {
        return;
    }
    // A noise draws him from a chase only while the player is out of sight. It also costs him his
    // aim, so afterwards he needs the whole delay and warm-up again.
    if (m_mind.awareness == Attack || m_mind.awareness == Distract) {
        if (!sound.IgnoreOnAttack() && !m_isPlayerInSight && SetTargetAware(sound.Position(), Distract, true)) {
            BreakOffAttack();
            m_mind.timeDistract = m_distractLength;
        }
    } else if (SetTargetAware(sound.Position(), Look, true)) {
        // Set only if the noise was accepted: in `Forced` he refuses `Look` and walks on. While
        // this time runs, `Hear` ignores further noises, so a burst of them does not prolong the
        // stop.
        m_mind.timeStunAware = m_stunLength;
    }
}

// ---- A frame ----

void StealthEnemy::OnFrame() {
    if (StealthTimeManager::IsPaused() || !m_isActive) {
        return;
    }
    for (float* const stun : {&m_mind.timeStunAware, &m_mind.timeStunDamage}) {
        *stun = std::max(*stun - Clock::UnscaledFrameTime(), 0.0f);
    }
    if (m_isSimpleMode && !m_isDead) {
        UpdateSimply();
    } else if (m_isDead || IsStunDamage()) {
        m_movement->SetIsAgentStop(true);
    } else {
        UpdateFully();
    }
    // Read after the branches, because each of them sets the stop flag.
    m_animator->Set("MoveZ", m_movement->IsAgentStop() ? 0.0f : glm::length(m_movement->AgentVelocity()));
}

void StealthEnemy::UpdateSimply() {
    HeadForTarget(m_speedRun);
    m_movement->SetIsAgentStop(!IsTargetAvaiable() || !m_isMoveAllowed);
}

// The order matters. A distraction that ends here lets `ReactToSight` raise him to `Attack` in the
// same frame, and `HeadForTarget` then uses the new target and speed. `AdvanceWeapon` must follow
// `ReactToSight` to see its request to warm up; a request from a task waits for the next frame.
// The stop flag comes last, so a task that forbids walking takes effect at once.
void StealthEnemy::UpdateFully() {
    WaitOutDistraction();
    ReactToSight();
    HeadForTarget(m_mind.awareness == Attack ? m_speedRun : m_speedWalk);
    AdvanceWeapon();
    GiveUpAtTarget();
    m_taskContainer.Run();
    m_movement->SetIsAgentStop(!IsMoveable());
}

void StealthEnemy::WaitOutDistraction() {
    if (m_mind.awareness != Distract) {
        return;
    }
    m_mind.timeDistract = std::max(m_mind.timeDistract - Clock::UnscaledFrameTime(), 0.0f);
    if (m_mind.timeDistract == 0) {
        // Written directly, because `SetTargetAware` refuses a step down and `Look` is below
        // `Distract`. The call then only restores the old target and may begin a turn to it.
        m_mind.awareness = Look;
        SetTargetAware(m_mind.distractReturnPosition, Look, false);
    }
}

// He runs to the player at first sight, and aims once he has seen him for `m_attackDelayLength`. When the player then
// hides, he goes on with both for a while.
void StealthEnemy::ReactToSight() {
    bool isAiming = !m_isPlayerInSight && m_mind.tracking > 0;
    if (m_isPlayerInSight) {
        m_mind.timeLookingPlayer += Clock::FrameTime();
        isAiming = m_mind.timeLookingPlayer >= m_attackDelayLength;
        // Filled up only once he aims. A glimpse shorter than the delay leaves the share as it
        // was, so it neither renews nor ends the pursuit.
        m_mind.tracking = isAiming ? 1 : m_mind.tracking;
    } else if (isAiming) {
        const float length = m_player->IsCrouch() ? m_attackTrackTimeMaxCrouch : m_attackTrackTimeMaxStanding;
        // A share is stored instead of seconds, so that crouching shortens what is left. With
        // times of 10 and 1 seconds, a share of 0.5 lasts 5 more seconds for a standing player,
        // but 0.5 once he crouches.
        m_mind.tracking = length > 0 ? m_mind.tracking - Clock::FrameTime() / length : 0;
    } else {
        return;
    }
    SetTargetAware(AimPosition(), Attack, false);
    if (isAiming) {
        TryAttack(m_player->TransformCenter()->Position());
    }
}

// He misjudges where the player is. The error changes all the time, and is smallest when the two face each other and
// when he is about to fire.
glm::vec3 StealthEnemy::AimPosition() const {
    const Host::Transform& centre = *m_player->TransformCenter();
    const float wander = 2 * Host::Noise(StealthTimeManager::Time(), 0) - 1;
    // The dot product is -1 when they face each other, which gives 0, and 1 when they face the
    // same way, which gives 1. With a least rate of 0.2, a face-to-face guard who is halfway
    // through his warm-up errs by at most 0.2 * 0.5 = 0.1 of the offset, for a wander between -1
    // and 1.
    const float turnedAway = (glm::dot(Place()->Forward(), centre.Forward()) + 1) / 2;
    const float unready = m_maxWarmupAttack > 0 ? 1 - m_mind.timeWarmup / m_maxWarmupAttack : 0;
    const float error = wander * std::max(m_minimalOffsetRate, turnedAway) * std::max(m_minimalOffsetRate, unready);
    return centre.Position() + centre.DirectionToLocal(m_aimPlayerOffset * error);
}

void StealthEnemy::HeadForTarget(float speed) {
    if (IsTargetAvaiable()) {
        m_movement->SetTargetPosition(m_positionLastAware);
        m_movement->SetSpeed(speed);
        TurnToTarget();
    }
}

void StealthEnemy::GiveUpAtTarget() {
    if (IsNormalMode()) {
        return;
    }
    // Only an unbroken stay counts, as one frame away from the target starts the time again.
    // Giving up also clears the announcement, so the next attack publishes `m_subjectPreAttack`
    // anew.
    m_mind.timeStopped = IsTargetInClose() ? m_mind.timeStopped + Clock::FrameTime() : 0;
    if (m_mind.timeStopped > m_maxTimeAttackMode) {
        m_mind.timeStopped = 0;
        m_mind.hasAnnouncedAttack = false;
        RemoveTargetAware();
    }
}

// ---- Walking and turning ----

bool StealthEnemy::IsTargetInClose() const {
    // The walker decides by the stopping distance that `OnStarted` gave it, while
    // `IsPositionInClose` measures a straight line.
    return m_movement->IsTargetInClose();
}

bool StealthEnemy::IsPositionInClose(const glm::vec3& position) const {
    return glm::distance(Position(), position) <= m_distanceClosing;
}

bool StealthEnemy::IsMoveable() const {
    // The warm-up must have shrunk to 0, not merely have stopped. A guard who aimed for 0.6
    // seconds and then lost his mark stands for about 0.6 seconds more.
    return m_isMoveAllowed && !IsAttackInCooldown() && !IsStunAware() && !IsStunDamage() && m_mind.timeWarmup <= 0 &&
           !m_mind.turn;
}

glm::vec3 StealthEnemy::LevelWayTo(const glm::vec3& point) const {
    return (point - Position()) * glm::vec3(1, 0, 1);
}

void StealthEnemy::BeginTurnIfNeeded() {
    const glm::vec3 way = LevelWayTo(m_positionLastAware);
    // A turn in progress keeps its own target and is not restarted. A point straight above or
    // below him gives no direction to turn to.
    if (m_mind.turn || way == glm::vec3(0)) {
        return;
    }
    const glm::quat change = Host::LookRotation(way) * glm::inverse(Place()->Rotation());
    const float yaw = Host::AngleDifference(0, Host::EulerAngles(change).y);
    if (std::abs(yaw) > m_turnThreshold) {
        m_animator->Fire(yaw < 0 ? "LeftRotation" : "RightRotation");
        m_mind.turn = Turn{Place()->Rotation(), StealthTimeManager::Time(), m_positionLastAware};
    }
}

void StealthEnemy::TurnToTarget() {
    const glm::vec3 way = LevelWayTo(m_mind.turn ? m_mind.turn->target : m_positionLastAware);
    if (way == glm::vec3(0)) {
        // Without this the turn would stay open, and `IsMoveable` would hold him in place.
        m_mind.turn.reset();
    } else if (!m_mind.turn) {
        // A share of the remaining angle, so he slows down as he nears it: at a speed of 10, a
        // frame of 0.02 seconds covers 0.2 of what is left.
        const float share = Clock::UnscaledFrameTime() * m_speedLooking;
        Place()->SetRotation(Host::Slerp(Place()->Rotation(), Host::LookRotation(way), share));
    } else {
        const float elapsed = StealthTimeManager::Time() - m_mind.turn->startTime;
        // A duration of 0 ends the turn at once and keeps `smoothstep` from getting two equal
        // edges. At 0.85 seconds, half the turn is done after 0.425.
        const bool isOver = elapsed > m_turnDuration || m_turnDuration <= 0;
        const float share = isOver ? 1 : glm::smoothstep(0.0f, m_turnDuration, elapsed);
        Place()->SetRotation(Host::Slerp(m_mind.turn->startRotation, Host::LookRotation(way), share));
        if (isOver) {
            m_mind.turn.reset();
        }
    }
}

// ---- Shooting ----

bool StealthEnemy::TryAttack(const glm::vec3& position) {
    if (!m_isShootAllowed || m_isDead || IsAttackInCooldown() || m_mind.awareness == Distract ||
        m_attack->IsShootObstacled(position)) {
        return false;
    }
    // The first calls only ask for warm-up, which `AdvanceWeapon` adds later. With a warm-up of 1
    // second and frames of 0.02, he fires after about 50 frames of calls; with 0 he fires on the
    // first call, without the announcement.
    if (!IsAttackWarmup()) {
        m_mind.isWarmupRequested = true;
        if (!std::exchange(m_mind.hasAnnouncedAttack, true)) {
            m_subjectPreAttack.Publish();
        }
        return false;
    }
    m_subjectAttack.Publish();
    m_attack->ShootModeRelated(position);
    m_mind.isWarmupRequested = m_mind.hasAnnouncedAttack = false;
    m_mind.timeWarmup = 0;
    m_mind.timeCooldown = m_frequenceAttack;
    m_animator->Fire("Shot");
    return true;
}

// The warm-up grows only in frames in which he has tried to attack, and shrinks in all others.
void StealthEnemy::AdvanceWeapon() {
    const float seconds = Clock::FrameTime();
    const bool isWarmingUp = std::exchange(m_mind.isWarmupRequested, false);
    m_mind.timeCooldown = std::max(m_mind.timeCooldown - seconds, 0.0f);
    m_mind.timeWarmup = std::max(m_mind.timeWarmup + (isWarmingUp ? seconds : -seconds), 0.0f);
}

// The cooldown is left alone, so an interruption does not let him fire sooner.
void StealthEnemy::BreakOffAttack() {
    m_mind.timeLookingPlayer = m_mind.timeWarmup = m_mind.tracking = 0;
    m_mind.hasAnnouncedAttack = false;
}

// ---- The cone of his sight ----

void SightController::OnStarted() {
    m_sight->SightAngle = m_defaultSightAngle;
}

void SightController::OnFrame() {
    if (!StealthTimeManager::IsPaused()) {
        // Worked out from the default each time, so the factors do not pile up. A default of 40
        // with rates of 1.5 and 0.5 gives 30 when he is alarmed and the player crouches.
        m_sight->SightAngle = m_defaultSightAngle * (m_stealthEnemy->IsNormalMode() ? 1 : m_sightOnAwareRate) *
                              (m_player->IsCrouch() ? m_sightOnPlayerCrouch : 1);
    }
}

}  // namespace Fennic::Solvane::Stealth
