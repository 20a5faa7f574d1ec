/*
 * Parses a file and, if that fails, turns the message of the parser into one that names the line
 * where the mistake probably is. The parser only tells how far it has read, so Explain looks back
 * from there to the last letter before the offending token.
 */
#include "host/content/JsonFile.h"

#include "host/base/Errors.h"
#include "host/base/ReadText.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>

namespace Host {

/// Returns where the token begins whose last letter the parser has read.
static std::size_t BeginOfToken(std::string_view text, std::size_t last) {
    if (text[last] == '"') {
        // Without an earlier quotation mark this is npos, which the caller limits to its own
        // place.
        return text.substr(0, last).rfind('"');
    }
    while (last > 0 && std::isalnum(static_cast<unsigned char>(text[last])) &&
           std::isalnum(static_cast<unsigned char>(text[last - 1]))) {
        --last;
    }
    return last;
}

/// Returns "LINE: This is no valid JSON: …". The parser stops only behind a forgotten comma or quotation mark, often in
/// the next line.
static std::string Explain(const nlohmann::json::parse_error& failure, std::string_view text) {
    constexpr std::string_view Space = " \t\r\n";
    std::string reason = failure.what();
    reason.erase(0, reason.contains(" - ") ? reason.find(" - ") + 3 : 0);
    // The parser counts the letters it has read, so 5 means index 4. A stop behind the end is
    // moved to the last letter.
    std::size_t place = std::min(failure.byte, text.size()) - (failure.byte > 0 && !text.empty() ? 1 : 0);
    if (reason.contains("control character U+000A")) {
        reason = "the quotation mark at the end of a text is missing";
    } else if (reason.starts_with("unexpected") && failure.byte <= text.size()) {
        // If {"a": 1 is followed by "b": 2} in the next line, the parser stops at the mark that
        // closes "b". Before that token stands the 1, so a comma is missing, and the first line is
        // named.
        const std::string_view before = text.substr(0, std::min(BeginOfToken(text, place), place));
        const std::size_t previous = before.find_last_not_of(Space);
        const bool isEnd = text[place] == ']' || text[place] == '}';
        if (previous != before.npos && isEnd && before[previous] == ',') {
            reason = "there is a comma after the last element";
            place = previous;
        } else if (previous != before.npos && !isEnd && !std::string_view("{[:,").contains(before[previous])) {
            reason = reason.contains("expected ':'") ? "a colon is missing" : "a comma is missing";
            place = previous;
        }
    }
    return fmt::format("{}: This is no valid JSON: {}.", 1 + std::ranges::count(text.substr(0, place), '\n'), reason);
}

nlohmann::json ReadJson(const std::string& file) {
    const std::string text = ReadText(file);
    try {
        return nlohmann::json::parse(text);
    } catch (const nlohmann::json::parse_error& failure) {
        throw SerializationException(fmt::format("{}:{}", file, Explain(failure, text)));
    }
}

}  // namespace Host
