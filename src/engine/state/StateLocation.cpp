#include "engine/state/StateLocation.h"

#include <fmt/format.h>

namespace Fennic::Velin {
namespace {

std::string TextOf(const glm::vec3& position) {
    return fmt::format("({:.2f}, {:.2f}, {:.2f})", position.x, position.y, position.z);
}

}  // namespace

std::string StateLocation::ToString() const {
    return fmt::format("Loc[SqID:{}, Scene:{}, Spawn:({}, {})]", SequenceIndex, VelinSceneName, SpawnIndex,
                       TextOf(SpawnPosition));
}

std::string StateLocation::ToStringDetailed() const {
    return fmt::format("SqID: {}, Scene: {}, Spawn: ({}, {})]", SequenceIndex, VelinSceneName, SpawnIndex,
                       TextOf(SpawnPosition));
}

}  // namespace Fennic::Velin
