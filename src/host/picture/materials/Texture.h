// An image that materials and shaders use. Its pixels stay in memory, where code can read and write them.
//
// In content a texture is a PNG file, or a recipe that draws a simple pattern:
//
//     { "recipe": "disc", "size": 64, "color": "#FFC000", "background": "#FFC00000" }
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"
#include "host/picture/materials/Image.h"
#include "host/picture/meshes/Geometry.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Host {

enum class TextureFormat {
    Color,        // four bytes per pixel, colours as sRGB
    Data,         // four bytes per pixel, read without conversion
    Floats,       // four floats per pixel
    LightFloats,  // red, green and blue of any brightness, in a compact format
};

HOST_ENUM(TextureFilter, Point, Bilinear, Trilinear)
HOST_ENUM(TextureWrap, Repeat, Clamp, Mirror)

/// The kinds of textures, with the numbers that content uses. Only flat ones can be created.
enum class TextureDimension { Unknown = -1, None = 0, Flat = 2, Volume = 3, Cube = 4 };

class Texture : public Object {
    HOST_TYPE(Texture, Object)

public:
    /// Creates a texture at run time. It exists as long as a reference to it does.
    static Ref<Texture> Create(std::string name, Image image, TextureFormat format = TextureFormat::Color);

    /// Creates a texture of transparent black pixels.
    Texture(int width, int height, TextureFormat format = TextureFormat::Color);
    explicit Texture(Image image, TextureFormat format = TextureFormat::Color);

    int Width() const { return m_width; }
    int Height() const { return m_height; }
    TextureFormat Format() const { return m_format; }

    /// Returns a pixel as it is stored. Row 0 is the lowest. Throws for coordinates outside the texture.
    glm::vec4 Pixel(int x, int y) const;
    void SetPixel(int x, int y, const glm::vec4& value);

    /// Replaces all pixels, row by row from the lowest.
    void SetPixels(std::span<const glm::vec4> pixels);

    /// Returns the value at a texture coordinate, (0, 0) to (1, 1), with the texture's filter and wrap mode, like a
    /// shader but without colour conversion.
    glm::vec4 Sample(const glm::vec2& coord) const;

    /// All pixels, row by row from the lowest: `Bytes` for the formats `Color` and `Data`, `Floats` for the others.
    /// Throws for the wrong kind.
    const std::vector<std::uint32_t>& Bytes() const;
    std::vector<std::uint32_t>& EditBytes();
    const std::vector<glm::vec4>& Floats() const;
    std::vector<glm::vec4>& EditFloats();

    /// Like `EditBytes`, for changes in a few rows only, which is all that a device then takes again.
    std::vector<std::uint32_t>& EditRows(int first, int count);

    TextureFilter Filter() const { return m_filter; }
    void SetFilter(TextureFilter filter) { m_filter = filter; }
    TextureWrap Wrap() const { return m_wrap; }
    void SetWrap(TextureWrap wrap) { m_wrap = wrap; }

    /// The level of anisotropic filtering, 1 to 16. Higher values keep the texture sharper at flat angles.
    int Anisotropy() const { return m_anisotropy; }
    void SetAnisotropy(int level) { m_anisotropy = level; }

    bool IsInBytes() const { return m_format == TextureFormat::Color || m_format == TextureFormat::Data; }

    /// Whether the pixels exist in memory. They do not until code reads or writes them; until then they are transparent
    /// black, or what a device has drawn.
    bool HasPixels() const { return !m_bytes.empty() || !m_floats.empty(); }

    /// Increases with every change of the pixels.
    std::uint32_t Version() const { return m_version; }

    /// For the device: returns the range in which all rows lie that have changed since its last call.
    struct Rows {
        int first = 0;
        int end = 0;
    };
    Rows TakeChangedRows() const { return std::exchange(m_changed, {}); }

    /// Returns a texture of one pixel: "white", "black", "grey" or "bump" (a flat normal map). Any other name gives
    /// white.
    static const Texture& Plain(std::string_view name);

    mutable std::unique_ptr<DeviceCopy> deviceCopy;

private:
    std::size_t IndexOf(int x, int y) const;
    void NoteChange(int firstRow, int count);

    /// Returns a pixel. Coordinates outside the texture are wrapped by its wrap mode.
    glm::vec4 WrappedPixel(int x, int y) const;
    std::size_t PixelCount() const { return static_cast<std::size_t>(m_width) * static_cast<std::size_t>(m_height); }

    int m_width;
    int m_height;
    TextureFormat m_format;
    TextureFilter m_filter = TextureFilter::Bilinear;
    TextureWrap m_wrap = TextureWrap::Repeat;
    int m_anisotropy = 1;
    std::uint32_t m_version = 0;
    mutable Rows m_changed;
    mutable std::vector<std::uint32_t> m_bytes;  // empty until code reads or writes pixels
    mutable std::vector<glm::vec4> m_floats;
};

/// A texture that a device can draw into. What it draws stays on the device and cannot be read here; pixels that code
/// writes are in memory as usual.
class TargetTexture : public Texture {
    HOST_TYPE(TargetTexture, Texture)

public:
    /// Creates a render target. It exists as long as a reference to it does.
    static Ref<TargetTexture> Create(std::string name, int width, int height,
                                     TextureFormat format = TextureFormat::Color, int mipLevels = 1);

    TargetTexture(int width, int height, TextureFormat format = TextureFormat::Color, int mipLevels = 1)
        : Texture(width, height, format), m_mipLevels(mipLevels) {}

    int MipLevels() const { return m_mipLevels; }

private:
    int m_mipLevels;
};

}  // namespace Host
