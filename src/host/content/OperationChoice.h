// Finds the operation that content means by a name. If several have that name, the one whose parameters suit the
// argument best is taken.
#pragma once

#include "host/objects/types/Type.h"

#include <nlohmann/json_fwd.hpp>

#include <optional>
#include <span>
#include <string_view>
#include <typeinfo>

namespace Host {

/// The argument of an authored call: a fixed value, the arguments that an event passes, or nothing.
struct AuthoredArgument {
    const nlohmann::json* fixed = nullptr;
    std::span<const std::type_info* const> passed = {};
};

/// Returns nothing if the object has no operation of that name that takes the argument.
std::optional<Type::Callable> ChooseOperation(Object& object, std::string_view name, const AuthoredArgument& argument);

/// Lists all operations that content can call on any of the objects, for error texts: "Play(number), Stop()".
std::string ListOperations(std::span<Object* const> objects);

}  // namespace Host
