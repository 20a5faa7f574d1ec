// Pixels that surfaces show and shaders read. They stay readable in memory.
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
#include <vector>

namespace Host {

enum class TextureFormat {
    Color,        // four bytes, colours as sRGB
    Data,         // four bytes, taken as they stand
    Floats,       // four numbers of any size
    LightFloats,  // red, green and blue of any brightness, in little room
};

HOST_ENUM(TextureFilter, Point, Bilinear, Trilinear)
HOST_ENUM(TextureWrap, Repeat, Clamp, Mirror)

/// The numbers of content. This house draws flat ones only.
enum class TextureDimension { Unknown = -1, None = 0, Flat = 2, Volume = 3, Cube = 4 };

class Texture : public Object {
    HOST_TYPE(Texture, Object)

public:
    /// One made at run time. It goes when nobody names it any more.
    static Ref<Texture> Create(std::string name, Image image, TextureFormat format = TextureFormat::Color);

    /// Transparent black all over.
    Texture(int width, int height, TextureFormat format = TextureFormat::Color);
    explicit Texture(Image image, TextureFormat format = TextureFormat::Color);

    int Width() const { return m_width; }
    int Height() const { return m_height; }
    TextureFormat Format() const { return m_format; }
    TextureDimension Dimension() const { return TextureDimension::Flat; }

    /// The pixel as it is stored; row 0 is the lowest. Places outside the texture are an error.
    glm::vec4 Pixel(int x, int y) const;
    void SetPixel(int x, int y, const glm::vec4& value);

    /// All at once, row by row from the lowest.
    void SetPixels(std::span<const glm::vec4> pixels);

    /// What a shader would read at a coordinate from (0, 0) to (1, 1), as stored, in between mixed from four pixels.
    /// What was never written reads as transparent black.
    glm::vec4 Sample(const glm::vec2& coord) const;

    /// All pixels at once: of the formats in bytes, and of those in floats. Asking for the other kind is an error.
    const std::vector<std::uint32_t>& Bytes() const;
    std::vector<std::uint32_t>& EditBytes();
    const std::vector<glm::vec4>& Floats() const;
    std::vector<glm::vec4>& EditFloats();

    TextureFilter Filter() const { return m_filter; }
    void SetFilter(TextureFilter filter) { m_filter = filter; }
    TextureWrap Wrap() const { return m_wrap; }
    void SetWrap(TextureWrap wrap) { m_wrap = wrap; }

    /// How much sharper it stays when seen at a flat angle, from 1 on.
    int Anisotropy() const { return m_anisotropy; }
    void SetAnisotropy(int level) { m_anisotropy = level; }

    bool IsInBytes() const { return m_format == TextureFormat::Color || m_format == TextureFormat::Data; }

    /// False while no code has ever asked for its pixels: then they are transparent black, or what a device has drawn.
    bool HasPixels() const { return !m_bytes.empty() || !m_floats.empty(); }

    /// Counts the changes of its pixels.
    std::uint32_t Version() const { return m_version; }

    /// A texture of one pixel: "white", "black", "grey" or "bump", and white for every other name.
    static const Texture& Plain(std::string_view name);

    mutable std::unique_ptr<DeviceCopy> deviceCopy;

private:
    std::size_t IndexOf(int x, int y) const;

    /// A place outside, taken back in as the texture repeats or ends.
    glm::vec4 WrappedPixel(int x, int y) const;
    std::size_t PixelCount() const { return static_cast<std::size_t>(m_width) * static_cast<std::size_t>(m_height); }

    int m_width;
    int m_height;
    TextureFormat m_format;
    TextureFilter m_filter = TextureFilter::Bilinear;
    TextureWrap m_wrap = TextureWrap::Repeat;
    int m_anisotropy = 1;
    std::uint32_t m_version = 0;
    mutable std::vector<std::uint32_t> m_bytes;  // empty until somebody looks at them or writes them
    mutable std::vector<glm::vec4> m_floats;
};

/// A texture that is drawn into. What a device draws stays on the device; what code writes is in memory as always.
class TargetTexture : public Texture {
    HOST_TYPE(TargetTexture, Texture)

public:
    /// Like that of a texture.
    static Ref<TargetTexture> Create(std::string name, int width, int height,
                                     TextureFormat format = TextureFormat::Color, int mipLevels = 1);

    TargetTexture(int width, int height, TextureFormat format = TextureFormat::Color, int mipLevels = 1)
        : Texture(width, height, format), m_mipLevels(mipLevels) {}

    int MipLevels() const { return m_mipLevels; }

private:
    int m_mipLevels;
};

}  // namespace Host
