/*
 * Holds a texture's pixels in memory, as packed bytes or as floats depending on the format. Each
 * list gets its size when it is first asked for, and asking for the wrong kind throws. The editing
 * functions go through the reading ones for that check and size, then raise the version.
 */
#include "host/picture/Texture.h"

#include "host/base/Errors.h"

namespace Host {
Texture::Texture(int width, int height, TextureFormat format) : m_width(width), m_height(height), m_format(format) {
    if (width < 1 || height < 1) {
        throw ArgumentException(fmt::format("A texture cannot be {} x {} pixels large.", width, height));
    }
}

// The pixels are bytes, so a format of floats ends in the exception of `Bytes`.
Texture::Texture(Image image, TextureFormat format) : Texture(image.width, image.height, format) {
    EditBytes() = std::move(image.pixels);
}

std::size_t Texture::IndexOf(int x, int y) const {
    if (x < 0 || x >= m_width || y < 0 || y >= m_height) {
        throw IndexOutOfRangeException(
            fmt::format("A texture of {} x {} has no pixel ({}, {}).", m_width, m_height, x, y));
    }
    // Rows follow one another from row 0: in a texture 4 wide, (2, 1) is at index 6.
    return static_cast<std::size_t>(y) * static_cast<std::size_t>(m_width) + static_cast<std::size_t>(x);
}

glm::vec4 Texture::Pixel(int x, int y) const {
    const std::size_t index = IndexOf(x, y);
    return IsInBytes() ? glm::vec4(FromBytes(Bytes()[index])) : Floats()[index];
}

// Each call raises the version. To change many pixels, take the list from `EditBytes` or
// `EditFloats` once.
void Texture::SetPixel(int x, int y, const glm::vec4& value) {
    const std::size_t index = IndexOf(x, y);
    if (IsInBytes()) {
        EditBytes()[index] = ToBytes(Color(value));
    } else {
        EditFloats()[index] = value;
    }
}

const std::vector<std::uint32_t>& Texture::Bytes() const {
    if (!IsInBytes()) {
        throw InvalidOperationException("The pixels of this texture are floats.");
    }
    // New pixels are zero. Once the list has its size, this changes nothing.
    m_bytes.resize(PixelCount());
    return m_bytes;
}

std::vector<std::uint32_t>& Texture::EditBytes() {
    Bytes();
    // The version rises when the list is handed out, not when it is written. Writing later through
    // a kept reference goes unnoticed, so ask for the list again for each round of changes.
    ++m_version;
    return m_bytes;
}

const std::vector<glm::vec4>& Texture::Floats() const {
    if (IsInBytes()) {
        throw InvalidOperationException("The pixels of this texture are bytes.");
    }
    m_floats.resize(PixelCount());
    return m_floats;
}

std::vector<glm::vec4>& Texture::EditFloats() {
    Floats();
    ++m_version;
    return m_floats;
}

// Returns a shared texture of one pixel, made at the first call. Any unknown name gives white.
const Texture& Texture::Plain(std::string_view name) {
    const auto make = [](const Color& color) { return std::make_shared<Texture>(Image(1, 1, color)); };
    static const auto white = make({1, 1, 1});
    static const auto black = make({0, 0, 0});
    static const auto grey = make({0.5f, 0.5f, 0.5f});
    static const auto bump = std::make_shared<Texture>(Image(1, 1, {0.5f, 0.5f, 1}), TextureFormat::Data);
    return name == "black" ? *black : name == "grey" ? *grey : name == "bump" ? *bump : *white;
}

}  // namespace Host
