// What all sources of this folder share: failures, handles, and the one place where the runtime's space becomes ours.
// OpenXR is right-handed with z backwards; the host is left-handed with z forwards.
#pragma once

#include "host/base/Errors.h"
#include "host/base/Pose.h"

#include <openxr/openxr.h>

#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

namespace Host::OpenXr {

/// The runtime has refused a call, or lacks something that the game needs.
class RuntimeException : public Exception {
public:
    using Exception::Exception;
};

/// Throws `RuntimeException` for a failure. `task` completes the sentence "The runtime could not ...".
void Check(XrResult result, std::string_view task);

/// Returns a record of the runtime with its type tag set, and all else zero.
template <class Record>
Record Tagged(XrStructureType type) {
    Record record{};
    record.type = type;
    return record;
}

/// Asks `enumerate(capacity, count, items)` first for the length of a list, and then for the list.
template <class Item, class Enumerate>
std::vector<Item> ListOf(Enumerate enumerate, std::string_view task, const Item& blank = {}) {
    std::uint32_t count = 0;
    Check(enumerate(0, &count, nullptr), task);
    std::vector<Item> items(count, blank);
    Check(enumerate(count, &count, items.data()), task);
    items.resize(count);
    return items;
}

/// Owns a handle of the runtime, and ends it by `Destroy`.
template <class Handle, auto Destroy>
struct Destroyer {
    void operator()(Handle handle) const { Destroy(handle); }
};
template <class Handle, auto Destroy>
using Owned = std::unique_ptr<std::remove_pointer_t<Handle>, Destroyer<Handle, Destroy>>;

using OwnedSpace = Owned<XrSpace, xrDestroySpace>;

inline constexpr XrPosef NoOffset{.orientation = {0, 0, 0, 1}, .position = {0, 0, 0}};

/// Mirrors a pose along z, into the host's axes.
inline Pose ToHost(const XrPosef& pose) {
    const auto& [turn, place] = pose;
    return {{place.x, place.y, -place.z}, glm::quat(turn.w, -turn.x, -turn.y, turn.z)};
}

}  // namespace Host::OpenXr
