// The two installers that put the archive together. The permanent scene has both; a scene that names it as its
// "$services" finds the `IArchiveReload` there.
#pragma once

#include "host/injection/Installer.h"

namespace Fennic::Solvane::Archive {

namespace Infrastructure {

/// Binds `IArchiveDtoManager` and the two managers of its stored states.
class ArchiveServiceInstaller final : public Host::InstallerAsset {
    HOST_TYPE(ArchiveServiceInstaller, Host::InstallerAsset, HOST_FIELD(m_archiveDtoManager))

protected:
    void InstallBindings() override;

private:
    Host::Ref<Host::SceneObject> m_archiveDtoManager;  // a template with an `ArchiveDtoManager`
};

}  // namespace Infrastructure

namespace Installer {

/// Binds the scene's `ArchiveWindow`, and starts its presenter and its entry point.
class ArchiveInstaller final : public Host::InstallerComponent {
    HOST_TYPE(ArchiveInstaller, Host::InstallerComponent)

protected:
    void InstallBindings() override;
};

}  // namespace Installer
}  // namespace Fennic::Solvane::Archive
