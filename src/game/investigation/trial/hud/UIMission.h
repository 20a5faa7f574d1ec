// The line that says what the player has to do in a trial. It shows the row of "Velin/Text/Mission/LANGUAGE" that the
// file variable `INDEX_TRIAL_MISSION` names. -1 empties the line, and a number without a row leaves it as it is.
#pragma once

#include "engine/text/tables/TextDataContainer.h"
#include "host/objects/Component.h"

namespace Host {
class TextVisual;
}

namespace Fennic::Solvane::UI::Trial {

class UIMission final : public Host::Component {
    HOST_TYPE(UIMission, Host::Component, HOST_FIELD(m_missionText))

protected:
    void OnStarted() override { StartAsync().Forget(); }
    void OnDestroyed() override { m_textsMissions.Dispose(); }

private:
    Host::Task<> StartAsync();
    void Show(int mission);

    Host::Ref<Host::TextVisual> m_missionText;

    Velin::TextDataContainerMissions m_textsMissions;
};

}  // namespace Fennic::Solvane::UI::Trial
