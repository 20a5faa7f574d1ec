#include "engine/commands/entity/InteractionSetupCommands.h"

#include "engine/entities/BaseEntityProp.h"
#include "engine/entities/addons/EntityAddonInteractionResultIndex.h"
#include "foundation/core/GlobalIndicator.h"

namespace Fennic::Velin {

Host::Task<> CommandEntityInteractionParameter::PlayAsync(SequenceProcessor& processor,
                                                          Host::CancellationToken /*token*/) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        if (const auto prop = entity.As<BaseEntityProp>()) {
            prop->SetArgumentString(ArgumentString);
        }
    }
    return {};
}

Host::Task<> CommandSetInteractionResultIndex::PlayAsync(SequenceProcessor& processor,
                                                         Host::CancellationToken /*token*/) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        RequireAddon<EntityAddonInteractionResultIndex>(*entity)->SetInteractionResultIndex(ResultIndex);
    }
    return {};
}

Host::Task<> CommandPropGlobalIndicate::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    InteractableObject::GlobalIndicator::SetId(IsEnable ? Id : VelinDefine::InvalidIndex);
    return {};
}

}  // namespace Fennic::Velin
