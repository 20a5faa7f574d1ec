/*
 * Counts the pointers on a widget and remembers a press; `Show` later turns both into a tint, so
 * pointer events themselves change nothing visible.
 */
#include "host/panel/Widget.h"

#include "host/objects/SceneObject.h"
#include "host/panel/Panel.h"
#include "host/panel/PanelElement.h"
#include "host/panel/PanelGroup.h"

namespace Host {
namespace {

constexpr Color Usual(1, 1, 1);
constexpr Color UnderPointer(1.35f, 1.35f, 1.35f);
constexpr Color Pressed(0.8f, 0.8f, 0.8f);
constexpr Color Unusable(1, 1, 1, 0.35f);

}  // namespace

bool Widget::IsInteractable() const {
    return m_isInteractable && PanelGroup::Above(*this).isInteractable;
}

const Color& Widget::Tint() const {
    if (!IsInteractable()) {
        return Unusable;
    }
    // A press wins over the highlight, even once the pointer has slid off.
    return m_isPressed ? Pressed : m_pointersOnIt > 0 ? UnderPointer : Usual;
}

void Widget::Show() {
    if (m_face) {
        m_face->SetTint(Tint());
        return;
    }
    for (const auto& element : Self()->GetAll<PanelElement>()) {
        element->SetTint(Tint());
    }
}

void Widget::OnDisabled() {
    m_pointersOnIt = 0;
    m_isPressed = false;
}

void Widget::OnPointerEnter(PointerRecord&) {
    // A count, since several pointers can be on it: when one of two leaves, 1 remains and the
    // widget stays bright.
    ++m_pointersOnIt;
}

void Widget::OnPointerExit(PointerRecord&) {
    // An exit can follow the reset in `OnDisabled`. At -1, the next pointer would only bring the
    // count to 0 and not brighten the widget.
    m_pointersOnIt = std::max(m_pointersOnIt - 1, 0);
}

void Widget::OnPointerDown(PointerRecord&) {
    m_isPressed = true;
}

void Widget::OnPointerUp(PointerRecord&) {
    m_isPressed = false;
}

std::optional<glm::vec2> Widget::PlaceOf(const PointerRecord& record) const {
    const auto panel = Self()->GetAbove<Panel>();
    return panel ? panel->PlaceOn(*Place(), record) : std::nullopt;
}

}  // namespace Host
