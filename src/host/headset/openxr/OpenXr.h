// Helpers for all sources of this folder: error checks, handles, and the conversion of poses. OpenXR is right-handed
// with z backwards; the host is left-handed with z forwards.
#pragma once

#include "host/base/Errors.h"
#include "host/base/Pose.h"

#include <openxr/openxr.h>

#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

namespace Host::OpenXr {

/// Thrown if the runtime refuses a call, or lacks something that the game needs.
class RuntimeException : public Exception {
public:
    using Exception::Exception;
};

/// Throws `RuntimeException` if `result` is a failure. `task` completes the sentence "The runtime could not ...".
void Check(XrResult result, std::string_view task);

/// Returns an OpenXR structure with its type set and all other fields zero.
template <class Record>
Record Tagged(XrStructureType type) {
    Record record{};
    record.type = type;
    return record;
}

/// Returns a list of the runtime. Calls `enumerate(capacity, count, items)` first for the length, and then for the
/// items.
template <class Item, class Enumerate>
std::vector<Item> ListOf(Enumerate enumerate, std::string_view task, const Item& blank = {}) {
    std::uint32_t count = 0;
    Check(enumerate(0, &count, nullptr), task);
    std::vector<Item> items(count, blank);
    Check(enumerate(count, &count, items.data()), task);
    items.resize(count);
    return items;
}

/// The deleter for `Owned`, which owns a handle of the runtime and releases it by `Destroy`.
template <class Handle, auto Destroy>
struct Destroyer {
    void operator()(Handle handle) const { Destroy(handle); }
};
template <class Handle, auto Destroy>
using Owned = std::unique_ptr<std::remove_pointer_t<Handle>, Destroyer<Handle, Destroy>>;

using OwnedSpace = Owned<XrSpace, xrDestroySpace>;

inline constexpr XrPosef NoOffset{.orientation = {0, 0, 0, 1}, .position = {0, 0, 0}};

/// Converts a pose to the host's axes by mirroring it along z.
inline Pose ToHost(const XrPosef& pose) {
    const auto& [turn, place] = pose;
    return {{place.x, place.y, -place.z}, glm::quat(turn.w, -turn.x, -turn.y, turn.z)};
}

}  // namespace Host::OpenXr
