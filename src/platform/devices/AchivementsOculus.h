// Unlocks achievements at the headset's own service.
#pragma once

#include "host/frame/Task.h"

#include <string>

namespace Fennic::Platform::AchivementsOculus {

/// By the number in `DataAchivement`; fails for one that stands nowhere. Gives whether the service agreed.
Host::Task<bool> UnlockAchivement(int id);

/// By the service's own name.
Host::Task<bool> UnlockAchivement(std::string name);

}  // namespace Fennic::Platform::AchivementsOculus
