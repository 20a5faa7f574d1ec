// Assets that check a button. A feature has one as a setting, so that content decides which button it uses:
//
//     { "$type": "VRPlatformButtonPressedInput", "m_handType": "Right", "m_button": "Decide" }
#pragma once

#include "foundation/core/IValidator.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"
#include "platform/VRDefine.h"

namespace Fennic::Platform {

class BooleanInputBase : public Host::Object, public Module::Generic::IValidator<> {
    HOST_TYPE(BooleanInputBase, Host::Object)
};

/// The common base of the three kinds.
class BaseButtonInput : public BooleanInputBase {
    HOST_TYPE(BaseButtonInput, BooleanInputBase, HOST_FIELD(m_handType), HOST_FIELD(m_button))

public:
    /// Whether the button is held, whatever this kind checks.
    bool IsHeld() const;

protected:
    VRDefine::HandType m_handType = VRDefine::HandType::Left;
    VRDefine::Buttons m_button = VRDefine::Buttons::TriggerAction;
};

/// True while the button is held.
class VRPlatformButtonInput final : public BaseButtonInput {
    HOST_TYPE(VRPlatformButtonInput, BaseButtonInput)

public:
    bool Validate() override;
};

/// True in the frame in which the button is pressed.
class VRPlatformButtonPressedInput final : public BaseButtonInput {
    HOST_TYPE(VRPlatformButtonPressedInput, BaseButtonInput)

public:
    bool Validate() override;
};

/// True in the frame in which the button is released.
class VRPlatformButtonReleasedInput final : public BaseButtonInput {
    HOST_TYPE(VRPlatformButtonReleasedInput, BaseButtonInput)

public:
    bool Validate() override;
};

}  // namespace Fennic::Platform
