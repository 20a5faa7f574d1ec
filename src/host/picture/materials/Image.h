// Pixels in memory: what a picture file holds and what a captured picture is.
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

    /// The lowest row comes first, as texture coordinates count.
    std::uint32_t& At(int x, int y) {
        return pixels[static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x)];
    }
    std::uint32_t At(int x, int y) const { return const_cast<Image&>(*this).At(x, y); }

    int width = 0;
    int height = 0;
    std::vector<std::uint32_t> pixels;  // see ToBytes(Color)
};

/// Both throw `FileException` when it cannot be done.
Image ReadPng(std::span<const std::byte> bytes);
void WritePng(const Image& image, const std::filesystem::path& path);

}  // namespace Host
