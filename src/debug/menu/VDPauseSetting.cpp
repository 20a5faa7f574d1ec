/*
 * Keeps one shared list of flags and their toggles. `SetData` rebuilds it, and `GetEnabledFlags`
 * reads the toggles themselves, so a flip by hand counts without any event.
 */
#include "debug/menu/VDPauseSetting.h"

#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "host/panel/Toggle.h"

namespace Fennic::Velin::VelinDebug {

std::vector<VDPauseSetting::DebugToggleSettingData> VDPauseSetting::m_settings;

void VDPauseSetting::OnCreated() {
    if (!m_instance) {
        m_instance = this;
    }
}

bool VDPauseSetting::WindowTogglePauseState() const {
    return WindowPauseToggle->IsOn();
}

void VDPauseSetting::SetData(const std::vector<Flag>& settings) {
    // The shared list is emptied before the new entries go in, and the old holders may stand in
    // another panel than this one.
    for (const DebugToggleSettingData& entry : std::exchange(m_settings, {})) {
        Host::Destroy(entry.ToggleHolder);
    }
    for (const auto& [name, bit, isEnabled] : settings) {
        const auto holder = Host::Clone(TogglePrefab, ContentParent->Place());
        const auto toggle = holder->Get<Host::Toggle>();
        const auto text = holder->GetBelow<Host::TextVisual>(Host::Inactive::Include);
        toggle->SetOn(isEnabled);
        text->SetText(name);
        m_settings.push_back({name, bit, holder, toggle, text});
    }
}

int VDPauseSetting::GetEnabledFlags() const {
    int flags = 0;
    for (const DebugToggleSettingData& entry : m_settings) {
        // Entries can outlive their toggles, and one without a toggle adds nothing. With masks 2
        // and 16 both on, the result is 18.
        if (entry.Toggle && entry.Toggle->IsOn()) {
            flags |= entry.Bit;
        }
    }
    return flags;
}

}  // namespace Fennic::Velin::VelinDebug
