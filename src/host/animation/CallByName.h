// Calls component operations by the names that clips and timelines give. Only operations listed in a component's
// `HOST_TYPE` can be called.
#pragma once

#include <nlohmann/json_fwd.hpp>

#include <memory>
#include <string_view>

namespace Host {

class SceneObject;

/// The argument that the author wrote for a call, as JSON. Null when the call has none.
using CallArgument = std::shared_ptr<const nlohmann::json>;

/// Calls the operation on every component of the object that has one of this name for this argument. If one throws,
/// the error is logged and the others are still called. Returns how many components have the operation.
int CallOnComponents(const SceneObject& object, std::string_view operation, const CallArgument& argument);

}  // namespace Host
