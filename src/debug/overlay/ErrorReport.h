// Posts an error to the webhook of the developers' chat:
//
//     PostErrorReportAsync("The lamp has no bulb.", "", "Error").Forget();
//
// Whoever knows the webhook's address can write to the chat, so it is no part of the content: it is the setting
// "reports.address" (see host/services/Setting.h), and never appears in the log.
#pragma once

#include "host/frame/Task.h"

#include <string>
#include <string_view>

namespace Fennic::DebugUI {

/// Whether a post to this address stays private: it is https, or http to this machine.
bool IsPrivateAddress(std::string_view address);

/// Sends the message with the platform, the version and the active scene, and with the stack trace unless that is
/// empty. Does nothing without the setting, and only logs a warning when its address is not private. The chat's
/// answer is ignored.
Host::Task<> PostErrorReportAsync(std::string text, std::string stackTrace, std::string typeName);

}  // namespace Fennic::DebugUI
