// What a player can use on a panel: buttons, toggles, sliders and the like. Pointers reach it through the elements on
// its object and below.
//
// Its face shows how it stands: brighter under a pointer, darker while pressed, pale when it cannot be used. That is
// all on its own object, unless content names one element.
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
    /// Its own switch is on, and so are those of all panel groups above. Otherwise it ignores the player, but not code.
    bool IsInteractable() const;
    void SetIsInteractable(bool isInteractable) { m_isInteractable = isInteractable; }

    /// Brings what the player sees in line with its fields. Its panel does that in every frame, before anything is
    /// drawn.
    virtual void Show();

protected:
    void OnDisabled() override;
    void OnPointerEnter(PointerRecord& record) override;
    void OnPointerExit(PointerRecord& record) override;
    void OnPointerDown(PointerRecord& record) override;
    void OnPointerUp(PointerRecord& record) override;

    /// Where a pointer meets its plane, in its own space. None when it does not.
    std::optional<glm::vec2> PlaceOf(const PointerRecord& record) const;

private:
    const Color& Tint() const;

    bool m_isInteractable = true;
    Ref<PanelElement> m_face;
    int m_pointersOnIt = 0;
    bool m_isPressed = false;
};

}  // namespace Host
