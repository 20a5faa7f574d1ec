/*
 * Reparents an object on request, and turns a billboard in each late frame. The billboard smooths
 * a direction, not a rotation, and carries the velocity from frame to frame.
 */
#include "game/devices/scene/events/TransformHelpers.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Solvane::ObjectControl {

void ManualReparent::SetParent(const Host::Ref<Host::Transform>& parent) {
    m_targetParent = parent;
    Reparent();
}

}  // namespace Fennic::Solvane::ObjectControl

namespace Fennic::Solvane::UI {

void HorizontalBillboard::OnCreated() {
    if (!m_targetTransform) {
        m_targetTransform = Place();
    }
}

void HorizontalBillboard::OnEnabled() {
    // Starts at the goal and at rest, so that the smoothing does not swing in from an old
    // direction.
    m_currentDirection = CalcDirection();
    m_currentVelocity = glm::vec3(0);
}

void HorizontalBillboard::OnLateFrame() {
    m_currentDirection = Host::SmoothDamp(m_currentDirection, CalcDirection(), m_currentVelocity, m_smoothTime,
                                          Host::Clock::FrameTime());
    // A zero direction defines no rotation, so the target keeps its last one.
    if (Host::Normalised(m_currentDirection) != glm::vec3(0)) {
        m_targetTransform->SetRotation(Host::LookRotation(m_currentDirection));
    }
}

glm::vec3 HorizontalBillboard::CalcDirection() const {
    const auto& platform = Platform::VRPlatformManager::Instance();
    if (!platform) {
        return Host::Axis::Forward;
    }
    // Horizontal offsets of 3 and 4 give 0.6 and 0.8, whatever the height.
    const glm::vec3 fromHead = m_targetTransform->Position() - platform->HeadObject()->Place()->Position();
    return Host::Normalised(Host::ProjectOnPlane(fromHead, Host::Axis::Up));
}

}  // namespace Fennic::Solvane::UI
