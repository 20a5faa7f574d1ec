#include "host/base/Log.h"

#include "host/base/Errors.h"
#include "host/objects/Object.h"

#include <fmt/format.h>

#include <atomic>
#include <cstdio>

namespace Host::Log {
namespace {

std::atomic<bool> s_isEnabled = true;

/// The last two parts of a path, separated by `separator`.
std::string_view LastTwo(std::string_view path, std::string_view separator) {
    const auto last = path.rfind(separator);
    if (last == path.npos || last == 0) {
        return path;
    }
    const auto before = path.rfind(separator, last - 1);
    return before == path.npos ? path : path.substr(before + separator.size());
}

/// "Lamp::Light" out of "virtual std::vector<int> Game::Lamp::Light(int) const"; inside a lambda, the function around.
std::string FunctionOf(std::string signature) {
    constexpr std::string_view Anonymous = "(anonymous namespace)::";
    for (auto at = signature.find(Anonymous); at != signature.npos; at = signature.find(Anonymous)) {
        signature.erase(at, Anonymous.size());
    }
    std::size_t begin = 0;
    std::size_t end = 0;
    for (int bracketDepth = 0; end < signature.size(); ++end) {
        const char each = signature[end];
        bracketDepth += each == '<' ? 1 : each == '>' ? -1 : 0;
        if (bracketDepth == 0 && each == '(') {
            break;
        }
        if (bracketDepth == 0 && each == ' ') {
            begin = end + 1;
        }
    }
    return std::string(LastTwo(std::string_view(signature).substr(begin, end - begin), "::"));
}

void Write(std::string_view kind, std::string_view text, const Object* context, const Place& place) {
    if (!s_isEnabled) {
        return;
    }
    const std::string line =
        fmt::format("{}: {}{} ({} at {}:{})\n", kind, text, context ? fmt::format(" [{}]", context->ObjectName()) : "",
                    FunctionOf(place.function_name()), LastTwo(place.file_name(), "/"), place.line());
    std::fwrite(line.data(), 1, line.size(), stderr);  // in one piece, so that threads do not mix their lines
}

}  // namespace

void Info(std::string_view text, const Object* context, const Place& place) {
    Write("info", text, context, place);
}

void Warning(std::string_view text, const Object* context, const Place& place) {
    Write("warning", text, context, place);
}

void Error(std::string_view text, const Object* context, const Place& place) {
    Write("error", text, context, place);
}

void Assertion(std::string_view text, const Object* context, const Place& place) {
    Write("assertion", text, context, place);
}

void Exception(const std::exception_ptr& failure, const Object* context, const Place& place) {
    Write("exception", Describe(failure), context, place);
}

void SetEnabled(bool isEnabled) {
    s_isEnabled = isEnabled;
}

}  // namespace Host::Log
