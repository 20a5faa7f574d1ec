// The boxes wait for states of authored charts. A state that a chart lacks would be waited for for ever.
#pragma once

#include <string>

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::Inventory {

/// Whether the animator's chart has the state. Logs an error with the state's name when it has not.
bool CheckHasState(const Host::StateAnimator& animator, const std::string& state);

}  // namespace Fennic::Solvane::Inventory
