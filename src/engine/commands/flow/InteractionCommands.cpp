#include "engine/commands/flow/InteractionCommands.h"

#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "foundation/core/Timer.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin {
namespace {

/// Empty while the hub is being destroyed. The runs that are left are cancelled then, and still call this.
Host::Ref<VelinInteractionController> FindInteraction() {
    return VelinManager::HasInstance() ? VelinManager::Interaction() : nullptr;
}

/// Ends the open interaction when the time is up. Does nothing if none is open by the next frame, or if it has ended
/// before.
Host::Task<> RunTimeoutAsync(Timer timer, int timeoutIndex, Host::CancellationToken token) {
    const auto general = VelinManager::Interaction()->General();
    bool hasEnded = false;  // noticed also when another interaction opens in the same frame
    const Host::Subscription listening = general->ModeChangedAsObservable().Subscribe(
        [&hasEnded](InteractionProcessMode mode) { hasEnded |= mode == InteractionProcessMode::Disabled; });
    do {
        co_await Host::NextFrame(token);
        if (hasEnded || !general || !general->IsEnabled()) {
            co_return;
        }
        if (VelinEventHelper::IsViewedCompletely(SystemSceneLayerType::InGame)) {
            timer.Update(Host::Clock::FrameTime());
        }
    } while (!timer.IsTimeUp() || !general->IsInFocus());
    general->ForceEnd(timeoutIndex);
}

}  // namespace

// ---- The loop ----

Host::Task<> BaseCommandInteractionLoop::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    Controller()->Continue();
    return Controller()->WaitForPlayerAsync(&processor, std::move(token));
}

bool BaseCommandInteractionLoop::CheckIndent(SequenceProcessor& /*processor*/) {
    return !EndIfHardSkip() && Controller()->IsNeedsSequence();
}

bool BaseCommandInteractionLoop::CheckLoopOnDeindent(SequenceProcessor& processor) {
    if (EndIfHardSkip()) {
        return false;
    }
    if (!Repeats()) {
        Controller()->EndBy(&processor);  // it was only paused for the block
    }
    return Repeats();
}

bool BaseCommandInteractionLoop::OnBreak(SequenceProcessor& processor) {
    if (const auto controller = Controller()) {
        controller->EndBy(&processor);
    }
    return true;
}

/// During a hard skip the command is not played, so the controller would ask for its block again and again. It is ended
/// instead. Returns whether that has happened.
bool BaseCommandInteractionLoop::EndIfHardSkip() const {
    const bool isHardSkip = VelinManager::Sequence()->IsHardSkip();
    if (isHardSkip) {
        Controller()->ForceEnd();
    }
    return isHardSkip;
}

// ---- Its two kinds ----

Host::Ref<BaseInteractionTriggerController> CommandInteractionGeneral::Controller() const {
    const auto interaction = FindInteraction();
    return interaction ? interaction->General() : nullptr;
}

Host::Ref<BaseInteractionTriggerController> CommandInteractionExamine::Controller() const {
    const auto interaction = FindInteraction();
    return interaction ? interaction->Examine() : nullptr;
}

Host::Task<> CommandInteractionExamine::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    const auto& examine = VelinManager::Interaction()->Examine();
    examine->SetExaminePowerLimit(ExamineLimitCount);
    examine->SetStyleIndex(ExamineStyleIndex);
    return BaseCommandInteractionLoop::PlayAsync(processor, std::move(token));
}

// ---- The timeout ----

Host::Task<> CommandInteractionTimeout::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken token) {
    RunTimeoutAsync(Timer(TimeoutSecond), TimeoutIndex, std::move(token)).Forget();
    return {};
}

}  // namespace Fennic::Velin
