// An entry of the log, as its listeners receive it on the main thread:
//
//     Host::Log::MessagesAsObservable().Subscribe([this](const auto& message) { Show(message); }).AddTo(this);
#pragma once

#include "host/streams/Stream.h"

#include <string>

namespace Host {

enum class LogType { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };

struct LogMessage {
    std::string text;
    std::string source;  // "Lamp::Light (at game/Lamp.cpp:12)"
    LogType type;
};

}  // namespace Host
