// Calls listed operations that clips and timelines name.
#pragma once

#include <nlohmann/json_fwd.hpp>

#include <memory>
#include <string_view>

namespace Host {

class SceneObject;

/// The fixed argument of such a call, as its author wrote it; null for none.
using CallArgument = std::shared_ptr<const nlohmann::json>;

/// Calls the operation on each component of the object that has it for this argument. They may do anything; a failure
/// is logged, and the others are called. Gives how many had it.
int CallOnComponents(const SceneObject& object, std::string_view operation, const CallArgument& argument);

}  // namespace Host
