// Sums up the real time that the main thread spends in a scope:
//
//     const Host::ProfileSample sample("Flock.Draw");
#pragma once

#include "host/frame/Stopwatch.h"

#include <string_view>

namespace Host {

class [[nodiscard]] ProfileSample {
public:
    explicit ProfileSample(std::string_view name);
    ProfileSample(const ProfileSample&) = delete;
    ProfileSample& operator=(const ProfileSample&) = delete;
    ~ProfileSample() { m_total += m_watch.Milliseconds(); }

    /// Returns the milliseconds spent in all samples of this name since the start.
    static double Total(std::string_view name);

private:
    double& m_total;
    Stopwatch m_watch;
};

}  // namespace Host
