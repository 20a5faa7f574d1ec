/*
 * Builds the rig in a child container and passes selected interfaces on to the outer one, so the
 * internal wiring stays inside. The locomotion space runs through a chain: the template's space is
 * the default of the swappable one, the cache reads the swappable one, and other users get the
 * cache.
 */
#include "platform/xr_rig/XRRigInstaller.h"

#include "platform/xr_rig/LocomotionSpaces.h"
#include "platform/xr_rig/SimpleWorldSpacePoseCache.h"
#include "platform/xr_rig/XRCamera.h"

namespace Fennic::Platform {

void XRRigInstaller::InstallBindings() {
    Host::Container& inner = Services().AddChild();
    InstallRig(inner);
    Bind<IUserPose>().From(inner);
    Bind<ILocomotionSpace>().From(inner);
    Bind<ILocomotionSpaceSwappable>().From(inner);
    Bind<IWorldSpaceUserPose>().From(inner);
    // A formatter that is already bound takes precedence over the rig's own.
    Bind<IXRCameraFormatter>().From(inner).IfUnbound();
}

void XRRigInstaller::InstallRig(Host::Container& inner) const {
    constexpr auto Internal = Identifier::XRRigInternal;
    // The name keeps the template's ILocomotionSpace apart from the cache, which is bound to the
    // same interface without a name.
    inner.Bind<IUserPose, ILocomotionSpace, IXRCameraDescriptor>().FromTemplate(m_rigTemplate).Named(Internal);
    inner.Bind<IUserPose>().ToBound(Internal);

    inner.Bind<SimpleWorldSpacePoseCache, ILocomotionSpace, IWorldSpaceUserPose>().To<SimpleWorldSpacePoseCache>();
    // The cache both implements ILocomotionSpace and takes one, so without this narrower binding
    // it would depend on itself. The swappable space gets the same treatment below.
    inner.Bind<ILocomotionSpace>().ToBound<SwappableLocomotionSpace>().OnlyInto<SimpleWorldSpacePoseCache>();
    inner.Bind<SimpleWorldSpacePoseCacheUpdater>().OnNewObject<SimpleWorldSpacePoseCacheUpdater>();

    inner.Bind<SwappableLocomotionSpace, ILocomotionSpaceSwappable>().To<SwappableLocomotionSpace>();
    inner.Bind<ILocomotionSpace>().ToBound(Internal).OnlyInto<SwappableLocomotionSpace>();

    inner.Bind<IXRCameraFormatter>().To<XRCameraFormatter>();
    inner.Bind<IXRCameraDescriptor>().ToBound(Internal).OnlyInto<XRCameraFormatter>();
}

}  // namespace Fennic::Platform
