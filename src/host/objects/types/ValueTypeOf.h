// The value type of each C++ type that a field may have. Only sources that register types include this.
#pragma once

#include "host/base/Color.h"
#include "host/objects/AssetRef.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Ref.h"
#include "host/objects/types/ValueType.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <map>
#include <optional>
#include <set>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <unordered_set>
#include <utility>

namespace Host {

/// Gives the host access to what `HOST_TYPE` lists in a class.
struct TypeAccess {
    // Also true for a class that merely inherits `HostSelf` from a described base.
    // `HasOwnDescription` tells the two apart.
    template <class T>
    static constexpr bool IsDescribed = requires { typename T::HostSelf; };

    // If `Lamp` is described and `RedLamp` derives from it without a `HOST_TYPE`,
    // `RedLamp::HostSelf` is still `Lamp`. The comparison is then false, and
    // `TypeDescription<RedLamp>` stops the build.
    template <class T>
    static constexpr bool HasOwnDescription = std::is_same_v<typename T::HostSelf, T>;

    // May be void, in which case `TypeDescription` sets no base.
    template <class T>
    using Base = T::HostBase;

    // Lets the class add its fields and operations to a description that is still being built.
    // This has to happen before `Finish`, which makes the `Type` visible to lookups.
    template <class T, class Description>
    static void Describe(Description& description) {
        T::HostDescribe(description);
    }

    // True for an inherited `Construct`, too. The member pointer then names the base as its class,
    // by which `DescribeConstruct` recognises it and leaves it to the base.
    template <class T>
    static constexpr bool HasConstruct = requires { &T::Construct; };

    template <class T>
    static constexpr auto Construct() {
        return &T::Construct;
    }

    /// One bit for each `Hook` that the component overrides.
    template <class T>
    static constexpr std::uint16_t Hooks() {
        // If neither the component nor a base between it and `Component` overrides a hook, its
        // pointer has the type `void (Component::*)()` and adds 0. Otherwise a hook with the
        // number 2 adds 1 << 2 = 4. Hook numbers have to stay below 16 to fit the result.
        return Bit(&T::OnCreated, Hook::Created) | Bit(&T::OnEnabled, Hook::Enabled) |
               Bit(&T::OnStarted, Hook::Started) | Bit(&T::OnFixedStep, Hook::FixedStep) |
               Bit(&T::OnFrame, Hook::Frame) | Bit(&T::OnLateFrame, Hook::LateFrame) |
               Bit(&T::OnDisabled, Hook::Disabled) | Bit(&T::OnDestroyed, Hook::Destroyed) |
               Bit(&T::OnParentChanged, Hook::ParentChanged);
    }

private:
    // The type of an overridden method names the class that overrides it.
    template <class Class>
    static constexpr int Bit(void (Class::*)(), Hook hook) {
        return std::is_same_v<Class, Component> ? 0 : 1 << static_cast<int>(hook);
    }
};

/// Returns the description of a class with `HOST_TYPE`. It is made at the first call.
template <class T>
const Type& DescriptionOf();

// `construct_at` without arguments value-initialises, so a number starts at 0. The place must have
// room for `size` bytes and suit the alignment of the type. Only complete types with a default
// constructor fit here.
template <class T>
constexpr ValueClass ValueClassOf{&typeid(T), sizeof(T), [](void* place) { std::construct_at(static_cast<T*>(place)); },
                                  [](void* value) { std::destroy_at(static_cast<T*>(value)); }};

/// The value type of a C++ type. Specialised below for each kind of type but records.
template <class T>
class ValueTypeFor {
    // Reached only when no specialisation matches. A `Ref` to a class that is merely declared ends
    // here because its specialisation asks for `sizeof(T)`.
    static_assert(false, "No field can have this type. If it is a `Ref`, include the header of its class here, too.");
};

// Makes one object for each C++ type at the first call and returns the same one afterwards, so
// callers may keep the reference. The initialisation of a local static is thread-safe.
template <class T>
const ValueType& ValueTypeOf() {
    if constexpr (TypeAccess::IsDescribed<T>) {
        // Passes the function without calling it. A class `Node` with a `std::vector<Node>` field
        // asks for this type while its own description is being made, and a call to
        // `DescriptionOf<Node>` would enter that unfinished static again.
        static const RecordType type(ValueClassOf<T>, &DescriptionOf<T>);
        return type;
    } else {
        static const ValueTypeFor<T> type;
        return type;
    }
}

// `VectorType::Floats` treats such a value as an array of floats, so a type listed here must
// consist of floats alone, without padding.
template <class T>
concept FloatVector = std::is_same_v<T, glm::vec2> || std::is_same_v<T, glm::vec3> || std::is_same_v<T, glm::vec4> ||
                      std::is_same_v<T, glm::quat> || std::is_same_v<T, Color>;

/// A mask whose bits have names.
template <class T>
concept NamedBits = requires(T mask, std::string_view name) {
    { T::BitNamed(name) } -> std::same_as<int>;
    { T::Names() } -> std::same_as<std::vector<std::string_view>>;
    { mask.bits } -> std::same_as<std::uint32_t&>;
};

/// Values that can be copied by assignment.
template <class T>
concept PlainValue = std::is_arithmetic_v<T> || NamedBits<T> || std::is_enum_v<T> || std::is_same_v<T, std::string> ||
                     std::derived_from<T, AnyAssetRef> || FloatVector<T>;

/// The part of a value type that depends on the C++ type.
template <class T, class Kind>
class ValueTypeBase : public Kind {
protected:
    // Serves the kinds whose constructor takes a kind and a `ValueClass`. The inherited
    // constructors below serve `VectorType`, which takes other arguments.
    explicit ValueTypeBase(ValueKind kind) : Kind(kind, ValueClassOf<T>) {}
    using Kind::Kind;

