// Runs another sequence inside this one, as a subroutine with an input and a result:
//
//     { "$type": "CommandLogicExternalSequence", "SourceIndex": 145100,
//       "IsChangeInitialReturnValue": true, "InputOnPlay": { "Index": 3 },
//       "IsSetResultValueToState": true, "TargetToSet": { "SourceType": "StateLocal", "Index": 145100 } }
//
// The nested run sees its caller's object references, and its custom events reach the caller. A sequence may nest
// itself, directly or through others, up to 32 levels deep. The command fails when there is no such sequence.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "engine/core/values/ParamVelinValueTarget.h"

#include <memory>

namespace Fennic::Velin {

class ParamStoryline;

class CommandLogicExternalSequence final : public BaseCommand, public INestedSequenceCommand {
    HOST_TYPE(CommandLogicExternalSequence, BaseCommand, HOST_FIELD(SourceIndex), HOST_FIELD(InputOnPlay),
              HOST_FIELD(IsChangeInitialReturnValue), HOST_FIELD(UseNextList), HOST_FIELD(IsSetResultValueToState),
              HOST_FIELD(TargetToSet))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::LogicExternalSequence; }
    int CommandVersion() const override { return 0; }
    bool ProcessInHardSkip() const override { return true; }

    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
    std::vector<NestedSequence> GetNestedSequences() const override { return {{UseNextList, SourceIndex}}; }

    /// Returns the index of the sequence to run. With `UseNextList` it throws `IndexOutOfRangeException` when the
    /// processor's storyline node has no such next target.
    int GetTargetedSequenceIndex(const SequenceProcessor& processor) const;

    /// Returns the index of the sequence to run when this node is the caller's. Returns -1 if the node is null or has
    /// no such next target.
    int GetTargetedSequenceIndexByParamStoryline(const ParamStoryline* paramStoryline) const;

    int SourceIndex = 0;  // the sequence to run
    ParamVelinValueTarget InputOnPlay;
    bool IsChangeInitialReturnValue = false;  // the input is `InputOnPlay`, not that of the nested sequence's node
    bool UseNextList = false;                 // `SourceIndex` is a place among the next targets of the caller's node
    bool IsSetResultValueToState = false;     // the result is written to `TargetToSet`
    ParamVelinValueWriteTarget TargetToSet;

private:
    using Reader = std::shared_ptr<SequenceReader>;
    using Processor = std::shared_ptr<SequenceProcessor>;

    void InternalOnAfterPreload(SequenceProcessor& processor) override;

    Host::Task<Processor> GetOrCreateProcessorAsync(const SequenceProcessor& caller, Host::CancellationToken token);
    bool CanReuseProcessor(const SequenceProcessor& caller, const Reader& loaded) const;
    Processor CreateCachedProcessor(const SequenceProcessor& caller, Reader loaded, Reader toRun);
    int GetInputValue(SequenceProcessor& caller, const SequenceProcessor& nested) const;

    Reader m_cachedReader;        // the loaded sequence for which the processor was made
    Processor m_cachedProcessor;  // runs that reader's commands, or copies of its own
};

}  // namespace Fennic::Velin
