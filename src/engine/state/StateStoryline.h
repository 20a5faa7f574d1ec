// Where the story stands, and the positions to which it returns.
#pragma once

#include "engine/state/StateLocation.h"

#include <memory>
#include <string>
#include <tuple>
#include <vector>

namespace Fennic::Velin {

struct StateStoryline {
    StateStoryline() = default;
    explicit StateStoryline(int sequenceIndex) : CurrentLocation(std::make_shared<StateLocation>(sequenceIndex)) {}

    void SetSequenceIndex(int index) { CurrentLocation->SequenceIndex = index; }

    /// Goes to `location`; the current one is kept to return to.
    void StackLocation(std::shared_ptr<StateLocation> location);

    /// Returns to the position that was kept last, and hands it out. False when there is none.
    bool TryPopLocation(std::shared_ptr<StateLocation>& location);

    /// For the debug screen.
    std::string ToString() const;
    std::string ToStringDetailed() const;

    std::shared_ptr<StateLocation> CurrentLocation = std::make_shared<StateLocation>();
    std::vector<std::shared_ptr<StateLocation>> StackedLocations;  // the last is the top

    static constexpr auto PackedFields =
        std::tuple(&StateStoryline::CurrentLocation, &StateStoryline::StackedLocations);
};

}  // namespace Fennic::Velin
