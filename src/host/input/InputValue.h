// The value of a control, such as a key, a stick or a tracked hand: up to four numbers, which can be read as different
// types.
#pragma once

#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <concepts>

namespace Host {

class InputValue {
public:
    /// The value from which on a button counts as pressed.
    static constexpr float PressPoint = 0.5f;

    InputValue() = default;
    InputValue(float value) : m_numbers(value, 0, 0, 0) {}
    InputValue(const glm::vec2& value) : m_numbers(value, 0, 0) {}
    InputValue(const glm::vec3& value) : m_numbers(value, 0) {}
    InputValue(const glm::quat& value) : m_numbers(value.x, value.y, value.z, value.w) {}

    /// Returns the value as a bool, float, vector or quaternion. Components that the control does not have are 0.
    template <class T>
    T As() const {
        if constexpr (std::same_as<T, bool>) {
            return IsPressed();
        } else if constexpr (std::same_as<T, float>) {
            return m_numbers.x;
        } else if constexpr (std::same_as<T, glm::quat>) {
            return glm::quat(m_numbers.w, m_numbers.x, m_numbers.y, m_numbers.z);
        } else {
            return T(m_numbers);
        }
    }

    /// Returns the length of the value as a vector: 0 at rest.
    float Strength() const { return glm::length(m_numbers); }
    bool IsAtRest() const { return m_numbers == glm::vec4(0); }
    bool IsPressed() const { return Strength() >= PressPoint; }

    friend bool operator==(const InputValue&, const InputValue&) = default;

private:
    glm::vec4 m_numbers{0, 0, 0, 0};
};

}  // namespace Host
