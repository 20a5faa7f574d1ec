/*
 * Calculates a pose from a target and an offset, and puts the object there on enabling and in each
 * late update. ForceFetch is the one place that moves the object: it uses the pinned pose if there
 * is one, and otherwise calculates one, which it pins if the pose is to be applied once. So
 * unpinning is how the other methods ask for a new calculation, and a missing target only means
 * another try in the next update.
 */
#include "engine/scenes/wiring/BaseFetcherWithOffset.h"

#include "host/base/Math.h"
#include "host/objects/Transform.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Velin {
namespace {

using Platform::VRPlatformManager;

std::optional<Host::ScaledPose> PoseOf(const Host::Component* target) {
    if (!target) {
        return std::nullopt;
    }
    const Host::Transform& place = *target->Place();
    return Host::ScaledPose{place.Position(), place.Rotation(), place.LocalScale()};
}

}  // namespace

// Recentring may turn him away from a menu. His head has its new pose one frame later.
void BaseFetcherWithOffset::OnCreated() {
    if (const auto& hub = VRPlatformManager::Instance()) {
        hub->PositionRecenteredObservable().DelayFrames(1).Subscribe([this] { Unpin(); }).AddTo(this);
    }
}

void BaseFetcherWithOffset::FetchAnew() {
    Unpin();
    ForceFetch();
}

// The pose is used as it is, without the offset, and holds until Unpin even where m_isApplyOnce is
// false.
void BaseFetcherWithOffset::Pin(const Host::ScaledPose& pose) {
    m_pinned = pose;
    ForceFetch();
}

void BaseFetcherWithOffset::ForceFetch() {
    const auto pose = m_pinned ? m_pinned : CalculatePose();
    if (!pose) {
        return;
    }
    if (m_isApplyOnce) {
        m_pinned = pose;
    }
    Place()->SetPose({pose->position, pose->rotation});
    if (m_applyTargetScale) {
        Place()->SetLocalScale(pose->scale);
    }
}

Host::ScaledPose BaseFetcherWithOffset::InternalGetOffset() const {
    return {m_positionOffset, Host::EulerRotation(m_rotationOffset), m_scaleOffset};
}

std::optional<Host::ScaledPose> BaseFetcherWithOffset::CalculatePose() const {
    return InternalGetFetchTarget().transform([this](const Host::ScaledPose& target) {
        // For a target at (0, 1.6, 0) that is turned 90 degrees about Y, the position offset (0,
        // 0, 1.2) gives (1.2, 1.6, 0), whatever the target's scale. The scales are multiplied: 2
        // and 0.5 give 1.
        const Host::ScaledPose offset = InternalGetOffset();
        return Host::ScaledPose{target.position + target.rotation * offset.position,
                                WithoutIgnoredAngles(target.rotation * offset.rotation), target.scale * offset.scale};
    });
}

glm::quat BaseFetcherWithOffset::WithoutIgnoredAngles(const glm::quat& rotation) const {
    const glm::bvec3 isIgnored{m_isIgnoreXRotate, m_isIgnoreYRotate, m_isIgnoreZRotate};
    if (!glm::any(isIgnored)) {
        return rotation;
    }
    // Where a flag is set, mix takes the 0: with X and Z ignored, the angles (20, 90, 5) become
    // (0, 90, 0). The offset's rotation is already included and loses these angles too, but the
    // position still follows the target's full rotation.
    return Host::EulerRotation(glm::mix(Host::EulerAngles(rotation), glm::vec3(0), isIgnored));
}

// A copy is enabled before it is put in its place, and its target with it. But a target that has just moved along with
// this object would add the offset once more.
void FetcherWithOffset::OnEnabled() {
    FetchAnew();
    // Without the pin, the next late update calculates the pose from where the copy and its target
    // are by then. A target below this object keeps the pin: with an offset of 1, a second
    // calculation would move both to 2.
    if (m_targetTransform && !m_targetTransform->IsBelow(*Place())) {
        Unpin();
    }
}

std::optional<Host::ScaledPose> FetcherWithOffset::InternalGetFetchTarget() const {
    return PoseOf(m_targetTransform.Get());
}

std::optional<Host::ScaledPose> FetcherWithOffsetPlatformEyeCamera::InternalGetFetchTarget() const {
    const auto& hub = VRPlatformManager::Instance();
    return hub ? PoseOf(hub->HeadObject().Get()) : std::nullopt;
}

std::optional<Host::ScaledPose> FetcherWithOffsetPlatformHand::InternalGetFetchTarget() const {
    if (m_targetHand != Hand::Left && m_targetHand != Hand::Right) {
        return Host::ScaledPose();
    }
    const auto& hub = VRPlatformManager::Instance();
    if (!hub) {
        return std::nullopt;
    }
    return PoseOf((m_targetHand == Hand::Left ? hub->LeftHandObject() : hub->RightHandObject()).Get());
}

}  // namespace Fennic::Velin
