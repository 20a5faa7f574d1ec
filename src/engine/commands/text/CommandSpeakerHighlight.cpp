/*
 * Plays or stops an effect on the one speaker follower, whose template is requested while the
 * sequence loads. No state is kept in the command, so whichever command ran last decides what is
 * seen.
 */
#include "engine/commands/text/CommandSpeakerHighlight.h"

#include "engine/core/contracts/PreloadSet.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceReader.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/pictures/EntitySpeakerFollower.h"

namespace Fennic::Velin {

void CommandSpeakerHighlight::InternalOnSequenceLoaded(SequenceReader& reader) {
    // A command that stops the effect uses no name, so there is nothing to load for it.
    if (IsPlay) {
        reader.PreloadSet()->AddPreload(PreloadDefine::StringType::Effect,
                                        {EffectName, ReferenceFlag::Referenced | ReferenceFlag::LoadRequested});
    }
}

Host::Task<> CommandSpeakerHighlight::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    EntitySpeakerFollower& follower = *VelinManager::Objects()->SpeakerFollower();
    if (IsPlay) {
        follower.PlayHighlight(EffectName);
    } else {
        follower.StopHighlight();
    }
    return {};
}

}  // namespace Fennic::Velin
