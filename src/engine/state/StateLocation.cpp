/*
 * Formats a story location as one line of text, with the sequence, the scene, the spawn index and
 * the spawn position. The spawn rotation is shown in neither form.
 */
#include "engine/state/StateLocation.h"

#include "foundation/math/Vector3Extension.h"

#include <fmt/format.h>

namespace Fennic::Velin {

std::string StateLocation::ToString() const {
    return fmt::format("Loc[SqID:{}, Scene:{}, Spawn:({}, {})]", SequenceIndex, VelinSceneName, SpawnIndex,
                       Vector3Extension::ToText(SpawnPosition));
}

std::string StateLocation::ToStringDetailed() const {
    return fmt::format("SqID: {}, Scene: {}, Spawn: ({}, {})]", SequenceIndex, VelinSceneName, SpawnIndex,
                       Vector3Extension::ToText(SpawnPosition));
}

}  // namespace Fennic::Velin
