/*
 * Turns a hit distance or a point in space into a drawn beam with a pointer, and trigger changes
 * into flags that last one frame. `AdjustLaserDistance` and `AimBeamAt` both go through
 * `ShowBeam`, which updates `m_isPointing`, the visibility and the pointer's scale, and calls
 * `ShapeBeam` if the length or direction has changed. `ShapeBeam` then places the line's points in
 * the laser's own space. Where something is hit, the pointer's position is set separately, after
 * the distance.
 */
#include "platform/laser/LaserController.h"

#include "host/animation/Constraints.h"
#include "host/base/Math.h"
#include "host/objects/SceneObject.h"
#include "host/picture/Camera.h"
#include "host/picture/visuals/LineVisual.h"
#include "platform/VRPlatformManager.h"
#include "platform/laser/LaserInputModule.h"
#include "platform/tracking/HandTracker.h"

#include <algorithm>

namespace Fennic::Platform {
namespace {

constexpr float PointerDistanceOnLoose = 4;  // metres

/// Straight lines between the keys.
Host::CurveKey CornerKey(float time, float value) {
    return {.time = time, .value = value, .isInWeighted = true, .isOutWeighted = true};
}

}  // namespace

void LaserController::OnCreated() {
    // `ShowBeam` overwrites the local scale, so it needs the original one to multiply. Scaling the
    // current value instead would add up from call to call.
    m_pointerDefaultScale = _objectPointer->Place()->LocalScale();
}

void LaserController::OnStarted() {
    if (const auto module = Module()) {
        module->AddLaser(this);
    }
    // `m_currentLength` is still 0 here, so this call gives the line its first shape before
    // anything is hit.
    AdjustLaserDistance(0);
    FollowTrigger();
    if (_isPointerLookCamera) {
        TurnPointerToCamera();
    }
}

void LaserController::OnDisabled() {
    AdjustLaserDistance(0);
}

void LaserController::OnDestroyed() {
    if (const auto module = Module()) {
        module->RemoveLaser(this);
    }
}

VRDefine::HandType LaserController::TrackerHandType() const {
    return m_tracker ? m_tracker->HandType() : VRDefine::HandType::None;
}

void LaserController::Vibrate(float length, float power) const {
    if (m_delegateVibrate) {
        m_delegateVibrate(length, power);
    }
}

Host::Ref<LaserInputModule> LaserController::Module() {
    return LaserInputModule::Instance();
}

// ---- Its trigger ----

void LaserController::FollowTrigger() {
    m_subjectOnTrigger
        .Subscribe([this](bool flag) {
            m_isTriggered = flag;
            m_isTriggerChangeRequested = true;
        })
        .AddTo(this);
    m_subjectOnTrigger.DelayFrames(1)
        .Subscribe([this](bool flag) {
            // Example: pressed in frame 10, released in frame 11 before the delayed `true`
            // arrives. `m_isTriggered` is then already false, so that `true` clears nothing, and
            // the release stays visible until its own delayed `false` comes.
            if (flag == m_isTriggered) {  // else there is a newer change, whose frame has not come yet
                m_isTriggerChangeRequested = false;
            }
        })
        .AddTo(this);
}

void LaserController::OnTriggerChanged(bool flag) {
    // Repeated reports of the same state are dropped, or a held trigger would count as pressed
    // again.
    if (flag != m_isTriggered) {
        m_subjectOnTrigger.Publish(flag);
    }
}

// ---- Its look ----

void LaserController::TurnPointerToCamera() {
    auto look = _objectPointer->Get<Host::LookConstraint>();
    if (!look) {
        look = _objectPointer->Add<Host::LookConstraint>();
    }
    const Host::ConstraintSource eye{VRPlatformManager::Instance()->EyeCamera()->Place()};
    // A constraint that the pointer already has is reused, and only its first source is replaced.
    if (look->SourceCount() == 0) {
        look->AddSource(eye);
    } else {
        look->SetSource(0, eye);
    }
    look->SetIsActive(true);
}

void LaserController::SetIsVisibleLaser(bool isVisible) {
    _isVisibleLaser = isVisible;
    ApplyVisibility();
}

void LaserController::ApplyVisibility() {
    const bool isShown = (m_isPointing || !_isAutoDisappear) && _isVisibleLaser && IsEnabled();
    _laserRenderer->SetEnabled(isShown);
    // A kept pointer ignores `m_isPointing` and `_isAutoDisappear`, so it can be visible while the
    // beam is hidden.
    _objectPointer->SetActive((isShown && m_isPointing) || (m_isPointerKept && _isVisibleLaser && IsEnabled()));
}

void LaserController::SetIsPointerKept(bool isKept) {
    if (std::exchange(m_isPointerKept, isKept) != isKept) {
        ApplyVisibility();
    }
}

void LaserController::AdjustLaserDistance(float pointerDistance) {
    ShowBeam(Host::Axis::Forward, pointerDistance);
}

void LaserController::AimBeamAt(const glm::vec3& worldPosition) {
    const glm::vec3 way = Place()->PointToLocal(worldPosition);
    ShowBeam(Host::Normalised(way), glm::length(way));
    // `ShowBeam` itself moves the pointer only in the loose case, so the position has to be set
    // here, after it.
    AdjustLaserPosition(worldPosition);
}

void LaserController::ShowBeam(const glm::vec3& direction, float pointerDistance) {
    constexpr int InFront = 10;
    constexpr float Gap = 0.01f;  // so that the beam does not stick in what it hits
    if (!_laserRenderer) {
        return;
    }
    m_isPointing = pointerDistance > 0;
    _laserRenderer->SetSortOrder(m_isPointing ? InFront : 0);
    ApplyVisibility();
    const bool isLoose = !m_isPointing && m_isPointerKept;
    const float pointerAt = isLoose ? PointerDistanceOnLoose : pointerDistance;
    // With both lengths at 2, a hit at 1.5 gives 1.49, and a hit at 5 gives 1.99, as does no hit
    // at all. A kept pointer still sits at 4, beyond the beam's end.
    const float length = (pointerAt > 0 ? std::min(pointerAt, _lengthLaserMax) : _lengthLaserOnLoose) - Gap;
    const bool isTurned = std::exchange(m_direction, direction) != direction;
    if (m_currentLength != length || isTurned) {
        ShapeBeam(length);
    }
    _objectPointer->Place()->SetLocalScale(m_pointerDefaultScale * GetDistanceScale(pointerAt));
    if (isLoose) {
        _objectPointer->Place()->SetLocalPosition(direction * pointerAt);
    }
}

void LaserController::ShapeBeam(float length) {
    const float boldBegin = std::min(length, _lengthBoldBegin);
    // The exchange stands first so that the new length is stored even if `_isScaleLaser` is off;
    // `SetLaserPosition` divides by it below.
    if (std::exchange(m_currentLength, length) != length && _isScaleLaser) {
        // As wide as it is far, times the renderer's own factor.
        _laserRenderer->SetWidth(
            Host::Curve({CornerKey(0, _lengthStart), CornerKey(0.5f, boldBegin), CornerKey(1, length)}));
    }
    const int last = _laserRenderer->PointCount() - 1;
    // With 5 points, a start of 0, a bold begin of 1 and a length of 2, `half` is 2 and the points
    // lie at 0, 0.5, 1, 1.5 and 2. The loop needs at least 3 points, so `half` is not 0 in it.
    const int half = (last + 1) / 2;
    for (int i = 1; i < last; ++i) {
        const float part = static_cast<float>(i) / static_cast<float>(half);
        SetLaserPosition(i,
                         i <= half ? std::lerp(_lengthStart, boldBegin, part) : std::lerp(boldBegin, length, part - 1));
    }
    SetLaserPosition(last, length);
    SetLaserPosition(0, _lengthStart);  // last, because a single point is the first one
}

void LaserController::SetBeamStart(const glm::vec3& place) {
    m_beamStart = place;
    if (_laserRenderer) {
        ShapeBeam(m_currentLength);
    }
}

void LaserController::SetLaserPosition(int pointIndex, float distance) {
    const float part = m_currentLength > 0 ? distance / m_currentLength : 0;
    // The offset of the start fades out towards the end, which therefore stays on the aimed point.
    // With a start of (0, -0.1, 0), a length of 2 and a distance of 1 along z, the result is (0,
    // -0.05, 1).
    _laserRenderer->SetPoint(pointIndex, m_beamStart * (1 - part) + m_direction * distance);
}

void LaserController::AdjustLaserPosition(const glm::vec3& worldPosition) {
    _objectPointer->Place()->SetPosition(worldPosition);
}

float LaserController::GetDistanceScale(float distance) const {
    // With a minimum of 0.5 and a base of 3, a distance of 6 gives 2, and everything below 0.5
    // gives about 0.17.
    return std::max(_scaleMinDistance, distance) / _scaleBaseDistance;
}

}  // namespace Fennic::Platform
