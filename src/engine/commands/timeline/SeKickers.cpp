/*
 * Plays a named sound effect in 3D at the component's own place, through the sound library's
 * effect manager.
 */
#include "engine/commands/timeline/SeKickers.h"

#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

namespace Fennic::Velin {

void BaseSeKicker::SePlay(const std::string& seName) {
    if (const auto effects = FNSound::SoundManager::SE()) {
        effects->Play3D(seName, Place());
    }
}

}  // namespace Fennic::Velin
