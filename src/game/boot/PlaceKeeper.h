// The game may start while the headset still lies on a table, and its player may put it on some metres from there. A
// flow that holds him still keeps his place where he is, or he would see nothing but the request to go back:
//
//     const Host::Subscription keeping = KeepPlaceAtPlayer();
//     co_await WaitAnyButtonPressedAsync(token);
#pragma once

#include "host/frame/Subscription.h"

namespace Fennic::Solvane {

/// Recentres whenever the player's head is more than a long step away from his place, for as long as the subscription
/// exists.
[[nodiscard]] Host::Subscription KeepPlaceAtPlayer();

}  // namespace Fennic::Solvane
