// How long somebody has played: the part that the records of a save file and of the whole game have in common.
#pragma once

#include "host/base/DateTime.h"

namespace Fennic::Velin {

struct PlayTime {
    /// Adds the time since it was counted last. The total stops at the longest duration.
    void RecalculateTimePlayed();

    /// That time alone. Nothing when the clock was set back.
    Host::Duration TimeSinceCalculated() const;

    Host::Duration TimeDurationPlayed;
    Host::DateTime DateLastCalculatedPlayTime;  // not saved: whoever makes or loads the record sets it to now
};

}  // namespace Fennic::Velin
