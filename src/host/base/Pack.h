// Converts records to MessagePack bytes and back, in the format of all existing save files:
//
//     const Host::Bytes bytes = Host::PackWriter::ToBytes(options);
//     const auto options = Host::PackReader::Read<Options>(bytes);
//
// A record lists its fields in the order in which they are written:
//
//     struct Options {
//         int Speed = 0;
//         std::map<int, std::shared_ptr<Place>> Places;
//         static constexpr auto PackedFields = std::tuple(&Options::Speed, &Options::Places);
//     };
//
// Add new fields at the end: when an older record is read, they keep their defaults, and older code skips them. An
// empty optional or `shared_ptr` is written as nil. Where a collection or text is expected, nil is read as an empty
// one.
#pragma once

#include "host/base/Bytes.h"
#include "host/base/DateTime.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <concepts>
#include <cstdint>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <ranges>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <variant>
#include <vector>

namespace Host {

template <class T>
concept PackedRecord = requires { T::PackedFields; };

template <class T>
concept PackedWhole = (std::integral<T> && !std::same_as<T, bool>) || std::is_enum_v<T>;

template <class T>
concept PackedCollection = std::ranges::range<T> && !std::same_as<T, std::string>;
template <class T>
concept PackedMap = PackedCollection<T> && requires { typename T::mapped_type; };

/// The type of the value that an optional or `shared_ptr` holds.
template <class T>
struct PackContent {};
template <class T>
struct PackContent<std::optional<T>> {
    using Type = T;
};
template <class T>
struct PackContent<std::shared_ptr<T>> {
    using Type = T;
};
template <class T>
concept PackNullable = requires { typename PackContent<T>::Type; };

/// Writes records. Whole numbers and lengths take the shortest form. Hashed collections are sorted, so that equal
/// records give equal bytes.
class PackWriter {
public:
    template <class T>
    static Bytes ToBytes(const T& value) {
        PackWriter writer;
        writer.Write(value);
        return std::move(writer.m_bytes);
    }

private:
    PackWriter() = default;

    template <class T>
    void Write(const T& value) {
        if constexpr (PackNullable<T>) {
            value ? Write(*value) : Nil();
        } else if constexpr (PackedRecord<T>) {
            Array(std::tuple_size_v<decltype(T::PackedFields)>);
            std::apply([&](auto... fields) { (Write(value.*fields), ...); }, T::PackedFields);
        } else if constexpr (requires { typename T::hasher; }) {
            Write(InOrder(value));
        } else if constexpr (PackedMap<T>) {
            Map(value.size());
            for (const auto& [key, item] : value) {
                Write(key);
                Write(item);
            }
        } else if constexpr (PackedCollection<T>) {
            Array(value.size());
            for (const auto& item : value) {
                Write(item);
            }
        } else if constexpr (PackedWhole<T>) {
            Whole(static_cast<std::int64_t>(value));
        } else {
            Value(value);
        }
    }

    template <class T>
    static auto InOrder(const T& hashed) {
        if constexpr (PackedMap<T>) {
            return std::map<typename T::key_type, typename T::mapped_type>(hashed.begin(), hashed.end());
        } else {
            return std::set<typename T::key_type>(hashed.begin(), hashed.end());
        }
    }

    void Nil();
    void Whole(std::int64_t value);
    void Array(std::size_t count);  // the number of values that follow
    void Map(std::size_t count);    // the number of pairs that follow

    void Value(bool value);
    void Value(float value);
    void Value(const std::string& value);
    void Value(Duration value);
    void Value(const DateTime& value);
    void Value(const glm::vec3& value);
    void Value(const glm::quat& value);

    Bytes m_bytes;
};

/// One value that was read from the bytes, with all values inside it.
class PackValue {
public:
    /// Converts the value to a `T`. Throws `SerializationException` if it is of another kind.
    template <class T>
    T As() const {
        if constexpr (PackNullable<T>) {
            return IsNil() ? T() : Hold<T>();
        } else if constexpr (PackedRecord<T>) {
            return Record<T>();
        } else if constexpr (PackedCollection<T>) {
            return IsNil() ? T() : Collection<T>();
        } else if constexpr (PackedWhole<T>) {
            return static_cast<T>(Whole<T>());
        } else {
            T value;
            Get(value);
            return value;
        }
    }

private:
    friend class PackTreeBuilder;

    using List = std::vector<PackValue>;
    using PairList = std::vector<std::pair<PackValue, PackValue>>;
    struct Unreadable {};  // kinds that no record uses; they can be skipped

    bool IsNil() const { return std::holds_alternative<std::monostate>(m_value); }

    template <class T>
    T Hold() const {
        using Content = PackContent<T>::Type;
        if constexpr (std::same_as<T, std::shared_ptr<Content>>) {
            return std::make_shared<Content>(As<Content>());
        } else {
            return As<Content>();
        }
    }

    template <class T>
    T Record() const {
        T record = Unfilled<T>();
        const List& items = Of<List>();
        auto next = items.begin();
        const auto read = [&]<class Field>(Field& field) {
            if (next != items.end()) {
                field = next++->template As<Field>();
            }
        };
        std::apply([&](auto... fields) { (read(record.*fields), ...); }, T::PackedFields);
        return record;
    }

    /// Creates the record whose fields are then read. A record can provide it in `BeforeUnpacking()`; otherwise it has
    /// defaults.
    template <class T>
    static T Unfilled() {
        if constexpr (requires { T::BeforeUnpacking(); }) {
            return T::BeforeUnpacking();
        } else {
            return T();
        }
    }

    template <class T>
    T Collection() const {
        T collection;
        if constexpr (PackedMap<T>) {
            for (const auto& [key, item] : Of<PairList>()) {
                collection.insert_or_assign(key.template As<typename T::key_type>(),
                                            item.template As<typename T::mapped_type>());
            }
        } else {
            for (const PackValue& item : Of<List>()) {
                collection.insert(collection.end(), item.template As<typename T::value_type>());
            }
        }
        return collection;
    }

    /// Throws if the value is not a whole number or does not fit into a `T`.
    template <class T>
    std::int64_t Whole() const {
        if constexpr (std::is_enum_v<T>) {
            return Whole<std::underlying_type_t<T>>();
        } else {
            return WholeBetween(std::numeric_limits<T>::min(), std::numeric_limits<T>::max());
        }
    }
    std::int64_t WholeBetween(std::int64_t lowest, std::uint64_t highest) const;

    void Get(bool& value) const;
    void Get(float& value) const;  // takes all numbers
    void Get(std::string& value) const;
    void Get(Duration& value) const;
    void Get(DateTime& value) const;
    void Get(glm::vec3& value) const;
    void Get(glm::quat& value) const;

    template <class Kind>
    const Kind& Of() const;

    std::variant<std::monostate, bool, std::int64_t, std::uint64_t, double, std::string, DateTime, List, PairList,
                 Unreadable>
        m_value;
};

class PackReader {
public:
    /// Reads the first value of `bytes` and ignores what follows it. If the bytes do not hold a `T`, throws a
    /// `SerializationException` that names the type.
    template <class T>
    static T Read(std::span<const std::uint8_t> bytes) {
        try {
            return Parse(bytes).As<T>();
        } catch (...) {
            if constexpr (PackNullable<T>) {
                ThrowUnreadable(typeid(typename PackContent<T>::Type));
            } else {
                ThrowUnreadable(typeid(T));
            }
        }
    }

private:
    static PackValue Parse(std::span<const std::uint8_t> bytes);
    [[noreturn]] static void ThrowUnreadable(const std::type_info& type);
};

}  // namespace Host
