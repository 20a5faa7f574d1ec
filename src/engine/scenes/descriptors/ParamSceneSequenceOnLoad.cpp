/*
 * Finds or starts sequences by progress id, testing the entries in list order.
 */
#include "engine/scenes/descriptors/ParamSceneSequenceOnLoad.h"

#include "engine/scenes/placed/BaseSequenceComponent.h"

#include <algorithm>

namespace Fennic::Velin {

Host::Ref<BaseSequenceComponent> ParamSceneSequenceOnLoad::FindByProgress(int progressID) const {
    const auto found = std::ranges::find_if(m_seqeuncesToPlay,
                                            [=](const Param& entry) { return entry.IsMatchProgressID(progressID); });
    // An early match hides later ones: with entries of id 0 and then 1102, a search for 1102
    // returns the sequence of the first.
    return found == m_seqeuncesToPlay.end() ? nullptr : found->Sequence;
}

void ParamSceneSequenceOnLoad::PlayMatching(int progressID) const {
    for (const Param& entry : m_seqeuncesToPlay) {
        if (entry.IsMatchProgressID(progressID) && entry.Sequence) {
            entry.Sequence->Play();
        }
    }
}

}  // namespace Fennic::Velin
