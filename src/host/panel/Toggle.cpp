/*
 * Keeps the states of a group consistent. Switch first changes all toggles concerned and returns
 * them; SetOn then publishes for each, while SetOnSilently drops the list.
 */
#include "host/panel/Toggle.h"

#include "host/objects/SceneObject.h"

namespace Host {

void Toggle::OnCreated() {
    Join();
}

void Toggle::SetGroup(Ref<ToggleGroup> group) {
    // Must run before the group is replaced, since Leave removes the toggle from the group in
    // m_group.
    Leave();
    m_group = std::move(group);
    Join();
}

void Toggle::Join() {
    Leave();
    if (m_group) {
        m_group->m_toggles.push_back(this);
        // Switch does nothing if the state is already the wanted one, so the toggle is turned off
        // first to make it switch the others off.
        SetOnSilently(std::exchange(m_isOn, false));  // if it is on, the others no longer are
    }
}

void Toggle::Leave() {
    if (m_group) {
        std::erase_if(m_group->m_toggles, [this](const Ref<Toggle>& toggle) { return !toggle || toggle == this; });
    }
}

std::vector<Ref<Toggle>> Toggle::OthersOn() const {
    std::vector<Ref<Toggle>> others;
    if (m_group) {
        std::ranges::copy_if(m_group->m_toggles, std::back_inserter(others),
                             [this](const Ref<Toggle>& toggle) { return toggle && toggle->m_isOn && toggle != this; });
    }
    return others;
}

std::vector<Ref<Toggle>> Toggle::Switch(bool isOn) {
    std::vector<Ref<Toggle>> others = OthersOn();
    // Also true if this toggle is off itself, so it only counts when switching off.
    const bool isLast = m_group && !m_group->AllowsAllOff() && others.empty();
    if (isOn == m_isOn || (!isOn && isLast)) {
        return {};
    }
    m_isOn = isOn;
    if (!isOn) {
        return {this};
    }
    for (const auto& other : others) {
        other->m_isOn = false;
    }
    others.push_back(this);
    return others;
}

void Toggle::SetOn(bool isOn) {
    for (const auto& toggle : Switch(isOn)) {
        if (toggle) {
            toggle->m_onChanged.Invoke(toggle->m_isOn);
        }
    }
}

void Toggle::SetOnSilently(bool isOn) {
    Switch(isOn);
}

void Toggle::OnPointerClick(PointerRecord&) {
    if (IsInteractable()) {
        SetOn(!m_isOn);
    }
}

void Toggle::Show() {
    Widget::Show();
    if (m_mark) {
        m_mark->SetActive(m_isOn);
    }
}

}  // namespace Host
