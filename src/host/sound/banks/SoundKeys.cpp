/*
 * Picks the decryption key for a cue sheet by the prefix of its name, and reads the three keys
 * from a JSON file.
 */
#include "host/sound/banks/SoundKeys.h"

#include "host/base/Errors.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <cstdint>
#include <fstream>

namespace Host {

std::uint64_t SoundKeys::For(std::string_view sheet) const {
    // A name with none of these prefixes gets 0, so its recordings count as not encrypted.
    return sheet.starts_with("se") ? se : sheet.starts_with("bgm") ? bgm : sheet.starts_with("voice") ? voice : 0;
}

SoundKeys SoundKeys::Read(const std::filesystem::path& file) {
    std::ifstream stream(file);
    // Without exceptions, a file that does not open or parse gives a discarded value, which the
    // object check below rejects.
    const auto json = nlohmann::json::parse(stream, nullptr, false);
    const auto read = [&](const char* kind) -> std::uint64_t {
        const auto found = json.find(kind);
        // Negative numbers, fractions and strings all fail here; only an absent key becomes 0.
        if (found != json.end() && !found->is_number_unsigned()) {
            throw FormatException(fmt::format("The key '{}' is no whole number.", kind));
        }
        return found == json.end() ? 0 : found->get<std::uint64_t>();
    };
    if (!json.is_object()) {
        throw FormatException(fmt::format("'{}' holds no keys.", file.string()));
    }
    return {read("bgm"), read("se"), read("voice")};
}

}  // namespace Host
