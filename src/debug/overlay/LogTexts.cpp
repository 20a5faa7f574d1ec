#include "debug/overlay/LogTexts.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <optional>
#include <ranges>

namespace Fennic::DebugUI {
namespace {

constexpr auto None = std::string_view::npos;

/// A text in three pieces, without the two marks between them.
struct Enclosed {
    std::string_view before;
    std::string_view inside;
    std::string_view after;
};

/// Finds the first `open` that a `close` follows on the same line, with at least one character between them.
std::optional<Enclosed> FindEnclosed(std::string_view text, std::string_view open, std::string_view close) {
    for (std::size_t begin = text.find(open); begin != None;) {
        const std::size_t inside = begin + open.size();
        std::size_t end = inside;
        for (; end < text.size() && text[end] != '\n'; ++end) {
            if (end > inside && text.substr(end).starts_with(close)) {
                return Enclosed{text.substr(0, begin), text.substr(inside, end - inside),
                                text.substr(end + close.size())};
            }
        }
        begin = text.find(open, end);  // nothing that opens later on this line can close either
    }
    return {};
}

bool IsSpace(char character) {
    return std::string_view(" \t\n\v\f\r").contains(character);
}

bool IsLoggingCall(std::string_view line) {
    constexpr std::array Calls{"Logger.Log", "Logger:Log", "Debug.Log", "Debug:Log"};
    return std::ranges::any_of(Calls, [line](std::string_view call) { return line.contains(call); });
}

/// Cuts `text` off at the last of these separators that something follows, and returns what follows it. Without one,
/// both are empty.
std::string_view CutLast(std::string_view& text, std::initializer_list<std::string_view> separators) {
    for (std::size_t end = text.size(); end-- > 0;) {
        for (const std::string_view separator : separators) {
            if (text.substr(0, end).ends_with(separator)) {
                return std::exchange(text, text.substr(0, end - separator.size())).substr(end);
            }
        }
    }
    return text = {};
}

/// Reads "Class.Function (at folder/File:Line)" from its end. Gives nothing for a line of another form.
std::optional<std::string> SummaryOfPlace(std::string_view line) {
    const std::size_t close = line.rfind(')');
    std::string_view rest = line.substr(0, close == None ? 0 : close);
    const std::string_view number = CutLast(rest, {":"});
    const std::string_view file = CutLast(rest, {"/"});
    CutLast(rest, {" (at "});
    const std::string_view function = CutLast(rest, {".", ":"});
    if (rest.empty()) {
        return {};
    }
    return fmt::format("  Src: <b>{}</b> / Func: <b>{}</b> / Line: <b>{}</b>", file, function, number);
}

}  // namespace

std::string GetFirstStackTrace(std::string_view trace) {
    constexpr int ExaminedLines = 4;
    if (!trace.contains('\n')) {
        return std::string(trace);
    }
    std::string result;
    for (const auto piece : trace | std::views::split('\n') | std::views::take(ExaminedLines)) {
        const std::string_view line(piece);
        if (IsLoggingCall(line)) {
            continue;
        }
        if (!result.empty()) {
            result += '\n';
        }
        if (const auto summary = SummaryOfPlace(line)) {
            return result + *summary;
        }
        result += line;
    }
    return result;
}

std::string WithChatBold(std::string_view text) {
    std::string result;
    while (const auto bold = FindEnclosed(text, "<b>", "</b>")) {
        auto [before, inside, after] = *bold;
        before.remove_suffix(!before.empty() && IsSpace(before.back()) ? 1 : 0);
        after.remove_prefix(!after.empty() && IsSpace(after.front()) ? 1 : 0);
        result += fmt::format("{} *{}* ", before, inside);
        text = after;
    }
    return result += text;
}

std::string WithoutMarkup(std::string_view text) {
    std::string result;
    while (const auto tag = FindEnclosed(text, "<", ">")) {
        result += tag->before;
        text = tag->after;
    }
    return result += text;
}

std::string Abridged(std::string_view text, std::size_t mostBytes) {
    const auto isInsideCharacter = [](char byte) { return (byte & 0xC0) == 0x80; };
    std::size_t length = std::min(text.size(), mostBytes);
    while (length > 0 && length < text.size() && isInsideCharacter(text[length])) {
        --length;
    }
    std::string result(text.substr(0, length));
    std::ranges::replace(result, '\n', ' ');
    return length < text.size() ? result + "…" : result;
}

}  // namespace Fennic::DebugUI
