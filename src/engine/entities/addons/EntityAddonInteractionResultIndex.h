// Lets an entity end the general interaction, with one result index for a success and another for a failure:
//
//     {"$type": "EntityAddonInteractionResultIndex", "m_defaultSuccessResultIndex": 1, "m_defaultFailedResultIndex": 2}
//     "m_onSolved": [{"to": "#lock", "call": "OnInteraction"}]
#pragma once

#include "engine/entities/addons/BaseEntityAddon.h"

namespace Fennic::Velin {

class EntityAddonInteractionResultIndex final : public BaseEntityAddon {
    HOST_TYPE(EntityAddonInteractionResultIndex, BaseEntityAddon, HOST_FIELD(m_defaultSuccessResultIndex),
              HOST_FIELD(m_defaultFailedResultIndex), HOST_OPERATION(SetInteractionResultIndex),
              HOST_OPERATION(OnInteraction), HOST_OPERATION(OnFailedInteraction))

public:
    /// Sets the result index for a success until the entity is reset.
    void SetInteractionResultIndex(int index) { m_successResultIndex = index; }

    /// End the general interaction with the result index for a success, or with the one for a failure.
    void OnInteraction();
    void OnFailedInteraction();

protected:
    void OnAwake() override { OnEntityReset(); }
    void OnEntityReset() override { m_successResultIndex = m_defaultSuccessResultIndex; }
    void OnEntityDestroyed() override {}

private:
    int m_defaultSuccessResultIndex = 0;
    int m_defaultFailedResultIndex = 0;
    int m_successResultIndex = 0;
};

}  // namespace Fennic::Velin
