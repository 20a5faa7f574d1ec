/*
 * Turns joints towards a point by measuring the angle between where a joint faces and where the
 * point lies, then applying a weighted part of it. Both jobs work from the body up to the head,
 * and `LookAtJob` ends with the eyes. Each step writes its rotation to the stream before the next
 * joint is measured, so a later joint handles only what is left. Changing the order would change
 * the share of each joint.
 */
#include "engine/characters/graph/LookAtJob.h"

#include "foundation/math/MathHelper.h"
#include "host/base/Math.h"

#include <cmath>

namespace Fennic::Velin {
namespace {

using namespace Host;

/// How far a joint is from facing a point, in the world.
struct Aim {
    Aim(const PoseStream& stream, const BoneHandle& bone, const glm::vec3& looksAlong, const glm::vec3& point)
        : rotation(stream.Rotation(bone)),
          facing(rotation * looksAlong),
          toPoint(point - stream.Position(bone)),
          angle(Angle(facing, toPoint)) {}

    /// The turn towards the point by so many degrees; none when the point has no direction.
    glm::quat Turn(float degrees) const { return AxisRotation(degrees, glm::cross(facing, toPoint)); }

    glm::vec3 Left() const { return rotation * -Axis::Right; }

    // Members are initialised in the order of their declaration, and the later ones are computed
    // from the earlier, so this order must stay.
    glm::quat rotation;
    glm::vec3 facing;
    glm::vec3 toPoint;
    float angle;
};

float FrontWeightOf(const LookAtJob& job, const Aim& aim) {
    return LookAtJob::GetFrontWeight(aim.angle, job.FrontWeightForwardAngle, job.FrontWeightEase);
}

void TurnTrunk(const LookAtJob& job, PoseStream& stream, const BoneHandle& bone, float weight) {
    const Aim aim(stream, bone, Axis::Forward, stream.Position(job.Target));
    // The projection removes the sideways part, so only the height of the target counts as pitch.
    const float pitch = SignedAngle(aim.facing, ProjectOnPlane(aim.toPoint, aim.Left()), aim.Left());
    weight *= LookAtJob::GetPitchWeight(pitch, job.PitchWeightEase) * FrontWeightOf(job, aim);
    stream.SetRotation(bone, aim.Turn(aim.angle * weight) * aim.rotation);
}

// For the trunk the weight depends on the pitch to the target, for the head on the whole angle.
void TurnHead(const LookAtJob& job, PoseStream& stream, float weight) {
    const Aim aim(stream, job.HeadJoint, Axis::Forward, stream.Position(job.Target));
    // For a target 45 degrees away, the default easing gives 1 - 45 / 180 = 0.75 and the front
    // weight is 1. With the base weight of 0.6 the head turns by 45 * 0.45, about 20 degrees.
    weight *= LookAtJob::GetHeadPitchWeight(aim.angle, job.HeadPitchWeightEase) * FrontWeightOf(job, aim);
    stream.SetRotation(job.HeadJoint, aim.Turn(aim.angle * weight) * aim.rotation);
}

// The limits apply to angles about the world's axes. For a character who faces along z the pitch is the angle about x,
// and for one who faces along x it is the angle about z.
void TurnEye(const LookAtJob& job, PoseStream& stream, const BoneHandle& eye, float leftLimit, float rightLimit) {
    const Aim aim(stream, eye, Axis::Up, stream.Position(job.Target));
    const float weight = FrontWeightOf(job, aim) * stream.Get(job.EyeLookAtWeightHandle) * job.BaseEyeWeight;
    const glm::vec3 wanted = EulerAngles(aim.Turn(aim.angle * weight));
    const auto angle = [&](float degrees, float scale = 1) {
        // The random offset is added before the callers clamp, so it cannot push an angle past its
        // limit.
        return stream.Get(job.Random) + AngleDifference(0, degrees) * scale;
    };
    const auto pitch = [&](float degrees, float share) {
        // `share` tells how much this world axis acts as the pitch axis, and its sign tells which
        // direction is up. At yaw 0, x has share 1 and a range of -3 to 15; at yaw 180 its share
        // is -1 and the range becomes -15 to 3. At yaw 90 the pitch lies on z instead.
        return std::abs(share) * (share >= 0 ? Clamp(angle(degrees), -job.UpLimit, -job.DownLimit)
                                             : Clamp(angle(degrees), job.DownLimit, job.UpLimit));
    };
    const float yaw = glm::radians(EulerAngles(stream.Rotation(job.BaseTransform)).y);
    const glm::vec3 limited(pitch(wanted.x, std::cos(yaw)),
                            Clamp(angle(wanted.y, job.EyeBoneOffsetPanWeight), leftLimit, rightLimit),
                            pitch(wanted.z, -std::sin(yaw)));
    stream.SetRotation(eye, EulerRotation(limited) * aim.rotation);
}

}  // namespace

void LookAtJob::Evaluate(PoseStream& stream) const {
    if (!stream.Get(IsLookAt)) {
        return;
    }
    const float weight = stream.Get(LookAtTargetTimerWeight);
    TurnTrunk(*this, stream, BodyJoint, weight * BaseBodyWeight * stream.Get(BodyLookAtWeightHandle));
    TurnTrunk(*this, stream, NeckJoint, weight * BaseNeckWeight * stream.Get(NeckLookAtWeightHandle));
    TurnHead(*this, stream, weight * BaseHeadWeight * stream.Get(HeadLookAtWeightHandle));
    TurnEye(*this, stream, LeftEyeJoint, OutsideLimit, InsideLimit);
    // The right eye mirrors the left, so the limits swap places and signs. With an inside limit of
    // 13 and an outside limit of -10, the left eye would get -10 to 13 and the right eye -13 to
    // 10.
    TurnEye(*this, stream, RightEyeJoint, -InsideLimit, -OutsideLimit);
}

float LookAtJob::GetFrontWeight(float angle, float forwardAngle, Ease ease) {
    const float aside = std::abs(MathHelper::NormalizeAngleDegreeSigned(angle));
    // With a forward angle of 45, a target at 90 degrees gives 45 / 135, a third. `InQuint` makes
    // that about 0.004, so the weight is still 0.996 and drops mainly near 180.
    return aside <= forwardAngle ? 1 : 1 - EaseValue(ease, (aside - forwardAngle) / (180 - forwardAngle));
}

float LookAtJob::GetPitchWeight(float angle, Ease ease) {
    return 1 - EaseValue(ease, std::abs(angle) / 180);
}

void SimpleLookAtJob::Evaluate(PoseStream& stream) const {
    if (!stream.Get(IsLookAt)) {
        return;
    }
    const float weight = stream.Get(LookAtTargetTimerWeight);
    const glm::vec3 preset(stream.Get(LookAtNoneOffsetX), stream.Get(LookAtNoneOffsetY), 1);
    const glm::vec3 neutral = stream.Position(HeadJoint) + preset;
    const glm::vec3 point = Slerp(neutral, stream.Position(Target), weight);

    const auto turnTrunk = [&](const BoneHandle& bone, float share) {
        const Aim aim(stream, bone, Axis::Forward, point);
        // The timer weight counts twice, in the choice of `point` and in the size of the turn. At
        // full weight a body angle of 40 degrees with a share of 0.5 gives 20, which is cut to 15.
        stream.SetRotation(bone, aim.Turn(Clamp(aim.angle * weight * share, -15, 15)) * aim.rotation);
    };
    turnTrunk(BodyJoint, stream.Get(BodyLookAtWeightHandle) * 0.5f);
    turnTrunk(NeckJoint, stream.Get(NeckLookAtWeightHandle) / 1.5f);

    // Measured after body and neck have turned, so it holds only the remaining angle.
    const Aim head(stream, HeadJoint, Axis::Forward, point);
    const glm::quat toPreset = LookRotation(neutral - stream.Position(HeadJoint));
    const glm::quat toTarget =
        head.Turn(std::min(head.angle / 1.2f, 30.0f) * weight * stream.Get(HeadLookAtWeightHandle));
    stream.SetRotation(HeadJoint, Slerp(toPreset, toTarget, weight) * head.rotation);
}

}  // namespace Fennic::Velin
