/*
 * Sets up state that later interactions read: a text on props, a result index on an addon, and one
 * global id for indication. The first two act on each targeted entity, while the last has no
 * targets and changes a value shared by all interactable objects.
 */
#include "engine/commands/entity/InteractionSetupCommands.h"

#include "engine/core/sequences/CommandUtility.h"
#include "engine/entities/BaseEntityProp.h"
#include "engine/entities/addons/EntityAddonInteractionResultIndex.h"
#include "foundation/core/GlobalIndicator.h"

namespace Fennic::Velin {

Host::Task<> CommandEntityInteractionParameter::PlayAsync(SequenceProcessor& processor,
                                                          Host::CancellationToken /*token*/) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        // The cast gives an empty reference for an entity that is not a prop.
        if (const auto prop = entity.As<BaseEntityProp>()) {
            prop->SetArgumentString(ArgumentString);
        }
    }
    return {};
}

Host::Task<> CommandSetInteractionResultIndex::PlayAsync(SequenceProcessor& processor,
                                                         Host::CancellationToken /*token*/) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        // Throws without the addon; entities earlier in the loop keep their new index.
        RequireAddon<EntityAddonInteractionResultIndex>(*entity)->SetInteractionResultIndex(ResultIndex);
    }
    return {};
}

Host::Task<> CommandPropGlobalIndicate::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    // Captures nothing, so it can still run at the end of the game, when this command may be gone.
    const auto indicateNothing = [] { InteractableObject::GlobalIndicator::SetId(VelinDefine::InvalidIndex); };
    if (IsEnable) {
        InteractableObject::GlobalIndicator::SetId(Id);
        // The id is static state that would otherwise outlive the game that set it. Disabling
        // clears it at once and needs no such hook.
        CommandUtility::WhenGameEnds(indicateNothing);
    } else {
        indicateNothing();
    }
    return {};
}

}  // namespace Fennic::Velin
