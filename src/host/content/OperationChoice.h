// Which operation content means by a name: of several, the one whose parameters suit the argument best.
#pragma once

#include "host/objects/types/Type.h"

#include <nlohmann/json_fwd.hpp>

#include <optional>
#include <span>
#include <string_view>
#include <typeinfo>

namespace Host {

/// What content lets an operation be called with: a fixed value, what an event passes, or nothing.
struct AuthoredArgument {
    const nlohmann::json* fixed = nullptr;
    std::span<const std::type_info* const> passed = {};
};

/// Nothing when the object has no operation by that name for this.
std::optional<Type::Callable> ChooseOperation(Object& object, std::string_view name, const AuthoredArgument& argument);

/// All that content can call on any of the objects, for error texts: "Play(number), Stop()".
std::string ListOperations(std::span<Object* const> objects);

}  // namespace Host
