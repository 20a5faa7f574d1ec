/*
 * Reads PNG files from memory and writes them to disk through libpng's simplified interface. Both
 * directions use RGBA with four bytes per pixel. `PngFile` owns the library's state during a call,
 * and its `Fail` turns the library's message into a `FileException`.
 */
#include "host/picture/materials/Image.h"

#include "host/base/Errors.h"

#include <fmt/format.h>
#include <png.h>

namespace Host {
namespace {

constexpr png_uint_32 LongestSide = 16384;  // what graphics devices take

/// Frees what the library keeps for a file, on every way out.
struct PngFile : png_image {
    // The library expects a zeroed structure with the version set before its first call.
    PngFile() : png_image{} { version = PNG_IMAGE_VERSION; }
    PngFile(const PngFile&) = delete;
    PngFile& operator=(const PngFile&) = delete;
    ~PngFile() { png_image_free(this); }

    [[noreturn]] void Fail(std::string_view what) const {
        throw FileException(fmt::format("{}: {}", what, static_cast<const char*>(message)));
    }
};

/// A negative stride turns the rows round: files begin with the topmost.
int UpwardStride(int width) {
    // The library counts the stride in components, here bytes: a width of 3 gives -12.
    return -width * 4;
}

}  // namespace

Image::Image(int width_, int height_, Color color)
    : width(width_),
      height(height_),
      pixels(static_cast<std::size_t>(width_) * static_cast<std::size_t>(height_), ToBytes(color)) {}

Image ReadPng(std::span<const std::byte> bytes) {
    PngFile file;
    if (!png_image_begin_read_from_memory(&file, bytes.data(), bytes.size())) {
        file.Fail("This is no picture file");
    }
    // Checked before any pixels are allocated, as a few bytes of header can announce a huge size.
    // The largest allowed picture already takes 1 GiB.
    if (file.width > LongestSide || file.height > LongestSide) {
        throw FileException(fmt::format("A picture of {} x {} pixels is too large.", file.width, file.height));
    }
    // Set between the two steps of reading, so that the library converts whatever the file
    // contains to this layout.
    file.format = PNG_FORMAT_RGBA;
    Image image(static_cast<int>(file.width), static_cast<int>(file.height));
    if (!png_image_finish_read(&file, nullptr, image.pixels.data(), UpwardStride(image.width), nullptr)) {
        file.Fail("The picture file is damaged");
    }
    return image;
}

void WritePng(const Image& image, const std::filesystem::path& path) {
    PngFile file;
    file.width = static_cast<png_uint_32>(image.width);
    file.height = static_cast<png_uint_32>(image.height);
    file.format = PNG_FORMAT_RGBA;
    // The 0 asks for no conversion to 8 bits, since the pixels already have 8 bits per channel.
    if (!png_image_write_to_file(&file, path.c_str(), 0, image.pixels.data(), UpwardStride(image.width), nullptr)) {
        file.Fail("Could not write " + path.string());
    }
}

}  // namespace Host
