// Reads the text of a playthrough. Each line has one or more words that say what to do, a colon, and the arguments:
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
    int number = 0;  // the line number, from 1
    std::string word;
    std::string arguments;

    /// Returns the line for error messages, such as: Line 3, "walk: 2"
    std::string ToText() const;
};

/// Returns the lines of the script, without empty lines and comments. Throws `FormatException` for a line without a
/// colon.
std::vector<ScriptLine> ReadScript(std::string_view text);

/// The text after the colon of a line.
using Arguments = const std::string&;

/// Reads one value of each type: `const auto [degrees, seconds] = ReadArguments<float, float>(arguments)`. Values are
/// separated by blanks; use `SplitFirst` for a text that contains some. Throws `FormatException` if there are too few
/// or too many values, or if one has the wrong type.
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

/// Returns the first argument, and the rest as one text.
std::pair<std::string, std::string> SplitFirst(Arguments arguments);

}  // namespace Fennic::Solvane
