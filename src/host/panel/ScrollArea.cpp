/*
 * Moves content behind a window and works out which part of the window can be seen. Dragging and
 * `SetPosition` change just the stored position; `Show` turns it into the content's place, so a
 * change is not visible before `Show` runs. Clipping is separate from this: it cuts the area's
 * frame by those of the areas around it.
 */
#include "host/panel/ScrollArea.h"

#include "host/objects/SceneObject.h"
#include "host/panel/PanelRect.h"
#include "host/pointer/PointerRecord.h"

#include <glm/gtc/matrix_transform.hpp>

namespace Host {

void ScrollArea::SetPosition(float position) {
    // Compares after clamping, so a position of 1.2 publishes nothing when the area is already at
    // 1.
    if (const float before = m_position; SetPositionSilently(position), m_position != before) {
        m_onChanged.Invoke(m_position);
    }
}

void ScrollArea::SetPositionSilently(float position) {
    m_position = std::clamp(position, 0.0f, 1.0f);
}

glm::vec4 ScrollArea::VisibleFrame() const {
    const auto rect = Self()->Get<PanelRect>();
    const glm::vec4 frame = rect ? rect->Frame() : glm::vec4(0);
    const Ref<Transform> parent = Place()->Parent();
    const auto around = parent ? parent->Self()->GetAbove<ScrollArea>() : nullptr;
    if (!around) {
        return frame;
    }
    // The outer area has already been cut by the ones around it, so one step up covers any depth
    // of nesting.
    const glm::vec4 outer = around->VisibleFrame();
    const glm::vec2 low = Place()->PointToLocal(around->Place()->PointToWorld({outer.x, outer.y, 0}));
    const glm::vec2 high = Place()->PointToLocal(around->Place()->PointToWorld({outer.z, outer.w, 0}));
    return {glm::max(glm::vec2(frame), low), glm::min(glm::vec2(frame.z, frame.w), high)};
}

glm::mat4 ScrollArea::ClipSpace() const {
    const glm::vec4 frame = VisibleFrame();
    const glm::vec3 low(frame.x, frame.y, 0);
    // An area that is wholly hidden has its low side above its high side. The lower limit keeps
    // the division below finite.
    const glm::vec3 size = glm::max(glm::vec3(frame.z, frame.w, 1) - low, 1e-6f);
    return glm::translate(glm::scale(glm::mat4(1), 1.0f / size), -low) * Place()->WorldToLocal();
}

bool ScrollArea::Shows(const Bounds& bounds) const {
    const auto [low, high] = bounds.Transformed(ClipSpace());
    return low.x <= 1 && low.y <= 1 && high.x >= 0 && high.y >= 0;
}

float ScrollArea::HiddenHeight() const {
    const auto rect = Self()->Get<PanelRect>();
    return rect && m_content ? std::max(m_content->Size().y - rect->Size().y, 0.0f) : 0;
}

void ScrollArea::Show() {
    const auto rect = Self()->Get<PanelRect>();
    if (rect && m_content) {
        // With content of height 5 in an area of height 2, 3 are hidden: position 1 puts the tops
        // together, and position 0 lifts the content by 3, so that the bottoms meet.
        const float top = rect->Frame().w + (1 - m_position) * HiddenHeight();
        m_content->SetAnchoredPosition({m_content->AnchoredPosition().x, top - m_content->Frame().w});
    }
}

void ScrollArea::Scroll(float distance) {
    if (const float hidden = HiddenHeight(); hidden > 0 && IsInteractable()) {
        // Dragging up by 1.5 with 3 hidden lowers the position by 0.5. Without hidden height there
        // is nothing to divide by.
        SetPosition(m_position - distance / hidden);
    }
}

void ScrollArea::OnDragBegin(PointerRecord& record) {
    m_dragged = PlaceOf(record).value_or(glm::vec2(0)).y;
}

void ScrollArea::OnDrag(PointerRecord& record) {
    if (const auto place = PlaceOf(record)) {
        // Takes the step since the last known y and stores the new one. When the pointer has no
        // place, the old y stays for the next call.
        Scroll(place->y - std::exchange(m_dragged, place->y));
    }
}

}  // namespace Host
