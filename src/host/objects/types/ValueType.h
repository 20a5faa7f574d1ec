// Reads, writes and copies the values of fields for code that does not know their C++ types. Such code checks the kind
// of a value type and continues with the class for that kind:
//
//     switch (type.Kind()) {
//         case ValueKind::Integer: return json(type.As<IntegerType>().Get(value));
//         case ValueKind::List:    type.As<ListType>().ForEach(value, ...)
//
// `ValueTypeOf` in ValueTypeOf.h returns the value type of a C++ type.
#pragma once

#include "host/objects/types/Type.h"

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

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

/// A C++ type as data: the size of a value, and how to construct and destroy it.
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

    /// Creates a value with the default of its type.
    std::shared_ptr<void> Create() const;

    /// Makes a deep copy: records and lists are not shared. Without `links`, references stay as they are.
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

    /// Returns false and writes nothing if the number does not fit.
    virtual bool Set(void* value, std::int64_t number) const = 0;

protected:
    using ValueType::ValueType;
};

class EnumerationType : public IntegerType {
public:
    virtual std::optional<std::int64_t> Find(std::string_view name) const = 0;

    /// Returns the name, or the digits of a number without one.
    virtual std::string Text(std::int64_t number) const = 0;

    /// The names that `Find` knows.
    virtual std::vector<std::string_view> Names() const = 0;

protected:
    using IntegerType::IntegerType;
};

/// An enumeration that was defined by `HOST_ENUM`.
class NamedEnumType : public EnumerationType {
public:
    std::int64_t Get(const void* value) const override;
    bool Set(void* value, std::int64_t number) const override;
    std::optional<std::int64_t> Find(std::string_view name) const override { return m_names.Find(name); }
    std::string Text(std::int64_t number) const override { return m_names.Text(number); }
    std::vector<std::string_view> Names() const override;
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

/// The value type of `float`, and so of each number in a vector.
const ValueType& FloatValueType();

class VectorType : public ValueType {
public:
    enum class Meaning : std::uint8_t { Numbers, Rotation, Color };

    /// The number of floats. They lie one after the other: x, y, z, w or r, g, b, a.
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
    /// `describe` returns the class of the record. It is called only when needed, because a record may hold others of
    /// its own class.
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

    /// Returns the value inside, or null if there is none.
    virtual const void* Get(const void* value) const = 0;

    /// Puts a default value inside and returns it.
    virtual void* Emplace(void* value) const = 0;
    virtual void Reset(void* value) const = 0;
    void Copy(const void* from, void* to, const CopyLinks* links) const override;

protected:
    using ValueType::ValueType;
};

class SharedType : public ValueType {
public:
    /// The declared class; null if it has no description. A record may be of any class derived from it.
    virtual const Type* Declared() const = 0;

    /// Returns the record as an object of the class `TypeOfRecord`, or null if there is none.
    virtual const void* Get(const void* value) const = 0;
    virtual const Type& TypeOfRecord(const void* value) const = 0;

    /// Stores a record of the given class, or none. Returns false if that class is not derived from the declared one.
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

    /// Makes a default element, lets `fill` set it, and adds it.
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

    /// Makes a default key and element, lets `fill` set them, and adds them. Replaces the element of an equal key.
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

    /// Copies the reference as it is, even if its object is destroyed. Any thread may call this.
    virtual void Assign(const void* from, void* to) const = 0;

    /// Returns false and writes nothing if the object is not of the declared class or interface.
    virtual bool Set(void* value, Object* object) const = 0;

    /// Stores a plain record. Returns false if it is not of the declared class or interface.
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
