/*
 * Applies a background scene's camera view and render settings, and tracks whether the latter were
 * applied so that deactivation can clear the light maps.
 */
#include "engine/scenes/descriptors/SceneDescriptorBackground.h"

#include "host/picture/Atmosphere.h"

#include <utility>

namespace Fennic::Velin {

void SceneDescriptorBackground::ApplySceneOverrides() {
    ParamSceneCameraViewHelper::Apply(m_camereViewParameter, this);
    ApplySceneRenderSettings();
}

void SceneDescriptorBackground::ApplySceneRenderSettings() {
    m_isAppliedRenderSettings = true;
    m_RenderSettings.Apply();
}

void SceneDescriptorBackground::InternalOnSceneDescriptorActivated() {
    ChangeSoundScene();
    InitializeFog();
}

void SceneDescriptorBackground::InternalOnSceneDescriptorDeactivated() {
    // Reading and clearing the flag together keeps a second deactivation from wiping light maps
    // set since.
    if (std::exchange(m_isAppliedRenderSettings, false)) {
        Host::Atmosphere::Current().lightMaps.clear();
    }
}

}  // namespace Fennic::Velin
