// The animation jobs that turn a character towards its look point, on top of the pose from its clips.
// `CharaAnimController` binds them to its bones and weights:
//
//     Host::JobNode lookAt(graph, SimpleLookAtJob{.HeadJoint = graph.Bone(head), .Target = graph.Place(point)}, 0);
//
// Body, neck and head look along their forward axes, the eyes along their up axes. Angles are in degrees.
#pragma once

#include "host/animation/graphs/PoseStream.h"
#include "host/tweens/Ease.h"

namespace Fennic::Velin {

/// The job for characters with eye bones. Each joint turns by a part of the angle that remains after the joints below
/// it.
struct LookAtJob {
    Host::PlaceHandle BaseTransform{};  // the character's root, whose yaw orients the limits of the eyes
    Host::BoneHandle LeftEyeJoint{};
    Host::BoneHandle RightEyeJoint{};
    Host::BoneHandle HeadJoint{};
    Host::BoneHandle NeckJoint{};
    Host::BoneHandle BodyJoint{};
    Host::PlaceHandle Target{};

    // The limits of the eyes: up and down, towards the nose and away from it.
    float UpLimit = 3;
    float DownLimit = -15;
    float InsideLimit = 13;
    float OutsideLimit = -13;

    Host::ValueHandle<float> Random{};                   // added to each angle of the eyes
    Host::ValueHandle<bool> IsLookAt{};                  // if false, the job does nothing
    Host::ValueHandle<float> LookAtTargetTimerWeight{};  // from 0 to 1; for all joints except the eyes
    Host::ValueHandle<float> BodyLookAtWeightHandle{};
    Host::ValueHandle<float> NeckLookAtWeightHandle{};
    Host::ValueHandle<float> HeadLookAtWeightHandle{};
    Host::ValueHandle<float> EyeLookAtWeightHandle{};

    // The part of the remaining angle by which each joint turns at weight 1.
    float BaseBodyWeight = 0.2f;
    float BaseNeckWeight = 0.25f;
    float BaseHeadWeight = 0.6f;
    float BaseEyeWeight = 1;

    float FrontWeightForwardAngle = 45;
    Host::Ease FrontWeightEase = Host::Ease::InQuint;
    Host::Ease PitchWeightEase = Host::Ease::InQuint;
    Host::Ease HeadPitchWeightEase = Host::Ease::Linear;
    float EyeBoneOffsetPanWeight = 0.25f;  // scales the yaw of the eyes

    void Evaluate(Host::PoseStream& stream) const;

    /// Returns the weight for a target `angle` degrees from straight ahead: 1 up to `forwardAngle`, then falling to 0
    /// for a target straight behind.
    static float GetFrontWeight(float angle, float forwardAngle, Host::Ease ease);

    /// Returns the weight for a target at a pitch of `angle` degrees: 1 for a level target, falling to 0 at 180
    /// degrees.
    static float GetPitchWeight(float angle, Host::Ease ease);
    static float GetHeadPitchWeight(float angle, Host::Ease ease) { return GetPitchWeight(angle, ease); }
};

/// The job for characters without eye bones. Body and neck turn by at most 15 degrees each, the head by 30.
struct SimpleLookAtJob {
    Host::BoneHandle HeadJoint{};
    Host::BoneHandle NeckJoint{};
    Host::BoneHandle BodyJoint{};
    Host::PlaceHandle Target{};

    Host::ValueHandle<bool> IsLookAt{};
    Host::ValueHandle<float> LookAtTargetTimerWeight{};  // 1 looks at the target, 0 in the preset direction
    Host::ValueHandle<float> LookAtNoneOffsetX{};        // the preset direction is (x, y, 1) in the world
    Host::ValueHandle<float> LookAtNoneOffsetY{};
    Host::ValueHandle<float> BodyLookAtWeightHandle{};
    Host::ValueHandle<float> NeckLookAtWeightHandle{};
    Host::ValueHandle<float> HeadLookAtWeightHandle{};

    void Evaluate(Host::PoseStream& stream) const;
};

}  // namespace Fennic::Velin
