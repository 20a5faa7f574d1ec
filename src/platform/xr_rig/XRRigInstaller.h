// Creates the player's rig from its template, and provides the player's pose and locomotion space to the container:
//
//     IUserPose                   the poses of head and hands in the space that the headset tracks
//     IWorldSpaceUserPose         the poses of head and hands in the world
//     ILocomotionSpace            the position of the tracked room in this frame
//     ILocomotionSpaceSwappable   replaces that space, for things that carry the player
//
// The template needs components that implement `IUserPose`, `ILocomotionSpace` and `IXRCameraDescriptor`.
#pragma once

#include "host/injection/Installer.h"

namespace Fennic::Platform {

class XRRigInstaller final : public Host::InstallerAsset {
    HOST_TYPE(XRRigInstaller, Host::InstallerAsset, HOST_FIELD(m_rigTemplate))

public:
    /// Marks bindings that only the parts of the rig can use.
    enum class Identifier { XRRigInternal };

protected:
    void InstallBindings() override;

private:
    void InstallRig(Host::Container& inner) const;

    Host::Ref<Host::SceneObject> m_rigTemplate;
};

}  // namespace Fennic::Platform
