// What the program has to tell its developers:
//
//     Host::Log::Warning("The lamp has no bulb.", this);
//     Host::Log::Exception(std::current_exception());
//
// Each entry is one line on the error stream that begins with its kind and ends with its place in the source:
//
//     warning: The lamp has no bulb. [Hall lamp] (Lamp::Light at game/Lamp.cpp:12)
//
// Any thread may log.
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

/// Something that the code relies on does not hold.
void Assertion(std::string_view text, const Object* context = nullptr, const Place& place = Place::current());

void Exception(const std::exception_ptr& failure, const Object* context = nullptr,
               const Place& place = Place::current());

/// While false, nothing is written or passed on. It starts out true.
void SetEnabled(bool isEnabled);

/// Every entry, as LogMessage.h describes it; those of other threads come with the next frame. What a listener logs
/// does not reach the listeners.
Observable<LogMessage> MessagesAsObservable();

/// For the frame loop: passes on what other threads have logged.
void DeliverFromThreads();

}  // namespace Log
}  // namespace Host
