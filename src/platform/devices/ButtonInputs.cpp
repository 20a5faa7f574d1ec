/*
 * Answers each check by asking the current platform device at the moment of the call, so one asset
 * works with any device and keeps no button state of its own.
 */
#include "platform/devices/ButtonInputs.h"

#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

namespace Fennic::Platform {

bool BaseButtonInput::IsHeld() const {
    return VRPlatformManager::Platform()->GetButton(m_handType, m_button);
}

bool VRPlatformButtonInput::Validate() {
    return IsHeld();
}

bool VRPlatformButtonPressedInput::Validate() {
    return VRPlatformManager::Platform()->GetButtonPressed(m_handType, m_button);
}

bool VRPlatformButtonReleasedInput::Validate() {
    return VRPlatformManager::Platform()->GetButtonReleased(m_handType, m_button);
}

}  // namespace Fennic::Platform
