/*
 * Looks a state up in a chart and logs its name when it is missing, which lets the caller skip the
 * wait.
 */
#include "game/inventory/inventory_menu/ChartStates.h"

#include "host/animation/states/StateAnimator.h"

namespace Fennic::Solvane::Inventory {

bool CheckHasState(const Host::StateAnimator& animator, const std::string& state) {
    if (animator.Has(state)) {
        return true;
    }
    Host::Log::Error(fmt::format("The chart has no state \"{}\", so it is not waited for.", state), &animator);
    return false;
}

}  // namespace Fennic::Solvane::Inventory