    // Nothing is checked here: the pointer must lead to a value of exactly `T`, not to a base or
    // derived part at another address.
    static T& Of(void* value) { return *static_cast<T*>(value); }
    static const T& Of(const void* value) { return *static_cast<const T*>(value); }
};

template <PlainValue T, class Kind>
class PlainValueType : public ValueTypeBase<T, Kind> {
public:
    // Needs no links, since a plain value contains no `Ref` that would have to be redirected.
    void Copy(const void* from, void* to, const CopyLinks*) const override { this->Of(to) = this->Of(from); }

protected:
    using ValueTypeBase<T, Kind>::ValueTypeBase;
};

// ---- Plain values ----

template <>
class ValueTypeFor<bool> final : public PlainValueType<bool, ValueType> {
public:
    // `bool` also satisfies `std::integral`, but a full specialisation goes before a partial one,
    // so it keeps a kind of its own.
    ValueTypeFor() : PlainValueType(ValueKind::Bool) {}
};

template <>
class ValueTypeFor<std::string> final : public PlainValueType<std::string, TextType> {
public:
    ValueTypeFor() : PlainValueType(ValueKind::Text) {}
    std::string& Text(void* value) const override { return Of(value); }
};

template <std::derived_from<AnyAssetRef> T>
class ValueTypeFor<T> final : public PlainValueType<T, TextType> {
public:
    ValueTypeFor() : PlainValueType<T, TextType>(ValueKind::Text) {}
    // The text of an asset reference is its `key`, and writing to the returned string changes the
    // reference in place.
    std::string& Text(void* value) const override { return this->Of(value).key; }
};

template <std::integral T>
class ValueTypeFor<T> final : public PlainValueType<T, IntegerType> {
public:
    ValueTypeFor() : PlainValueType<T, IntegerType>(ValueKind::Integer) {}
    std::int64_t Get(const void* value) const override { return static_cast<std::int64_t>(this->Of(value)); }
    // `std::in_range` compares the true values, regardless of sign and width. For a
    // `std::uint8_t`, 200 is stored, while 300 and -1 return false and leave the old number.
    bool Set(void* value, std::int64_t number) const override {
        this->Of(value) = std::in_range<T>(number) ? static_cast<T>(number) : this->Of(value);
        return std::in_range<T>(number);
    }
};

template <class T>
    requires std::is_enum_v<T>
class ValueTypeFor<T> final : public NamedEnumType {
public:
    static_assert(NamedEnum<T>, "An enumeration in a field is defined by HOST_ENUM.");
    // `HostNamesOf` is also looked up in the namespace of the enumeration, so it can be declared
    // next to it. The base class keeps a reference to the names, which therefore have to outlive
    // this object.
    ValueTypeFor() : NamedEnumType(ValueClassOf<T>, HostNamesOf(T())) {}
};

template <NamedBits T>
class ValueTypeFor<T> final : public PlainValueType<T, EnumerationType> {
public:
    ValueTypeFor() : PlainValueType<T, EnumerationType>(ValueKind::Enumeration) {}
    // Widening from 32 unsigned bits keeps the result positive even with the highest bit set: bit
    // 31 alone gives 2147483648.
    std::int64_t Get(const void* value) const override { return this->Of(value).bits; }
    bool Set(void* value, std::int64_t number) const override {
        // Borrows the range check of `std::uint32_t`, so numbers from 0 to 4294967295 are accepted
        // and the mask stays as it was for others.
        return ValueTypeOf<std::uint32_t>().As<IntegerType>().Set(&this->Of(value).bits, number);
    }
    std::optional<std::int64_t> Find(std::string_view name) const override {
        // `BitNamed` gives the position of a bit, negative for an unknown name, and the result is
        // the mask for it: position 5 becomes 32. Shifting a 64-bit one keeps position 31
        // positive. The masks of several names can be combined with a bitwise or.
        const int bit = T::BitNamed(name);
        return bit < 0 ? std::nullopt : std::optional(std::int64_t{1} << bit);
    }
    // Gives digits even if just one named bit is set: 32 becomes "32".
    std::string Text(std::int64_t number) const override { return std::to_string(number); }
    std::vector<std::string_view> Names() const override { return T::Names(); }
};

template <std::floating_point T>
class ValueTypeFor<T> final : public PlainValueType<T, FloatType> {
public:
    ValueTypeFor() : PlainValueType<T, FloatType>(ValueKind::Float) {}
    double Get(const void* value) const override { return this->Of(value); }
    // For a `float` the number is rounded to the nearest one it can hold, so 0.1 reads back as
    // about 0.100000001.
    void Set(void* value, double number) const override { this->Of(value) = static_cast<T>(number); }
};

template <FloatVector T>
class ValueTypeFor<T> final : public PlainValueType<T, VectorType> {
public:
    // The number of floats follows from the size: a `glm::vec3` has 12 / 4 = 3.
    ValueTypeFor() : PlainValueType<T, VectorType>(ValueClassOf<T>, sizeof(T) / sizeof(float), Meant()) {}

private:
    // `glm::quat` and `glm::vec4` both have four floats, so the size alone could not tell a
    // rotation from plain numbers.
    static constexpr VectorType::Meaning Meant() {
        return std::is_same_v<T, glm::quat> ? VectorType::Meaning::Rotation
               : std::is_same_v<T, Color>   ? VectorType::Meaning::Color
                                            : VectorType::Meaning::Numbers;
    }
};

// ---- Records ----

template <class T>
class ValueTypeFor<std::optional<T>> final : public ValueTypeBase<std::optional<T>, OptionalType> {
public:
    ValueTypeFor() : ValueTypeBase<std::optional<T>, OptionalType>(ValueKind::Optional) {}
    // Looked up at the call, not in the constructor, so making this type does not yet need that of
    // the element.
    const ValueType& Element() const override { return ValueTypeOf<T>(); }
    // The pointer leads into the optional itself and is valid until the next `Emplace` or `Reset`.
    const void* Get(const void* value) const override { return this->Of(value) ? &*this->Of(value) : nullptr; }
    // Destroys a value that is already inside before it makes the new one.
    void* Emplace(void* value) const override { return &this->Of(value).emplace(); }
    void Reset(void* value) const override { this->Of(value).reset(); }
};

template <class T>
class ValueTypeFor<std::shared_ptr<T>> final : public ValueTypeBase<std::shared_ptr<T>, SharedType> {
public:
    ValueTypeFor() : ValueTypeBase<std::shared_ptr<T>, SharedType>(ValueKind::Shared) {}

