/*
 * Decides each frame whether the viewer is in front of the point, and passes the result to the
 * trigger beside it and, through `Touchable`, to the button's visibility.
 */
#include "game/devices/props/holo_viewer/TouchablePoint.h"

#include "engine/player/interaction/InteractionTrigger.h"
#include "game/devices/props/holo_viewer/HoloViewerPanel.h"
#include "game/devices/props/holo_viewer/Viewer.h"
#include "host/base/Math.h"
#include "host/picture/Camera.h"

namespace Fennic::Solvane::SphereHoloViewer {

void TouchablePoint::OnStarted() {
    m_trigger = Self()->Get<Velin::InteractionTrigger>();
}

void TouchablePoint::OnFrame() {
    if (m_trigger) {
        m_isTouchable = IsFacingViewer();
        m_trigger->SetInteractable(m_isTouchable);
    }
    if (DelayOpenSubWindow && TargetPanel) {
        TargetPanel->SetDisableShowSubWindow(!DelayOpenCondition.CalculateConditions(nullptr));
    }
}

// Uses the main camera when there is no head position; with neither, the zero vector fails the
// length test. The angle must be strictly smaller, so the default of 0 degrees never passes.
bool TouchablePoint::IsFacingViewer() const {
    std::optional<glm::vec3> viewer = Viewer::HeadPosition();
    if (const auto camera = viewer ? nullptr : Host::Camera::Main()) {
        viewer = camera->Place()->Position();
    }
    const glm::vec3 toViewer = viewer ? *viewer - Place()->Position() : glm::vec3(0);
    return glm::length(toViewer) >= 0.001f && Host::Angle(toViewer, Place()->Forward()) < m_checkableAngle;
}

}  // namespace Fennic::Solvane::SphereHoloViewer
