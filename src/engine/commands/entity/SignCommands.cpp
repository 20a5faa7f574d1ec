/*
 * Hands changes of texts and pictures to `CommandProcessorFUW` and starts loading sprite atlases.
 * Images and atlases are requested while the sequence loads, ahead of the commands that show them.
 */
#include "engine/commands/entity/SignCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/pictures/SpriteContainer.h"

namespace Fennic::Velin {

Host::Task<> CommandEntityTextSet::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        CommandProcessorFUW::ChangeText(*entity, ChangeParameter);
    }
    return {};
}

void CommandEntitySprite::InternalOnSequenceLoadedEntity(SequenceReader& reader) {
    CommandProcessorFUW::PreloadImage(reader, ChangeParameter);
}

Host::Task<> CommandEntitySprite::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    return ForEachTargetAsync(processor, [this, token](const auto& entity) {
        return CommandProcessorFUW::ChangeTextureAsync(entity, ChangeParameter, token);
    });
}

void CommandLoadSprite::InternalOnSequenceLoaded(SequenceReader& /*reader*/) {
    // Nothing waits for this load, so reading the sequence is not held up, and the atlas may
    // arrive after playback has begun.
    VelinManager::Objects()->Sprites()->LoadAtlasAsync(AtlasName, ID).Forget();
}

}  // namespace Fennic::Velin
