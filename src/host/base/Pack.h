// Records to MessagePack bytes and back, in the forms that save files have always had:
//
//     const Host::Bytes bytes = Host::PackWriter::ToBytes(state);
//     auto state = Host::PackReader::Read<StateFile>(bytes);
//
// How a type looks in bytes is the business of its formatter:
//
//     class LocationFormatter : public Host::PackFormatter<Location> {
//         void Write(Host::PackWriter& writer, const Location& location) const override {
//             writer.Array(2);
//             writer.Write(location.Scene);
//             writer.Write(location.Position);
//         }
//         Location Read(const Host::PackValue& value) const override {
//             const auto& items = value.Items();
//             ...
//         }
//     };
//
// Resolvers know the formatters. The standard one has those of int, float, bool, text, dates, positions and rotations.
// An absent optional and an empty `shared_ptr` are nil, whatever type they could hold.
#pragma once

#include "host/base/Bytes.h"
#include "host/base/DateTime.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <concepts>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <variant>
#include <vector>

namespace Host {

class PackValue;
class PackWriter;

struct AnyPackFormatter {
    virtual ~AnyPackFormatter() = default;
};

template <class T>
struct PackFormatter : AnyPackFormatter {
    virtual void Write(PackWriter& writer, const T& value) const = 0;

    /// Throws `SerializationException` when the value has another form.
    virtual T Read(const PackValue& value) const = 0;
};

struct PackResolver {
    virtual ~PackResolver() = default;

    /// A new formatter for `type`, empty when it is not known. Asked once per type.
    virtual std::unique_ptr<AnyPackFormatter> Find(const std::type_info& type) const = 0;
};

struct StandardPackResolver : PackResolver {
    std::unique_ptr<AnyPackFormatter> Find(const std::type_info& type) const override;
};

/// The resolvers that everything is written and read with; the first one that knows a type wins.
class PackResolvers {
public:
    /// Until this is called, there is the standard one alone.
    static void SetDefault(std::vector<std::unique_ptr<PackResolver>> resolvers);

    /// Throws `SerializationException` when nobody knows the type.
    template <class T>
    static const PackFormatter<T>& FormatterOf() {
        return static_cast<const PackFormatter<T>&>(Find(typeid(T)));
    }

private:
    static const AnyPackFormatter& Find(const std::type_info& type);
};

/// What can hold a value or nothing: the type of that value.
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

/// Whole numbers and lengths take the shortest form.
class PackWriter {
public:
    template <class T>
    static Bytes ToBytes(const T& value) {
        PackWriter writer;
        writer.Write(value);
        return std::move(writer.m_bytes);
    }

    /// With the formatter of its type.
    template <class T>
    void Write(const T& value) {
        if constexpr (PackNullable<T>) {
            value ? Write(*value) : Nil();
        } else {
            PackResolvers::FormatterOf<T>().Write(*this, value);
        }
    }

    void Nil();
    void Bool(bool value);
    void Whole(std::int64_t value);
    void Float(float value);
    void Text(std::string_view text);

    /// The clock's reading alone, without its offset.
    void Time(const DateTime& time);

    /// `count` values have to follow, or `count` pairs of key and value.
    void Array(std::size_t count);
    void Map(std::size_t count);

private:
    PackWriter() = default;

    Bytes m_bytes;
};

/// One value out of the bytes, with all that is in it. Asking for another kind than it is throws
/// `SerializationException`.
class PackValue {
public:
    using List = std::vector<PackValue>;
    using PairList = std::vector<std::pair<PackValue, PackValue>>;

    /// With the formatter of the wanted type.
    template <class T>
    T As() const {
        if constexpr (PackNullable<T>) {
            return IsNil() ? T() : Hold<T>();
        } else {
            return PackResolvers::FormatterOf<T>().Read(*this);
        }
    }

    bool IsNil() const { return std::holds_alternative<std::monostate>(m_value); }
    bool Bool() const;

    /// Throws, too, when the number does not fit.
    template <std::integral T>
    T Whole() const {
        return static_cast<T>(WholeBetween(std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
    }

    /// Takes all numbers.
    float Float() const;

    const std::string& Text() const;

    /// The reading of a clock without its offset.
    DateTime Time() const;

    const List& Items() const;
    const PairList& Pairs() const;

private:
    friend class PackTreeBuilder;

    struct Unreadable {};  // kinds that no record uses; they can be skipped
    using Value = std::variant<std::monostate, bool, std::int64_t, std::uint64_t, double, std::string, DateTime, List,
                               PairList, Unreadable>;

    template <class T>
    T Hold() const {
        using Content = PackContent<T>::Type;
        if constexpr (std::same_as<T, std::shared_ptr<Content>>) {
            return std::make_shared<Content>(As<Content>());
        } else {
            return As<Content>();
        }
    }

    template <class Kind>
    const Kind& Get() const;
    std::int64_t WholeBetween(std::int64_t lowest, std::uint64_t highest) const;

    Value m_value;
};

class PackReader {
public:
    /// The first value of `bytes`; what follows it is ignored. Bytes that do not hold a `T` throw a
    /// `SerializationException` that names it.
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

    static PackValue Parse(std::span<const std::uint8_t> bytes);

private:
    [[noreturn]] static void ThrowUnreadable(const std::type_info& type);
};

/// For `std::vector` and other sequences, and for sets.
template <class List>
struct PackListFormatter : PackFormatter<List> {
    void Write(PackWriter& writer, const List& list) const override {
        writer.Array(list.size());
        for (const auto& item : list) {
            writer.Write(item);
        }
    }
    List Read(const PackValue& value) const override {
        List list;
        for (const PackValue& item : value.Items()) {
            list.insert(list.end(), item.As<typename List::value_type>());
        }
        return list;
    }
};

template <class Map>
struct PackMapFormatter : PackFormatter<Map> {
    void Write(PackWriter& writer, const Map& map) const override {
        writer.Map(map.size());
        for (const auto& [key, item] : map) {
            writer.Write(key);
            writer.Write(item);
        }
    }
    Map Read(const PackValue& value) const override {
        Map map;
        for (const auto& [key, item] : value.Pairs()) {
            map.insert_or_assign(key.As<typename Map::key_type>(), item.As<typename Map::mapped_type>());
        }
        return map;
    }
};

/// As numbers; those without a name are kept.
template <class Enum>
struct PackEnumFormatter : PackFormatter<Enum> {
    void Write(PackWriter& writer, const Enum& value) const override { writer.Whole(static_cast<std::int32_t>(value)); }
    Enum Read(const PackValue& value) const override { return static_cast<Enum>(value.Whole<std::int32_t>()); }
};

}  // namespace Host
