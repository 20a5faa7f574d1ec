/*
 * Registers interaction triggers of the targeted entities with a player controller, or takes them
 * back. One template does the work for both commands: it finds each entity's trigger by index and
 * passes it on with the command's parameter. The commands differ only in their parameter type and
 * in the controller that their `Controller()` override supplies.
 */
#include "engine/commands/entity/CommandEntityInteraction.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/addons/EntityAddonInteractable.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "engine/player/interaction/VelinInteractionController.h"

#include <fmt/format.h>

namespace Fennic::Velin {
namespace {

// Never returns an empty reference. A missing addon and a missing trigger throw different
// exceptions, so a caller can tell them apart and needs no check of its own.
Host::Ref<InteractionTrigger> TriggerOf(const BaseEntity& entity, int index) {
    const auto addon = entity.GetAddon<EntityAddonInteractable>();
    if (!addon) {
        throw Host::MissingComponentException("CommandEntityExamine couldn't found EntityAddonInteractable.");
    }
    const auto trigger = addon->GetTrigger(index);
    if (!trigger) {
        throw Host::EmptyReferenceException(
            fmt::format("CommandEntityExamine couldn't found Trigger[{}] from addon.", index));
    }
    return trigger;
}

}  // namespace

template <class TParam>
Host::Task<> BaseCommandEntityInteractionOf<TParam>::PlayAsync(SequenceProcessor& processor,
                                                               Host::CancellationToken /*token*/) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        // Looked up inside the loop, so when one entity throws, those before it stay registered or
        // deregistered and those after it are not touched.
        const auto trigger = TriggerOf(*entity, EntityTriggerIndex);
        if (IsResetTrigger) {
            Controller().DeregisterEntityByTrigger(trigger);
        } else {
            Controller().RegisterEntity(trigger, InteractionParameter);
        }
    }
    return {};
}

// The body of `PlayAsync` exists only in this file, and the header declares these two
// instantiations `extern`. A further parameter type needs a line in both places, or linking fails.
template class BaseCommandEntityInteractionOf<ParamEntityInteractionGeneral>;
template class BaseCommandEntityInteractionOf<ParamEntityInteractionExamine>;

BaseInteractionControllerOf<ParamEntityInteractionGeneral>& CommandEntityInteraction::Controller() const {
    return *VelinManager::Interaction()->General();
}

BaseInteractionControllerOf<ParamEntityInteractionExamine>& CommandEntityExamine::Controller() const {
    return *VelinManager::Interaction()->Examine();
}

}  // namespace Fennic::Velin
