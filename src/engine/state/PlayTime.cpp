#include "engine/state/PlayTime.h"

#include <algorithm>

namespace Fennic::Velin {

void PlayTime::RecalculateTimePlayed() {
    const auto now = Host::DateTime::Now();
    TimeDurationPlayed += std::max(now - DateLastCalculatedPlayTime, Host::Duration());
    DateLastCalculatedPlayTime = now;
}

}  // namespace Fennic::Velin
