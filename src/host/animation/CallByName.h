// Calls listed operations that clips and timelines name.
#pragma once

#include <string>
#include <string_view>
#include <variant>

namespace Host {

class SceneObject;

/// The fixed argument of such a call; the first kind for calls without one.
using CallArgument = std::variant<std::monostate, bool, int, float, std::string>;

/// Calls the operation on each component of the object that has it for this argument. They may do anything; a failure
/// is logged, and the others are called. Gives how many had it.
int CallOnComponents(const SceneObject& object, std::string_view operation, const CallArgument& argument);

}  // namespace Host
