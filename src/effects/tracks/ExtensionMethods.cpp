/*
 * Makes small textures and reads or writes the placement of a texture among shader values. Scale
 * and offset share one vector property, whose name is derived from that of the texture, so all
 * getters and setters go through ScaleOffsetId. The setters for one half write the whole vector.
 */
#include "effects/tracks/ExtensionMethods.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>

namespace MaterialTracks::ExtensionMethods {

Host::TextureDimension GetPropertyTextureDimension(const Host::Shader& shader, std::string_view propertyName) {
    const Host::ShaderProperty* const property = shader.FindProperty(propertyName);
    return property ? property->dimension : Host::TextureDimension::Unknown;
}

Host::Color TextureDefaultNameToColor(std::string_view name) {
    const auto is = [name](std::string_view lower) {
        // Only `name` is put into lower case, so the argument has to be in it already. The letter
        // is taken as unsigned, since std::tolower is undefined for negative values other than
        // EOF.
        return std::ranges::equal(name, lower, {}, [](unsigned char letter) { return std::tolower(letter); });
    };
    if (is("black")) {
        return {0, 0, 0};
    }
    if (is("grey")) {
        return {0.5f, 0.5f, 0.5f};
    }
    // The colour for "bump" is a flat normal: stretched from 0..1 to -1..1, it becomes about (0,
    // 0, 1).
    return is("bump") ? Host::Color(0.5f, 0.5f, 1) : Host::Color(1, 1, 1);
}

Host::Ref<Host::Texture> ToTexture2D(const Host::Color& color) {
    return ToTexture2D(glm::vec4(color));
}

Host::Ref<Host::Texture> ToTexture2D(const glm::vec4& color) {
    const auto texture = Host::TargetTexture::Create("Plain colour", 1, 1);
    texture->SetPixel(0, 0, color);
    return texture;
}

Host::Ref<Host::Texture> ToTexture2D(const Host::TargetTexture& target) {
    // Takes over the format too, so that the pixels can be copied as they are, bytes to bytes or
    // floats to floats.
    const auto copy =
        Host::TargetTexture::Create(target.ObjectName(), target.Width(), target.Height(), target.Format());
    if (target.IsInBytes()) {
        copy->EditBytes() = target.Bytes();
    } else {
        copy->EditFloats() = target.Floats();
    }
    return copy;
}

// ---- Scale and offset ----

int ScaleOffsetId(std::string_view name) {
    fmt::memory_buffer text;
    // "_MainTex" becomes "_MainTex_ST". The buffer has room inside itself for names of usual
    // length, which avoids an allocation on each access.
    fmt::format_to(std::back_inserter(text), "{}_ST", name);
    return Host::PropertyId({text.data(), text.size()});
}

glm::vec4 GetTextureScaleOffset(const Host::ShaderValues& values, std::string_view name) {
    return values.GetVector(ScaleOffsetId(name));
}

glm::vec2 GetTextureScale(const Host::ShaderValues& values, std::string_view name) {
    // The conversion to two components keeps x and y, which are the scale.
    return GetTextureScaleOffset(values, name);
}

glm::vec2 GetTextureOffset(const Host::ShaderValues& values, std::string_view name) {
    const glm::vec4 both = GetTextureScaleOffset(values, name);
    return {both.z, both.w};
}

void SetTextureScaleOffset(Host::ShaderValues& values, std::string_view name, const glm::vec4& scaleOffset) {
    values.SetVector(ScaleOffsetId(name), scaleOffset);
}

void SetTextureScale(Host::ShaderValues& values, std::string_view name, const glm::vec2& scale) {
    SetTextureScaleOffset(values, name, {scale, 0, 0});
}

void SetTextureOffset(Host::ShaderValues& values, std::string_view name, const glm::vec2& offset) {
    // Setting the scale {2, 2} and then the offset {0.5, 0} leaves {1, 1, 0.5, 0}. To keep both,
    // pass them together to SetTextureScaleOffset.
    SetTextureScaleOffset(values, name, {1, 1, offset});
}

}  // namespace MaterialTracks::ExtensionMethods
