// The device for playing without a headset. The mouse turns the head, the right hand moves with the head, and keys
// replace the buttons.
//
// | button        | hand  | key                |
// | ------------- | ----- | ------------------ |
// | TriggerAction | right | left mouse button  |
// | GripAction    | right | right mouse button |
// | Cancel        | right | right button, or X |
// | InGameMenu    | right | X                  |
// | Teleport      | right | T                  |
// | MoveUp, ...   | left  | W S A D, or arrows |
//
// It also stands in for the controllers of a headset while they are switched off. Then the mouse turns nothing.
//
// Tab unlocks the mouse cursor and locks it again. Content can add keys for further buttons:
//
//     "m_furtherKeys": [ { "Hand": "Left", "Button": "OutGameMenu", "Key": "<Keyboard>/m" } ]
#pragma once

#include "platform/devices/BaseVRPlatform.h"
#include "platform/devices/InputNonVR.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Fennic::Platform {

/// An additional key for one hand's button. Has no effect for the buttons in the table above.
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
    bool IsHandInEye() const override { return true; }
    void OnInitialize() override;

    /// These throw `ArgumentOutOfRangeException` for `HandType::None`. A click that begins and ends within one long
    /// frame counts as held for that frame.
    bool GetButton(HandType hand, Buttons button) const override;
    bool GetButtonPressed(HandType hand, Buttons button) const override;
    bool GetButtonReleased(HandType hand, Buttons button) const override;

    glm::vec2 GetAxisStick2D(HandType hand) const override;
    void StraightenHead() override;

    /// The degrees by which a pixel of mouse movement turns the head: to the right, and downwards.
    glm::vec2 MouseLookMult() const { return {m_mouseLookXMult, m_mouseLookYMult}; }

    /// While the cursor is locked, it is invisible, and the mouse turns the head.
    void SetCursorLock(bool isLock);

protected:
    VRDefine::TrackerState InternalGetHandTrackerState(HandType hand) const override;

private:
    /// Returns the action for a button, or empty if the button has no key.
    Host::InputActionPtr ActionOf(HandType hand, Buttons button) const;
    Host::InputActionPtr OwnActionOf(HandType hand, Buttons button) const;

    /// Returns the result of `test` for the button's action. For both hands: whether it is true for at least one.
    bool Ask(HandType hand, Buttons button, bool (Host::InputAction::*test)() const) const;

    void OnLook(const Host::ActionEvent& context) const;
    static void FetchRightHand();

    // Degrees per pixel of mouse movement.
    float m_mouseLookXMult = 0.5f;
    float m_mouseLookYMult = -0.5f;
    std::vector<FurtherKey> m_furtherKeys;

    bool m_isCursorLocked = false;
    std::optional<InputNonVR> m_inputActions;  // empty until `OnInitialize`
    std::map<std::pair<HandType, Buttons>, Host::InputActionPtr> m_furtherActions;
};

}  // namespace Fennic::Platform
