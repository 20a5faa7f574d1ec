/*
 * Checks the rig when a component is created, then stores the head and hand poses in the base's
 * fields in each frame, where the getters read them. The frame code relies on those checks: it
 * follows references and parents without testing them, and leaves scale out. A change to how a
 * pose is computed may therefore need a change to the checks above it.
 */
#include "platform/xr_rig/UserPoseCaches.h"

#include "platform/xr_rig/Validation.h"

namespace Fennic::Platform {

using Validation::Property;

// The level checks must come first, because the later ones follow the references and their
// parents. Head and hands must share a parent, since otherwise their local poses would be in
// different spaces.
void TransformLocalUserPoseCache::OnCreated() {
    Validation::ValidateLevel(_head, Property::Head);
    Validation::ValidateLevel(_leftHandGrip, Property::LeftHandGrip);
    Validation::ValidateLevel(_rightHandGrip, Property::RightHandGrip);
    Validation::ValidateParent(_leftHandGrip, _head->Parent(), Property::LeftHandGrip);
    Validation::ValidateParent(_rightHandGrip, _head->Parent(), Property::RightHandGrip);
    Validation::ValidateScale(_head, Property::Head);
    Validation::ValidateScale(_leftHandGrip, Property::LeftHandGrip);
    Validation::ValidateScale(_rightHandGrip, Property::RightHandGrip);
}

void TransformLocalUserPoseCache::OnFrame() {
    m_headPose = GetLocalPosRot(*_head);
    m_leftHandGripPose = GetLocalPosRot(*_leftHandGrip);
    m_rightHandGripPose = GetLocalPosRot(*_rightHandGrip);
}

void TransformHandOffsetLocalUserPoseCache::OnCreated() {
    Validation::ValidateLevel(_head, Property::Head);
    Validation::ValidateTwoLevel(_leftHandGrip, Property::LeftHandGrip);
    Validation::ValidateTwoLevel(_rightHandGrip, Property::RightHandGrip);
    Validation::ValidateTwoLevelParent(_leftHandGrip, _head->Parent(), Property::LeftHandGrip);
    Validation::ValidateTwoLevelParent(_rightHandGrip, _head->Parent(), Property::RightHandGrip);
    Validation::ValidateScale(_head, Property::Head);
    Validation::ValidateTwoLevelScale(_leftHandGrip, Property::LeftHandGrip);
    Validation::ValidateTwoLevelScale(_rightHandGrip, Property::RightHandGrip);
}

void TransformHandOffsetLocalUserPoseCache::OnFrame() {
    const auto belowOffset = [](const Host::Transform& grip) {
        const PosRot offset = GetLocalPosRot(*grip.Parent());
        // Brings the grip into the space of the offset's parent. With an offset at (0, 1, 0)
        // turned 90 degrees about y, a grip at (0, 0, 1) comes out at (1, 1, 0). The offset's
        // scale is not applied, which is right only because OnCreated requires it to be one.
        return PosRot{offset.position + offset.rotation * grip.LocalPosition(), offset.rotation * grip.LocalRotation()};
    };
    m_headPose = GetLocalPosRot(*_head);
    m_leftHandGripPose = belowOffset(*_leftHandGrip);
    m_rightHandGripPose = belowOffset(*_rightHandGrip);
}

// Parents and scales are free here, so the only check is that the fields are set. They are named
// by text because Property has no value for _poseParent.
void TransformUserPoseCache::OnCreated() {
    Validation::ValidateSet(_poseParent, "_poseParent");
    Validation::ValidateSet(_head, "_head");
    Validation::ValidateSet(_leftHandGrip, "_leftHandGrip");
    Validation::ValidateSet(_rightHandGrip, "_rightHandGrip");
}

void TransformUserPoseCache::OnFrame() {
    const glm::vec3 origin = _poseParent->Position();
    // Applied from the left, the inverse cancels the parent's turn: a parent turned 90 degrees
    // about y and a head turned 120 about the same axis give 30.
    const glm::quat back = glm::inverse(_poseParent->Rotation());
    const auto fromParent = [&](const Host::Transform& each) {
        return PosRot{each.Position() - origin, back * each.Rotation()};
    };
    m_headPose = fromParent(*_head);
    m_leftHandGripPose = fromParent(*_leftHandGrip);
    m_rightHandGripPose = fromParent(*_rightHandGrip);
}

}  // namespace Fennic::Platform
