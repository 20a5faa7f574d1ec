/*
 * Moves and turns entities towards a goal that is worked out from their pose when the motion
 * begins. Both commands first wait until the entities are in place, then build a motion and pass
 * it through `WaitOrPass`. A timed motion is left to the entity's `WalkAsync` or `TurnAsync`,
 * while one at a speed runs in the helpers below. Those register with `StartWalking` or
 * `StartTurning` and stop through the token they get, which is how a later motion replaces them.
 */
#include "engine/commands/entity/MoveCommands.h"

#include "engine/core/sequences/CommandUtility.h"
#include "foundation/math/Flat.h"
#include "foundation/math/MoveHelper.h"
#include "host/base/Math.h"
#include "host/frame/PlayTime.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin {
namespace {

// Slower motions are not started: at speed 0 the step would stay 0, and the loop below would never
// reach a distant goal.
constexpr float LowestSpeed = 0.01f;  // metres or degrees per second
// A flattened direction shorter than this is too close to vertical, or to a single point, to give
// a heading.
constexpr float ShortestDirection = 0.001f;

constexpr float SlowdownDistance = 0.3f;  // metres before the goal
constexpr float SlowdownRate = 0.1f;      // the share of the speed that is left at the goal

Host::Task<> MoveAtSpeedAsync(Host::Ref<BaseEntity> entity, glm::vec3 goal, float speed) {
    // Sets the goal outright; the entity receives this action together with the walk.
    const auto arrive = [=] { entity->Place()->SetPosition(goal); };
    const Host::CancellationToken walk = entity->StartWalking(arrive).Token();
    const Host::PlayTime time;
    for (bool isThere = false; !isThere;) {
        const glm::vec3 position = entity->Place()->Position();
        const float distance = glm::distance(position, goal);
        // The pace drops near the goal: at 0.15 m the factor is halfway between 0.1 and 1, so a
        // speed of 1 becomes 0.55 m/s. Without the 0.1 that remains, the steps would shrink with
        // the distance and never quite arrive.
        const float step = speed * time.FrameTime() * Host::Lerp(SlowdownRate, 1, distance / SlowdownDistance);
        entity->Place()->SetPosition(Host::MoveTowards(position, goal, step));
        // Compares the distance from before the step: with 0.02 m left and a step of 0.03 m,
        // `MoveTowards` has just landed on the goal, and the loop ends without waiting another
        // frame.
        isThere = distance <= step;
        if (!isThere) {
            co_await Host::NextFrame(walk);
        }
    }
    // An empty walk takes the place of the finished one and its `arrive` action.
    entity->StartWalking();
}

Host::Task<> TurnAtSpeedAsync(Host::Ref<BaseEntity> entity, glm::quat goal, float speed) {
    const auto arrive = [=] { entity->Place()->SetRotation(goal); };
    const Host::CancellationToken turn = entity->StartTurning(arrive).Token();
    // The goal rotation is reduced to the direction it faces, since the helper turns towards a
    // direction.
    co_await MoveHelper::LookToXZAsync(entity->Self(), goal * Host::Axis::Forward, speed, turn);
    entity->StartTurning();
}

}  // namespace

// The token goes to the wait around the motion, never to the motion itself, so cancelling does not
// stop an entity halfway.
Host::Task<> BaseCommandEntityMotion::WaitOrPass(Host::Task<> motion, Host::CancellationToken token) const {
    return CommandUtility::WaitOrLetRun(CommandUtility::UntilOverAsync(std::move(motion), std::move(token)),
                                        WaitModeValue == WaitMode::Wait);
}

// ---- Moving ----

Host::Task<> CommandEntityMove::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    // Must come before `MoveAsync`, which reads the start and the goal from the entity's current
    // place. A move has no destination entity to wait for, hence `InvalidTarget`.
    co_await UntilInPlaceAsync(processor, ParamEntityTarget::InvalidTarget, token);
    co_await ForEachTargetAsync(processor,
                                [this, token](const auto& entity) { return WaitOrPass(MoveAsync(entity), token); });
}

