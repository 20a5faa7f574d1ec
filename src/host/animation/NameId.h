// Hashes a name to a number that is the same in every run, so that look-ups in every frame compare no text:
//
//     static const std::uint32_t Speed = Host::IdOf("Speed");
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Host {

constexpr std::uint32_t IdOf(std::string_view name) {
    std::uint32_t hash = 2166136261u;
    for (const char letter : name) {
        hash = (hash ^ static_cast<std::uint8_t>(letter)) * 16777619u;
    }
    return hash;
}

/// A parameter type that accepts a name or its `IdOf`. Do not store it: the text belongs to the caller.
struct NameId {
    NameId(std::string_view name) : id(IdOf(name)), text(name) {}
    NameId(const std::string& name) : NameId(std::string_view(name)) {}
    NameId(const char* name) : NameId(std::string_view(name)) {}
    NameId(std::uint32_t number) : id(number) {}

    /// Returns the name, or the number if no name was given. For error texts.
    std::string ToText() const { return text.empty() ? std::to_string(id) : std::string(text); }

    std::uint32_t id;
    std::string_view text{};
};

}  // namespace Host
