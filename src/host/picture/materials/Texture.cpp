/*
 * Keeps a texture's pixels on the processor, either as packed bytes or as float vectors, and
 * reads, writes and samples them. The storage gets its full size when it is first accessed.
 * Writers go through `EditRows` or `EditFloats`, which record the changed rows and raise the
 * version before handing out the pixels. `Sample` reads through `WrappedPixel`, which brings
 * positions outside the texture back inside before `Pixel` checks them.
 */
#include "host/picture/materials/Texture.h"

#include "host/base/Errors.h"
#include "host/picture/KeepAsset.h"

namespace Host {
Ref<Texture> Texture::Create(std::string name, Image image, TextureFormat format) {
    return KeepAsset(std::make_shared<Texture>(std::move(image), format), std::move(name));
}

Ref<TargetTexture> TargetTexture::Create(std::string name, int width, int height, TextureFormat format, int mipLevels) {
    return KeepAsset(std::make_shared<TargetTexture>(width, height, format, mipLevels), std::move(name));
}

Texture::Texture(int width, int height, TextureFormat format) : m_width(width), m_height(height), m_format(format) {
    if (width < 1 || height < 1) {
        throw ArgumentException(fmt::format("A texture cannot be {} x {} pixels large.", width, height));
    }
}

Texture::Texture(Image image, TextureFormat format) : Texture(image.width, image.height, format) {
    m_bytes = std::move(image.pixels);  // before anything clears as many
    // Brings the moved pixels to the full count and marks all rows as changed. It throws if the
    // format stores floats.
    EditBytes();
}

std::size_t Texture::IndexOf(int x, int y) const {
    if (x < 0 || x >= m_width || y < 0 || y >= m_height) {
        throw IndexOutOfRangeException(
            fmt::format("A texture of {} x {} has no pixel ({}, {}).", m_width, m_height, x, y));
    }
    // Pixels lie row after row: in a texture 4 wide, pixel (1, 2) has index 2 * 4 + 1 = 9.
    // Widening before the multiplication avoids an `int` overflow.
    return static_cast<std::size_t>(y) * static_cast<std::size_t>(m_width) + static_cast<std::size_t>(x);
}

glm::vec4 Texture::Pixel(int x, int y) const {
    const std::size_t index = IndexOf(x, y);
    return IsInBytes() ? glm::vec4(FromBytes(Bytes()[index])) : Floats()[index];
}

void Texture::SetPixel(int x, int y, const glm::vec4& value) {
    const std::size_t index = IndexOf(x, y);
    if (IsInBytes()) {
        EditBytes()[index] = ToBytes(Color(value));
    } else {
        EditFloats()[index] = value;
    }
}

void Texture::SetPixels(std::span<const glm::vec4> pixels) {
    // The copies below trust this count; with more pixels they would write past the end.
    if (pixels.size() != PixelCount()) {
        throw ArgumentException(
            fmt::format("{} pixels do not fill a texture of {} x {}.", pixels.size(), m_width, m_height));
    }
    if (IsInBytes()) {
        std::ranges::transform(pixels, EditBytes().begin(),
                               [](const glm::vec4& pixel) { return ToBytes(Color(pixel)); });
    } else {
        std::ranges::copy(pixels, EditFloats().begin());
    }
}

glm::vec4 Texture::WrappedPixel(int x, int y) const {
    const auto wrapped = [this](int at, int length) {
        const int twice = 2 * length;
        switch (m_wrap) {
            case TextureWrap::Repeat:
                // `%` keeps the sign in C++, hence the second step: for length 4, -1 gives -1,
                // then 3.
                return (at % length + length) % length;
            case TextureWrap::Mirror:
                at = (at % twice + twice) % twice;
                // The second half of the double length runs backwards, so edge pixels appear
                // twice. For length 4, 4 gives min(4, 3) = 3, and -1 becomes 7 and gives 0.
                return std::min(at, twice - 1 - at);
            default:
                return std::clamp(at, 0, length - 1);
        }
    };
    return Pixel(wrapped(x, m_width), wrapped(y, m_height));
}

glm::vec4 Texture::Sample(const glm::vec2& coord) const {
    // Pixel centres lie at halves, so after the shift whole numbers are centres: at width 4, 0.125
    // is exactly pixel 0, and 0.5 gives 1.5, midway between pixels 1 and 2.
    const glm::vec2 place = coord * glm::vec2(m_width, m_height) - 0.5f;
    if (m_filter == TextureFilter::Point) {
        const glm::ivec2 nearest(glm::round(place));
        return WrappedPixel(nearest.x, nearest.y);
    }
    // `floor` is needed below zero: -0.25 gives pixel -1 with a share of 0.75, where a plain cast
    // would give pixel 0 and a negative share.
    const glm::ivec2 low(glm::floor(place));
    const glm::vec2 share = place - glm::vec2(low);
    const glm::vec4 lower = glm::mix(WrappedPixel(low.x, low.y), WrappedPixel(low.x + 1, low.y), share.x);
    const glm::vec4 upper = glm::mix(WrappedPixel(low.x, low.y + 1), WrappedPixel(low.x + 1, low.y + 1), share.x);
    return glm::mix(lower, upper, share.y);
}

const std::vector<std::uint32_t>& Texture::Bytes() const {
    if (!IsInBytes()) {
        throw InvalidOperationException("The pixels of this texture are floats.");
    }
    m_bytes.resize(PixelCount());
    return m_bytes;
}

std::vector<std::uint32_t>& Texture::EditBytes() {
    return EditRows(0, m_height);
}

// Returns all pixels, not just the rows named. The caller must write within those rows, since no
// others are recorded as changed.
std::vector<std::uint32_t>& Texture::EditRows(int first, int count) {
    Bytes();
    NoteChange(first, count);
    return m_bytes;
}

void Texture::NoteChange(int firstRow, int count) {
    // An end of 0 means that no rows are recorded yet. Later changes widen the one range,
    // including rows between them: rows 2 to 3 and then row 7 give first 2 and end 8.
    const bool isFirst = m_changed.end == 0;
    m_changed = {isFirst ? firstRow : std::min(m_changed.first, firstRow), std::max(m_changed.end, firstRow + count)};
    ++m_version;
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
    NoteChange(0, m_height);
    return m_floats;
}

const Texture& Texture::Plain(std::string_view name) {
    const auto make = [](const Color& color) { return std::make_shared<Texture>(Image(1, 1, color)); };
    static const auto white = make({1, 1, 1});
    static const auto black = make({0, 0, 0});
    static const auto grey = make({0.5f, 0.5f, 0.5f});
    static const auto bump = std::make_shared<Texture>(Image(1, 1, {0.5f, 0.5f, 1}), TextureFormat::Data);
    // An unknown name gives white. The textures are static, so the reference stays valid after the
    // call.
    return name == "black" ? *black : name == "grey" ? *grey : name == "bump" ? *bump : *white;
}

}  // namespace Host
