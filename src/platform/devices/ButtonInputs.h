// Questions about buttons as assets. A feature takes one as a setting, and content decides which button it means:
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

/// What the three kinds have in common.
class BaseButtonInput : public BooleanInputBase {
    HOST_TYPE(BaseButtonInput, BooleanInputBase, HOST_FIELD(m_handType), HOST_FIELD(m_button))

protected:
    VRDefine::HandType m_handType = VRDefine::HandType::Left;
    VRDefine::Buttons m_button = VRDefine::Buttons::TriggerAction;
};

/// Is the button held?
class VRPlatformButtonInput final : public BaseButtonInput {
    HOST_TYPE(VRPlatformButtonInput, BaseButtonInput)

public:
    bool Validate() override;
};

/// Did it go down in this frame?
class VRPlatformButtonPressedInput final : public BaseButtonInput {
    HOST_TYPE(VRPlatformButtonPressedInput, BaseButtonInput)

public:
    bool Validate() override;
};

/// Did it go up in this frame?
class VRPlatformButtonReleasedInput final : public BaseButtonInput {
    HOST_TYPE(VRPlatformButtonReleasedInput, BaseButtonInput)

public:
    bool Validate() override;
};

}  // namespace Fennic::Platform
