// Shows a part of something that is taller than itself. The player drags it, or turns a wheel over it. Nothing below
// its object is drawn or hit outside its rectangle.
//
//     m_list->SetPosition(0);                         // down to the latest line
#pragma once

#include "host/base/Bounds.h"
#include "host/objects/AuthoredEvent.h"
#include "host/panel/Widget.h"
#include "host/streams/Stream.h"

#include <glm/mat4x4.hpp>
#include <glm/vec4.hpp>

namespace Host {

class PanelRect;

class ScrollArea : public Widget, public DragBeginReceiver, public DragReceiver, public ScrollReceiver {
    HOST_TYPE(ScrollArea, Widget, HOST_FIELD(m_content), HOST_FIELD(m_position), HOST_FIELD(m_onChanged),
              HOST_OPERATION(SetPosition))

public:
    /// 1 shows the top, 0 the bottom.
    float Position() const { return m_position; }
    void SetPosition(float position);

    /// Nobody hears of it.
    void SetPositionSilently(float position);

    /// The new position, when it has really changed.
    Observable<float> ChangedAsObservable() { return m_onChanged.AsObservable(); }

    /// What it moves; a child.
    const Ref<PanelRect>& Content() const { return m_content; }
    void SetContent(Ref<PanelRect> content) { m_content = std::move(content); }

    /// From the world to a space in which all that shows lies from (0, 0) to (1, 1).
    glm::mat4 ClipSpace() const;

    /// Does any part of such a box show?
    bool Shows(const Bounds& bounds) const;

    /// Its own elements are no face: a whole list need not light up under a pointer.
    void Show() override;

protected:
    void OnDragBegin(PointerRecord& record) override;
    void OnDrag(PointerRecord& record) override;
    void OnScroll(PointerRecord& record) override;

private:
    /// Its rectangle, as far as the scrolling areas around it show it.
    glm::vec4 VisibleFrame() const;

    /// By how much the content is taller.
    float HiddenHeight() const;
    void Scroll(float distance);

    Ref<PanelRect> m_content;
    float m_position = 1;
    AuthoredEvent<float> m_onChanged;
    float m_dragged = 0;  // the height at which the pointer was last
};

}  // namespace Host
