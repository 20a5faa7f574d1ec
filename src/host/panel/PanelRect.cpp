/*
 * Works out a rectangle around its pivot, and moves it by the object's local position.
 */
#include "host/panel/PanelRect.h"

#include "host/objects/Transform.h"

namespace Host {

glm::vec2 PanelRect::AnchoredPosition() const {
    return Place()->LocalPosition();
}

void PanelRect::SetAnchoredPosition(const glm::vec2& position) {
    Place()->SetLocalPosition({position, Place()->LocalPosition().z});
}

glm::vec4 PanelRect::Frame() const {
    // A size of (4, 2) with the pivot (0.5, 0) gives the frame (-2, 0, 2, 2).
    const glm::vec2 low = -m_pivot * m_size;
    return {low, low + m_size};
}

}  // namespace Host
