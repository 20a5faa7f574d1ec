// The current location of the story, and a stack of locations to which it returns.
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

    /// Makes `location` the current one, and puts the previous one on the stack.
    void StackLocation(std::shared_ptr<StateLocation> location);

    /// Returns to the location on top of the stack, which is also stored in `location`. False if the stack is empty.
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
