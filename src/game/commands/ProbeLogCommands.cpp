/*
 * Translates the command's fields into a request object and hands it to the probe log's receiver.
 * `MakeArgs` picks the class of the request by `ControlType`, and `PlayAsync` returns the
 * receiver's task, or a finished one if the receiver or the request is missing.
 */
#include "game/commands/ProbeLogCommands.h"

namespace Fennic::Velin {

using namespace Solvane::UI::InfoMenu::Command;

Host::Task<> CommandProbeLogControl::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    const Receiver::Args args = MakeArgs();
    return Receiver::Instance() && args ? Receiver::Instance()->PlayAsync(args, std::move(token)) : Host::Task<>();
}

// Each case copies only the fields that its flow uses, so a `DiagramId` set for `ProbeLogTutorial`
// has no effect.
auto CommandProbeLogControl::MakeArgs() const -> Receiver::Args {
    switch (ControlType) {
        case Flow::ProbeLogTutorial: {
            const auto args = std::make_shared<ProbeLogControlCommandArgs>(ControlType);
            args->ControlPhase = ControlPhase;
            return args;
        }
        case Flow::FactCombinationTutorial: {
            const auto args = std::make_shared<FactCombinationTutorialArgs>();
            args->ControlPhase = ControlPhase;
            args->DiagramId = DiagramId;
            args->SubjectId = SubjectId;
            return args;
        }
        case Flow::OpenProbeLogInSequence: {
            const auto args = std::make_shared<OpenProbeLogInSequenceArgs>();
            args->IsOpenSpecificSubject = IsOpenSpecificSubject;
            args->DiagramId = DiagramId;
            args->SubjectId = SubjectId;
            return args;
        }
    }
    // Null is a normal result here: `PlayAsync` tests for it before it calls the receiver.
    return nullptr;
}

}  // namespace Fennic::Velin
