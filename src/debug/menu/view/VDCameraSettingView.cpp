/*
 * Turns button clicks into changes of the current camera's clip planes. Each click reaches one of
 * two move methods with a signed step, which reads the planes from the camera, limits the new
 * value, writes it and then reads it back for the label. The camera holds the distances, so a
 * change made elsewhere is the starting point of the next click.
 */
#include "debug/menu/view/VDCameraSettingView.h"

#include "host/panel/Button.h"
#include "host/panel/TextVisual.h"
#include "platform/CameraStateController.h"
#include "platform/VRPlatformManager.h"

#include <fmt/format.h>

namespace Fennic::Velin::VelinDebug {

void VDCameraSettingView::IncrementalUI::SetClipText(float clip) const {
    TextComponent->SetText(fmt::format("{} : {:g}", TextMessage, clip));
}

void VDCameraSettingView::OnCreated() {
    m_nearPlaneSettingsUI.ButtonDown->ClickedAsObservable().Subscribe([this] { DecreaseNearPlane(); }).AddTo(this);
    m_nearPlaneSettingsUI.ButtonUp->ClickedAsObservable().Subscribe([this] { IncreaseNearPlane(); }).AddTo(this);
    m_farPlaneSettingsUI.ButtonDown->ClickedAsObservable().Subscribe([this] { DecreaseFarPlane(); }).AddTo(this);
    m_farPlaneSettingsUI.ButtonUp->ClickedAsObservable().Subscribe([this] { IncreaseFarPlane(); }).AddTo(this);
}

void VDCameraSettingView::MoveNearPlane(float metres) {
    if (metres == 0) {
        return;
    }
    const auto camera = Platform::VRPlatformManager::CameraState();
    const float moved = camera->NearClip() + metres;
    // The far plane limits a rising step alone. The lower limit is applied last and so wins: from
    // 0.3, a step of -10 gives -9.7 and ends at 0.01.
    camera->SetNearClip(std::max(MIN_NEAR, metres > 0 ? std::min(moved, camera->FarClip() - MIN_FAR) : moved));
    m_nearPlaneSettingsUI.SetClipText(camera->NearClip());
}

void VDCameraSettingView::MoveFarPlane(float metres) {
    if (metres == 0) {
        return;
    }
    const auto camera = Platform::VRPlatformManager::CameraState();
    camera->SetFarClip(std::max(camera->NearClip() + MIN_NEAR, camera->FarClip() + metres));
    m_farPlaneSettingsUI.SetClipText(camera->FarClip());
}

}  // namespace Fennic::Velin::VelinDebug
