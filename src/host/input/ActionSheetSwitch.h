// Enables a list of action sheets for as long as this component is active and enabled.
#pragma once

#include "host/input/ActionSheet.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <vector>

namespace Host {

class ActionSheetSwitch : public Component {
    HOST_TYPE(ActionSheetSwitch, Component, HOST_FIELD(m_sheets))

public:
    const std::vector<Ref<ActionSheet>>& Sheets() const { return m_sheets; }

    /// Replaces the list. Sheets that are no longer in it are disabled.
    void SetSheets(std::vector<Ref<ActionSheet>> sheets);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::vector<Ref<ActionSheet>> m_sheets;
};

}  // namespace Host
