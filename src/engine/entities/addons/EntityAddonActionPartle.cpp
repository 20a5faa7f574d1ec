#include "engine/entities/addons/EntityAddonActionPartle.h"

#include "engine/entities/addons/EntityAddonActions.h"
#include "host/base/Errors.h"
#include "host/picture/particles/Particles.h"

namespace Fennic::Velin {

void EntityAddonActionPartle::OnAwake() {
    const auto actions = Self()->Get<EntityAddonActions>();
    if (!actions) {
        throw Host::MissingComponentException("EntityAddonActionPartle needs an EntityAddonActions on its object.");
    }
    actions->CustomActionAsObservable()
        .Subscribe([this](const ParamEntityAction& action) { OnAction(static_cast<ActionTypes>(action.ActionIndex)); })
        .AddTo(this);
    if (m_particles.empty()) {
        const auto all = Self()->GetAllBelow<Host::Particles>(Host::Inactive::Include);
        m_particles.assign(all.begin(), all.end());
    }
}

void EntityAddonActionPartle::OnAction(ActionTypes action) const {
    for (const auto& particles : m_particles) {
        if (!particles) {
            continue;
        }
        if (action == ActionTypes::Play) {
            particles->PlayAll();
        } else if (action == ActionTypes::Stop) {
            particles->StopAll();
            particles->ClearAll();
        } else if (action == ActionTypes::Pause) {
            particles->PauseAll();
        }
    }
}

}  // namespace Fennic::Velin
