/*
 * Hands a two-line notice to the game's displayer, with the same timing for all types of notice.
 */
#include "game/inventory/Notice.h"

namespace Fennic::Solvane {

Host::Task<> ShowNoticeAsync(Velin::NotificationType type, Host::TextRef firstLine, Host::TextRef secondLine,
                             Host::CancellationToken token) {
    const auto& displayer = Velin::BaseNotificationDisplayer::Instance();
    if (!displayer) {
        return {};
    }
    // The displayer's own task is returned without being awaited here, so this is no coroutine:
    // the displayer is looked up during the call itself, and the caller's co_await lasts until the
    // notice has closed.
    return displayer->DisplayAsync(type, std::move(firstLine), std::move(secondLine),
                                   {.displayTime = 5,
                                    .nonSkippableTime = 2,
                                    .isAwaitableBeforeOpen = true,
                                    .awaitTimeBeforeOpen = 0.1f,
                                    .isAwaitableAfterClose = true,
                                    .awaitTimeAfterClose = 0.1f,
                                    .firstLineColor = {0, 0, 0, 0},
                                    .secondLineColor = {0, 0, 0, 0}},
                                   std::move(token));
}

}  // namespace Fennic::Solvane
