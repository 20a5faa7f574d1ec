/*
 * Sequence steps that pass their work on to the memory dive's manager or to the dream switcher. A
 * transition returns the task it got from there, so the sequence can wait for it, whereas a state
 * request or an effect switch takes place at once and returns a finished task. These last two also
 * register a reset for the end of the game, so that what they set does not carry over.
 */
#include "game/commands/ExplorationCommands.h"

#include "engine/core/sequences/CommandUtility.h"
#include "game/exploration/dream/BaseExtendedDreamSwitcher.h"

namespace Fennic::Velin {

using Solvane::MemoryDive::MemoryDiveManager;
using Solvane::MemoryDive::MemoryDiveType;

namespace {

/// The next game begins awake, and shows which things hold a memory.
void WakeAfterGame(const Host::Ref<MemoryDiveManager>& dive) {
    // The lambda holds its own copy of the reference, because it runs after the command has
    // returned, and tests it once more then.
    CommandUtility::WhenGameEnds([dive] {
        if (dive) {
            dive->RequestState(Solvane::MemoryDive::MemoryDiveState::NoMemoryDive);
            dive->SetCanEmitIndicateEffect(true);
        }
    });
}

}  // namespace

Host::Task<> CommandMemoryDiveStart::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    if (const auto& dive = MemoryDiveManager::Instance()) {
        switch (DiveType) {
            case MemoryDiveType::Zez:
                return dive->MemoryDiveRurAsync(!MuteSound);
            case MemoryDiveType::Dade:
                return dive->MemoryDiveDadeAsync(!MuteSound);
        }
    }
    // Reached without a manager, and also when `DiveType` matches neither case.
    return {};
}

Host::Task<> CommandMemoryDiveEffect::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    if (const auto& dive = MemoryDiveManager::Instance()) {
        dive->RequestState(MemoryDiveState);
        WakeAfterGame(dive);
    }
    return {};
}

Host::Task<> CommandMemoryDiveEffectSuppress::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    if (const auto& dive = MemoryDiveManager::Instance()) {
        // The manager's flag has the opposite sense: `IsSuppressed` = true passes false.
        dive->SetCanEmitIndicateEffect(!IsSuppressed);
        WakeAfterGame(dive);
    }
    return {};
}

Host::Task<> CommandChangeExtendedDream::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    return Solvane::Visor::Base::BaseExtendedDreamSwitcher::Instance().TryExtendedDreamAsync(std::move(token));
}

}  // namespace Fennic::Velin
