// The command that opens the probe log inside a sequence, or plays one phase of a tutorial of it:
//
//     {"$type": "CommandProbeLogControl", "ControlType": "ProbeLogTutorial", "ControlPhase": 1}
//
// Ask for a tutorial's phases in order, all in one sequence. ProbeLogControlReceiver.h tells what each waits for.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "game/investigation/probe_log/window/BaseProbeLogControlReceiver.h"

#include <string>

namespace Fennic::Velin {

/// Does nothing in a game without a probe log.
class CommandProbeLogControl final : public BaseCommand {
    HOST_TYPE(CommandProbeLogControl, BaseCommand, HOST_FIELD(ControlType), HOST_FIELD(ControlPhase),
              HOST_FIELD(IsOpenSpecificSubject), HOST_FIELD(DiagramId), HOST_FIELD(SubjectId))

    using Receiver = Solvane::UI::InfoMenu::Command::BaseProbeLogControlReceiver;
    using Flow = Solvane::UI::InfoMenu::Command::ProbeLogControlType;

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    Flow ControlType = Flow::OpenProbeLogInSequence;
    int ControlPhase = 0;                // for the two tutorials, from 1 on
    bool IsOpenSpecificSubject = false;  // for `OpenProbeLogInSequence`; the combination tutorial always names one
    std::string DiagramId;
    std::string SubjectId;

private:
    /// Returns the request for the receiver, or null for an unknown type.
    Receiver::Args MakeArgs() const;
};

}  // namespace Fennic::Velin
