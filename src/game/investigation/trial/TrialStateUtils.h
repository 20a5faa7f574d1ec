// The numbers that a trial keeps in the save file; StateFileDefine.h has their indexes. The retry rate says how well
// the player has argued, in tenths of a percent. The mental value is the mood that the stage shows.
#pragma once

#include "engine/investigation/DataReplay.h"
#include "host/streams/Stream.h"

namespace Fennic::Velin::TrialStateUtils {

inline constexpr int MaxRetryRate = 1000;
inline constexpr int MaxMental = 2;  // the worst mood is its negative

/// Adds to the retry rate, and keeps the sum between 0 and `MaxRetryRate`.
void UpdateRetryRate(int value);

/// Adds to the mental value and keeps the sum within `MaxMental`, or stores `value` whatever it is. Throws
/// `ArgumentOutOfRangeException` for a type without a name.
void UpdateMental(MentalType type, int value);

/// Publishes each new value of a file variable, but not the current one.
Host::Observable<int> ChangesOf(int fileVariable);

}  // namespace Fennic::Velin::TrialStateUtils
