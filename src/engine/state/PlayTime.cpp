/*
 * Adds up play time from the clock, never counting backwards or overflowing.
 */
#include "engine/state/PlayTime.h"

#include <algorithm>
#include <limits>

namespace Fennic::Velin {

Host::Duration PlayTime::TimeSinceCalculated() const {
    return std::max(Host::DateTime::Now() - DateLastCalculatedPlayTime, Host::Duration());
}

void PlayTime::RecalculateTimePlayed() {
    constexpr Host::Duration Longest{std::numeric_limits<std::int64_t>::max()};
    const Host::Duration elapsed = TimeSinceCalculated();
    // Makes room before adding. If the longest duration were 100, 95 played and 10 elapsed would
    // give min(95, 90) + 10 = 100.
    TimeDurationPlayed = std::min(TimeDurationPlayed, Longest - elapsed) + elapsed;
    DateLastCalculatedPlayTime = Host::DateTime::Now();
}

}  // namespace Fennic::Velin
