/*
 * Turns keyboard and mouse actions into the buttons, stick and hand pose that a device has to
 * offer. OnInitialize must run first, because the button and stick queries dereference the input
 * actions that it creates. The button queries go through Ask, which finds the action for a hand
 * and button and applies one test to it. Mouse movement turns the head, and the right hand copies
 * the head's pose each frame and after StraightenHead.
 */
#include "platform/devices/VRPlatformNone.h"

#include "foundation/math/MathHelper.h"
#include "host/frame/FrameLoop.h"
#include "host/input/Cursor.h"
#include "host/objects/Transform.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/HandTracker.h"

#include <algorithm>

namespace Fennic::Platform {

void VRPlatformNone::OnInitialize() {
    SetCursorLock(true);
    m_inputActions.emplace();
    m_inputActions->Asset().SetBindingMask("Keyboard&Mouse");
    m_inputActions->Asset().Enable();
    for (const FurtherKey& key : m_furtherKeys) {
        const auto action = std::make_shared<Host::InputAction>(std::string(Host::EnumText(key.Button)), key.Key);
        action->Enable();
        // The first entry for a hand and button wins: emplace does not replace it with a later
        // duplicate.
        m_furtherActions.emplace(std::pair(key.Hand, key.Button), action);
    }
    const auto& player = m_inputActions->Player;
    player.UnlockMouse->PerformedAsObservable().Subscribe([this] { SetCursorLock(!m_isCursorLocked); }).AddTo(this);
    player.Look->PerformedAsObservable()
        .Subscribe([this](const Host::ActionEvent& context) { OnLook(context); })
        .AddTo(this);
    // Before all frame hooks, so that a click which comes with the aim goes to where he looks now.
    Host::FrameLoop::Running().AddBefore(Host::FrameSlot::Started, [] { FetchRightHand(); }).AddTo(this);
}

// ---- Buttons ----

Host::InputActionPtr VRPlatformNone::ActionOf(HandType hand, Buttons button) const {
    // The built-in action comes first, for this very hand. Teleport has none on the left, so a
    // further key for the left hand still works there.
    if (const auto own = OwnActionOf(hand, button)) {
        return own;
    }
    const auto further = m_furtherActions.find({hand, button});
    return further == m_furtherActions.end() ? nullptr : further->second;
}

Host::InputActionPtr VRPlatformNone::OwnActionOf(HandType hand, Buttons button) const {
    const auto& player = m_inputActions->Player;
    const bool isRight = hand == HandType::Right;
    switch (button) {
        case Buttons::TriggerAction:
            return isRight ? player.TriggerAction : nullptr;
        case Buttons::GripAction:
            return isRight ? player.GripAction : nullptr;
        case Buttons::Cancel:
            return isRight ? player.Cancel : nullptr;
        case Buttons::InGameMenu:
            return isRight ? player.Menu : nullptr;
        case Buttons::Teleport:
            return isRight ? player.Teleport : nullptr;
        case Buttons::MoveUp:
            return isRight ? nullptr : player.MoveUp;
        case Buttons::MoveDown:
            return isRight ? nullptr : player.MoveDown;
        case Buttons::MoveLeft:
            return isRight ? nullptr : player.MoveLeft;
        case Buttons::MoveRight:
            return isRight ? nullptr : player.MoveRight;
        default:
            return nullptr;
    }
}

bool VRPlatformNone::Ask(HandType hand, Buttons button, bool (Host::InputAction::*test)() const) const {
    if (hand == HandType::Both) {
        return Ask(HandType::Left, button, test) || Ask(HandType::Right, button, test);
    }
    if (hand != HandType::Left && hand != HandType::Right) {
        throw Host::ArgumentOutOfRangeException("hand", Host::EnumText(hand), "Invalid hand type");
    }
    // A button without a key has no action and answers false to every test.
    const Host::InputActionPtr action = ActionOf(hand, button);
    return action && ((*action).*test)();
}

bool VRPlatformNone::GetButton(HandType hand, Buttons button) const {
    return Ask(hand, button, &Host::InputAction::IsHeld) || Ask(hand, button, &Host::InputAction::WentDown);
}

bool VRPlatformNone::GetButtonPressed(HandType hand, Buttons button) const {
    return Ask(hand, button, &Host::InputAction::WentDown);
}

bool VRPlatformNone::GetButtonReleased(HandType hand, Buttons button) const {
    return Ask(hand, button, &Host::InputAction::WentUp);
}

glm::vec2 VRPlatformNone::GetAxisStick2D(HandType hand) const {
    // Walking belongs to the left stick; Right and Both read zero.
    return hand == HandType::Left ? m_inputActions->Player.AxisMove->Read<glm::vec2>() : glm::vec2(0);
}

// ---- Head and hand ----

VRDefine::TrackerState VRPlatformNone::InternalGetHandTrackerState(HandType /*hand*/) const {
    return VRDefine::TrackerState::Tracking;
}

void VRPlatformNone::SetCursorLock(bool isLock) {
    // OnLook and the UnlockMouse toggle go by this flag, so it has to change together with the
    // real cursor.
    m_isCursorLocked = isLock;
    Host::Cursor::SetIsLocked(isLock);
    Host::Cursor::SetIsVisible(!isLock);
}

void VRPlatformNone::OnLook(const Host::ActionEvent& context) const {
    constexpr float SteepestDegrees = 89;
    if (!m_isCursorLocked || VRPlatformManager::Instance()->IsVRLoaded()) {
        return;
    }
    const auto delta = context.Read<glm::vec2>();
    Host::Transform& head = *VRPlatformManager::Instance()->HeadObject()->MyTransform();
    glm::vec3 angles = head.LocalEulerAngles();
    // The signed angle lets one clamp limit both up and down. A pitch of 350 counts as -10, and a
    // mouse delta of 20 at the default factor of -0.5 takes it to -20. Without this step, 350
    // would be clamped to 89 and the view would jump. The limit stays short of 90, where yaw and
    // roll can no longer be told apart.
    const float pitch = MathHelper::NormalizeAngleDegreeSigned(angles.x) + delta.y * m_mouseLookYMult;
    angles.x = std::clamp(pitch, -SteepestDegrees, SteepestDegrees);
    angles.y += delta.x * m_mouseLookXMult;
    head.SetLocalEulerAngles(angles);
}

void VRPlatformNone::StraightenHead() {
    VRPlatformManager::Instance()->HeadObject()->MyTransform()->SetLocalRotation(Host::NoRotation);
    // The frame hook may already have run, so without this call the hand would keep the old aim
    // until the next frame.
    FetchRightHand();
}

void VRPlatformNone::FetchRightHand() {
    const auto& hub = *VRPlatformManager::Instance();
    hub.RightHandObject()->MyTransform()->SetPose(hub.HeadObject()->MyTransform()->GetPose());
}

}  // namespace Fennic::Platform
