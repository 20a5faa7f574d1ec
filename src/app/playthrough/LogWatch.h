// Keeps the errors of the log, so that a playthrough fails on those that its script has not announced:
//
//     watch.Announce("The lamp has no bulb");
//     ...
//     watch.Check();
#pragma once

#include "host/frame/Subscription.h"

#include <string>
#include <vector>

namespace Fennic::Solvane {

class LogWatch {
public:
    LogWatch();
    LogWatch(const LogWatch&) = delete;
    LogWatch& operator=(const LogWatch&) = delete;

    /// Excuses one error that contains this text.
    void Announce(std::string text) { m_announced.push_back(std::move(text)); }

    /// Throws `InvalidOperationException` when there was an error since the last check that nobody has announced.
    void Check();

    /// The same, and also when an announced error has not come.
    void CheckAtEnd();

private:
    std::vector<std::string> m_errors;
    std::vector<std::string> m_announced;
    Host::Subscription m_listening;
};

}  // namespace Fennic::Solvane
