// The value type of each C++ type that a field may have. Only sources that register types include this.
#pragma once

#include "host/base/Color.h"
#include "host/objects/AssetRef.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Ref.h"
#include "host/objects/ValueType.h"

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

/// Specialised below for each kind of type.
template <class T>
class ValueTypeFor;

// One constant object for each C++ type, made at the first call and kept until the process ends.
// Descriptions of fields therefore store its address.
template <class T>
const ValueType& ValueTypeOf() {
    static const ValueTypeFor<T> type;
    return type;
}

/// The description of a class with `HOST_TYPE`, made at the first call.
template <class T>
const Type& DescriptionOf();

/// Lets the host read what `HOST_TYPE` says about a class.
struct TypeAccess {
    // Also true for a class that merely inherits from a described one, because the alias is
    // inherited; `HasOwnDescription` tells the two apart.
    template <class T>
    static constexpr bool IsDescribed = requires { typename T::HostSelf; };

    template <class T>
    static constexpr bool HasOwnDescription = std::is_same_v<typename T::HostSelf, T>;

    // `void` stands for no base, and `DescribeBase` then leaves the base out.
    template <class T>
    using Base = T::HostBase;

    // Taking the description as a template parameter keeps this header independent of
    // `TypeDescription`.
    template <class T, class Description>
    static void Describe(Description& description) {
        T::HostDescribe(description);
    }

    // An inherited `Construct` counts too; `AddConstruct` sorts it out by the class in the
    // pointer's type.
    template <class T>
    static constexpr bool HasConstruct = requires { &T::Construct; };

    template <class T>
    static constexpr auto Construct() {
        return &T::Construct;
    }

    /// Calls `use` with pointers to all hooks, in the order of `Hook`. An overridden one has the class in its type.
    template <class T, class Use>
    static void Hooks(Use&& use) {
        use(&T::OnCreated, &T::OnEnabled, &T::OnStarted, &T::OnFixedStep, &T::OnFrame, &T::OnLateFrame, &T::OnDisabled,
            &T::OnDestroyed, &T::OnParentChanged);
    }
};

// A type listed here has to consist of floats in a row and nothing else, since its number of
// components is taken from its size.
template <class T>
concept FloatVector = std::is_same_v<T, glm::vec2> || std::is_same_v<T, glm::vec3> || std::is_same_v<T, glm::vec4> ||
                      std::is_same_v<T, glm::quat> || std::is_same_v<T, Color>;

/// A mask whose bits have names.
template <class T>
concept NamedBits = requires(T mask, std::string_view name) {
    { T::BitNamed(name) } -> std::same_as<int>;
    { mask.bits } -> std::same_as<std::uint32_t&>;
};

/// Values that hold nothing but themselves are copied by assignment.
template <class T>
concept PlainValue = std::is_arithmetic_v<T> || NamedBits<T> || std::is_enum_v<T> || std::is_same_v<T, std::string> ||
                     std::derived_from<T, AnyAssetRef> || FloatVector<T>;

/// The part that is the same for all value types.
template <class T, class Kind>
class ValueTypeBase : public Kind {
public:
    // The pointer to void still remembers how to delete a `T`.
    std::shared_ptr<void> Create() const override { return std::make_shared<T>(); }

    // Both pointers must lead to existing values of type `T`. Plain values ignore `links`; it is
    // handed down for the references and events that may lie deeper.
    void Copy(const void* from, void* to, const CopyLinks* links) const override {
        if constexpr (PlainValue<T>) {
            Of(to) = Of(from);
        } else {
            // The branch is chosen at compile time, so plain types need no `CopyDeeply`. The
            // others are reached by a static cast to the final class, without another virtual
            // method.
            static_cast<const ValueTypeFor<T>*>(this)->CopyDeeply(Of(from), Of(to), links);
        }
    }

protected:
    using Kind::Kind;

