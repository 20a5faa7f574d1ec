// Commands that start effects on entities: those of the active render mode, icons, particles, and children that come or
// go one after the other. All of them end at once, and pass over an entity that lacks the addon they need.
//
//     {"$type": "CommandEntityChangeOutline", "OutlineWidth": 0.3, "OutlineColor": "#FFD060"},
//     {"$type": "CommandEntityEmotion", "EmotionName": "Joy"}
#pragma once

#include "engine/commands/entity/BaseCommandEntity.h"
#include "engine/entities/looks/AddonRendererHoloComponent.h"
#include "host/base/Color.h"

#include <string>

namespace Fennic::Velin {

/// Sets the outline of entities whose active render mode has one.
class CommandEntityChangeOutline final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityChangeOutline, BaseCommandEntity, HOST_FIELD(OutlineWidth), HOST_FIELD(OutlineColor))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::EntityChangeOutline; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    float OutlineWidth = 0;
    Host::Color OutlineColor{1, 1, 1};
};

/// Sets when entities in the render mode `Holo` glitch. Stops at the first entity without a renderer addon.
class CommandEntityChangeGlitch final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityChangeGlitch, BaseCommandEntity, HOST_FIELD(GlitchMode))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::EntityChangeGlitch; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    AddonRendererHoloComponent::Mode GlitchMode = AddonRendererHoloComponent::Mode::Timed;
};

/// Plays the transition of entities whose active render mode has one, such as a dissolve.
class CommandEntityTransitionEffect final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityTransitionEffect, BaseCommandEntity, HOST_FIELD(TransitionParameter))

public:
    /// The range that editors offer for the start and end values.
    static constexpr float _MIN_TARGET_VALUE = 0;
    static constexpr float _MAX_TARGET_VALUE = 1;

    EnumTypeCommand CommandType() const override { return EnumTypeCommand::EntityTransitionEffect; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ParamRendererComponentTransitionEffect TransitionParameter;
};

/// Pops an icon up over each entity.
class CommandEntityEmotion final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityEmotion, BaseCommandEntity, HOST_FIELD(EmotionName), HOST_FIELD(OffsetEmotionPosition))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::EntityEmotion; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    std::string EmotionName;             // a sprite of the atlas "Velin/Textures/Emotions"
    glm::vec3 OffsetEmotionPosition{0};  // from the entity's popup pivot, in metres along the world's axes
};

/// Switches the children of entities with an `EntityAddonChildActivator` on or off, a few at a time. This continues
/// while the sequence goes on, and stops when the sequence is cancelled.
class CommandEntityChildActivator final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityChildActivator, BaseCommandEntity, HOST_FIELD(ChangeChildCount), HOST_FIELD(IsActivate),
              HOST_FIELD(IsRandom), HOST_FIELD(WaitDuration))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::EntityChildActivator; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int ChangeChildCount = 1;  // children in each step; less than 1 counts as 1
    bool IsActivate = true;
    bool IsRandom = false;      // otherwise in the order of the children
    float WaitDuration = 0.2f;  // seconds between two steps; 0 or less switches all at once
};

/// Plays all particles of each entity's `EntityAddonParticle`.
class CommandEntityPlayParticle final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityPlayParticle, BaseCommandEntity)

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

/// Stops all particles of each entity's `EntityAddonParticle`, and removes those that are still visible.
class CommandEntityStopParticle final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityStopParticle, BaseCommandEntity)

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

}  // namespace Fennic::Velin
