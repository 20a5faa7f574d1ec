// Playing without a headset: the mouse turns the head, the right hand goes with it, and keys stand for the buttons.
//
// | button        | hand  | key                |
// | ------------- | ----- | ------------------ |
// | TriggerAction | right | left mouse button  |
// | GripAction    | right | right mouse button |
// | Cancel        | right | the same, or X     |
// | InGameMenu    | right | X                  |
// | Teleport      | right | T                  |
// | MoveUp, ...   | left  | W S A D, or arrows |
//
// Tab frees the mouse, and locks it again. Content gives keys to buttons that have none:
//
//     "m_furtherKeys": [ { "Hand": "Left", "Button": "OutGameMenu", "Key": "<Keyboard>/m" } ]
#pragma once

#include "platform/devices/BaseVRPlatform.h"
#include "platform/devices/InputNonVR.h"

#include <optional>
#include <string>
#include <vector>

namespace Fennic::Platform {

/// A key for one hand's button. A button of the table above keeps its own key.
struct FurtherKey {
    HOST_TYPE(FurtherKey, void, HOST_FIELD(Hand), HOST_FIELD(Button), HOST_FIELD(Key))

    VRDefine::HandType Hand = VRDefine::HandType::Left;
    VRDefine::Buttons Button = VRDefine::Buttons::OutGameMenu;
    std::string Key;  // the path of a control
};

class VRPlatformNone final : public BaseVRPlatform {
    HOST_TYPE(VRPlatformNone, BaseVRPlatform, HOST_FIELD(m_mouseLookXMult), HOST_FIELD(m_mouseLookYMult),
              HOST_FIELD(m_furtherKeys))

public:
    HandType AvailableHand() const override { return HandType::Right; }
    void OnInitialize() override;

    /// Asking about no hand is an error here.
    bool GetButton(HandType hand, Buttons button) const override;
    bool GetButtonPressed(HandType hand, Buttons button) const override;
    bool GetButtonReleased(HandType hand, Buttons button) const override;

    glm::vec2 GetAxisStick2D(HandType hand) const override;
    void StraightenHead() override;

    /// Locked, the mouse turns the head and shows no arrow.
    void SetCursorLock(bool isLock);

protected:
    VRDefine::TrackerState InternalGetHandTrackerState(HandType hand) const override;

private:
    /// Empty for a button without a key.
    Host::InputActionPtr ActionOf(HandType hand, Buttons button) const;
    Host::InputActionPtr OwnActionOf(HandType hand, Buttons button) const;

    /// Does `test` hold for the button's action, or for one of both hands?
    bool Ask(HandType hand, Buttons button, bool (Host::InputAction::*test)() const) const;

    void OnLook(const Host::ActionEvent& context) const;
    static void FetchRightHand();

    // Degrees for each pixel of the mouse's way.
    float m_mouseLookXMult = 0.5f;
    float m_mouseLookYMult = -0.5f;
    std::vector<FurtherKey> m_furtherKeys;

    bool m_isCursorLocked = false;
    std::optional<InputNonVR> m_inputActions;            // from the initialisation on
    std::vector<Host::InputActionPtr> m_furtherActions;  // one for each further key
};

}  // namespace Fennic::Platform
