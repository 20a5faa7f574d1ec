/*
 * Formats an event argument for reading; a missing entity or name leaves its place empty, as in
 * "EAE(,0,)".
 */
#include "engine/entities/events/EventArgsEntity.h"

#include "engine/entities/BaseEntity.h"

#include <fmt/format.h>

namespace Fennic::Velin {

std::string EventArgsEntity::ToString() const {
    return fmt::format("EAE({},{},{})", m_sourceEntity ? m_sourceEntity->ObjectName() : "", m_argInt,
                       m_argString.value_or(""));
}

}  // namespace Fennic::Velin
