/*
 * Passes a pointer click on to subscribers while the button is interactable.
 */
#include "host/panel/Button.h"

namespace Host {

void Button::OnPointerClick(PointerRecord&) {
    if (IsInteractable()) {
        m_onClick.Invoke();
    }
}

}  // namespace Host
