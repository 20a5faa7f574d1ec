// The time that the player has spent: in one saved game (`StateFile`), and in the whole game (`StateVelin`).
#pragma once

#include "host/base/DateTime.h"

namespace Fennic::Velin {

struct PlayTime {
    /// Adds the time since the last call to the total, which is limited to the longest possible duration.
    void RecalculateTimePlayed();

    /// Returns the time that is not in the total yet; zero if the clock was set back.
    Host::Duration TimeSinceCalculated() const;

    Host::Duration TimeDurationPlayed;
    Host::DateTime DateLastCalculatedPlayTime;  // not saved: whoever makes or loads the record sets it to now
};

}  // namespace Fennic::Velin
