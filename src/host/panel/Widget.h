// The base class of what the player can use on a panel: buttons, toggles, sliders and so on. Pointers hit a widget
// through the panel elements on its object and below.
//
// A widget tints its face to show its state: brighter under a pointer, darker while pressed, pale if it is not
// interactable. The face is the element in `m_face`, or if that is empty, all elements on the widget's object.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/pointer/Receivers.h"

namespace Host {

class PanelElement;

class Widget : public Component,
               public PointerEnterReceiver,
               public PointerExitReceiver,
               public PointerDownReceiver,
               public PointerUpReceiver {
    HOST_TYPE(Widget, Component, HOST_FIELD(m_isInteractable), HOST_FIELD(m_face), HOST_OPERATION(SetIsInteractable))

public:
    /// Whether the player can use the widget: its own flag and those of all panel groups above are on. Code can always
    /// change its value.
    bool IsInteractable() const;
    void SetIsInteractable(bool isInteractable) { m_isInteractable = isInteractable; }

    /// Updates what the player sees from the widget's fields. The panel calls this in every frame before drawing.
    virtual void Show();

protected:
    void OnDisabled() override;
    void OnPointerEnter(PointerRecord& record) override;
    void OnPointerExit(PointerRecord& record) override;
    void OnPointerDown(PointerRecord& record) override;
    void OnPointerUp(PointerRecord& record) override;

    /// Returns the point at which a pointer meets the widget's plane, in local space. Empty if it misses the plane or
    /// comes from behind.
    std::optional<glm::vec2> PlaceOf(const PointerRecord& record) const;

private:
    const Color& Tint() const;

    bool m_isInteractable = true;
    Ref<PanelElement> m_face;
    int m_pointersOnIt = 0;
    bool m_isPressed = false;
};

}  // namespace Host
