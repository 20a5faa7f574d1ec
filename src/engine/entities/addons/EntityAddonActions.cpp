/*
 * Emits actions as pairs of index and name through one subject, and offers filtered streams and
 * waits on it. Whichever half the sender gives, the other is looked up in `_actionNames`, so with
 * "Open" and "Close" listed, `PlayCustomAction(1)` reaches listeners for index 1 and for "Close"
 * alike.
 */
#include "engine/entities/addons/EntityAddonActions.h"

#include <algorithm>

namespace Fennic::Velin {

// An index outside the list is still published, so listeners can use numbers that have no name.
void EntityAddonActions::PlayCustomAction(int index) {
    const bool isListed = index >= 0 && index < std::ssize(_actionNames);
    _subjectCustomAction.Publish({index, isListed ? _actionNames[index] : ""});
}

void EntityAddonActions::PlayCustomAction(const std::string& name) {
    const auto listed = std::ranges::find(_actionNames, name);
    // The first match wins: in a list of "Open", "Close", "Open", the name "Open" gives index 0.
    const int index =
        listed == _actionNames.end() ? VelinDefine::InvalidIndex : static_cast<int>(listed - _actionNames.begin());
    _subjectCustomAction.Publish({index, name});
}

// Filtering for -1 yields the actions whose names are not listed, whatever they are called.
Host::Observable<ParamEntityAction> EntityAddonActions::CustomActionAsObservable(int index) const {
    return _subjectCustomAction.Where([index](const ParamEntityAction& action) { return action.ActionIndex == index; });
}

Host::Observable<ParamEntityAction> EntityAddonActions::CustomActionAsObservable(std::string name) const {
    return _subjectCustomAction.Where(
        [name = std::move(name)](const ParamEntityAction& action) { return action.ActionName == name; });
}

Host::Task<ParamEntityAction> EntityAddonActions::WaitUntilActionAsync(int index, Host::CancellationToken token) const {
    return CustomActionAsObservable(index).FirstAsync(std::move(token));
}

Host::Task<ParamEntityAction> EntityAddonActions::WaitUntilActionAsync(std::string name,
                                                                       Host::CancellationToken token) const {
    return CustomActionAsObservable(std::move(name)).FirstAsync(std::move(token));
}

}  // namespace Fennic::Velin
