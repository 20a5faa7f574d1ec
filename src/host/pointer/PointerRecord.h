// One pointer, such as a laser, from frame to frame: where it points, what it has entered and what it has pressed. A
// `PointerModule` makes one for each pointer and keeps it up to date; receivers get it with every event. Modules derive
// their own from it, and receivers tell whose event it is by the exact class.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/Ref.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <vector>

namespace Host {

class Component;
class SceneObject;

/// What lies under a pointer.
struct PointerHit {
    Ref<SceneObject> object;
    glm::vec3 position{0};
    glm::vec3 normal{0};
    float distance = 0;

    // Higher ones come first, whatever the distance.
    int sortLayer = 0;
    int sortOrder = 0;

    /// The panel that draws it, if one does, and its place there: the later it is drawn, the higher.
    Ref<Component> panel{};
    int depth = 0;
    float panelDistance = 0;  // of the nearest hit on that panel; `InterfaceEvents` fills it in
};

class PointerRecord : public Object {
public:
    int id = 0;

    /// In pixels from the lower left corner, as the event camera sees it.
    glm::vec2 position{0};
    glm::vec2 delta{0};
    glm::vec2 pressPosition{0};
    glm::vec2 scrollDelta{0};

    PointerHit currentHit;
    PointerHit pressHit;

    /// What it was last moved to; see `InterfaceEvents::MovePointer`.
    Ref<SceneObject> entered;

    /// All that have been told of an enter and of no exit yet, from the entered object upwards.
    std::vector<Ref<SceneObject>> hovered;

    /// The object that took the press, and the one that lay under the pointer then.
    const Ref<SceneObject>& PressObject() const { return m_pressObject; }
    void SetPressObject(const Ref<SceneObject>& object);
    Ref<SceneObject> rawPressObject;

    /// The press object before the present one. Double clicks need it.
    const Ref<SceneObject>& LastPress() const { return m_lastPress; }

    Ref<SceneObject> dragObject;
    bool usesDragThreshold = true;
    bool isDragging = false;

    bool isEligibleForClick = false;
    int clickCount = 0;
    double clickTime = 0;

    /// For receivers that want to tell later ones to keep their hands off.
    bool isUsed = false;

private:
    Ref<SceneObject> m_pressObject;
    Ref<SceneObject> m_lastPress;
};

}  // namespace Host
