#include "game/commands/ExplorationCommands.h"

#include "game/exploration/dream/BaseExtendedDreamSwitcher.h"

namespace Fennic::Velin {

using Solvane::MemoryDive::MemoryDiveManager;
using Solvane::MemoryDive::MemoryDiveType;

Host::Task<> CommandMemoryDiveStart::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    if (const auto& dive = MemoryDiveManager::Instance()) {
        switch (DiveType) {
            case MemoryDiveType::Zez:
                return dive->MemoryDiveRurAsync(!MuteSound);
            case MemoryDiveType::Dade:
                return dive->MemoryDiveDadeAsync(!MuteSound);
        }
    }
    return {};
}

Host::Task<> CommandMemoryDiveEffect::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    if (const auto& dive = MemoryDiveManager::Instance()) {
        dive->RequestState(MemoryDiveState);
    }
    return {};
}

Host::Task<> CommandMemoryDiveEffectSuppress::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    if (const auto& dive = MemoryDiveManager::Instance()) {
        dive->SetCanEmitIndicateEffect(!IsSuppressed);
    }
    return {};
}

Host::Task<> CommandChangeExtendedDream::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    return Solvane::Visor::Base::BaseExtendedDreamSwitcher::Instance().TryExtendedDreamAsync(std::move(token));
}

}  // namespace Fennic::Velin