    const Type* Declared() const override {
        if constexpr (TypeAccess::IsDescribed<T>) {
            return &DescriptionOf<T>();
        } else {
            return nullptr;
        }
    }
    // With several bases, a `T*` may point into the middle of the record. For a polymorphic class,
    // `dynamic_cast` to void gives the start of the whole object, which the description from
    // `TypeOfRecord` expects. Null stays null.
    const void* Get(const void* value) const override {
        if constexpr (std::is_polymorphic_v<T>) {
            return dynamic_cast<const void*>(this->Of(value).get());
        } else {
            return this->Of(value).get();
        }
    }
    // Dereferences the pointer, so callers first check that `Get` is not null, as
    // `SharedType::Copy` does.
    const Type& TypeOfRecord(const void* value) const override { return TypeOf(*this->Of(value)); }

    bool Set(void* value, const std::shared_ptr<void>& record, const Type* type) const override {
        // `type` is used only if there is a record, so both may be null to empty the field. For a
        // record, `Cast` finds its `T` part, and null means that the class does not fit.
        T* const target = record ? type->Cast<T>(record.get()) : nullptr;
        if (record && !target) {
            return false;
        }
        // The new pointer shares ownership with `record` but points to its `T` part. The record is
        // still destroyed by its original deleter, so `T` needs no virtual destructor.
        this->Of(value) = std::shared_ptr<T>(record, target);
        return true;
    }
};

// ---- Lists and maps ----

template <class List>
class ListTypeFor : public ValueTypeBase<List, ListType> {
public:
    using T = List::value_type;

