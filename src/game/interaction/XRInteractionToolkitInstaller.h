// Creates the game's only `Host::InteractionManager` from a template, and binds it for injection in all scenes. The
// template also needs a `Host::ActionSheetSwitch`, which is bound as well.
#pragma once

#include "host/injection/Installer.h"

namespace Fennic::Solvane {

class XRInteractionToolkitInstaller final : public Host::InstallerAsset {
    HOST_TYPE(XRInteractionToolkitInstaller, Host::InstallerAsset, HOST_FIELD(m_interactionManagerPrefab))

protected:
    void InstallBindings() override;

private:
    Host::Ref<Host::SceneObject> m_interactionManagerPrefab;
};

}  // namespace Fennic::Solvane
