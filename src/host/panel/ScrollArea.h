// Scrolls content that is taller than the area, by dragging. Everything below its object is clipped to its rectangle,
// and cannot be hit outside of it.
//
//     m_list->SetPosition(0);                         // scrolls to the bottom
#pragma once

#include "host/base/Bounds.h"
#include "host/objects/AuthoredEvent.h"
#include "host/panel/Widget.h"
#include "host/streams/Stream.h"

#include <glm/mat4x4.hpp>
#include <glm/vec4.hpp>

namespace Host {

class PanelRect;

class ScrollArea : public Widget, public DragBeginReceiver, public DragReceiver {
    HOST_TYPE(ScrollArea, Widget, HOST_FIELD(m_content), HOST_FIELD(m_position), HOST_FIELD(m_onChanged),
              HOST_OPERATION(SetPosition))

public:
    /// The scroll position: 1 is the top, 0 the bottom.
    float Position() const { return m_position; }
    void SetPosition(float position);

    /// The same as `SetPosition`, but publishes no change.
    void SetPositionSilently(float position);

    /// Publishes the new position, only if it really changes.
    Observable<float> ChangedAsObservable() { return m_onChanged.AsObservable(); }

    /// The rectangle that the area scrolls. It must be a child of the area's object.
    const Ref<PanelRect>& Content() const { return m_content; }
    void SetContent(Ref<PanelRect> content) { m_content = std::move(content); }

    /// Returns the matrix from the world to a space in which the visible part of the area spans (0, 0) to (1, 1).
    glm::mat4 ClipSpace() const;

    /// Whether any part of a box in world space is inside the visible area.
    bool Shows(const Bounds& bounds) const;

    /// Places the content. Unlike other widgets, a scroll area does not tint its elements under a pointer.
    void Show() override;

protected:
    void OnDragBegin(PointerRecord& record) override;
    void OnDrag(PointerRecord& record) override;

private:
    /// The part of the area's rectangle that the scroll areas around it leave visible: (left, bottom, right, top).
    glm::vec4 VisibleFrame() const;

    /// The height of the content that does not fit into the area, at least 0.
    float HiddenHeight() const;
    void Scroll(float distance);

    Ref<PanelRect> m_content;
    float m_position = 1;
    AuthoredEvent<float> m_onChanged;
    float m_dragged = 0;  // the pointer's last y in local space, while dragging
};

}  // namespace Host
