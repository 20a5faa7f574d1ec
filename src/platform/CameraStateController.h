// What the player's eyes see: which layers, and from how near to how far. Many owners ask for a mode at once, and the
// highest wins:
//
//     VRPlatformManager::CameraState()->ReserveLayerMode(VRDefine::LayerMode::InFade, this);
//     VRPlatformManager::CameraState()->DisposeLayerMode(this);
#pragma once

#include "foundation/core/ReservePriorityList.h"
#include "host/base/Color.h"
#include "host/objects/Layers.h"
#include "host/objects/types/Type.h"
#include "platform/VRDefine.h"

namespace Host {
class Camera;
class CameraOptions;
}  // namespace Host

namespace Fennic::Platform {

/// The layers of each mode, from `Normal` to `Nothing`.
class DataLayerMaskCamera final : public Host::Object {
    HOST_TYPE(DataLayerMaskCamera, Host::Object, HOST_FIELD(m_cameraLayerMasks))

public:
    const std::vector<Host::LayerMask>& CameraLayerMasks() const { return m_cameraLayerMasks; }

private:
    std::vector<Host::LayerMask> m_cameraLayerMasks;
};

class CameraStateController {
public:
    /// Until the first reservation the camera keeps its own layers.
    CameraStateController(Host::Ref<Host::Camera> camera, const Host::Ref<DataLayerMaskCamera>& layerSettings);

    // ---- Layers ----

    void ReserveLayerMode(VRDefine::LayerMode mode, const Host::Identity& source);
    void DisposeLayerMode(const Host::Identity& source);
    Host::Observable<VRDefine::LayerMode> LayerModeChangedAsObservable() const { return m_subjectLayerModeChanged; }

    /// Other layers for all modes, from now on.
    void ChangeDataLayerMask(const Host::Ref<DataLayerMaskCamera>& data);

    // ---- The camera's background and clip planes ----

    /// In the mode `Minimum` the camera shows the hidden colour instead.
    Host::Color ClearColor() const { return m_clearColor; }
    void SetClearColor(const Host::Color& color);

    /// Black until it is set. Whoever has faded the picture to another colour keeps it so while a scene loads.
    void SetHiddenColor(const Host::Color& color);

    float NearClip() const;
    void SetNearClip(float metres);
    Host::Observable<float> OnNearPlaneChangedAsObservable() const { return m_subjectOnNearPlaneChanged; }

    float FarClip() const;
    void SetFarClip(float metres);
    Host::Observable<float> OnFarPlaneChangedAsObservable() const { return m_subjectOnFarPlaneChanged; }

    float DefaultNearClip() const { return m_defaultNearClip; }
    void SetDefaultNearClip(float metres) { m_defaultNearClip = metres; }
    float DefaultFarClip() const { return m_defaultFarClip; }
    void SetDefaultFarClip(float metres) { m_defaultFarClip = metres; }

    void ResetNearClipToDefault() { SetNearClip(m_defaultNearClip); }
    void ResetFarClipToDefault() { SetFarClip(m_defaultFarClip); }
    void ResetClipsToDefault();

private:
    VRDefine::LayerMode CurrentMode() const;
    void ApplyMask();
    void ApplyClearColor();
    void ApplyMode();

    Host::Ref<Host::Camera> m_targetCamera;
    Host::Ref<Host::CameraOptions> m_cameraData;  // may be missing
    bool m_defaultEnablePostProcess = true;
    Host::Color m_clearColor;
    Host::Color m_hiddenColor{0, 0, 0};
    float m_defaultNearClip;
    float m_defaultFarClip;
    std::vector<Host::LayerMask> m_layerSettings;
    ReservePriorityList m_reserveLayerMode{static_cast<int>(VRDefine::LayerMode::MAX)};
    Host::Subject<VRDefine::LayerMode> m_subjectLayerModeChanged;
    Host::Subject<float> m_subjectOnNearPlaneChanged;
    Host::Subject<float> m_subjectOnFarPlaneChanged;
    Host::Subscription m_following;
};

}  // namespace Fennic::Platform
