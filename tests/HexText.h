// Writes bytes as hexadecimal text, such as "9c 01 ca".
#pragma once

#include "host/base/Bytes.h"

#include <fmt/ranges.h>

#include <span>
#include <string>
#include <string_view>

inline std::string Hex(std::span<const std::uint8_t> bytes) {
    return fmt::format("{:02x}", fmt::join(bytes, " "));
}

// Reads two digits and skips one character, whatever it is: "9c 01" is read at 0 and 3. Throws if
// a pair does not begin with a number.
inline Host::Bytes FromHex(std::string_view hex) {
    Host::Bytes bytes;
    for (std::size_t at = 0; at < hex.size(); at += 3) {
        bytes.push_back(static_cast<std::uint8_t>(std::stoi(std::string(hex.substr(at, 2)), nullptr, 16)));
    }
    return bytes;
}
