/*
 * Turns a log call into a line on the error stream and a `LogMessage` for listeners. `Write`
 * prints at once on the calling thread, but publishes directly only on the main thread; messages
 * of other threads wait in `fromThreads` until `DeliverFromThreads` takes them. Listeners may
 * therefore get entries in another order than the stream shows. `isDelivering` keeps what a
 * listener logs from being published in turn.
 */
#include "host/base/Log.h"

#include "host/base/Errors.h"
#include "host/base/LogMessage.h"
#include "host/frame/MainThread.h"
#include "host/objects/Object.h"

#include <fmt/format.h>

#include <atomic>
#include <cstdio>
#include <mutex>

namespace Host::Log {
namespace {

struct State {
    std::atomic<bool> isEnabled = true;
    Subject<LogMessage> messages;
    // Needs no lock as long as `DeliverFromThreads` is called on the main thread, where `Write`
    // also delivers.
    bool isDelivering = false;
    std::mutex mutex;
    std::vector<LogMessage> fromThreads;  // under the mutex
};

State& Current() {
    // Made at the first use, so that logging also works while other static objects are being
    // initialised.
    static State state;
    return state;
}

/// The last two parts of a path, separated by `separator`.
std::string_view LastTwo(std::string_view path, std::string_view separator) {
    // For `src/game/Lamp.cpp` and `/`, the last separator is at 8 and the one before at 3, so the
    // text from 4 on is returned: `game/Lamp.cpp`.
    const auto last = path.rfind(separator);
    // At 0 nothing stands before the separator, and `last - 1` would wrap around.
    if (last == path.npos || last == 0) {
        return path;
    }
    const auto before = path.rfind(separator, last - 1);
    return before == path.npos ? path : path.substr(before + separator.size());
}

/// "Lamp::Light" out of "virtual std::vector<int> Game::Lamp::Light(int) const"; inside a lambda, the function around.
std::string FunctionOf(std::string signature) {
    constexpr std::string_view Anonymous = "(anonymous namespace)::";
    // Removed first, because the scan below would take its bracket for the start of the
    // parameters.
    for (auto at = signature.find(Anonymous); at != signature.npos; at = signature.find(Anonymous)) {
        signature.erase(at, Anonymous.size());
    }
    std::size_t begin = 0;
    std::size_t end = 0;
    // A space outside `<>` moves `begin` on, so `virtual` and the return type drop out, and the
    // first `(` outside ends the scan. In the example above `Game::Lamp::Light` is left, from
    // which `LastTwo` cuts off `Game`.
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

std::string_view KindOf(LogType type) {
    switch (type) {
        case LogType::Error:
            return "error";
        case LogType::Assert:
            return "assertion";
        case LogType::Warning:
            return "warning";
        case LogType::Log:
            return "info";
        case LogType::Exception:
            return "exception";
    }
    return "unknown";
}

void Print(LogType type, std::string_view text, const Object* context, std::string_view origin) {
    const std::string about = context ? fmt::format(" [{}]", context->ObjectName()) : std::string();
    const std::string line = fmt::format("{}: {}{}{}\n", KindOf(type), text, about, origin);
    std::fwrite(line.data(), 1, line.size(), stderr);  // in one piece, so that threads do not mix their lines
}

void Deliver(LogMessage message) {
    State& state = Current();
    if (state.isDelivering) {
        return;
    }
    state.isDelivering = true;
    try {
        state.messages.Publish(std::move(message));
    } catch (...) {
        // Must come before the flag is lowered: this entry is then printed but not published, so a
        // listener that throws is not called again with its own failure.
        Exception(std::current_exception());
    }
    state.isDelivering = false;
}

void Write(LogType type, std::string_view text, const Object* context, const Place& place) {
    State& state = Current();
    if (!state.isEnabled) {
        return;
    }
    const std::string function = FunctionOf(place.function_name());
    const std::string line = fmt::format("{}:{}", LastTwo(place.file_name(), "/"), place.line());
    const bool hasPlace = place.line() != 0;  // what is said to the player comes without one
    Print(type, text, context, hasPlace ? fmt::format(" ({} at {})", function, line) : "");

    LogMessage message{.text = std::string(text), .source = fmt::format("{} (at {})", function, line), .type = type};
    if (IsMainThread()) {
        Deliver(std::move(message));
    } else {
        const std::lock_guard lock(state.mutex);
        state.fromThreads.push_back(std::move(message));
    }
}

}  // namespace

void Info(std::string_view text, const Object* context, const Place& place) {
    Write(LogType::Log, text, context, place);
}

void Warning(std::string_view text, const Object* context, const Place& place) {
    Write(LogType::Warning, text, context, place);
}

void Error(std::string_view text, const Object* context, const Place& place) {
    Write(LogType::Error, text, context, place);
}

void Assertion(std::string_view text, const Object* context, const Place& place) {
    Write(LogType::Assert, text, context, place);
}

void Exception(const std::exception_ptr& failure, const Object* context, const Place& place) {
    Write(LogType::Exception, Describe(failure), context, place);
}

void SetEnabled(bool isEnabled) {
    Current().isEnabled = isEnabled;
}

Observable<LogMessage> MessagesAsObservable() {
    return Current().messages;
}

void DeliverFromThreads() {
    State& state = Current();
    std::vector<LogMessage> messages;
    {
        const std::lock_guard lock(state.mutex);
        messages.swap(state.fromThreads);
    }
    // Runs on its own list without the lock, so that other threads can log while listeners work.
    // What they add waits for the next call.
    for (LogMessage& message : messages) {
        Deliver(std::move(message));
    }
}

}  // namespace Host::Log
