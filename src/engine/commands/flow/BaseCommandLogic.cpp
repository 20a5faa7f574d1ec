/*
 * Gives flow commands their defaults: playing does nothing, and the pointer is moved in a separate
 * step by the processor's `IncrementPointerLogic`, even for a disabled command.
 */
#include "engine/commands/flow/BaseCommandLogic.h"

#include "engine/core/sequences/SequenceProcessor.h"

namespace Fennic::Velin {

Host::Task<> BaseCommandLogic::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    return {};
}

void BaseCommandLogic::ProcessLogic(SequenceProcessor& processor) {
    processor.IncrementPointerLogic(*this);
}

void BaseCommandLogic::ProcessLogicOnDisabled(SequenceProcessor& processor) {
    processor.IncrementPointerLogic(*this);
}

}  // namespace Fennic::Velin
