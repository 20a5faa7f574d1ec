// One point of the hologram together with its button, for `SphereGrabController`. It places the button beside the
// sphere, on the side on which the player sees the point. A button without a `HoloViewerPanel` is placed, but has no
// line, reticle or locks.
#pragma once

#include "game/devices/props/holo_viewer/LockType.h"
#include "host/frame/Subscription.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::SphereHoloViewer {

class HoloViewerPanel;
class TouchablePoint;

class TouchableObject {
public:
    enum class DirectionType { None, Left, Right };

    /// How the line runs from the point to the button, in metres: towards the player to a bend, then sideways.
    struct Layout {
        float distance;      // from the sphere's centre to the bend
        float radius;        // how far the bend moves with the point
        float sideOffset;    // sideways, up to the bend
        float sideOffset2;   // sideways, after the bend
        float offsetFront;   // towards the player, after the bend
        float offsetFront2;  // towards the player, for the button
    };

    void Setup(const Host::Ref<SphereHoloViewer::TouchablePoint>& point, const Host::Ref<Host::SceneObject>& button);

    bool IsActive() const { return m_isActive; }
    /// Shows or hides the button, line and reticle. When this changes, the button chooses its side again.
    void UpdateSetActive(bool state);
    void UpdateLineAndButton(const glm::vec3& sphereCenter, const glm::vec3& cameraPosition, const Layout& layout,
                             bool forceFlip);
    void UpdateReticle() const;
    /// Whether the button belongs on the left. It keeps its `current` side while the point is within 30 degrees of the
    /// sphere's middle.
    bool CheckDirectionIsLeft(DirectionType current, const glm::vec3& sphereCenter,
                              const glm::vec3& cameraPosition) const;

    // ---- Locks, which last until the panel's next `OnFrame` ----

    SphereHoloViewer::LockType LockType() const;
    void SetButtonGrabLock() const;
    /// Locks this button if the other one is close to it and nearer to the player.
    void UpdateButtonBackLock(const TouchableObject& other) const;
    bool CheckNearPosition(const TouchableObject& other) const;

    Host::Ref<SphereHoloViewer::TouchablePoint> TouchablePoint;
    Host::Ref<Host::SceneObject> ButtonObject;

private:
    /// Returns the button's distance from the head. A button with an open window counts as a little nearer.
    float DepthFrom(const glm::vec3& head) const;

    bool m_isActive = false;
    Host::Ref<HoloViewerPanel> m_panel;
    DirectionType m_direction = DirectionType::None;
    Host::Subscription m_opening;
};

}  // namespace Fennic::Solvane::SphereHoloViewer
