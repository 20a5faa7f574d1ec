// Reads vectors and colours from the picture module's JSON files. Only its sources include this.
#pragma once

#include "host/base/Color.h"
#include "host/base/Errors.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <nlohmann/json.hpp>

#include <string>

namespace Host {

/// Reads a vector from a list of numbers, or from a single number for all components.
template <class Vector>
Vector VectorFrom(const nlohmann::json& value) {
    if (value.is_number()) {
        return Vector(value.get<float>());
    }
    Vector vector(0);
    if (!value.is_array() || value.size() != static_cast<std::size_t>(vector.length())) {
        throw FormatException("Expected " + std::to_string(vector.length()) + " numbers and found " + value.dump());
    }
    for (int i = 0; i < vector.length(); ++i) {
        vector[i] = value[static_cast<std::size_t>(i)].get<float>();
    }
    return vector;
}

template <class Vector>
Vector VectorAt(const nlohmann::json& json, const char* name, const Vector& otherwise) {
    const auto found = json.find(name);
    return found == json.end() ? otherwise : VectorFrom<Vector>(*found);
}

inline Color ColorAt(const nlohmann::json& json, const char* name, const Color& otherwise) {
    const auto found = json.find(name);
    if (found == json.end()) {
        return otherwise;
    }
    const auto color = Color::FromText(found->get<std::string>());
    if (!color) {
        throw FormatException("Expected a colour like \"#F2D0B0\" and found " + found->dump());
    }
    return *color;
}

}  // namespace Host
