// The text of a playthrough, line by line. Each line is a word or two, a colon, and what the word needs:
//
//     look at: Cradle                 # from here on the line is for whoever reads it
//     variable: 1 = 2
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Fennic::Solvane {

struct ScriptLine {
    int number = 0;  // from 1
    std::string word;
    std::string arguments;

    /// For error texts: Line 3, "walk: 2"
    std::string ToText() const;
};

/// Without the lines that say nothing. Throws `FormatException` for a line without a colon.
std::vector<ScriptLine> ReadScript(std::string_view text);

}  // namespace Fennic::Solvane
