// Writes to the log with a bold tag in front, so that a developer's own messages stand out on the log screen:
//
//     FenDebug::LogNormal("The door opens.");                 // "<b>[Fen]</b> The door opens."
//     FenDebug::LogWarning("Lift", m_floor, this);            // "<b>[Fen: Lift]</b> 3"
//
// A message is any value that can fill a place of `Host::Format`. The log names the caller's line as its source.
#pragma once

#include "host/base/Log.h"
#include "host/base/LogMessage.h"
#include "host/base/Text.h"

namespace Fennic {

class FenDebug {
    using Message = const Host::FormatValue&;
    using Context = const Host::Object*;
    using Place = Host::Log::Place;

    /// The two forms in which a message of one type is logged: without a tag and with one.
    template <Host::LogType Type>
    struct Writer {
        void operator()(Message message, Context context = nullptr, const Place& place = Place::current()) const {
            Write(Type, {}, message, context, place);
        }

        template <class T>
            requires(!std::convertible_to<const T&, Context>)
        void operator()(std::string_view tag, const T& message, Context context = nullptr,
                        const Place& place = Place::current()) const {
            Write(Type, tag, message, context, place);
        }
    };

public:
    static constexpr Writer<Host::LogType::Log> LogNormal{};
    static constexpr Writer<Host::LogType::Warning> LogWarning{};
    static constexpr Writer<Host::LogType::Error> LogError{};

    /// Logs the exception as it is. A tag is not written.
    static void LogException(const std::exception_ptr& failure, Context context,
                             const Place& place = Place::current()) {
        Host::Log::Exception(failure, context, place);
    }
    static void LogException(std::string_view /*tag*/, const std::exception_ptr& failure, Context context,
                             const Place& place = Place::current()) {
        LogException(failure, context, place);
    }

    /// Logs the exception unless it is a `CancelledException`.
    static void LogExceptionUnlessCancel(const std::exception_ptr& failure, Context context,
                                         const Place& place = Place::current());
    static void LogExceptionUnlessCancel(std::string_view /*tag*/, const std::exception_ptr& failure, Context context,
                                         const Place& place = Place::current()) {
        LogExceptionUnlessCancel(failure, context, place);
    }

private:
    static void Write(Host::LogType type, std::optional<std::string_view> tag, Message message, Context context,
                      const Place& place);
};

}  // namespace Fennic
