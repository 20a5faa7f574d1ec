/*
 * Pushes one scene's camera settings to the scene controller, which must already exist when this
 * is called.
 */
#include "engine/scenes/descriptors/ParamSceneCameraView.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/VelinSceneController.h"

namespace Fennic::Velin {

void ParamSceneCameraViewHelper::Apply(const ParamSceneCameraView& parameter, const Host::Object* /*context*/) {
    VelinSceneController& scenes = *VelinManager::Scenes();
    if (parameter.IsOverrideCameraClearColor()) {
        scenes.SetCameraClearColor(parameter.CameraClearColor());
    }
    if (parameter.IsOverrideCameraNear()) {
        scenes.SetCameraNearClip(parameter.CameraNear());
    } else {
        // Without this reset, a near clip that an earlier scene has overridden would carry over
        // into this one.
        scenes.ResetCameraNearClip();
    }
    if (parameter.IsOverrideCameraFar()) {
        scenes.SetCameraFarClip(parameter.CameraFar());
    } else {
        scenes.ResetCameraFarClip();
    }
}

}  // namespace Fennic::Velin
