// How the log screen shortens stack traces and rewrites markup. Each function goes through its text once, without
// recursion, so a message may be of any length.
#pragma once

#include <string>
#include <string_view>

namespace Fennic::DebugUI {

/// Sums up where a message came from. A trace of one line is returned as it is. Of a longer one the first four lines
/// count, without those of the logging call itself. They are copied up to the first that names a place, such as
/// "Lamp::Light (at game/Lamp.cpp:12)", which ends the summary with its file, function and line in bold.
std::string GetFirstStackTrace(std::string_view trace);

/// Rewrites each "<b>word</b>" within a line as " *word* ". One white space on either side goes with it.
std::string WithChatBold(std::string_view text);

/// Removes whatever stands in angle brackets within a line, and the brackets.
std::string WithoutMarkup(std::string_view text);

/// Puts a text on one line, and cuts it between two characters so that at most `mostBytes` of it remain.
std::string Abridged(std::string_view text, std::size_t mostBytes);

}  // namespace Fennic::DebugUI
