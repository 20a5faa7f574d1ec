// The targets that clips can animate besides transforms: numbers (fields, flags, blend shapes) and operations. Main
// thread only.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <array>
#include <memory>
#include <string_view>
#include <vector>

namespace Host {

class SceneObject;

/// One animated number: an active flag, the weight of a blend shape, a numeric field, or one part of a vector or
/// colour.
class AnimatedNumber {
public:
    virtual ~AnimatedNumber() = default;

    /// False once the object that it belongs to is destroyed.
    virtual bool IsAlive() const = 0;
    virtual float Read() const = 0;
    virtual void Write(float number) = 0;

    /// Whether the value jumps from key to key, as whole numbers and flags do, instead of being interpolated.
    virtual bool IsStepped() const { return false; }

    /// Identifies the target: two animated numbers with equal keys write the same value.
    using Key = std::pair<const void*, int>;
    virtual Key GetKey() const = 0;
};

using AnimatedNumbers = std::vector<std::unique_ptr<AnimatedNumber>>;

/// Returns all numbers of the field "Component.m_name". Empty if there is no such field, or it holds no numbers.
AnimatedNumbers FindFieldNumbers(const SceneObject& object, std::string_view name);

/// Returns the weight of a blend shape. Empty if the object has no skinned mesh with that shape.
AnimatedNumbers FindShapeWeight(const SceneObject& object, std::string_view name);

/// Returns the active flag of the object itself.
AnimatedNumbers ActiveFlagOf(SceneObject& object);

/// An operation that a clip calls with animated numbers, up to four, as its one argument.
class AnimatedCall {
public:
    /// Finds an operation by "Component.Operation". Null if the object has none that takes `count` numbers.
    static std::unique_ptr<AnimatedCall> Find(const SceneObject& object, std::string_view name, std::size_t count);

    bool IsAlive() const { return static_cast<bool>(m_owner); }
    bool IsStepped() const;
    std::uint8_t Count() const { return static_cast<std::uint8_t>(m_parts.size()); }
    bool IsSame(const AnimatedCall& other) const;
    void Call(const std::array<float, 4>& numbers) const;

private:
    Ref<Component> m_owner;
    Type::Callable m_operation{};
    std::shared_ptr<void> m_argument;
    std::vector<Type::Place> m_parts;  // the numbers of the argument
};

}  // namespace Host
