// The base of commands that let the player choose from a set of answers. It starts the selection, and waits until he
// has answered. The answer is the selection controller's `LastInteractedIndex()`.
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

class BaseCommandSelection : public BaseCommand, public ICommandInteraction {
    HOST_TYPE(BaseCommandSelection, BaseCommand, HOST_FIELD(SelectionSetIndex), HOST_FIELD(SelectionStyleIndex))

public:
    /// During a hard skip nothing is shown, and the answer is 0.
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int SelectionSetIndex = 0;    // the set that is offered
    int SelectionStyleIndex = 0;  // how the choice UI presents it
};

}  // namespace Fennic::Velin
