/*
 * Enables and disables a list of sheets together with the component, skipping empty references.
 */
#include "host/input/ActionSheetSwitch.h"

namespace Host {

void ActionSheetSwitch::SetSheets(std::vector<Ref<ActionSheet>> sheets) {
    // The old sheets must be disabled before the list is replaced, while it still names them.
    OnDisabled();
    m_sheets = std::move(sheets);
    if (IsActiveAndEnabled()) {
        OnEnabled();
    }
}

void ActionSheetSwitch::OnEnabled() {
    for (const auto& sheet : m_sheets) {
        if (sheet) {
            sheet->Enable();
        }
    }
}

void ActionSheetSwitch::OnDisabled() {
    for (const auto& sheet : m_sheets) {
        if (sheet) {
            sheet->Disable();
        }
    }
}

}  // namespace Host
