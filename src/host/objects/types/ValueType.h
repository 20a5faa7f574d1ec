// How code that does not know a field's C++ type reads, writes and copies its value. Readers and writers ask for the
// kind and go on with the class of that kind:
//
//     switch (type.Kind()) {
//         case ValueKind::Integer: return json(type.As<IntegerType>().Get(value));
//         case ValueKind::List:    type.As<ListType>().ForEach(value, ...)
//
// `ValueTypeOf.h` gives the value type of a C++ type.
#pragma once

#include "host/objects/types/Type.h"

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <typeinfo>

namespace Host {

class AnyAuthoredEvent;
class Object;
class RefBase;

enum class ValueKind : std::uint8_t {
    Bool,         // bool
    Text,         // TextType: std::string and AssetRef
    Integer,      // IntegerType: all whole numbers
    Enumeration,  // EnumerationType, an IntegerType with names, masks of layers included
    Float,        // FloatType: float and double
    Vector,       // VectorType: several floats, such as vectors, rotations and colours
    Record,       // RecordType: a described class by value
    Optional,     // OptionalType: std::optional
    Shared,       // SharedType: a record of any derived class, by std::shared_ptr, or none
    List,         // ListType: vectors and sets
    Map,          // MapType
    Reference,    // ReferenceType: Ref
    Event,        // EventType: AuthoredEvent
};

/// A C++ type, without its name: how long a value is, and how it comes and goes.
struct ValueClass {
    const std::type_info* info;
    std::size_t size;
    void (*construct)(void* place);
    void (*destroy)(void* value);
};

class ValueType {
public:
    ValueType(const ValueType&) = delete;
    ValueType& operator=(const ValueType&) = delete;
    virtual ~ValueType() = default;

    ValueKind Kind() const { return m_kind; }
    const std::type_info& Info() const { return *m_class.info; }

    template <class Kind>
    const Kind& As() const {
        return static_cast<const Kind&>(*this);
    }

    /// A new value with its default.
    std::shared_ptr<void> Create() const;

    /// Copies deeply: records and lists are the copy's own. Without `links`, references stay as they are.
    virtual void Copy(const void* from, void* to, const CopyLinks* links) const = 0;

protected:
    ValueType(ValueKind kind, const ValueClass& valueClass) : m_kind(kind), m_class(valueClass) {}

private:
    ValueKind m_kind;
    ValueClass m_class;
};

class TextType : public ValueType {
public:
    virtual std::string& Text(void* value) const = 0;
    const std::string& Text(const void* value) const { return Text(const_cast<void*>(value)); }

protected:
    using ValueType::ValueType;
};

class IntegerType : public ValueType {
public:
    virtual std::int64_t Get(const void* value) const = 0;

    /// False, and nothing is written, when the number does not fit.
    virtual bool Set(void* value, std::int64_t number) const = 0;

protected:
    using ValueType::ValueType;
};

class EnumerationType : public IntegerType {
public:
    virtual std::optional<std::int64_t> Find(std::string_view name) const = 0;

    /// The name, or the digits of a number without one.
    virtual std::string Text(std::int64_t number) const = 0;

protected:
    using IntegerType::IntegerType;
};

/// One from `HOST_ENUM`.
class NamedEnumType : public EnumerationType {
public:
    std::int64_t Get(const void* value) const override;
    bool Set(void* value, std::int64_t number) const override;
    std::optional<std::int64_t> Find(std::string_view name) const override { return m_names.Find(name); }
    std::string Text(std::int64_t number) const override { return m_names.Text(number); }
    void Copy(const void* from, void* to, const CopyLinks* links) const override;

protected:
    NamedEnumType(const ValueClass& valueClass, const EnumNames& names)
        : EnumerationType(ValueKind::Enumeration, valueClass), m_names(names) {}

private:
    const EnumNames& m_names;
};

class FloatType : public ValueType {
public:
    virtual double Get(const void* value) const = 0;
    virtual void Set(void* value, double number) const = 0;

protected:
    using ValueType::ValueType;
};

/// The value type of `float`, which each number of a vector has.
const ValueType& FloatValueType();

class VectorType : public ValueType {
public:
    enum class Meaning : std::uint8_t { Numbers, Rotation, Color };

