// Checks the states of authored animator charts. The inventory boxes wait for some states, and would wait for ever if a
// chart lacked one.
#pragma once

#include <string>

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::Inventory {

/// Whether the animator's chart has the state. Logs an error with the state's name when it has not.
bool CheckHasState(const Host::StateAnimator& animator, const std::string& state);

}  // namespace Fennic::Solvane::Inventory
