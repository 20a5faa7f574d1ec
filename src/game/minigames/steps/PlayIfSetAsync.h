#pragma once

#include "engine/scenes/placed/BaseSequenceComponent.h"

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

}  // namespace Fennic::Solvane::StateSequence