Host::Task<> CommandEntityMove::MoveAsync(const Host::Ref<BaseEntity>& entity) const {
    const glm::vec3 start = entity->Place()->Position();
    // For an unrotated, unscaled entity at (5, 0, 0), a `Direction` of (0, 0, 2) gives the goal
    // (5, 0, 2).
    const glm::vec3 goal = entity->Place()->PointToWorld(Direction);
    if (MoveModeValue == MoveMode::Time) {
        const auto show = [=](float progress) { entity->Place()->SetPosition(Host::Lerp(start, goal, progress)); };
        return entity->WalkAsync(EaseParameter.Duration, show);
    }
    const bool isMoving = MoveModeValue == MoveMode::Speed && MoveSpeed >= LowestSpeed;
    return isMoving ? MoveAtSpeedAsync(entity, goal, MoveSpeed) : Host::Task<>();
}

// ---- Turning ----

Host::Task<> CommandEntityRotate::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    // `AngleFor` reads where the destination is, so that entity must be in place too.
    co_await UntilInPlaceAsync(processor, DestinationEntity, token);
    for (int index = 0; index < std::ssize(TargetEntities); ++index) {
        const auto entity = GetEntityWithCached(index, processor);
        if (!entity) {
            continue;
        }
        if (glm::length(Flat(entity->Place()->Forward())) < ShortestDirection) {
            if (RotateModeValue == RotateMode::Time && WaitModeValue == WaitMode::Wait) {
                co_await Host::Delay(EaseParameter.Duration, token);  // the sequence keeps its timing
            }
            // Ends the whole command, not just this entity's part: if the second of three faces
            // straight up, the first has been turned and the third is not.
            co_return;
        }
        co_await WaitOrPass(TurnAsync(entity, AngleFor(*entity, processor)), token);
    }
}

float CommandEntityRotate::AngleFor(const BaseEntity& entity, const SequenceProcessor& processor) const {
    if (RotateTypeValue != RotateType::TargetLookAt) {
        return RotateTypeValue == RotateType::Relative ? RotateDegreeOffset : 0;
    }
    const glm::vec3 point = entity.GetTargetPosition(DestinationEntity, DestinationCoodinate, &processor);
    const glm::vec3 way = Flat(point - entity.Place()->Position());
    if (glm::length(way) <= ShortestDirection) {
        // The point lies directly above, below or at the entity, so there is no direction to face
        // and the offset alone counts.
        return RotateDegreeOffset;
    }
    const float angle = Host::SignedAngle(entity.Place()->Forward(), way, Host::Axis::Up);
    // The offset widens the turn in whichever direction it goes: with an offset of 10, an angle of
    // 30 becomes 40 and -30 becomes -40.
    return angle < 0 ? angle - RotateDegreeOffset : angle + RotateDegreeOffset;
}

Host::Task<> CommandEntityRotate::TurnAsync(const Host::Ref<BaseEntity>& entity, float degrees) const {
    const glm::quat start = entity->Place()->Rotation();
    // Multiplying from the left turns about the world's vertical axis, even when the entity is
    // tilted; from the right it would be the entity's own up axis.
    const glm::quat goal = Host::AxisRotation(degrees, Host::Axis::Up) * start;
    if (RotateModeValue == RotateMode::Time) {
        const auto show = [=](float progress) { entity->Place()->SetRotation(Host::Slerp(start, goal, progress)); };
        return entity->TurnAsync(EaseParameter.Duration, show);
    }
    const bool isTurning = RotateModeValue == RotateMode::Speed && RotateSpeed >= LowestSpeed;
    return isTurning ? TurnAtSpeedAsync(entity, goal, RotateSpeed) : Host::Task<>();
}

}  // namespace Fennic::Velin
