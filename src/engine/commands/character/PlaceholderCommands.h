// Kinds of commands for characters, the avatar and the player that keep their place in the command set, but have no
// behaviour. The first two load, and fail when they are played; a sequence leaves the others out when it is read.
#pragma once

#include "engine/characters/MotionConst.h"
#include "engine/commands/BaseCommandPlaceholder.h"
#include "engine/commands/entity/BaseCommandEntity.h"

#include <string>

namespace Fennic::Velin {

// The second template argument picks the stage at which a placeholder fails. With `Play`, a
// sequence that holds one still loads.
class CommandCharaAttachPlayer final : public BaseCommandPlaceholder<BaseCommand, PlaceholderFailure::Play> {
    HOST_TYPE(CommandCharaAttachPlayer, BaseCommandPlaceholder)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharaAttachPlayer; }
    // The only override of this in the header: `CommandCharaEmotion` fails at the same stage but
    // does not mark itself.
    bool IsDeprecated() const override { return true; }
};

class CommandCharaEmotion final : public BaseCommandPlaceholder<BaseCommand, PlaceholderFailure::Play> {
    HOST_TYPE(CommandCharaEmotion, BaseCommandPlaceholder)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharaEmotion; }
};

// Derives from `BaseCommand`, not from `BaseCommandClip`, so it declares the clip fields itself
// and borrows only the static `PreloadClip`.
class CommandCharacterTransformAndAnimation final
    : public BaseCommandPlaceholder<BaseCommand, PlaceholderFailure::Copy> {
    HOST_TYPE(CommandCharacterTransformAndAnimation, BaseCommandPlaceholder, HOST_FIELD(MotionName),
              HOST_FIELD(MotionType), HOST_FIELD(IsInstantAnimation), HOST_FIELD(IsSkipAnimation))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharacterTransformAndAnimation; }

    std::string MotionName;
    MotionConst::MotionType MotionType = MotionConst::MotionType::Motion;
    bool IsInstantAnimation = false;
    bool IsSkipAnimation = false;

private:
    /// Has the clip preloaded from the motions of character 0.
    void InternalOnSequenceLoaded(SequenceReader& reader) override;
};

// Fails at the same stage as the class above, but declares no fields and no preload of its own.
class CommandPlayerTransform final : public BaseCommandPlaceholder<BaseCommand, PlaceholderFailure::Copy> {
    HOST_TYPE(CommandPlayerTransform, BaseCommandPlaceholder)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::PlayerTransform; }
};

// `Version` is another stage than `Copy`, with the same outcome for a sequence: it is read without
// this command.
class CommandCharacterSpawn final : public BaseCommandPlaceholder<BaseCommand, PlaceholderFailure::Version> {
    HOST_TYPE(CommandCharacterSpawn, BaseCommandPlaceholder)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharacterSpawn; }
};

class CommandCharacterTransform final : public BaseCommandPlaceholder<BaseCommand, PlaceholderFailure::Version> {
    HOST_TYPE(CommandCharacterTransform, BaseCommandPlaceholder)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharacterTransform; }
};

// Does not override `CommandType`, unlike the classes above, so the type it reports comes from its
// base.
class CommandAvatarChangeTexture final : public BaseCommandPlaceholder<BaseCommand, PlaceholderFailure::Version> {
    HOST_TYPE(CommandAvatarChangeTexture, BaseCommandPlaceholder)
};

// Built on `BaseCommandEntity`, so it has `TargetEntities`, and editors can reach them through
// `ICommandEntity`. That base makes `InternalOnSequenceLoaded` final: anything to preload here
// would have to go into `InternalOnSequenceLoadedEntity`.
class CommandCharacterChangeOutline final
    : public BaseCommandPlaceholder<BaseCommandEntity, PlaceholderFailure::Version> {
    HOST_TYPE(CommandCharacterChangeOutline, BaseCommandPlaceholder)
};

// Has targets in the same way as `CommandCharacterChangeOutline`, and the same limit on what it
// can override.
class CommandCharacterChangeTexture final
    : public BaseCommandPlaceholder<BaseCommandEntity, PlaceholderFailure::Version> {
    HOST_TYPE(CommandCharacterChangeTexture, BaseCommandPlaceholder)
};

}  // namespace Fennic::Velin
