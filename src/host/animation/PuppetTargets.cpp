/*
 * Turns the names in a clip into objects that reach live values. Fields and operations are looked
 * up by component name and split into single numbers; blend shapes and the active flag have
 * lookups of their own. Each result keeps a `Ref` to its owner, and callers need to check
 * `IsAlive` before they read, write or call. `ReadNumber` and `WriteNumber` convert between the
 * stored type and the float that curves deliver.
 */
#include "host/animation/PuppetTargets.h"

#include "host/animation/IBlendShapes.h"
#include "host/base/Math.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/ValueType.h"

namespace Host {
namespace {

/// The numbers that a value consists of; none when it is no number, flag or vector.
std::vector<Type::Place> NumbersOf(const Type::Place& place) {
    // A place without a type counts as holding no numbers, so callers can pass on the result of a
    // lookup directly.
    if (!place.type) {
        return {};
    }
    switch (place.type->Kind()) {
        case ValueKind::Bool:
        case ValueKind::Integer:
        case ValueKind::Enumeration:
        case ValueKind::Float:
            return {place};
        case ValueKind::Vector: {
            std::vector<Type::Place> parts;
            // Each part points at a float inside the vector itself, so writing a part changes the
            // vector in place. The parts are valid only as long as the vector stays where it is.
            for (int i = 0; i < place.type->As<VectorType>().Size(); ++i) {
                parts.push_back({&FloatValueType(), VectorType::Floats(place.value) + i});
            }
            return parts;
        }
        default:
            return {};
    }
}

float ReadNumber(const Type::Place& place) {
    switch (place.type->Kind()) {
        case ValueKind::Bool:
            return *static_cast<const bool*>(place.value) ? 1 : 0;
        case ValueKind::Float:
            return static_cast<float>(place.type->As<FloatType>().Get(place.value));
        // Integers and enumerations both arrive here and are accessed through `IntegerType`.
        default:
            return static_cast<float>(place.type->As<IntegerType>().Get(place.value));
    }
}

void WriteNumber(const Type::Place& place, float number) {
    switch (place.type->Kind()) {
        // A flag is set from the middle upwards: 0.5 gives true, 0.49 gives false.
        case ValueKind::Bool:
            *static_cast<bool*>(place.value) = number >= 0.5f;
            break;
        case ValueKind::Float:
            place.type->As<FloatType>().Set(place.value, number);
            break;
        default:
            place.type->As<IntegerType>().Set(place.value, Round(number));
    }
}

// Animates one number inside a component. `m_place` is a plain pointer into that component, so it
// is usable only while `m_owner` is alive.
class FieldNumber final : public AnimatedNumber {
public:
    FieldNumber(const Ref<Component>& owner, const Type::Place& place) : m_owner(owner), m_place(place) {}

    bool IsAlive() const override { return static_cast<bool>(m_owner); }
    float Read() const override { return ReadNumber(m_place); }
    void Write(float number) override { WriteNumber(m_place, number); }
    // Parts of a vector have the float type and are interpolated; flags, integers and enumerations
    // jump.
    bool IsStepped() const override { return m_place.type->Kind() != ValueKind::Float; }
    // The address of the value is the identity, so two lookups of the same field give equal keys,
    // while the parts of one vector differ.
    Key GetKey() const override { return {m_place.value, 0}; }

private:
    Ref<Component> m_owner;
    Type::Place m_place;
};

class ShapeWeight final : public AnimatedNumber {
public:
    ShapeWeight(const Ref<IBlendShapes>& shapes, int index) : m_shapes(shapes), m_index(index) {}

    bool IsAlive() const override { return static_cast<bool>(m_shapes); }
    float Read() const override { return m_shapes->ShapeWeight(m_index); }
    void Write(float number) override { m_shapes->SetShapeWeight(m_index, number); }
    // All shapes of one mesh share the same reference key; the index tells them apart.
    Key GetKey() const override { return {m_shapes.Key(), m_index}; }

private:
    Ref<IBlendShapes> m_shapes;
    int m_index;
};

class ActiveFlag final : public AnimatedNumber {
public:
    explicit ActiveFlag(SceneObject& object) : m_object(&object) {}