    // The caller answers for the type, as nothing in a void pointer can be checked.
    static T& Of(void* value) { return *static_cast<T*>(value); }
    static const T& Of(const void* value) { return *static_cast<const T*>(value); }
};

// ---- Plain values ----

template <>
class ValueTypeFor<bool> final : public ValueTypeBase<bool, ValueType> {
public:
    ValueTypeFor() : ValueTypeBase(ValueKind::Bool, typeid(bool)) {}
};

template <>
class ValueTypeFor<std::string> final : public ValueTypeBase<std::string, TextType> {
public:
    ValueTypeFor() : ValueTypeBase(ValueKind::Text, typeid(std::string)) {}
    std::string& Text(void* value) const override { return Of(value); }
};

template <std::derived_from<AnyAssetRef> T>
class ValueTypeFor<T> final : public ValueTypeBase<T, TextType> {
public:
    ValueTypeFor() : ValueTypeBase<T, TextType>(ValueKind::Text, typeid(T)) {}
    // As text, the reference is its key, and writing to the returned string changes the reference
    // itself.
    std::string& Text(void* value) const override { return this->Of(value).key; }
};

template <class T, class Kind>
class IntegerTypeFor : public ValueTypeBase<T, Kind> {
public:
    std::int64_t Get(const void* value) const override { return static_cast<std::int64_t>(this->Of(value)); }
    bool Set(void* value, std::int64_t number) const override {
        // Converting there and back shows whether the number fits. For a `std::uint8_t`, 300
        // becomes 44 and -1 becomes 255; neither equals the number given, so both are refused and
        // the value stays as it was.
        const T converted = static_cast<T>(number);
        if (static_cast<std::int64_t>(converted) != number) {
            return false;
        }
        this->Of(value) = converted;
        return true;
    }

protected:
    using ValueTypeBase<T, Kind>::ValueTypeBase;
};

// `bool` is integral too, but its full specialisation above takes precedence.
template <std::integral T>
class ValueTypeFor<T> final : public IntegerTypeFor<T, IntegerType> {
public:
    ValueTypeFor() : IntegerTypeFor<T, IntegerType>(ValueKind::Integer, typeid(T)) {}
};

template <class T>
    requires std::is_enum_v<T>
class ValueTypeFor<T> final : public IntegerTypeFor<T, EnumerationType> {
public:
    // Without the names, `Find` and `Text` could not work; this gives a readable message instead
    // of errors from deep inside.
    static_assert(NamedEnum<T>, "An enumeration in a field is defined by HOST_ENUM.");
    ValueTypeFor() : IntegerTypeFor<T, EnumerationType>(ValueKind::Enumeration, typeid(T)) {}
    std::optional<std::int64_t> Find(std::string_view name) const override { return HostNamesOf(T()).Find(name); }
    std::string Text(std::int64_t number) const override { return HostNamesOf(T()).Text(number); }
};

template <NamedBits T>
class ValueTypeFor<T> final : public ValueTypeBase<T, EnumerationType> {
public:
    ValueTypeFor() : ValueTypeBase<T, EnumerationType>(ValueKind::Enumeration, typeid(T)) {}
    std::int64_t Get(const void* value) const override { return this->Of(value).bits; }
    bool Set(void* value, std::int64_t number) const override {
        // Borrows the range check of the 32-bit type: -1 or 4294967296 returns false and leaves
        // the mask alone.
        return ValueTypeOf<std::uint32_t>().As<IntegerType>().Set(&this->Of(value).bits, number);
    }
    std::optional<std::int64_t> Find(std::string_view name) const override {
        const int bit = T::BitNamed(name);
        // Turns the number of a bit into a mask: bit 3 gives 8. The shift is made in 64 bits, so
        // that bit 31 gives 2147483648 and not a negative number.
        return bit < 0 ? std::nullopt : std::optional(std::int64_t{1} << bit);
    }
    // A mask may combine several bits, so it is written as a number: bits 0 and 2 give "5".
    std::string Text(std::int64_t number) const override { return std::to_string(number); }
};

