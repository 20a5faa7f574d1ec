/*
 * Ties a point to its button's panel and works out, from the head, the sphere's centre and the
 * point, where the button and its line go. `Setup` comes first. After that, `UpdateSetActive`
 * should precede `UpdateLineAndButton` in a frame, since a change of visibility clears the side
 * that the layout then chooses afresh. The back lock compares finished button positions, so it
 * belongs after the layout of all buttons.
 */
#include "game/devices/props/holo_viewer/TouchableObject.h"

#include "game/devices/props/holo_viewer/HoloViewerPanel.h"
#include "game/devices/props/holo_viewer/TouchablePoint.h"
#include "game/devices/props/holo_viewer/Viewer.h"
#include "host/base/Math.h"

namespace Fennic::Solvane::SphereHoloViewer {
namespace {

constexpr float SteadyAngle = 30;       // degrees within which a button keeps its side
constexpr float ButtonSetBack = 0.1f;   // metres by which a button stands behind its line's last corner
constexpr float CrowdedGap = 0.15f;     // metres below which two buttons are in each other's way
constexpr float OpenAdvantage = 0.05f;  // metres

}  // namespace

void TouchableObject::Setup(const Host::Ref<SphereHoloViewer::TouchablePoint>& point,
                            const Host::Ref<Host::SceneObject>& button) {
    TouchablePoint = point;
    ButtonObject = button;
    m_panel = button ? button->Get<HoloViewerPanel>() : nullptr;
    if (!m_panel) {
        return;
    }
    m_panel->SetDisableShowSubWindow(point->DelayOpenSubWindow);
    m_panel->ForceDisableIndicator();
    m_panel->SetSubWindowSprite(point->Sprite, point->AdditionalPrefabs);
    point->TargetPanel = m_panel;
    // The handler captures the point and not `this`, because the vector that holds this object may
    // move it when it grows.
    m_opening = m_panel->OnOpenPanel().TakeUntilDestroyed(point.Get()).Subscribe([point] { point->OnOpen.Invoke(); });
}

void TouchableObject::UpdateSetActive(bool state) {
    if (std::exchange(m_isActive, state) != state) {
        // Called every frame, so the side is forgotten only on a real change; otherwise the button
        // could not keep its side near the middle.
        m_direction = DirectionType::None;
    }
    if (const auto panel = m_panel) {
        panel->SetReticleActive(state);
        state ? panel->EnableIndicator() : panel->DisableIndicator();
    }
}

// ---- Layout ----

void TouchableObject::UpdateLineAndButton(const glm::vec3& sphereCenter, const glm::vec3& cameraPosition,
                                          const Layout& layout, bool forceFlip) {
    const glm::vec3 point = TouchablePoint->Place()->Position();
    const glm::vec3 front = Host::Normalised(cameraPosition - sphereCenter);
    const glm::vec3 sight = Host::Normalised(cameraPosition - point);
    // The double cross product leaves the part of `front` that is perpendicular to `sight`. Its
    // length is the sine of the angle between them, so a point in line with the centre adds
    // nothing and `radius` is the upper limit.
    const glm::vec3 spread = glm::cross(-glm::cross(front, sight), sight) * layout.radius * glm::vec3(1, -1, 1);
    const bool isLeft = CheckDirectionIsLeft(m_direction, sphereCenter, cameraPosition) != forceFlip;
    // Has length 1 only while the head is level with the centre. It shrinks as the viewer gets
    // above or below the sphere, and the sideways offsets shrink with it.
    const glm::vec3 side = glm::cross(front, Host::Axis::Up) * (isLeft ? 1.0f : -1.0f);

    const glm::vec3 bend = sphereCenter + front * layout.distance + spread + side * layout.sideOffset;
    const glm::vec3 corner = bend + side * layout.sideOffset2 + front * (layout.offsetFront * 0.9f);
    const glm::vec3 toViewer = cameraPosition - corner;
    // The step back never exceeds the distance to the viewer. With the controller's default of 0.1
    // for `offsetFront2`, the 0.099 m forward nearly cancels the 0.1 m back.
    const glm::vec3 button = corner - Host::Normalised(toViewer) * std::min(glm::length(toViewer), ButtonSetBack) +
                             front * (layout.offsetFront2 * 0.99f);

    ButtonObject->Place()->SetPosition(button);
    const DirectionType direction = isLeft ? DirectionType::Left : DirectionType::Right;
    const bool hasChangedSide = std::exchange(m_direction, direction) != direction;
    if (m_panel) {
        m_panel->SetLine(std::array{point, bend, corner, button});
        if (hasChangedSide) {
            m_panel->ForceLookAt();
        }
    }
}

bool TouchableObject::CheckDirectionIsLeft(DirectionType current, const glm::vec3& sphereCenter,
                                           const glm::vec3& cameraPosition) const {
    const float angle = Host::SignedAngle(cameraPosition - sphereCenter,
                                          cameraPosition - TouchablePoint->Place()->Position(), Host::Axis::Up);
    // A button on the left stays there at -20 degrees and changes sides at -31. Without a side
    // yet, the sign alone decides, and zero counts as left.
    return current == DirectionType::None || std::abs(angle) > SteadyAngle ? angle >= 0
                                                                           : current == DirectionType::Left;
}

void TouchableObject::UpdateReticle() const {
    if (m_panel && m_isActive) {
        m_panel->SetReticlePosition(TouchablePoint->Place()->Position());
    }
}

// ---- Locks ----

SphereHoloViewer::LockType TouchableObject::LockType() const {
    return m_panel ? m_panel->CurrentLockType : SphereHoloViewer::LockType::None;
}

void TouchableObject::SetButtonGrabLock() const {
    if (m_panel) {
        // Adds to the reasons already set, such as a back lock. The enum needs its namespace here
        // because inside the class `LockType` names the method.
        m_panel->CurrentLockType |= SphereHoloViewer::LockType::GrabDisable;
    }
}

void TouchableObject::UpdateButtonBackLock(const TouchableObject& other) const {
    const auto head = Viewer::HeadPosition();
    if (head && m_panel && m_isActive && other.m_isActive && CheckNearPosition(other) &&
        other.DepthFrom(*head) < DepthFrom(*head)) {
        m_panel->CurrentLockType |= SphereHoloViewer::LockType::BackDisable;
    }
}

bool TouchableObject::CheckNearPosition(const TouchableObject& other) const {
    return glm::distance(ButtonObject->Place()->Position(), other.ButtonObject->Place()->Position()) < CrowdedGap;
}

float TouchableObject::DepthFrom(const glm::vec3& head) const {
    // The advantage keeps an open window usable beside a slightly nearer button: open at 1.03 m
    // counts as 0.98 and wins against a closed one at 1 m.
    const bool isOpen = m_panel && m_panel->OpenedSubWindow();
    return glm::distance(ButtonObject->Place()->Position(), head) - (isOpen ? OpenAdvantage : 0);
}

}  // namespace Fennic::Solvane::SphereHoloViewer
