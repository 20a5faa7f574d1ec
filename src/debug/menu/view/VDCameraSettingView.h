// A panel of the debug screen that steps the near and the far clip plane of the player's eyes. The planes never meet,
// and a step size of 0 changes nothing. A row's label keeps its authored text until its first step.
#pragma once

#include "host/objects/Component.h"

namespace Host {
class Button;
class TextVisual;
}  // namespace Host

namespace Fennic::Velin::VelinDebug {

class VDCameraSettingView final : public Host::Component {
    HOST_TYPE(VDCameraSettingView, Host::Component, HOST_FIELD(m_nearPlaneSettingsUI), HOST_FIELD(m_farPlaneSettingsUI),
              HOST_OPERATION(DecreaseNearPlane), HOST_OPERATION(IncreaseNearPlane), HOST_OPERATION(DecreaseFarPlane),
              HOST_OPERATION(IncreaseFarPlane))

public:
    /// The row of one plane.
    struct IncrementalUI {
        HOST_TYPE(IncrementalUI, void, HOST_FIELD(TextComponent), HOST_FIELD(TextMessage), HOST_FIELD(ChangeAmount),
                  HOST_FIELD(ButtonDown), HOST_FIELD(ButtonUp))

        /// Shows the caption and the distance: "Near : 0.3".
        void SetClipText(float clip) const;

        Host::Ref<Host::TextVisual> TextComponent;
        std::string TextMessage;  // the caption
        float ChangeAmount = 10;  // metres in one step
        Host::Ref<Host::Button> ButtonDown;
        Host::Ref<Host::Button> ButtonUp;
    };

    /// In metres: the least distance of the near plane from the eye, and of a falling far plane from the near one.
    static constexpr float MIN_NEAR = 0.01f;

    /// In metres: the least distance of a rising near plane from the far one.
    static constexpr float MIN_FAR = 0.02f;

    void DecreaseNearPlane() { MoveNearPlane(-m_nearPlaneSettingsUI.ChangeAmount); }
    void IncreaseNearPlane() { MoveNearPlane(m_nearPlaneSettingsUI.ChangeAmount); }
    void DecreaseFarPlane() { MoveFarPlane(-m_farPlaneSettingsUI.ChangeAmount); }
    void IncreaseFarPlane() { MoveFarPlane(m_farPlaneSettingsUI.ChangeAmount); }

protected:
    void OnCreated() override;

private:
    void MoveNearPlane(float metres);
    void MoveFarPlane(float metres);

    IncrementalUI m_nearPlaneSettingsUI;
    IncrementalUI m_farPlaneSettingsUI;
};

}  // namespace Fennic::Velin::VelinDebug
