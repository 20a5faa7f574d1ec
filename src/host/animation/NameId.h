// A name as a number that is the same in every run, for look-ups in every frame:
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

/// What takes a name, or the number of one. Not to be kept: the text belongs to the caller.
struct NameId {
    NameId(std::string_view name) : id(IdOf(name)), text(name) {}
    NameId(const std::string& name) : NameId(std::string_view(name)) {}
    NameId(const char* name) : NameId(std::string_view(name)) {}
    NameId(std::uint32_t number) : id(number) {}

    /// For error texts.
    std::string ToText() const { return text.empty() ? std::to_string(id) : std::string(text); }

    std::uint32_t id;
    std::string_view text{};
};

}  // namespace Host
