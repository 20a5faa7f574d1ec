/*
 * Walks class descriptions to cast, create, copy and look up members of objects known only as
 * `void*`. Each description handles what its own class lists and hands the rest to its base, and
 * `m_toBase` adjusts the pointer at every such step because a base may lie at another address.
 * Callers must therefore pass a pointer to exactly the described class.
 */
#include "host/objects/types/Type.h"

#include "host/base/Errors.h"
#include "host/objects/Object.h"
#include "host/objects/types/ValueType.h"

#include <fmt/format.h>

#include <algorithm>

namespace Host {

bool Type::DerivesFrom(const std::type_info& base) const {
    return *m_info == base || (m_baseInfo && *m_baseInfo == base) || (m_base && m_base->DerivesFrom(base));
}

void* Type::ToNamedBase(void* object, const std::type_info& base) const {
    if (*m_info == base) {
        return object;
    }
    if (m_base) {
        return m_base->ToNamedBase(m_toBase(object), base);
    }
    // A base without a description ends the chain, but a pointer to it can still be given.
    return m_baseInfo && *m_baseInfo == base ? m_toBase(object) : nullptr;
}

std::shared_ptr<void> Type::Create() const {
    if (m_createObject) {
        auto object = CreateObject();
        // The address of the complete object, which may differ from that of its `Object` part. The
        // result points there but takes over the ownership of `object`, so deletion still goes the
        // usual way.
        void* const whole = dynamic_cast<void*>(object.get());
        return {std::move(object), whole};
    }
    if (!m_create) {
        throw InvalidOperationException(fmt::format("A $type is needed: a {} itself cannot be made.", m_name));
    }
    return m_create();
}

std::shared_ptr<Object> Type::CreateObject() const {
    if (!m_createObject) {
        throw InvalidOperationException(fmt::format("A {} cannot be made as an object.", m_fullName));
    }
    return m_createObject();
}

void Type::CopyFields(const void* from, void* to, const CopyLinks* links) const {
    if (m_base) {
        m_base->CopyFields(m_toBase(const_cast<void*>(from)), m_toBase(to), links);
    }
    for (const Field& field : m_fields) {
        field.type->Copy(field.In(from), field.In(to), links);
    }
}

std::shared_ptr<void> Type::Copy(const void* record, const CopyLinks* links) const {
    auto copy = Create();
    CopyFields(record, copy.get(), links);
    return copy;
}

namespace {

// One number of a vector, by its letter.
Type::Place PartOf(const Type::Place& vector, std::string_view letter) {
    const auto& type = vector.type->As<VectorType>();
    const std::string_view letters = type.Means() == VectorType::Meaning::Color ? "rgba" : "xyzw";
    const auto index = letter.size() == 1 ? letters.find(letter) : std::string_view::npos;
    // This also catches `npos`, from an unknown letter or a part of several letters. In a vector
    // of two numbers, "z" has index 2 and is refused.
    if (index >= static_cast<std::size_t>(type.Size())) {
        return {};
    }
    return {&FloatValueType(), VectorType::Floats(vector.value) + index};
}

}  // namespace

Type::Place Type::FindField(void* object, std::string_view path) const {
    const auto dot = path.find('.');
    const auto found = std::ranges::find(m_fields, path.substr(0, dot), &Field::name);
    if (found == m_fields.end()) {
        // The base gets the whole path, as no part of it has been used up yet. A field found here
        // hides one of the same name in a base.
        return m_base ? m_base->FindField(m_toBase(object), path) : Place();
    }
    const Place place{found->type, found->In(object)};
    if (dot == std::string_view::npos) {
        return place;
    }
    const std::string_view rest = path.substr(dot + 1);
    switch (place.type->Kind()) {
        case ValueKind::Record:
            return place.type->As<RecordType>().Record().FindField(place.value, rest);
        case ValueKind::Vector:
            return PartOf(place, rest);
        default:
            return {};
    }
}

std::vector<Type::Callable> Type::FindOperations(void* object, std::string_view name) const {
    // Overloads of the bases come first, each with the pointer already moved to the class that
    // lists it.
    std::vector<Callable> found = m_base ? m_base->FindOperations(m_toBase(object), name) : std::vector<Callable>();
    for (const Operation& operation : m_operations) {
        if (operation.name == name) {
            found.push_back({&operation, object});
        }
    }
    return found;
}

}  // namespace Host
