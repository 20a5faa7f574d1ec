/*
 * Turns the custom actions of the `EntityAddonActions` on the same object into calls on the
 * particles of its base class. Only the index of an action counts, not its name, so the order of
 * the authored names decides what happens.
 */
#include "engine/entities/addons/EntityAddonActionPartle.h"

#include "engine/entities/addons/EntityAddonActions.h"
#include "host/base/Errors.h"

namespace Fennic::Velin {

void EntityAddonActionPartle::OnAwake() {
    const auto actions = Self()->Get<EntityAddonActions>();
    if (!actions) {
        throw Host::MissingComponentException("EntityAddonActionPartle needs an EntityAddonActions on its object.");
    }
    actions->CustomActionAsObservable()
        .Subscribe([this](const ParamEntityAction& action) { OnAction(static_cast<ActionTypes>(action.ActionIndex)); })
        .AddTo(this);
    // The base looks up the particles when none are listed; without this call the actions would
    // then reach nothing.
    BaseEntityAddonParticle::OnAwake();
}

// Other indices fall through without effect, including the -1 of a name that is not listed.
void EntityAddonActionPartle::OnAction(ActionTypes action) {
    if (action == ActionTypes::Play) {
        PlayParticle();
    } else if (action == ActionTypes::Stop) {
        StopParticle();
    } else if (action == ActionTypes::Pause) {
        PauseParticle();
    }
}

}  // namespace Fennic::Velin
