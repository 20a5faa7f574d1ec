// Sends a named event with a number to entities, or waits until they receive one. It passes over entities without an
// `EntityAddonEventTrigger`.
//
//     {"$type": "CommandEntityCustomEvent", "EventName": "Ring", "ValueInput": {"Index": 2}}
//     {"$type": "CommandEntityCustomEvent", "EventName": "Ring", "ProcessMode": "WaitAny"}
//
// A wait hears only what is sent after it has begun, and no skip ends it. It no longer waits for an entity that is
// destroyed. Without any listening entity it ends at once, and writes nothing.
#pragma once

#include "engine/commands/entity/BaseCommandEntity.h"
#include "engine/commands/flow/CommandSequenceCustomEvent.h"

#include <string>

namespace Fennic::Velin {

class CommandEntityCustomEvent final : public BaseCommandEntity, public CustomEventValues {
    HOST_TYPE(CommandEntityCustomEvent, BaseCommandEntity, HOST_FIELD(ProcessMode), HOST_FIELD(EventName),
              HOST_FIELD(ValueInput), HOST_FIELD(UseFilterComparison), HOST_FIELD(ComparisonType),
              HOST_FIELD(WriteMode), HOST_FIELD(TargetIndexEventOutput), HOST_FIELD(ValueOutput))

public:
    HOST_INNER_ENUM(ProcessModeType, Emit, WaitAny, WaitAll)

    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ProcessModeType ProcessMode = ProcessModeType::Emit;
    std::string EventName;           // upper and lower case differ
    int TargetIndexEventOutput = 0;  // with `WaitAll`, the listening entity whose value is written, from 0

private:
    void Emit(SequenceProcessor& processor) const;
    Host::Task<> WaitAsync(SequenceProcessor& processor, Host::CancellationToken token) const;
};

}  // namespace Fennic::Velin
