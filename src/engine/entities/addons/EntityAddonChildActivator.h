// Switches the children of an entity on or off, all at once or a few at a time:
//
//     activator->ActivateChilds(true, 2, 0.5f, false, token);      // two more every half second, in their order
//
// It manages the direct children that the object has when the addon is created. A reset changes nothing.
#pragma once

#include "engine/entities/addons/BaseEntityAddon.h"
#include "host/frame/RunSlot.h"

#include <vector>

namespace Fennic::Velin {

class EntityAddonChildActivator final : public BaseEntityAddon {
    HOST_TYPE(EntityAddonChildActivator, BaseEntityAddon)

public:
    /// Switches `changeChildCount` children now, and as many again every `waitDuration` seconds of game time. If
    /// `waitDuration` is 0 or less, switches all children now. Ends when the token is cancelled, the addon is
    /// destroyed or the children are switched again.
    void ActivateChilds(bool isActivate, int changeChildCount, float waitDuration, bool isRandom,
                        Host::CancellationToken token = {});

private:
    using Children = std::vector<Host::Ref<Host::SceneObject>>;

    void OnAwake() override;
    void OnEntityReset() override {}
    void OnEntityDestroyed() override {}

    Children m_childs;
    Host::RunSlot m_switching;
};

}  // namespace Fennic::Velin
