// Controls the player's camera: the layers that it draws, the background colour and the clip planes. The layers depend
// on a mode. Several owners can reserve one at the same time, and the highest mode wins:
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

/// The visible layers for each mode, in the order of `VRDefine::LayerMode` from `Normal` to `Nothing`. `Minimum` is for
/// texts and signs without the world. The engine uses `Nothing` while it loads, so that only its loading screen is
/// seen.
class DataLayerMaskCamera final : public Host::Object {
    HOST_TYPE(DataLayerMaskCamera, Host::Object, HOST_FIELD(m_cameraLayerMasks))

public:
    const std::vector<Host::LayerMask>& CameraLayerMasks() const { return m_cameraLayerMasks; }

private:
    std::vector<Host::LayerMask> m_cameraLayerMasks;
};

class CameraStateController {
public:
    /// The camera keeps its own layers until the first reservation.
    CameraStateController(Host::Ref<Host::Camera> camera, const Host::Ref<DataLayerMaskCamera>& layerSettings);

    // ---- Layers ----

    void ReserveLayerMode(VRDefine::LayerMode mode, const Host::Identity& source);
    void DisposeLayerMode(const Host::Identity& source);
    Host::Observable<VRDefine::LayerMode> LayerModeChangedAsObservable() const { return m_subjectLayerModeChanged; }

    /// Whether the current mode is `Minimum` or `Nothing`.
    bool IsWorldHidden() const { return CurrentMode() >= VRDefine::LayerMode::Minimum; }

    /// Replaces the layers of all modes.
    void ChangeDataLayerMask(const Host::Ref<DataLayerMaskCamera>& data);

    // ---- The camera's background and clip planes ----

    /// The background colour. In the modes `Minimum` and `Nothing` the hidden colour is used instead.
    Host::Color ClearColor() const { return m_clearColor; }
    void SetClearColor(const Host::Color& color);

    /// Sets the background colour of those two modes, black by default. After a fade to another colour, set that colour
    /// here to keep it while a scene loads.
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
