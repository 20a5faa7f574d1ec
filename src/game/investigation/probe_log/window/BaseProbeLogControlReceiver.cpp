/*
 * The first receiver becomes the shared instance; one that is created while that is set destroys
 * itself instead.
 */
#include "game/investigation/probe_log/window/BaseProbeLogControlReceiver.h"

#include "host/objects/Destruction.h"

namespace Fennic::Solvane::UI::InfoMenu::Command {

void BaseProbeLogControlReceiver::OnCreated() {
    if (s_instance) {
        Host::Destroy(this);
    } else {
        s_instance = this;
    }
}

}  // namespace Fennic::Solvane::UI::InfoMenu::Command
