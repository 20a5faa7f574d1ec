// Stores and loads integers in little-endian byte order, which the sound system's files and records use.
#pragma once

#include <concepts>
#include <cstddef>
#include <span>

namespace Host {

template <std::unsigned_integral T>
void StoreLittle(std::span<std::byte, sizeof(T)> bytes, T value) {
    for (auto& byte : bytes) {
        byte = static_cast<std::byte>(value & 0xff);
        value = static_cast<T>(value >> 8);
    }
}

template <std::unsigned_integral T>
T LoadLittle(std::span<const std::byte, sizeof(T)> bytes) {
    T value = 0;
    for (std::size_t i = sizeof(T); i-- > 0;) {
        value = static_cast<T>(value << 8) | std::to_integer<T>(bytes[i]);
    }
    return value;
}

}  // namespace Host
