/*
 * Looks the general interaction up through the manager on each call, and keeps no state of its
 * own. Reporting a code first waits until the interaction has stopped the sequence; ending it does
 * not wait.
 */
#include "game/investigation/trial/TrialInteraction.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "engine/player/interaction/VelinInteractionController.h"

namespace Fennic::Velin::Props::Inspection::TrialInteraction {
namespace {

Host::Ref<InteractionGeneralController> General() {
    return VelinManager::HasInstance() && VelinManager::Interaction() ? VelinManager::Interaction()->General()
                                                                      : nullptr;
}

}  // namespace

// Also false while there is no interaction, so a task that waits for the turn then goes on
// waiting.
bool IsPlayersTurn() {
    const auto general = General();
    return general && general->IsStopSequence();
}

Host::Task<> WaitForPlayersTurnAsync(Host::CancellationToken token) {
    // A cancelled token throws here even if the turn has already come.
    token.ThrowIfCancelled();
    co_await CommandUtility::WaitWhileAsync(std::not_fn(IsPlayersTurn), std::move(token));
}

Host::Task<> ReportAsync(int code, Host::CancellationToken token) {
    co_await WaitForPlayersTurnAsync(std::move(token));
    General()->ForcePausedForSequence(code);
}

void End(int code) {
    if (const auto general = General()) {
        general->ForceEnd(code);
    }
}

}  // namespace Fennic::Velin::Props::Inspection::TrialInteraction
