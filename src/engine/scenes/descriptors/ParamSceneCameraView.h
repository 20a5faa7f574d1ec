// The settings of the eye camera for one scene. Applying them always sets both clip planes: one that is not overridden
// returns to its default. The clear colour changes only if it is overridden.
//
//     "m_camereViewParameter": {"m_isOverrideCameraFar": true, "m_cameraFar": 300}
#pragma once

#include "foundation/data/ColorDefine.h"
#include "host/objects/types/Type.h"

namespace Fennic::Velin {

class ParamSceneCameraView {
    HOST_TYPE(ParamSceneCameraView, void, HOST_FIELD(m_isOverrideCameraClearColor), HOST_FIELD(m_cameraClearColor),
              HOST_FIELD(m_isOverrideCameraNear), HOST_FIELD(m_cameraNear), HOST_FIELD(m_isOverrideCameraFar),
              HOST_FIELD(m_cameraFar))

public:
    bool IsOverrideCameraClearColor() const { return m_isOverrideCameraClearColor; }
    void SetIsOverrideCameraClearColor(bool isOverride) { m_isOverrideCameraClearColor = isOverride; }
    Host::Color CameraClearColor() const { return m_cameraClearColor; }
    void SetCameraClearColor(const Host::Color& color) { m_cameraClearColor = color; }

    bool IsOverrideCameraNear() const { return m_isOverrideCameraNear; }
    void SetIsOverrideCameraNear(bool isOverride) { m_isOverrideCameraNear = isOverride; }
    float CameraNear() const { return m_cameraNear; }
    void SetCameraNear(float metres) { m_cameraNear = metres; }

    bool IsOverrideCameraFar() const { return m_isOverrideCameraFar; }
    void SetIsOverrideCameraFar(bool isOverride) { m_isOverrideCameraFar = isOverride; }
    float CameraFar() const { return m_cameraFar; }
    void SetCameraFar(float metres) { m_cameraFar = metres; }

private:
    bool m_isOverrideCameraClearColor = false;
    Host::Color m_cameraClearColor = ColorDefine::Black;
    bool m_isOverrideCameraNear = false;
    float m_cameraNear = 0.01f;
    bool m_isOverrideCameraFar = false;
    float m_cameraFar = 2000;
};

namespace ParamSceneCameraViewHelper {

/// Applies the settings to the eye camera. `context` has no effect.
void Apply(const ParamSceneCameraView& parameter, const Host::Object* context);

}  // namespace ParamSceneCameraViewHelper

}  // namespace Fennic::Velin
