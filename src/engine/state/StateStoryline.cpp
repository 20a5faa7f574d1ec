/*
 * Moves the story between its current location and the stack, and prints both. Stacking B while A
 * is current leaves A on the stack; popping makes A current again and drops B.
 */
#include "engine/state/StateStoryline.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <functional>
#include <ranges>
#include <utility>

namespace Fennic::Velin {
namespace {

std::string Join(const std::vector<std::shared_ptr<StateLocation>>& locations,
                 std::string (StateLocation::*text)() const, std::string_view separator) {
    return fmt::format("{}", fmt::join(locations | std::views::transform(std::mem_fn(text)), separator));
}

}  // namespace

void StateStoryline::StackLocation(std::shared_ptr<StateLocation> location) {
    // The old pointer goes on the stack, not a copy, so a later change through another holder also
    // changes the place of return.
    StackedLocations.push_back(std::exchange(CurrentLocation, std::move(location)));
}

bool StateStoryline::TryPopLocation(std::shared_ptr<StateLocation>& location) {
    if (StackedLocations.empty()) {
        // The caller's pointer is cleared, but the current location stays as it was.
        location = nullptr;
        return false;
    }
    // The caller and the storyline now share one object. It must be taken before pop_back destroys
    // the stack's pointer.
    location = CurrentLocation = StackedLocations.back();
    StackedLocations.pop_back();
    return true;
}

std::string StateStoryline::ToString() const {
    return fmt::format("Loc:{},Stacks:{},[{}]", CurrentLocation->ToString(), StackedLocations.size(),
                       Join(StackedLocations, &StateLocation::ToString, ","));
}

std::string StateStoryline::ToStringDetailed() const {
    const std::string current = CurrentLocation->ToStringDetailed();
    if (StackedLocations.empty()) {
        return "Loc: " + current;
    }
    return fmt::format("Loc:{}, Stacks: {}\n[{}]", current, StackedLocations.size(),
                       Join(StackedLocations, &StateLocation::ToStringDetailed, "]\n["));
}

}  // namespace Fennic::Velin
