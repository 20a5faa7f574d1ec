// Commands that put words and pictures into the scene:
//
//     {"$type": "CommandEntityTextSet", "ChangeParameter": {"TextIndex": 110150, "UseDither": true}},
//     {"$type": "CommandEntitySprite", "ChangeParameter": {"TextureName": "Letter"}}
//
// The first two fail at the first entity that lacks their addon. Those before it have been changed by then.
#pragma once

#include "engine/commands/entity/BaseCommandEntity.h"
#include "engine/commands/entity/CommandProcessorFUW.h"

#include <string>

namespace Fennic::Velin {

/// Lets a text of each entity show another row of the window table.
class CommandEntityTextSet final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityTextSet, BaseCommandEntity, HOST_FIELD(ChangeParameter))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::EntityTextSet; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ParamEntityChangeText ChangeParameter;
};

/// Lets a sprite of each entity show another window image, which is preloaded with the sequence.
class CommandEntitySprite final : public BaseCommandEntity {
    HOST_TYPE(CommandEntitySprite, BaseCommandEntity, HOST_FIELD(ChangeParameter))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ParamEntityChangeSprite ChangeParameter;

private:
    void InternalOnSequenceLoadedEntity(SequenceReader& reader) override;
};

/// Starts to load a sprite atlas as soon as its sequence is read. Playing it does nothing.
class CommandLoadSprite final : public BaseCommand {
    HOST_TYPE(CommandLoadSprite, BaseCommand, HOST_FIELD(AtlasName), HOST_FIELD(ID))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::LoadSprite; }
    int CommandVersion() const override { return 0; }
    bool ProcessInHardSkip() const override { return true; }
    Host::Task<> PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) override { return {}; }

    std::string AtlasName;  // the atlas's address below "Velin/Textures/"
    int ID = 0;             // the atlas's id in the `SpriteContainer`; an id that is already in use keeps its atlas

private:
    void InternalOnSequenceLoaded(SequenceReader& reader) override;
};

}  // namespace Fennic::Velin
