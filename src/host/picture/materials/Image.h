// An image in memory, as read from a PNG file or captured from the screen.
#pragma once

#include "host/base/Color.h"

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <span>
#include <vector>

namespace Host {

struct Image {
    Image() = default;
    Image(int width, int height, Color color = {});

    /// Returns the pixel at (x, y). Row 0 is the lowest, as in texture coordinates.
    std::uint32_t& At(int x, int y) {
        return pixels[static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x)];
    }
    std::uint32_t At(int x, int y) const { return const_cast<Image&>(*this).At(x, y); }

    int width = 0;
    int height = 0;
    std::vector<std::uint32_t> pixels;  // row by row from the lowest; packed by `ToBytes(Color)`
};

/// Both functions throw `FileException` on failure.
Image ReadPng(std::span<const std::byte> bytes);
void WritePng(const Image& image, const std::filesystem::path& path);

}  // namespace Host
