// An enumeration together with its names, from one list:
//
//     HOST_ENUM(DoorState, Closed, Open, Jammed = 10)
//
//     Host::EnumText(DoorState::Open)                 // "Open"
//     Host::EnumFrom<DoorState>("Jammed")             // DoorState::Jammed
//
// Content may give numbers that have no name: they are kept, and print as digits.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Host {

/// The entries of one enumeration, in the order of its list.
class EnumNames {
public:
    struct Entry {
        std::string_view name;
        std::int64_t value;
    };

    /// `list` is the list as written; `count` declares a `Number` for each of its entries.
    EnumNames(std::string_view list, void (*count)());

    const std::vector<Entry>& Entries() const { return m_entries; }
    std::optional<std::int64_t> Find(std::string_view name) const;

    /// Returns the name, or the digits of a number without one.
    std::string Text(std::int64_t value) const;

    /// The value of an enumerator. If none is given, it is one more than that of the enumerator before.
    class Number {
    public:
        Number();
        Number(std::int64_t value);
        operator std::int64_t() const { return m_value; }

    private:
        std::int64_t m_value;
    };

private:
    std::vector<Entry> m_entries;
};

template <class E>
concept NamedEnum = requires(E value) { HostNamesOf(value); };

template <NamedEnum E>
std::string EnumText(E value) {
    return HostNamesOf(value).Text(static_cast<std::int64_t>(value));
}

template <NamedEnum E>
std::optional<E> EnumFrom(std::string_view name) {
    const std::optional<std::int64_t> value = HostNamesOf(E()).Find(name);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

}  // namespace Host

#define HOST_ENUM(Name, ...) HOST_ENUM_AS(inline, Name, __VA_ARGS__)

/// The same for an enumeration inside a class.
#define HOST_INNER_ENUM(Name, ...) HOST_ENUM_AS(friend, Name, __VA_ARGS__)

#define HOST_ENUM_AS(kind, Name, ...)                                                                        \
    enum class Name { __VA_ARGS__ };                                                                         \
    [[maybe_unused]] kind const Host::EnumNames& HostNamesOf(Name) {                                         \
        static const Host::EnumNames names(#__VA_ARGS__, [] { const Host::EnumNames::Number __VA_ARGS__; }); \
        return names;                                                                                        \
    }
