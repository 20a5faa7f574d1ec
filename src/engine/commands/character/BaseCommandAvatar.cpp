/*
 * Looks up the avatar that is worn when the command plays and hands it to the derived command's
 * Apply, finishing without any wait.
 */
#include "engine/commands/character/BaseCommandAvatar.h"

#include "engine/characters/AvatarController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/avatar/EntityAvatarParent.h"

namespace Fennic::Velin {

Host::Task<> BaseCommandAvatar::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    if (const auto avatar = VelinManager::Objects()->Avatars()->CurrentAvatar()) {
        Apply(*avatar);
    }
    return {};
}

}  // namespace Fennic::Velin