template <std::floating_point T>
class ValueTypeFor<T> final : public ValueTypeBase<T, FloatType> {
public:
    ValueTypeFor() : ValueTypeBase<T, FloatType>(ValueKind::Float, typeid(T)) {}
    double Get(const void* value) const override { return this->Of(value); }
    // A `float` rounds what it is given: 0.1 is read back as about 0.1000000015.
    void Set(void* value, double number) const override { this->Of(value) = static_cast<T>(number); }
};

template <FloatVector T>
class ValueTypeFor<T> final : public ValueTypeBase<T, VectorType> {
public:
    // The size gives the number of components: 12 bytes of a `glm::vec3` divided by 4 are 3.
    ValueTypeFor() : ValueTypeBase<T, VectorType>(typeid(T), sizeof(T) / sizeof(float), Meant()) {}

private:
    // Size alone is not enough, since a quaternion and a `glm::vec4` both have four floats.
    static constexpr VectorType::Meaning Meant() {
        return std::is_same_v<T, glm::quat> ? VectorType::Meaning::Rotation
               : std::is_same_v<T, Color>   ? VectorType::Meaning::Color
                                            : VectorType::Meaning::Numbers;
    }
};

// ---- Records ----

template <class T>
    requires TypeAccess::IsDescribed<T>
class ValueTypeFor<T> final : public ValueTypeBase<T, RecordType> {
public:
    ValueTypeFor() : ValueTypeBase<T, RecordType>(ValueKind::Record, typeid(T)) {}
    const Type& Record() const override { return DescriptionOf<T>(); }

    void CopyDeeply(const T& from, T& to, const CopyLinks* links) const { Record().CopyFields(&from, &to, links); }
};

template <class T>
class ValueTypeFor<std::optional<T>> final : public ValueTypeBase<std::optional<T>, OptionalType> {
public:
    ValueTypeFor() : ValueTypeBase<std::optional<T>, OptionalType>(ValueKind::Optional, typeid(std::optional<T>)) {}
    const ValueType& Element() const override { return ValueTypeOf<T>(); }
    // Null stands for an empty optional. Otherwise the address leads into the optional itself and
    // is valid only until it is reset or filled anew.
    const void* Get(const void* value) const override { return this->Of(value) ? &*this->Of(value) : nullptr; }
    // Starts from a fresh element even if there was one; nothing of the old one remains.
    void* Emplace(void* value) const override { return &this->Of(value).emplace(); }
    void Reset(void* value) const override { this->Of(value).reset(); }

    void CopyDeeply(const std::optional<T>& from, std::optional<T>& to, const CopyLinks* links) const {
        // Emptied first, so an empty source leaves an empty target. `from` and `to` must therefore
        // be different objects, as in the list and map copies below that clear their target.
        to.reset();
        if (from) {
            Element().Copy(&*from, &to.emplace(), links);
        }
    }
};

template <class T>
class ValueTypeFor<std::shared_ptr<T>> final : public ValueTypeBase<std::shared_ptr<T>, SharedType> {
public:
    ValueTypeFor() : ValueTypeBase<std::shared_ptr<T>, SharedType>(ValueKind::Shared, typeid(std::shared_ptr<T>)) {}

    // Looked up when asked, not in the constructor: a class with a shared pointer to its own kind
    // is still being described while this value type is made, and would enter its own unfinished
    // static. Null if `T` has no description.
    const Type* Declared() const override {
        if constexpr (TypeAccess::IsDescribed<T>) {
            return &DescriptionOf<T>();
        } else {
            return nullptr;
        }
    }
    const void* Get(const void* value) const override {
        // For a polymorphic class, this cast gives the start of the whole object, which can differ
        // from the address of its `T` part. Other classes have no such information at run time.
        if constexpr (std::is_polymorphic_v<T>) {
            return dynamic_cast<const void*>(this->Of(value).get());
        } else {
            return this->Of(value).get();
        }
    }
    // The pointer must not be null here; `CopyDeeply` tests that before it asks.
    const Type& TypeOfRecord(const void* value) const override { return TypeOf(*this->Of(value)); }

