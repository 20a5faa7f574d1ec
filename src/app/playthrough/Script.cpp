/*
 * Splits a script into numbered lines of word and arguments, with the blanks around both removed.
 * SplitFirst then divides the arguments further for words whose first argument decides how the
 * rest is read.
 */
#include "app/playthrough/Script.h"

#include <fmt/format.h>

namespace Fennic::Solvane {
namespace {

std::string Trimmed(std::string_view text) {
    constexpr std::string_view Blanks = " \t\r";
    const std::size_t first = text.find_first_not_of(Blanks);
    return first == text.npos ? "" : std::string(text.substr(first, text.find_last_not_of(Blanks) - first + 1));
}

}  // namespace

std::string ScriptLine::ToText() const {
    return fmt::format("Line {}, \"{}: {}\"", number, word, arguments);
}

std::vector<ScriptLine> ReadScript(std::string_view text) {
    std::vector<ScriptLine> lines;
    std::istringstream stream{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(stream, line);) {
        ++number;
        // The comment goes first, so a colon behind the # does not count. Skipped lines still
        // raise the number, which keeps it true to the text.
        line = Trimmed(line.substr(0, line.find('#')));
        // Only the first colon divides; later ones stay in the arguments.
        if (const std::size_t colon = line.find(':'); colon != line.npos) {
            lines.push_back({number, Trimmed(line.substr(0, colon)), Trimmed(line.substr(colon + 1))});
        } else if (!line.empty()) {
            throw Host::FormatException(fmt::format("Line {}, \"{}\", has no colon.", number, line));
        }
    }
    return lines;
}

std::pair<std::string, std::string> SplitFirst(Arguments arguments) {
    // Without a blank, the first part is everything: "seated" gives "seated" and "", while "aside
    // 0.8" gives "aside" and "0.8".
    const std::size_t blank = std::min(arguments.find(' '), arguments.size());
    return {arguments.substr(0, blank), Trimmed(arguments.substr(blank))};
}

}  // namespace Fennic::Solvane
