#pragma once

#include "engine/scenes/placed/BaseSequenceComponent.h"

namespace Fennic::Solvane::Stealth {

/// Plays a sequence that authors may leave out, with an input value or without.
void PlayIfSet(const Host::Ref<Velin::BaseSequenceComponent>& sequence, auto... input) {
    if (sequence) {
        sequence->Play(input...);
    }
}

inline bool IsPlaying(const Host::Ref<Velin::BaseSequenceComponent>& sequence) {
    return sequence && sequence->IsProcessing();
}

}  // namespace Fennic::Solvane::Stealth
