#include "engine/commands/entity/InteractionSetupCommands.h"

#include "engine/entities/BaseEntityProp.h"
#include "engine/entities/addons/EntityAddonInteractionResultIndex.h"
#include "foundation/core/GlobalIndicator.h"

#include <fmt/format.h>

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
        const auto addon = entity->GetAddon<EntityAddonInteractionResultIndex>();
        if (!addon) {
            throw Host::MissingComponentException(
                fmt::format("Entity '{}' has no EntityAddonInteractionResultIndex.", entity->ObjectName()));
        }
        addon->SetInteractionResultIndex(ResultIndex);
    }
    return {};
}

Host::Task<> CommandPropGlobalIndicate::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    InteractableObject::GlobalIndicator::SetId(IsEnable ? Id : VelinDefine::InvalidIndex);
    return {};
}

}  // namespace Fennic::Velin
