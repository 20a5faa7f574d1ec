// Kinds of commands that are reserved for grabbing, examining and inspecting, but have no behaviour. The two
// placeholders fail at their first use; the two inspection commands only carry their identifiers, and end at once.
#pragma once

#include "engine/commands/BaseCommandPlaceholder.h"
#include "engine/commands/entity/BaseCommandEntity.h"

#include <string>

namespace Fennic::Velin {

class CommandGrabbableInteraction final
    : public BaseCommandPlaceholder<BaseCommandEntity, PlaceholderFailure::Version> {
    HOST_TYPE(CommandGrabbableInteraction, BaseCommandPlaceholder)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::GrabbableInteraction; }
};

class CommandInteractionExamineReturn final : public BaseCommandPlaceholder<BaseCommand, PlaceholderFailure::Version> {
    HOST_TYPE(CommandInteractionExamineReturn, BaseCommandPlaceholder)
};

class BaseCommandInspection : public BaseCommand {
    HOST_TYPE(BaseCommandInspection, BaseCommand, HOST_FIELD(TrialId), HOST_FIELD(InspectionId))

public:
    int CommandVersion() const final { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) final { return {}; }

    std::string TrialId;
    std::string InspectionId;  // within that trial
};

class CommandSpawnInspection final : public BaseCommandInspection {
    HOST_TYPE(CommandSpawnInspection, BaseCommandInspection, HOST_FIELD(MissionId))

public:
    int MissionId = 0;
};

class CommandUpdateInspection final : public BaseCommandInspection {
    HOST_TYPE(CommandUpdateInspection, BaseCommandInspection)
};

}  // namespace Fennic::Velin