    ListTypeFor() : ValueTypeBase<List, ListType>(ValueKind::List) {}
    const ValueType& Element() const override { return ValueTypeOf<T>(); }
    std::size_t Count(const void* value) const override { return this->Of(value).size(); }
    void Clear(void* value) const override { this->Of(value).clear(); }

    // The pointer is valid only during the call: for a `std::vector<bool>`, `element` is a
    // temporary. Elements are const because a change could break the order or hash of a set.
    void ForEach(const void* value, const std::function<void(const void*)>& use) const override {
        for (const T& element : this->Of(value)) {
            use(&element);
        }
    }
    void Add(void* value, const std::function<void(void*)>& fill) const override {
        T element{};
        // The element is filled before it goes in, since a set places it by its value and must not
        // see it change later.
        fill(&element);
        List& list = this->Of(value);
        // This form of `insert` exists for vectors and sets alike. A vector appends, while a set
        // takes the position as a hint and drops duplicates: adding 3 to {3, 5} leaves two
        // elements.
        list.insert(list.end(), std::move(element));
    }

    void Copy(const void* from, void* to, const CopyLinks* links) const override {
        // Plain elements are copied with the whole container in one assignment. Others go one by
        // one, since assigning a list of `std::shared_ptr` would share its records instead of
        // copying them.
        if constexpr (PlainValue<T>) {
            this->Of(to) = this->Of(from);
        } else {
            // The class name makes this a direct call. Without it, the virtual call would come
            // back here endlessly.
            ListType::Copy(from, to, links);
        }
    }
};

template <class T>
class ValueTypeFor<std::vector<T>> final : public ListTypeFor<std::vector<T>> {};
// Matches only the default comparator and allocator. A set with a comparator of its own ends at
// the `static_assert` in `ValueTypeFor`.
template <class T>
class ValueTypeFor<std::set<T>> final : public ListTypeFor<std::set<T>> {};
template <class T>
class ValueTypeFor<std::unordered_set<T>> final : public ListTypeFor<std::unordered_set<T>> {};

template <class Map>
class MapTypeFor : public ValueTypeBase<Map, MapType> {
public:
    using KeyOf = Map::key_type;
    using T = Map::mapped_type;

