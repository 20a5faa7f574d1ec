// Plays the sequences and sounds that a scene may leave out.
#pragma once

#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::StateSequence {

/// Plays the sequence, and waits until it has ended or somebody has stopped it. Without a sequence, ends at once.
inline Host::Task<> PlayIfSetAsync(Host::Ref<Velin::BaseSequenceComponent> sequence, Host::CancellationToken token) {
    if (sequence) {
        try {
            co_await sequence->PlayAsync(token);
        } catch (const Host::CancelledException&) {  // `token` is asked below
        }
    }
    token.ThrowIfCancelled();
}

inline void PlayIfSet(const Host::Ref<FNSound::FNSSource>& sound) {
    if (sound) {
        sound->PlaySound();
    }
}

}  // namespace Fennic::Solvane::StateSequence
