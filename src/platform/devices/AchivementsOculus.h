// Unlocks achievements at the headset's online service.
#pragma once

#include "host/frame/Task.h"

#include <string>

namespace Fennic::Platform::AchivementsOculus {

/// Unlocks an achievement by its number in `DataAchivement`. Returns whether the service has accepted it. Throws
/// `MissingKeyException` for an unknown number.
Host::Task<bool> UnlockAchivement(int id);

/// Unlocks an achievement by its name at the service. Returns whether the service has accepted it.
Host::Task<bool> UnlockAchivement(std::string name);

}  // namespace Fennic::Platform::AchivementsOculus