    // Has no shortcut for plain elements as lists do: `MapType::Copy` goes through the entries one
    // by one.
    MapTypeFor() : ValueTypeBase<Map, MapType>(ValueKind::Map) {}
    const ValueType& Key() const override { return ValueTypeOf<KeyOf>(); }
    const ValueType& Element() const override { return ValueTypeOf<T>(); }
    std::size_t Count(const void* value) const override { return this->Of(value).size(); }
    void Clear(void* value) const override { this->Of(value).clear(); }

    void ForEach(const void* value, const std::function<void(const void*, const void*)>& use) const override {
        for (const auto& [key, element] : this->Of(value)) {
            use(&key, &element);
        }
    }
    void Add(void* value, const std::function<void(void*, void*)>& fill) const override {
        KeyOf key{};
        T element{};
        // Key and element are both complete before the insertion, because the key decides the
        // place of the entry.
        fill(&key, &element);
        // With `insert`, the first element of a key would stay. Here the last one wins: adding 1 =
        // "a" and then 1 = "b" leaves "b".
        this->Of(value).insert_or_assign(std::move(key), std::move(element));
    }
};

template <class Key, class T>
class ValueTypeFor<std::map<Key, T>> final : public MapTypeFor<std::map<Key, T>> {};
template <class Key, class T>
class ValueTypeFor<std::unordered_map<Key, T>> final : public MapTypeFor<std::unordered_map<Key, T>> {};

// ---- References and events ----

template <class T>
    requires(sizeof(T) > 0)
class ValueTypeFor<Ref<T>> final : public ValueTypeBase<Ref<T>, ReferenceType> {
public:
    ValueTypeFor() : ValueTypeBase<Ref<T>, ReferenceType>(ValueKind::Reference) {}
    // `typeid` and the casts below need the complete class, which the `sizeof(T) > 0` above
    // ensures.
    const std::type_info& Target() const override { return typeid(T); }
    const RefBase& Reference(const void* value) const override { return this->Of(value); }
    void Assign(const void* from, void* to) const override { this->Of(to) = this->Of(from); }

    bool Set(void* value, Object* object) const override {
        // The cast works from the dynamic type of the object, so `T` may also be an interface that
        // is unrelated to `Object`. A null object gives a null target, which is no error but
        // empties the reference.
        T* const target = dynamic_cast<T*>(object);
        if (object && !target) {
            return false;
        }
        // The reference gets the object along with its `T` part, since an interface alone need not
        // lead back to the `Object`.
        this->Of(value) = object ? Ref<T>(*object, target) : Ref<T>();
        return true;
    }
    bool SetRecord(void* value, const std::shared_ptr<void>& record, const Type& type) const override {
        // `type` has to be the class that `record` really points to, because the untyped pointer
        // carries no class of its own. If `T` is not part of it, the old reference stays.
        T* const target = type.Cast<T>(record.get());
        if (target) {
            this->Of(value) = std::shared_ptr<T>(record, target);
        }
        return target != nullptr;
    }
};

template <class... Args>
class ValueTypeFor<AuthoredEvent<Args...>> final : public ValueTypeBase<AuthoredEvent<Args...>, EventType> {
public:
    ValueTypeFor() : ValueTypeBase<AuthoredEvent<Args...>, EventType>(ValueKind::Event) {}
    // Returns the event as its base class, so `EventType::Copy` can copy the calls without knowing
    // `Args`.
    AnyAuthoredEvent& Event(void* value) const override { return this->Of(value); }
};

// What nearly every class has is compiled once.
extern template const ValueType& ValueTypeOf<bool>();
// Sources that include this header use the compiled function for these types and still instantiate
// it themselves for others.
extern template const ValueType& ValueTypeOf<int>();
extern template const ValueType& ValueTypeOf<float>();
extern template const ValueType& ValueTypeOf<std::string>();
extern template const ValueType& ValueTypeOf<glm::vec3>();
extern template const ValueType& ValueTypeOf<glm::quat>();
extern template const ValueType& ValueTypeOf<Color>();

}  // namespace Host
