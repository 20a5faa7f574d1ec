#include "engine/state/PlayTime.h"

#include <algorithm>

namespace Fennic::Velin {

Host::Duration PlayTime::TimeSinceCalculated() const {
    return std::max(Host::DateTime::Now() - DateLastCalculatedPlayTime, Host::Duration());
}

void PlayTime::RecalculateTimePlayed() {
    TimeDurationPlayed += TimeSinceCalculated();
    DateLastCalculatedPlayTime = Host::DateTime::Now();
}

}  // namespace Fennic::Velin
