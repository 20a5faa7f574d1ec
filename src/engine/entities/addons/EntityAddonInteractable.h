// Lists the interaction triggers of an entity, so that commands can register them by their place in the list:
//
//     { "$type": "EntityAddonInteractable", "m_triggers": ["#pot"] }
//
// The listed triggers accept no interaction while the entity is hidden. They are reset together with the entity, and a
// trigger that was reset never works standalone again.
#pragma once

#include "engine/entities/addons/BaseEntityAddon.h"

#include <vector>

namespace Fennic::Velin {

class InteractionTrigger;

class EntityAddonInteractable final : public BaseEntityAddon {
    HOST_TYPE(EntityAddonInteractable, BaseEntityAddon, HOST_FIELD(m_triggers), HOST_OPERATION(ResetTriggers))

public:
    /// The list may have empty entries.
    const std::vector<Host::Ref<InteractionTrigger>>& Triggers() const { return m_triggers; }

    /// Returns the trigger at this index, or an empty reference for an index outside the list.
    Host::Ref<InteractionTrigger> GetTrigger(int index) const;

    /// Returns the triggers whose `IsInteractable()` is true now.
    Host::ScratchList<Host::Ref<InteractionTrigger>> GetInteractableTriggers() const;
    bool IsAnyInteractable() const { return !GetInteractableTriggers().empty(); }

    void ResetTriggers();

private:
    void OnAwake() override;
    void OnEntityReset() override { ResetTriggers(); }
    void OnEntityDestroyed() override {}

    std::vector<Host::Ref<InteractionTrigger>> m_triggers;
};

}  // namespace Fennic::Velin
