// Writes messages for the developers:
//
//     Host::Log::Warning("The lamp has no bulb.", this);
//     Host::Log::Exception(std::current_exception());
//
// Each entry is one line on the error stream that begins with its kind and ends with its place in the source:
//
//     warning: The lamp has no bulb. [Hall lamp] (Lamp::Light at game/Lamp.cpp:12)
//
// Can be used on any thread.
#pragma once

#include <exception>
#include <source_location>
#include <string_view>

namespace Host {

class Object;
struct LogMessage;
template <class T>
class Observable;

namespace Log {

using Place = std::source_location;

void Info(std::string_view text, const Object* context = nullptr, const Place& place = Place::current());
void Warning(std::string_view text, const Object* context = nullptr, const Place& place = Place::current());
void Error(std::string_view text, const Object* context = nullptr, const Place& place = Place::current());

/// Logs that something on which the code relies is not true.
void Assertion(std::string_view text, const Object* context = nullptr, const Place& place = Place::current());

void Exception(const std::exception_ptr& failure, const Object* context = nullptr,
               const Place& place = Place::current());

/// While disabled, nothing is written or passed on. Enabled by default.
void SetEnabled(bool isEnabled);

/// Publishes every entry; see LogMessage.h. Entries from other threads come with the next frame. What a listener itself
/// logs is not published.
Observable<LogMessage> MessagesAsObservable();

/// For the frame loop: passes on what other threads have logged.
void DeliverFromThreads();

}  // namespace Log
}  // namespace Host
