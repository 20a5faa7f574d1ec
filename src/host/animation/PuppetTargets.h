// What a puppet writes besides transforms. Main thread only.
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

/// One number that an object shows: a flag, the weight of a blend shape, a field or one part of it.
class AnimatedNumber {
public:
    virtual ~AnimatedNumber() = default;

    /// False for good once its object is gone.
    virtual bool IsAlive() const = 0;
    virtual float Read() const = 0;
    virtual void Write(float number) = 0;

    /// Whole numbers and flags do not run, but jump from key to key.
    virtual bool IsStepped() const { return false; }

    /// Two with one key are the same number.
    using Key = std::pair<const void*, int>;
    virtual Key GetKey() const = 0;
};

using AnimatedNumbers = std::vector<std::unique_ptr<AnimatedNumber>>;

/// All numbers of the field "Component.m_name"; none when there is no such field, or it holds no numbers.
AnimatedNumbers FindFieldNumbers(const SceneObject& object, std::string_view name);

/// The weight of a blend shape; none when the object has no skinned mesh with that shape.
AnimatedNumbers FindShapeWeight(const SceneObject& object, std::string_view name);

/// The active flag of the object itself.
AnimatedNumbers ActiveFlagOf(SceneObject& object);

/// An operation with one argument that consists of numbers.
class AnimatedCall {
public:
    /// Null when the object has no "Component.Operation" that takes `count` numbers.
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