    bool Set(void* value, const std::shared_ptr<void>& record, const Type* type) const override {
        // `type` is needed only with a record, so both may be null together, which clears the
        // field. A record that is no `T` is refused, and the field keeps its value.
        T* const target = record ? type->Cast<T>(record.get()) : nullptr;
        if (record && !target) {
            return false;
        }
        // Shares the ownership of the whole record but points to its `T` part.
        this->Of(value) = std::shared_ptr<T>(record, target);
        return true;
    }

    void CopyDeeply(const std::shared_ptr<T>& from, std::shared_ptr<T>& to, const CopyLinks* links) const {
        if (!from) {
            to = nullptr;
            return;
        }
        // The copy is made with the type of the record and the address from `Get`, and `Set` then
        // finds the `T` part in the new one.
        const Type& type = TypeOfRecord(&from);
        Set(&to, type.Copy(Get(&from), links), &type);
    }
};

// ---- Lists and maps ----

template <class List>
class ListTypeFor : public ValueTypeBase<List, ListType> {
public:
    using T = List::value_type;

    ListTypeFor() : ValueTypeBase<List, ListType>(ValueKind::List, typeid(List)) {}
    const ValueType& Element() const override { return ValueTypeOf<T>(); }
    std::size_t Count(const void* value) const override { return this->Of(value).size(); }
    void Clear(void* value) const override { this->Of(value).clear(); }

    void ForEach(const void* value, const std::function<void(const void*)>& use) const override {
        for (const T& element : this->Of(value)) {
            use(&element);
        }
    }
    // The element is filled outside and then moved in, because elements of a set cannot be changed
    // in place. `insert` at the end suits all containers used here: a vector appends, while a set
    // takes the position as a hint and drops a duplicate, so the count may stay the same.
    void Add(void* value, const std::function<void(void*)>& fill) const override {
        T element{};
        fill(&element);
        List& list = this->Of(value);
        list.insert(list.end(), std::move(element));
    }

    // Plain elements are left to the container's own assignment. Others are copied one by one, as
    // there may be references among them that have to follow `links`.
    void CopyDeeply(const List& from, List& to, const CopyLinks* links) const {
        if constexpr (PlainValue<T>) {
            to = from;
        } else {
            to.clear();
            for (const T& element : from) {
                T copy{};
                Element().Copy(&element, &copy, links);
                to.insert(to.end(), std::move(copy));
            }
        }
    }
};

// The three differ only in the container; sets are lists to the host as well.
template <class T>
class ValueTypeFor<std::vector<T>> final : public ListTypeFor<std::vector<T>> {};
template <class T>
class ValueTypeFor<std::set<T>> final : public ListTypeFor<std::set<T>> {};
template <class T>
class ValueTypeFor<std::unordered_set<T>> final : public ListTypeFor<std::unordered_set<T>> {};

template <class Map>
class MapTypeFor : public ValueTypeBase<Map, MapType> {
public:
    using KeyOf = Map::key_type;
    using T = Map::mapped_type;

    MapTypeFor() : ValueTypeBase<Map, MapType>(ValueKind::Map, typeid(Map)) {}
    const ValueType& Key() const override { return ValueTypeOf<KeyOf>(); }
    const ValueType& Element() const override { return ValueTypeOf<T>(); }
    std::size_t Count(const void* value) const override { return this->Of(value).size(); }
    void Clear(void* value) const override { this->Of(value).clear(); }

