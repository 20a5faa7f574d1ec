/*
 * Keeps a number within a range and shows it by a handle and a fill. A press and a drag both turn
 * the pointer's place into a share of the rectangle's width, and that into a value. They go
 * through `SetValue`, so the player's changes are limited and published like those of code.
 */
#include "host/panel/Slider.h"

#include "host/base/Math.h"
#include "host/objects/SceneObject.h"
#include "host/panel/PanelImage.h"
#include "host/panel/PanelRect.h"
#include "host/pointer/PointerRecord.h"

namespace Host {

float Slider::Allowed(float value) const {
    // Rounds before limiting, so the ends win: in a range up to 2.5, a whole slider turns 2.7 into
    // 3 and then into 2.5.
    return Clamp(m_isWhole ? std::nearbyint(value) : value, m_lowest, m_highest);
}

void Slider::SetValue(float value) {
    if (const float allowed = Allowed(value); allowed != m_value) {
        m_value = allowed;
        m_onChanged.Invoke(m_value);
    }
}

void Slider::SetRange(float lowest, float highest) {
    m_lowest = lowest;
    m_highest = highest;
    // The old value may lie outside the new range; moving it inside publishes a change.
    SetValue(m_value);
}

void Slider::SetIsWhole(bool isWhole) {
    m_isWhole = isWhole;
    SetValue(m_value);
}

void Slider::Show() {
    Widget::Show();
    const float share = InverseLerp(m_lowest, m_highest, m_value);
    const auto rect = Self()->Get<PanelRect>();
    if (m_handle && rect) {
        const glm::vec4 frame = rect->Frame();
        m_handle->SetAnchoredPosition({glm::mix(frame.x, frame.z, share), m_handle->AnchoredPosition().y});
    }
    if (m_fill) {
        m_fill->SetFillAmount(share);
    }
}

void Slider::OnPointerDown(PointerRecord& record) {
    Widget::OnPointerDown(record);
    Follow(record);
}

void Slider::OnPotentialDrag(PointerRecord& record) {
    record.usesDragThreshold = false;
}

void Slider::OnDrag(PointerRecord& record) {
    Follow(record);
}

void Slider::Follow(const PointerRecord& record) {
    const auto rect = Self()->Get<PanelRect>();
    const auto place = PlaceOf(record);
    if (rect && place && IsInteractable()) {
        const glm::vec4 frame = rect->Frame();
        // In a frame from -2 to 2, a pointer at x = 1 has the share 0.75, which is 7.5 in a range
        // from 0 to 10.
        SetValue(glm::mix(m_lowest, m_highest, InverseLerp(frame.x, frame.z, place->x)));
    }
}

}  // namespace Host
