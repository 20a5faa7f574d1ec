/*
 * Names the platform's types to the registry in one call, grouped by the part of the platform that
 * they belong to. Each `Add` takes its types as template arguments, so their headers have to be
 * included here. Some headers, such as `VRPlatformManager.h`, only declare the host classes that
 * their fields refer to, and the host headers above supply the definitions.
 */
#include "platform/PlatformTypes.h"

#include "host/interaction/InteractionManager.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/physics/Collider.h"
#include "host/picture/Camera.h"
#include "host/picture/visuals/LineVisual.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/picture/visuals/Movie.h"
#include "host/streams/Messages.h"
#include "platform/AchievementController.h"
#include "platform/CameraStateController.h"
#include "platform/LayerModeReservationProxy.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/ButtonInputs.h"
#include "platform/devices/DataAxisConvert.h"
#include "platform/devices/VRPlatformNone.h"
#include "platform/devices/VRPlatformOculus.h"
#include "platform/laser/LaserController.h"
#include "platform/laser/LaserInputModule.h"
#include "platform/laser/LaserTargetCanvas.h"
#include "platform/media/VideoSceneManager.h"
#include "platform/tracking/HandObjectCollider.h"
#include "platform/tracking/HandTracker.h"
#include "platform/tracking/InteractorController.h"
#include "platform/xr_rig/CustomOVRCameraRig.h"
#include "platform/xr_rig/LocomotionSpaces.h"
#include "platform/xr_rig/OculusPoseInstaller.h"
#include "platform/xr_rig/PoseSyncs.h"
#include "platform/xr_rig/SimpleWorldSpacePoseCache.h"
#include "platform/xr_rig/UserPoseCaches.h"
#include "platform/xr_rig/XRCamera.h"
#include "platform/xr_rig/XRRigInstaller.h"

namespace Fennic::Platform {

void RegisterPlatformTypes(Host::TypeRegistry& types) {
    // Two device classes are registered here, while `VRDefine::PlatformType` has more values. A
    // device without an entry of its own in `DataPlatformPrefabs` gets the first template.
    types.Add<VRPlatformManager, DataPlatformPrefabs, VRPlatformNone, VRPlatformOculus>();
    types.Add<HeadTracker, HandTracker, HandObjectCollider>();
    types.Add<LaserController, LaserInputModule, LaserTargetCanvas, DataLayerMaskLaser>();
    // `LayerModeReservationProxy` offers its two methods as operations, so content can call them
    // by way of this registration. `DataLayerMaskCamera`, `DataAchivement` and `DataAxisConvert`
    // are the types of fields that the manager exposes to content.
    types.Add<DataLayerMaskCamera, LayerModeReservationProxy, DataAchivement, DataAxisConvert>();
    types.Add<VRPlatformButtonInput, VRPlatformButtonPressedInput, VRPlatformButtonReleasedInput>();
    types.Add<InteractorController>();
    types.Add<VideoSceneManager, VideoHolder, VideoClipGetter>();

    types.Add<XRRigInstaller, OculusPoseInstaller, CustomOVRCameraRig, XRCameraDescriptor, XRCameraFormatSync>();
    types.Add<TransformLocalUserPoseCache, TransformHandOffsetLocalUserPoseCache, TransformUserPoseCache>();
    types.Add<TransformLocomotionSpace, ObjectLifetimeLocomotionSpaceSwap, SimpleWorldSpacePoseCacheUpdater>();
    types.Add<TransformLocalUserPoseSync, TransformLocalUserPoseAnySync, TransformLocomotionSpaceSync,
              TransformWorldSpaceUserPoseSync>();
}

}  // namespace Fennic::Platform
