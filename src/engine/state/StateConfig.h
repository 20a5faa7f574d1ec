// The player's options: the file "Config.vln".
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/core/contracts/LocomotionTypes.h"

#include <memory>
#include <tuple>

namespace Fennic::Velin {

struct StateConfigLocomotion {
    StickManipulationModeType StickManipulationMode = StickManipulationModeType::Hybrid;
    float MovementVignetteStrength = 0.75f;
    TurnModeType TurnType = TurnModeType::Snap;
    bool IsTurnFade = true;
    // With the default of 30, twelve turns make a full circle.
    float TurnAngle = 30;   // degrees of one turn
    // With the default of 180, a full circle takes two seconds.
    float TurnSpeed = 180;  // degrees in a second, for smooth turning

    // Names each field above in the order of declaration. A new option is not part of this list
    // until it is added here, too.
    static constexpr auto PackedFields =
        std::tuple(&StateConfigLocomotion::StickManipulationMode, &StateConfigLocomotion::MovementVignetteStrength,
                   &StateConfigLocomotion::TurnType, &StateConfigLocomotion::IsTurnFade,
                   &StateConfigLocomotion::TurnAngle, &StateConfigLocomotion::TurnSpeed);
};

struct StateConfig {
    Language LanguageText = Language::Japanese;
    Language LanguageVoice = Language::Japanese;
    int TextSpeed = 0;
    bool IsWindowFollow = true;
    bool IsHideSubtitle = false;
    // Starts out as an object with the defaults, so that a new configuration has locomotion
    // options at once. Copying a `StateConfig` copies only the pointer, and both copies then share
    // these options.
    std::shared_ptr<StateConfigLocomotion> Locomotion = std::make_shared<StateConfigLocomotion>();

    static constexpr auto PackedFields =
        std::tuple(&StateConfig::LanguageText, &StateConfig::LanguageVoice, &StateConfig::TextSpeed,
                   &StateConfig::IsWindowFollow, &StateConfig::IsHideSubtitle, &StateConfig::Locomotion);
};

}  // namespace Fennic::Velin
