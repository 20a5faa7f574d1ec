// The state of one pointer, such as a laser: where it points, what it has entered and what it has pressed. A
// `PointerModule` creates one record for each pointer and updates it; receivers get it with every event. Modules can
// derive their own class from it, by which receivers recognise their events.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/Ref.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <vector>

namespace Host {

class Component;
class SceneObject;

/// An object under a pointer, with the point at which it is hit. Lengths are in metres, positions in the world.
struct PointerHit {
    Ref<SceneObject> object{};  // empty for a modal panel, which lets nothing behind it be hit
    glm::vec3 position{0};
    glm::vec3 normal{0};
    float distance = 0;

    // Hits with a higher sort layer or order come first, whatever their distance.
    int sortLayer = 0;
    int sortOrder = 0;

    /// The panel that the object belongs to, if any, and its drawing order there. What is drawn later has a higher
    /// depth.
    Ref<Component> panel{};
    int depth = 0;
    float panelDistance = 0;  // distance of the nearest hit on that panel; set by `InterfaceEvents`
};

class PointerRecord : public Object {
public:
    int id = 0;

    /// The position in pixels from the lower left corner of the event camera's image.
    glm::vec2 position{0};
    glm::vec2 delta{0};
    glm::vec2 pressPosition{0};
    glm::vec2 scrollDelta{0};  // stays zero, since no pointer scrolls

    PointerHit currentHit;
    PointerHit pressHit;

    /// The object to which `InterfaceEvents::MovePointer` last moved the pointer.
    Ref<SceneObject> entered;

    /// All objects that the pointer is in: the entered object and everything above it.
    std::vector<Ref<SceneObject>> hovered;

    /// The object that received the press. `rawPressObject` is the one that was under the pointer at that moment.
    const Ref<SceneObject>& PressObject() const { return m_pressObject; }
    void SetPressObject(const Ref<SceneObject>& object);
    Ref<SceneObject> rawPressObject;

    /// The previous press object, to recognise double clicks.
    const Ref<SceneObject>& LastPress() const { return m_lastPress; }

    Ref<SceneObject> dragObject;
    bool usesDragThreshold = true;
    bool isDragging = false;

    bool isEligibleForClick = false;
    int clickCount = 0;
    double clickTime = 0;

    /// A receiver can set this to tell later receivers that the event is already handled.
    bool isUsed = false;

private:
    Ref<SceneObject> m_pressObject;
    Ref<SceneObject> m_lastPress;
};

}  // namespace Host
