// Makes the player's rig out of its template, and offers his pose and the space in which he stands to everybody:
//
//     IUserPose                   his pose in the space that the headset tracks
//     IWorldSpaceUserPose         the same in the world
//     ILocomotionSpace            where his room stands in this frame
//     ILocomotionSpaceSwappable   for what carries him away with it
//
// The template needs a component each with `IUserPose`, `ILocomotionSpace` and `IXRCameraDescriptor`.
#pragma once

#include "host/injection/Installer.h"

namespace Fennic::Platform {

class XRRigInstaller final : public Host::InstallerAsset {
    HOST_TYPE(XRRigInstaller, Host::InstallerAsset, HOST_FIELD(m_rigTemplate))

public:
    /// Names what only the parts of the rig get.
    enum class Identifier { XRRigInternal };

protected:
    void InstallBindings() override;

private:
    void InstallRig(Host::Container& inner) const;

    Host::Ref<Host::SceneObject> m_rigTemplate;
};

}  // namespace Fennic::Platform
