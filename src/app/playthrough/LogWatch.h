// Collects the errors in the log, so that a playthrough fails if there is one that its script has not announced:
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

    /// Allows one error that contains this text.
    void Announce(std::string text) { m_announced.push_back(std::move(text)); }

    /// Throws `InvalidOperationException` if there has been an error since the last check that was not announced.
    void Check();

    /// Does the same as `Check`, and also throws if an announced error has not occurred.
    void CheckAtEnd();

private:
    std::vector<std::string> m_errors;
    std::vector<std::string> m_announced;
    Host::Subscription m_listening;
};

}  // namespace Fennic::Solvane
