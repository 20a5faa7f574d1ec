// The descriptor of a background scene: a place with its own fog, light and camera view. Sequences name such scenes,
// and event scenes load them as sub-scenes.
//
//     {"$type": "SceneDescriptorBackground", "m_playerSpawns": ["#pier"], "m_RenderSettings": {...}}
//
// 30 frames after it becomes active, the game's sound changes to the scene's sound scene, if `SoundSceneOf` knows one.
#pragma once

#include "engine/rendering/SceneRenderSettings.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "engine/scenes/descriptors/ParamSceneCameraView.h"

namespace Fennic::Velin {

class SceneDescriptorBackground final : public BaseSceneDescriptor {
    HOST_TYPE(SceneDescriptorBackground, BaseSceneDescriptor, HOST_FIELD(m_camereViewParameter),
              HOST_FIELD(m_RenderSettings), HOST_OPERATION(ApplySceneRenderSettings), HOST_OPERATION(InitializeFog),
              HOST_OPERATION(BlendStartFog))

    using SceneRenderSettings = Solvane::Graphics::SceneRenderSettings;
    using DepthFogSetting = Solvane::Graphics::DepthFogSetting;
    using HightFogSetting = Solvane::Graphics::HightFogSetting;

public:
    /// Applies the camera view, then the render settings.
    void ApplySceneOverrides() override;

    /// Applies the scene's fog and light, but not its camera view.
    void ApplySceneRenderSettings();

    SceneRenderSettings& RenderSetting() { return m_RenderSettings; }
    const SceneRenderSettings& RenderSetting() const { return m_RenderSettings; }

    // ---- The fog operations of the render settings ----

    void InitializeFog() { m_RenderSettings.InitializeFog(); }
    void BlendStartFog() { m_RenderSettings.BlendStartFog(); }
    void BlendFog(const DepthFogSetting& depth, const HightFogSetting& height, float rate) {
        m_RenderSettings.BlendFog(depth, height, rate);
    }
    void UpdateDepthFog(const DepthFogSetting& depthFogSetting) { m_RenderSettings.UpdateDepthFog(depthFogSetting); }
    void UpdateHeightFog(const HightFogSetting& heightFogSetting) {
        m_RenderSettings.UpdateHeightFog(heightFogSetting);
    }

protected:
    void InternalOnSceneDescriptorActivated() override;
    void InternalOnSceneDescriptorDeactivated() override;

private:
    ParamSceneCameraView m_camereViewParameter;
    SceneRenderSettings m_RenderSettings;

    bool m_isAppliedRenderSettings = false;  // since the last deactivation
};

}  // namespace Fennic::Velin
