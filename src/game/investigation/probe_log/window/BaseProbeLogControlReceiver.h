// Lets a sequence control the probe log without knowing the info menu:
//
//     if (const auto& receiver = BaseProbeLogControlReceiver::Instance()) {
//         co_await receiver->PlayAsync(std::make_shared<OpenProbeLogInSequenceArgs>(), token);
//     }
//
// ProbeLogControlReceiver.h tells what each flow and phase does.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Enum.h"

#include <memory>
#include <string>

namespace Fennic::Solvane::UI::InfoMenu::Command {

HOST_ENUM(ProbeLogControlType, ProbeLogTutorial, FactCombinationTutorial, OpenProbeLogInSequence)

class ProbeLogControlCommandArgs {
public:
    explicit ProbeLogControlCommandArgs(ProbeLogControlType controlType) : m_controlType(controlType) {}
    virtual ~ProbeLogControlCommandArgs() = default;

    ProbeLogControlType ControlType() const { return m_controlType; }

    int ControlPhase = 0;  // of a tutorial; phase 1 starts it

private:
    ProbeLogControlType m_controlType;
};

struct FactCombinationTutorialArgs final : ProbeLogControlCommandArgs {
    FactCombinationTutorialArgs() : ProbeLogControlCommandArgs(ProbeLogControlType::FactCombinationTutorial) {}

    // Where the log opens. Only phase 1 reads them.
    std::string DiagramId;
    std::string SubjectId;
};

struct OpenProbeLogInSequenceArgs final : ProbeLogControlCommandArgs {
    OpenProbeLogInSequenceArgs() : ProbeLogControlCommandArgs(ProbeLogControlType::OpenProbeLogInSequence) {}

    bool IsOpenSpecificSubject = false;  // otherwise the log opens as it was left
    std::string DiagramId;
    std::string SubjectId;
};

class BaseProbeLogControlReceiver : public Host::Component {
    HOST_TYPE(BaseProbeLogControlReceiver, Host::Component)

public:
    using Args = std::shared_ptr<const ProbeLogControlCommandArgs>;

    /// Empty in a game without a probe log.
    static const Host::Ref<BaseProbeLogControlReceiver>& Instance() { return s_instance; }

    /// Ends when the phase that `args` asks for is over, or the whole flow if it has no phases. A tutorial goes on
    /// between the calls, for as long as the token of its first phase lives.
    virtual Host::Task<> PlayAsync(Args args, Host::CancellationToken token) = 0;

protected:
    /// Registers the receiver. A second one destroys itself.
    void OnCreated() override;

private:
    static inline Host::Ref<BaseProbeLogControlReceiver> s_instance;
};

}  // namespace Fennic::Solvane::UI::InfoMenu::Command