    // A `std::map` is visited in the order of its keys, an unordered one in no particular order.
    void ForEach(const void* value, const std::function<void(const void*, const void*)>& use) const override {
        for (const auto& [key, element] : this->Of(value)) {
            use(&key, &element);
        }
    }
    void Add(void* value, const std::function<void(void*, void*)>& fill) const override {
        KeyOf key{};
        T element{};
        fill(&key, &element);
        // If a key comes twice, the later element wins: after ("a", 1) and ("a", 2), "a" holds 2.
        // A plain `insert` would keep 1.
        this->Of(value).insert_or_assign(std::move(key), std::move(element));
    }

    void CopyDeeply(const Map& from, Map& to, const CopyLinks* links) const {
        to.clear();
        for (const auto& [key, element] : from) {
            // `to[key]` makes an empty element, and the copy fills it in place. The key itself is
            // copied as it is, without `links`.
            Element().Copy(&element, &to[key], links);
        }
    }
};

template <class Key, class T>
class ValueTypeFor<std::map<Key, T>> final : public MapTypeFor<std::map<Key, T>> {};
template <class Key, class T>
class ValueTypeFor<std::unordered_map<Key, T>> final : public MapTypeFor<std::unordered_map<Key, T>> {};

// ---- References ----

template <class T>
class ValueTypeFor<Ref<T>> final : public ValueTypeBase<Ref<T>, ReferenceType> {
public:
    ValueTypeFor() : ValueTypeBase<Ref<T>, ReferenceType>(ValueKind::Reference, typeid(Ref<T>)) {}
    const std::type_info& Target() const override { return typeid(T); }

    Object* Get(const void* value) const override { return this->Of(value).HostObject(); }

    bool Set(void* value, Object* object) const override {
        // Asks the real class of the object, so `T` may also be an interface that `Object` knows
        // nothing of. A null object clears the reference; one of the wrong class is refused, and
        // the old target stays.
        T* const target = dynamic_cast<T*>(object);
        if (object && !target) {
            return false;
        }
        // Takes the object and its `T` part separately, since the two can have different
        // addresses.
        this->Of(value) = object ? Ref<T>(*object, target) : Ref<T>();
        return true;
    }
    bool SetRecord(void* value, const std::shared_ptr<void>& record, const Type& type) const override {
        T* const target = type.Cast<T>(record.get());
        if (target) {
            // This pointer shares the ownership of the whole record and leads to its `T` part. If
            // the cast fails, the reference is left alone.
            this->Of(value) = std::shared_ptr<T>(record, target);
        }
        return target != nullptr;
    }

    // There are three cases. A record with a description is copied like a value, so that each
    // owner has its own. A reference to an object goes where `links` leads it. Everything else is
    // shared with the source: empty references, services, and references to objects when `links`
    // is null.
    void CopyDeeply(const Ref<T>& from, Ref<T>& to, const CopyLinks* links) const {
        const RecordLife* const record = from.Record();
        const Type* const type = record ? FindType(*record->type) : nullptr;
        if (type) {  // a record that stands in the field itself; what has no description is a service, and shared
            SetRecord(&to, type->Copy(record->key, links), *type);
        } else if (Object* const object = links ? from.HostObject() : nullptr) {
            Set(&to, links->Follow(object));
        } else {
            to = from;
        }
    }
};

// ---- Events ----

template <class... Args>
class ValueTypeFor<AuthoredEvent<Args...>> final : public ValueTypeBase<AuthoredEvent<Args...>, EventType> {
public:
    ValueTypeFor()
        : ValueTypeBase<AuthoredEvent<Args...>, EventType>(ValueKind::Event, typeid(AuthoredEvent<Args...>)) {}
    AnyAuthoredEvent& Event(void* value) const override { return this->Of(value); }

    // Works on the base that events with any arguments have in common, since copying the calls
    // does not depend on `Args`.
    void CopyDeeply(const AnyAuthoredEvent& from, AnyAuthoredEvent& to, const CopyLinks* links) const {
        to.CopyCalls(from, links);
    }
};

}  // namespace Host
