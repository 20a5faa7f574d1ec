// The foundation's keyed state machine, under the names that the game's screens use.
#pragma once

#include "foundation/core/StateManager.h"

namespace Fennic::Solvane::UI {

using Fennic::IState;
using Fennic::StateManager;

}  // namespace Fennic::Solvane::UI
