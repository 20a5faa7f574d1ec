// Commands that shape the flow of a sequence: conditions, loops, labels, jumps. They never wait; their work happens
// when the processor asks them to move its pointer:
//
//     void CommandLogicEnd::ProcessLogic(SequenceProcessor& processor) { processor.ForcePointerToEnd(); }
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

class BaseCommandLogic : public BaseCommand, public ICommandLogic {
    HOST_TYPE(BaseCommandLogic, BaseCommand)

public:
    /// The flow stays the same, whatever is skipped.
    bool ProcessInHardSkip() const override { return true; }

    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    /// Both go on with the next command, or into or out of a block.
    void ProcessLogic(SequenceProcessor& processor) override;
    void ProcessLogicOnDisabled(SequenceProcessor& processor) override;
};

}  // namespace Fennic::Velin
