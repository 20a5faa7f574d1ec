// The text of a playthrough, line by line. Each line is a word or two, a colon, and what the word needs:
//
//     look at: Cradle                 # from here on the line is for whoever reads it
//     variable: 1 = 2
#pragma once

#include "host/base/Errors.h"

#include <sstream>
#include <string>
#include <string_view>
#include <tuple>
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

/// What stands behind the colon of a line.
using Arguments = const std::string&;

/// Reads one value of each type: `const auto [degrees, seconds] = ReadArguments<float, float>(arguments)`. A text with
/// blanks needs a line of its own, or `SplitFirst`. Throws `FormatException` when anything is missing or left over.
template <class... Values>
std::tuple<Values...> ReadArguments(Arguments arguments) {
    std::istringstream stream(arguments);
    std::tuple<Values...> values;
    std::apply([&](auto&... each) { (stream >> ... >> each); }, values);
    if (std::string more; !stream || stream >> more) {
        throw Host::FormatException("That is not what the word needs.");
    }
    return values;
}

template <class Value>
Value ReadArgument(Arguments arguments) {
    return std::get<0>(ReadArguments<Value>(arguments));
}

/// Returns the first argument, and all the others as one text.
std::pair<std::string, std::string> SplitFirst(Arguments arguments);

}  // namespace Fennic::Solvane