    bool IsAlive() const override { return static_cast<bool>(m_object); }
    float Read() const override { return m_object->IsActiveSelf() ? 1 : 0; }
    void Write(float number) override {
        // `SetActive` is called only when the state really changes, so writing the same value in
        // each step has no further effect.
        if (const bool isActive = number >= 0.5f; isActive != m_object->IsActiveSelf()) {
            m_object->SetActive(isActive);
        }
    }
    bool IsStepped() const override { return true; }
    Key GetKey() const override { return {m_object.Key(), 0}; }

private:
    Ref<SceneObject> m_object;
};

// Walks up the base types, so a clip that names a base class also finds components of derived
// classes.
bool IsCalled(const Type* type, std::string_view name) {
    for (; type; type = type->Base()) {
        if (type->Name() == name) {
            return true;
        }
    }
    return false;
}

/// Calls `use(component, type, rest)` for each component that the part of `name` before its dot stands for.
template <class Use>
void ForEachNamed(const SceneObject& object, std::string_view name, Use&& use) {
    // Without a dot, the whole name stands for the component and the rest is empty. For
    // "Lamp.m_rate" the dot is at 4, so the component is "Lamp" and the rest, from 5 on, is
    // "m_rate". Both uses of `std::min` keep the positions within the name.
    const auto dot = std::min(name.find('.'), name.size());
    for (const Ref<Component>& component : object.GetAll<Component>()) {
        const Type& type = TypeOf(*component);
        if (IsCalled(&type, name.substr(0, dot))) {
            use(component, type, name.substr(std::min(dot + 1, name.size())));
        }
    }
}

}  // namespace

AnimatedNumbers FindFieldNumbers(const SceneObject& object, std::string_view name) {
    AnimatedNumbers numbers;
    ForEachNamed(object, name, [&](const Ref<Component>& component, const Type& type, std::string_view field) {
        // The first matching component whose field yields numbers wins; later ones are passed
        // over.
        if (numbers.empty()) {
            // `dynamic_cast<void*>` gives the address of the whole object, which fits the dynamic
            // type in `type`. The address of the `Component` base may differ.
            for (const auto& part : NumbersOf(type.FindField(dynamic_cast<void*>(component.Get()), field))) {
                numbers.push_back(std::make_unique<FieldNumber>(component, part));
            }
        }
    });
    return numbers;
}

AnimatedNumbers FindShapeWeight(const SceneObject& object, std::string_view name) {
    AnimatedNumbers numbers;
    const auto shapes = object.Get<IBlendShapes>();
    // A missing component and an unknown shape both end as a negative index and give an empty
    // list.
    if (const int index = shapes ? shapes->ShapeIndex(name) : -1; index >= 0) {
        numbers.push_back(std::make_unique<ShapeWeight>(shapes, index));
    }
    return numbers;
}

AnimatedNumbers ActiveFlagOf(SceneObject& object) {
    AnimatedNumbers numbers;
    numbers.push_back(std::make_unique<ActiveFlag>(object));
    return numbers;
}

std::unique_ptr<AnimatedCall> AnimatedCall::Find(const SceneObject& object, std::string_view name, std::size_t count) {
    std::unique_ptr<AnimatedCall> found;
    ForEachNamed(object, name, [&](const Ref<Component>& component, const Type& type, std::string_view operation) {
        for (const auto& callable : type.FindOperations(dynamic_cast<void*>(component.Get()), operation)) {
            // The first fitting operation wins. Others with the same name are skipped if they do
            // not take exactly one parameter, or if that parameter splits into a different number
            // of parts.
            if (found || callable.operation->parameters.size() != 1) {
                continue;
            }
            const ValueType& parameter = *callable.operation->parameters.front();
            // The argument is created once and kept. `parts` points into it, and this stays valid
            // below because moving the pointer does not move the object.
            auto argument = parameter.Create();
            if (auto parts = NumbersOf({&parameter, argument.get()}); parts.size() == count) {
                found = std::make_unique<AnimatedCall>();
                found->m_owner = component;
                found->m_operation = callable;
                found->m_argument = std::move(argument);
                found->m_parts = std::move(parts);
            }
        }
    });
    return found;
}

bool AnimatedCall::IsStepped() const {
    // The first part speaks for all: only vectors have several parts, and those are all floats.
    return m_parts.front().type->Kind() != ValueKind::Float;
}

bool AnimatedCall::IsSame(const AnimatedCall& other) const {
    // Compares the component and the operation, not the numbers last written to the argument.
    return m_owner == other.m_owner && m_operation.operation == other.m_operation.operation;
}

void AnimatedCall::Call(const std::array<float, 4>& numbers) const {
    // Overwrites the stored argument, although the method is const. `numbers` has four entries, so
    // there may be no more than four parts.
    for (std::size_t i = 0; i < m_parts.size(); ++i) {
        WriteNumber(m_parts[i], numbers[i]);
    }
    const void* const argument = m_argument.get();
    // The operation takes an array of argument pointers; with a single parameter, the address of
    // one pointer serves as that array.
    m_operation.operation->call(m_operation.object, &argument);
}

}  // namespace Host
