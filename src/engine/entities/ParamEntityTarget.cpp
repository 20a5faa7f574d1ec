/*
 * Converts a target's type to an entity kind through the helper, and formats the target for
 * messages such as that of `EntityTargetNotExistException`.
 */
#include "engine/entities/ParamEntityTarget.h"

#include "engine/entities/ParamEntityTargetHelper.h"

#include <fmt/format.h>

namespace Fennic::Velin {

EntityType ParamEntityTarget::GetEntityType() const {
    return ParamEntityTargetHelper::ConvertToEntityType(Type);
}

std::string ParamEntityTarget::ToText() const {
    return fmt::format("Target[{}.{}.{}]", Host::EnumText(Type), PrimaryIndex, SecondaryIndex);
}

}  // namespace Fennic::Velin
