/*
 * Waits for lines, clears them and sets how they end, all through the text message controller. The
 * processor serves as the mark of whose line is meant, so a wait has to be given the same
 * processor that showed the line.
 */
#include "engine/commands/text/TextWindowCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/text/windows/TextMessageController.h"

namespace Fennic::Velin {

Host::Task<> WaitForShownLineAsync(const SequenceProcessor& processor, bool isAutoMode, Host::CancellationToken token) {
    return CommandUtility::CancellableTaskAsync(
        [source = Host::Identity(&processor), isAside = processor.IsMarkedAsPararell(),
         isAutoMode](Host::CancellationToken waitToken) {
            TextMessageController& message = *VelinManager::TextMessage();
            return isAside ? message.ProcessAutoWaitAsync(source, std::move(waitToken))
                           : message.WaitTextAsync(source, std::move(waitToken), isAutoMode);
        },
        std::move(token));
}

Host::Task<> CommandWatiTextWindow::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    return WaitForShownLineAsync(processor, IsAutoMode, std::move(token));
}

Host::Task<> CommandTextClear::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    VelinManager::TextMessage()->RequestClearTextWindow(&processor);
    VelinManager::Interaction()->Examine()->RequestExamineTextClose();
    return {};
}

Host::Task<> CommandTextForceForward::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    TextMessageController& message = *VelinManager::TextMessage();
    // Both flags are written each time. A command that gives the button back therefore also sets
    // the second flag to its own value, which is false by default.
    message.SetIsProhibitPlayerInput(TargetFlag);
    message.SetIsRefuseAutoForwardOnProhibitInput(TargetFlagSecond);
    return {};
}

}  // namespace Fennic::Velin
