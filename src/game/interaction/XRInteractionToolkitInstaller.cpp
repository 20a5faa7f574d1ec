/*
 * Binds the interaction manager and the action sheet switch in one call, so that both come from
 * one template.
 */
#include "game/interaction/XRInteractionToolkitInstaller.h"

#include "host/input/ActionSheetSwitch.h"
#include "host/interaction/InteractionManager.h"

namespace Fennic::Solvane {

void XRInteractionToolkitInstaller::InstallBindings() {
    Bind<Host::InteractionManager, Host::ActionSheetSwitch>().FromTemplate(m_interactionManagerPrefab);
}

}  // namespace Fennic::Solvane
