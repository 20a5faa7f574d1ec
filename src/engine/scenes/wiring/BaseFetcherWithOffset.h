// Fetchers that put their object at an offset from a target, in every late update. This one hangs a sign upright, 1.2 m
// before the player's eyes:
//
//     { "$type": "FetcherWithOffsetPlatformEyeCamera", "m_positionOffset": [0, 0, 1.2],
//       "m_isIgnoreXRotate": true, "m_isIgnoreZRotate": true }
//
// By default the object is pinned where it was put first, until the fetcher is switched off and on again. With
// `m_isApplyOnce` off it follows. While the target is missing, an object that is not pinned is left alone.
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
    /// Puts the object in its place now, as the next late update would.
    void ForceFetch();

protected:
    void OnEnabled() override { m_pinned.reset(); }
    void OnLateFrame() override { ForceFetch(); }

    /// Returns the target's world position and rotation with its local scale, or nothing while it is missing.
    virtual std::optional<Host::ScaledPose> InternalGetFetchTarget() const = 0;

    /// Returns the offset along the target's axes. The target's scale does not stretch its position.
    virtual Host::ScaledPose InternalGetOffset() const;

private:
    std::optional<Host::ScaledPose> CalculatePose() const;
    glm::quat WithoutIgnoredAngles(const glm::quat& rotation) const;

    bool m_applyTargetScale = true;  // the target's scale times the offset's becomes the local one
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

/// Its target is any transform.
class FetcherWithOffset final : public BaseFetcherWithOffset {
    HOST_TYPE(FetcherWithOffset, BaseFetcherWithOffset, HOST_FIELD(m_targetTransform))

protected:
    std::optional<Host::ScaledPose> InternalGetFetchTarget() const override;

private:
    Host::Ref<Host::Transform> m_targetTransform;
};

/// Its target is the player's head.
class FetcherWithOffsetPlatformEyeCamera final : public BaseFetcherWithOffset {
    HOST_TYPE(FetcherWithOffsetPlatformEyeCamera, BaseFetcherWithOffset)

protected:
    std::optional<Host::ScaledPose> InternalGetFetchTarget() const override;
};

/// Its target is one of the player's hands. Any other value stands for the world's origin.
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
