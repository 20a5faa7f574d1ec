// Lets sequences signal each other: one emits a named event with a number, and another waits for it.
//
//     { "$type": "CommandSequenceCustomEvent", "IsGlobalEvent": true, "EventName": "Bell", "ValueInput": { "Index": 2 } }
//     { "$type": "CommandSequenceCustomEvent", "IsGlobalEvent": true, "EventName": "Bell", "ProcessMode": "Wait" }
//
// A wait hears only what is emitted after it has begun, and no skip ends it. A hard skip passes over both modes.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "engine/core/values/ParamVelinValueTarget.h"

#include <functional>
#include <string>

namespace Fennic::Velin {

/// The parameters that all commands for custom events share. Each command lists them among its own fields.
struct CustomEventValues {
    /// Returns the test that tells whether an event with a value ends a wait. It reads `ValueInput` anew at each call.
    /// Throws `ArgumentOutOfRangeException` if the comparison is unknown.
    std::function<bool(int)> Filter(SequenceProcessor& processor) const;

    /// Writes the value that has ended a wait to `ValueOutput`, if `WriteMode` is set.
    void WriteReceived(SequenceProcessor& processor, int value) const;

    ParamVelinValueTarget ValueInput;  // the value to emit, or the right side of a wait's comparison
    bool UseFilterComparison = false;  // otherwise every value ends a wait
    Velin::ComparisonType ComparisonType = Velin::ComparisonType::Equal;
    bool WriteMode = false;
    ParamVelinValueWriteTarget ValueOutput;
};

class CommandSequenceCustomEvent final : public BaseCommand, public CustomEventValues {
    HOST_TYPE(CommandSequenceCustomEvent, BaseCommand, HOST_FIELD(ProcessMode), HOST_FIELD(IsGlobalEvent),
              HOST_FIELD(EventName), HOST_FIELD(ValueInput), HOST_FIELD(UseFilterComparison),
              HOST_FIELD(ComparisonType), HOST_FIELD(WriteMode), HOST_FIELD(ValueOutput))

public:
    HOST_INNER_ENUM(ProcessModeType, Emit, Wait)

    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ProcessModeType ProcessMode = ProcessModeType::Emit;
    bool IsGlobalEvent = false;  // all sequences share the event; otherwise it belongs to this run and its callers
    std::string EventName;       // upper and lower case differ

private:
    void Emit(SequenceProcessor& processor) const;
    Host::Task<> WaitAsync(SequenceProcessor& processor, Host::CancellationToken token) const;
};

}  // namespace Fennic::Velin
