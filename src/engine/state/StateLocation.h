// A position in the story: the sequence, and where the player stands.
#pragma once

#include "engine/scenes/ParamSceneLocation.h"

#include <string>
#include <tuple>

namespace Fennic::Velin {

struct StateLocation : IParamSceneLocation {
    StateLocation() = default;
    explicit StateLocation(int sequenceIndex) : SequenceIndex(sequenceIndex) {}

    /// For the debug screen.
    std::string ToString() const;
    std::string ToStringDetailed() const;

    int SequenceIndex = -1;

    static constexpr auto PackedFields =
        std::tuple(&StateLocation::SequenceIndex, &StateLocation::VelinSceneName, &StateLocation::SpawnIndex,
                   &StateLocation::SpawnPosition, &StateLocation::SpawnRotation);

    /// A file that leaves out the sequence means sequence 0.
    static StateLocation BeforeUnpacking() { return StateLocation(0); }
};

}  // namespace Fennic::Velin
