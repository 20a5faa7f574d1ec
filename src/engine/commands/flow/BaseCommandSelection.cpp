#include "engine/commands/flow/BaseCommandSelection.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/player/interaction/BaseInteractionSelectionController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin {

Host::Task<> BaseCommandSelection::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken token) {
    const auto selection = VelinManager::Interaction()->Selection();
    if (VelinManager::Sequence()->IsHardSkip()) {
        selection->RequestSelectionInHardSkip();
        co_return;
    }
    selection->SetStyleIndex(SelectionStyleIndex);
    co_await selection->RequestSelectionStartAsync(*this);
    while (selection->IsStopSequence()) {
        co_await Host::NextFrame(token);
    }
}

}  // namespace Fennic::Velin
