/*
 * Lines up the active children that have a rectangle along one axis, and leaves their place on the
 * other axis alone.
 */
#include "host/panel/PanelStack.h"

#include "host/objects/SceneObject.h"
#include "host/panel/PanelRect.h"

namespace Host {

void PanelStack::Arrange() {
    ScratchList<Ref<PanelRect>> rects;
    for (const Transform* const child : Place()->Children()) {
        const auto rect = child->Self()->Get<PanelRect>();
        if (rect && child->Self()->IsActiveSelf()) {
            rects.push_back(rect);
        }
    }
    const int axis = m_direction == StackDirection::Across ? 0 : 1;
    const auto own = Self()->Get<PanelRect>();
    if (own) {
        glm::vec2 size = own->Size();
        // There is one gap fewer than there are children, so an empty stack needs its own case.
        size[axis] = rects.empty() ? 0 : m_gap * static_cast<float>(rects.size() - 1);
        for (const auto& rect : rects) {
            size[axis] += rect->Size()[axis];
        }
        own->SetSize(size);
    }
    // Read after the new size is set, because the frame depends on it.
    const glm::vec4 frame = own ? own->Frame() : glm::vec4(0);
    const float way = axis == 0 ? 1.0f : -1.0f;
    float next = axis == 0 ? frame.x : frame.w;
    for (const auto& rect : rects) {
        const float length = rect->Size()[axis];
        // Downwards from 0, a child of height 2 with a pivot y of 0.75 begins 0.25 of its height
        // above the pivot, so it is placed at -0.5.
        const float pivot = axis == 0 ? rect->Pivot().x : 1 - rect->Pivot().y;  // from where it begins
        glm::vec2 place = rect->AnchoredPosition();
        place[axis] = next + way * length * pivot;
        rect->SetAnchoredPosition(place);
        next += way * (length + m_gap);
    }
}

}  // namespace Host
