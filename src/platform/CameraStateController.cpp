/*
 * Applies the winning layer mode to the camera and keeps the values to which it can return. A
 * reservation or its removal changes the priority list, whose stream calls `ApplyMode`; this sets
 * the mask, background and screen effects and then tells the subscribers. Colours and clip planes
 * can also be set directly, without a mode change.
 */
#include "platform/CameraStateController.h"

#include "host/objects/SceneObject.h"
#include "host/picture/Camera.h"

namespace Fennic::Platform {

using VRDefine::LayerMode;

// Members are initialised in the order of their declaration. `m_targetCamera` must precede those
// that read it, and `m_following` comes last because its callback uses the others.
CameraStateController::CameraStateController(Host::Ref<Host::Camera> camera,
                                             const Host::Ref<DataLayerMaskCamera>& layerSettings)
    : m_targetCamera(std::move(camera)),
      m_cameraData(m_targetCamera->Self()->Get<Host::CameraOptions>()),
      m_defaultEnablePostProcess(!m_cameraData || m_cameraData->HasScreenEffects()),
      m_clearColor(m_targetCamera->ClearColor()),
      m_defaultNearClip(m_targetCamera->Near()),
      m_defaultFarClip(m_targetCamera->Far()),
      m_layerSettings(layerSettings->CameraLayerMasks()),
      m_following(m_reserveLayerMode.ReactiveCurrentPriority().SkipCurrent().Subscribe([this] { ApplyMode(); })) {}

LayerMode CameraStateController::CurrentMode() const {
    // Without a reservation the mode is `Default`, which has no entry among the masks, so `Normal`
    // stands in for it.
    const auto mode = static_cast<LayerMode>(m_reserveLayerMode.CurrentPriority());
    return mode == LayerMode::Default ? LayerMode::Normal : mode;
}

void CameraStateController::ApplyMask() {
    // `at` throws `std::out_of_range` if the data has fewer masks than the mode needs.
    m_targetCamera->SetMask(m_layerSettings.at(static_cast<std::size_t>(CurrentMode())));
}

void CameraStateController::ApplyMode() {
    ApplyMask();
    ApplyClearColor();
    const LayerMode mode = CurrentMode();
    if (m_cameraData) {
        // Outside these modes the effects return to the state found at construction, so a camera
        // that began without them never gains them here.
        const bool isPlain = mode == LayerMode::InFade || IsWorldHidden();
        m_cameraData->SetHasScreenEffects(!isPlain && m_defaultEnablePostProcess);
    }
    // Published last, so subscribers find the camera already changed.
    m_subjectLayerModeChanged.Publish(mode);
}

void CameraStateController::ReserveLayerMode(LayerMode mode, const Host::Identity& source) {
    m_reserveLayerMode.AddReserve(static_cast<int>(mode), source);
}

void CameraStateController::DisposeLayerMode(const Host::Identity& source) {
    m_reserveLayerMode.RemoveReserve(source);
}

void CameraStateController::ChangeDataLayerMask(const Host::Ref<DataLayerMaskCamera>& data) {
    // The new mask takes effect at once, even without a reservation. No mode change is published,
    // because the mode stays the same.
    m_layerSettings = data->CameraLayerMasks();
    ApplyMask();
}

void CameraStateController::SetClearColor(const Host::Color& color) {
    // Stored even while the world is hidden, and shown when the mode changes back.
    m_clearColor = color;
    ApplyClearColor();
}

void CameraStateController::SetHiddenColor(const Host::Color& color) {
    m_hiddenColor = color;
    ApplyClearColor();
}

// `Minimum` and `Nothing` hide the world and have no screen effects, so no fade would cover a scene's sky colour.
void CameraStateController::ApplyClearColor() {
    m_targetCamera->SetClearColor(IsWorldHidden() ? m_hiddenColor : m_clearColor);
}

float CameraStateController::NearClip() const {
    return m_targetCamera->Near();
}

void CameraStateController::SetNearClip(float metres) {
    m_targetCamera->SetNear(metres);
    m_subjectOnNearPlaneChanged.Publish(metres);
}

float CameraStateController::FarClip() const {
    return m_targetCamera->Far();
}

void CameraStateController::SetFarClip(float metres) {
    m_targetCamera->SetFar(metres);
    m_subjectOnFarPlaneChanged.Publish(metres);
}

void CameraStateController::ResetClipsToDefault() {
    ResetNearClipToDefault();
    ResetFarClipToDefault();
}

}  // namespace Fennic::Platform
