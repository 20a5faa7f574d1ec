/*
 * Ends the general interaction with a result index that depends on success or failure. The success
 * index can be replaced at run time until awake or a reset copies the default back; the failure
 * index is always the authored one.
 */
#include "engine/entities/addons/EntityAddonInteractionResultIndex.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "engine/player/interaction/VelinInteractionController.h"

namespace Fennic::Velin {

void EntityAddonInteractionResultIndex::OnInteraction() {
    VelinManager::Interaction()->General()->ForceEnd(m_successResultIndex);
}

void EntityAddonInteractionResultIndex::OnFailedInteraction() {
    VelinManager::Interaction()->General()->ForceEnd(m_defaultFailedResultIndex);
}

}  // namespace Fennic::Velin
