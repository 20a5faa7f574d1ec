// Text helpers of the log screen, which shorten stack traces and rewrite markup. Each function goes through its text
// once, without recursion, so a message may have any length.
#pragma once

#include <string>
#include <string_view>

namespace Fennic::DebugUI {

/// Returns a summary of where a message came from. A trace of one line is returned unchanged. Of a longer trace, only
/// the first four lines are used, without those of the logging call itself. They are copied up to the first line that
/// names a place, such as "Lamp::Light (at game/Lamp.cpp:12)". That line ends the summary, with its file, function and
/// line number in bold.
std::string GetFirstStackTrace(std::string_view trace);

/// Rewrites each "<b>word</b>" within a line as " *word* ". One white space on either side goes with it.
std::string WithChatBold(std::string_view text);

/// Removes whatever stands in angle brackets within a line, and the brackets.
std::string WithoutMarkup(std::string_view text);

/// Puts a text on one line, and cuts it between two characters so that at most `mostBytes` of it remain.
std::string Abridged(std::string_view text, std::size_t mostBytes);

}  // namespace Fennic::DebugUI
