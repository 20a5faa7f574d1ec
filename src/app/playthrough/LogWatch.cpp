/*
 * Stores the text of each log message that is neither plain nor a warning, until Check compares it
 * with the announcements. An error must therefore be announced before the check that finds it.
 */
#include "app/playthrough/LogWatch.h"

#include "host/base/Errors.h"
#include "host/base/Log.h"
#include "host/base/LogMessage.h"

#include <fmt/format.h>

namespace Fennic::Solvane {

LogWatch::LogWatch()
    : m_listening(Host::Log::MessagesAsObservable().Subscribe([this](const Host::LogMessage& message) {
          if (message.type != Host::LogType::Log && message.type != Host::LogType::Warning) {
              m_errors.push_back(message.text);
          }
      })) {}

void LogWatch::Check() {
    // The list is emptied before the loop, so a throw also drops the errors after the failing one.
    for (const std::string& error : std::exchange(m_errors, {})) {
        const auto excuse = std::ranges::find_if(m_announced, [&](const auto& text) { return error.contains(text); });
        if (excuse == m_announced.end()) {
            throw Host::InvalidOperationException("The log holds an error: " + error);
        }
        // Used up: a second error with the same text needs its own announcement.
        m_announced.erase(excuse);
    }
}

void LogWatch::CheckAtEnd() {
    Check();
    if (const auto missing = std::exchange(m_announced, {}); !missing.empty()) {
        throw Host::InvalidOperationException(fmt::format("The error \"{}\" did not come.", missing.front()));
    }
}

}  // namespace Fennic::Solvane
