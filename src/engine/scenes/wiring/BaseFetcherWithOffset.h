// Components that place their object at an offset from a target, when it appears and in every late update. This one
// places a sign upright, 1.2 m in front of the player's eyes:
//
//     { "$type": "FetcherWithOffsetPlatformEyeCamera", "m_positionOffset": [0, 0, 1.2],
//       "m_isIgnoreXRotate": true, "m_isIgnoreZRotate": true }
//
// By default the pose is calculated once, and the object stays there until the component is disabled and enabled again,
// or the player recentres his view.
// With `m_isApplyOnce` set to false, the object follows the target. If the target is missing when the pose is needed,
// the object is not moved.
#pragma once

#include "host/base/Pose.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <optional>

namespace Fennic::Velin {

class BaseFetcherWithOffset : public Host::Component {
    HOST_TYPE(BaseFetcherWithOffset, Host::Component, HOST_FIELD(m_applyTargetScale), HOST_FIELD(m_isApplyOnce),
              HOST_FIELD(m_isIgnoreXRotate), HOST_FIELD(m_isIgnoreYRotate), HOST_FIELD(m_isIgnoreZRotate),
              HOST_FIELD(m_positionOffset), HOST_FIELD(m_rotationOffset), HOST_FIELD(m_scaleOffset),
              HOST_OPERATION(ForceFetch))

public:
    /// Places the object now, as the next late update would.
    void ForceFetch();

    /// Calculates the pose again, also where that is done only once, and places the object now.
    void FetchAnew();

protected:
    /// Moves the object to a world pose with its local scale, where it stays like one that was calculated.
    void Pin(const Host::ScaledPose& pose);

    /// Lets the next late update calculate the pose again.
    void Unpin() { m_pinned.reset(); }

    void OnCreated() override;
    void OnEnabled() override { FetchAnew(); }  // it is in its place already in the first frame that shows it
    void OnLateFrame() override { ForceFetch(); }

    /// Returns the target's world position and rotation with its local scale, or nothing while it is missing.
    virtual std::optional<Host::ScaledPose> InternalGetFetchTarget() const = 0;

    /// Returns the offset along the target's axes. The target's scale does not stretch its position.
    virtual Host::ScaledPose InternalGetOffset() const;

private:
    std::optional<Host::ScaledPose> CalculatePose() const;
    glm::quat WithoutIgnoredAngles(const glm::quat& rotation) const;

    bool m_applyTargetScale = true;  // the local scale becomes the target's times the offset's
    bool m_isApplyOnce = true;

    // Which Euler angles of the resulting rotation are set to 0.
    bool m_isIgnoreXRotate = false;
    bool m_isIgnoreYRotate = false;
    bool m_isIgnoreZRotate = false;

    glm::vec3 m_positionOffset{0};
    glm::vec3 m_rotationOffset{0};  // Euler angles in degrees
    glm::vec3 m_scaleOffset{1};

    std::optional<Host::ScaledPose> m_pinned;
};

/// Places its object relative to any transform.
class FetcherWithOffset final : public BaseFetcherWithOffset {
    HOST_TYPE(FetcherWithOffset, BaseFetcherWithOffset, HOST_FIELD(m_targetTransform))

protected:
    void OnEnabled() override;
    std::optional<Host::ScaledPose> InternalGetFetchTarget() const override;

private:
    Host::Ref<Host::Transform> m_targetTransform;
};

/// Places its object relative to the player's head.
class FetcherWithOffsetPlatformEyeCamera final : public BaseFetcherWithOffset {
    HOST_TYPE(FetcherWithOffsetPlatformEyeCamera, BaseFetcherWithOffset)

protected:
    std::optional<Host::ScaledPose> InternalGetFetchTarget() const override;
};

/// Places its object relative to one of the player's hands, or to the world's origin for any other value of
/// `m_targetHand`.
class FetcherWithOffsetPlatformHand final : public BaseFetcherWithOffset {
    HOST_TYPE(FetcherWithOffsetPlatformHand, BaseFetcherWithOffset, HOST_FIELD(m_targetHand))

public:
    HOST_INNER_ENUM(Hand, Left, Right)

protected:
    std::optional<Host::ScaledPose> InternalGetFetchTarget() const override;

private:
    Hand m_targetHand = Hand::Left;
};

}  // namespace Fennic::Velin