    /// How many floats; they lie one after the other: x, y, z, w or r, g, b, a.
    int Size() const { return m_size; }
    Meaning Means() const { return m_meaning; }
    static float* Floats(void* value) { return static_cast<float*>(value); }
    static const float* Floats(const void* value) { return static_cast<const float*>(value); }

protected:
    VectorType(const ValueClass& valueClass, int size, Meaning meaning)
        : ValueType(ValueKind::Vector, valueClass), m_size(size), m_meaning(meaning) {}

private:
    int m_size;
    Meaning m_meaning;
};

class RecordType final : public ValueType {
public:
    /// `describe` gives the class when somebody asks: a record may hold others of its own class.
    RecordType(const ValueClass& valueClass, const Type& (*describe)())
        : ValueType(ValueKind::Record, valueClass), m_describe(describe) {}

    const Type& Record() const { return m_describe(); }
    void Copy(const void* from, void* to, const CopyLinks* links) const override;

private:
    const Type& (*m_describe)();
};

class OptionalType : public ValueType {
public:
    virtual const ValueType& Element() const = 0;

    /// Null when absent.
    virtual const void* Get(const void* value) const = 0;

    /// Makes it present, with a default value.
    virtual void* Emplace(void* value) const = 0;
    virtual void Reset(void* value) const = 0;
    void Copy(const void* from, void* to, const CopyLinks* links) const override;

protected:
    using ValueType::ValueType;
};

class SharedType : public ValueType {
public:
    /// The declared class; null when it has no description. A record may be of any class derived from it.
    virtual const Type* Declared() const = 0;

    /// The record, to be used with `TypeOfRecord`; null when there is none.
    virtual const void* Get(const void* value) const = 0;
    virtual const Type& TypeOfRecord(const void* value) const = 0;

    /// Takes a record of the given class, or none. False when it is not derived from the declared one.
    virtual bool Set(void* value, const std::shared_ptr<void>& record, const Type* type) const = 0;
    void Copy(const void* from, void* to, const CopyLinks* links) const override;

protected:
    using ValueType::ValueType;
};

class ListType : public ValueType {
public:
    virtual const ValueType& Element() const = 0;
    virtual std::size_t Count(const void* value) const = 0;
    virtual void ForEach(const void* value, const std::function<void(const void* element)>& use) const = 0;
    virtual void Clear(void* value) const = 0;

    /// Adds a default element after `fill` has set it.
    virtual void Add(void* value, const std::function<void(void* element)>& fill) const = 0;
    void Copy(const void* from, void* to, const CopyLinks* links) const override;

protected:
    using ValueType::ValueType;
};

class MapType : public ValueType {
public:
    virtual const ValueType& Key() const = 0;
    virtual const ValueType& Element() const = 0;
    virtual std::size_t Count(const void* value) const = 0;
    virtual void ForEach(const void* value,
                         const std::function<void(const void* key, const void* element)>& use) const = 0;
    virtual void Clear(void* value) const = 0;

    /// The same key again replaces the element.
    virtual void Add(void* value, const std::function<void(void* key, void* element)>& fill) const = 0;
    void Copy(const void* from, void* to, const CopyLinks* links) const override;

protected:
    using ValueType::ValueType;
};

class ReferenceType : public ValueType {
public:
    /// The declared class or interface.
    virtual const std::type_info& Target() const = 0;

    virtual const RefBase& Reference(const void* value) const = 0;

    /// Names the same, also when that has ended. Any thread may call it.
    virtual void Assign(const void* from, void* to) const = 0;

    /// False, and nothing is written, when the object is none of the declared class or interface.
    virtual bool Set(void* value, Object* object) const = 0;

    /// Takes a plain record; false when it is none of the declared interface.
    virtual bool SetRecord(void* value, const std::shared_ptr<void>& record, const Type& type) const = 0;
    void Copy(const void* from, void* to, const CopyLinks* links) const override;

protected:
    using ValueType::ValueType;
};

class EventType : public ValueType {
public:
    virtual AnyAuthoredEvent& Event(void* value) const = 0;
    void Copy(const void* from, void* to, const CopyLinks* links) const override;

protected:
    using ValueType::ValueType;
};

}  // namespace Host
