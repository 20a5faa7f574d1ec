// One point of the hologram together with its button, as `SphereGrabController` keeps them. It lays the button out
// beside the sphere, on the side to which the point leans as the player sees it. A button without a `HoloViewerPanel`
// is only placed.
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
        float distance;      // of the bend from the sphere's centre
        float radius;        // by which the bend follows the point
        float sideOffset;    // sideways, up to the bend
        float sideOffset2;   // and after it
        float offsetFront;   // towards the player, after the bend
        float offsetFront2;  // and for the button
    };

    void Setup(const Host::Ref<SphereHoloViewer::TouchablePoint>& point, const Host::Ref<Host::SceneObject>& button);

    bool IsActive() const { return m_isActive; }
    /// Shows or hides button, line and reticle. A change lets the button choose its side anew.
    void UpdateSetActive(bool state);
    void UpdateLineAndButton(const glm::vec3& sphereCenter, const glm::vec3& cameraPosition, const Layout& layout,
                             bool forceFlip);
    void UpdateReticle() const;
    /// A button keeps its `current` side while the point is within 30 degrees of the sphere's middle.
    bool CheckDirectionIsLeft(DirectionType current, const glm::vec3& sphereCenter,
                              const glm::vec3& cameraPosition) const;

    // ---- Locks, which last until the panel's next frame hook ----

    SphereHoloViewer::LockType LockType() const;
    void SetButtonGrabLock() const;
    /// Locks this button if the other one crowds it and is nearer to the player.
    void UpdateButtonBackLock(const TouchableObject& other) const;
    bool CheckNearPosition(const TouchableObject& other) const;

    Host::Ref<SphereHoloViewer::TouchablePoint> TouchablePoint;
    Host::Ref<Host::SceneObject> ButtonObject;

private:
    /// The button's distance from the head. An open window counts as a little nearer.
    float DepthFrom(const glm::vec3& head) const;

    bool m_isActive = false;
    Host::Ref<HoloViewerPanel> m_panel;
    DirectionType m_direction = DirectionType::None;
    Host::Subscription m_opening;
};

}  // namespace Fennic::Solvane::SphereHoloViewer
