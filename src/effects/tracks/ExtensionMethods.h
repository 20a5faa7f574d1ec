// Small helpers for textures as values of shader properties:
//
//     const auto red = ExtensionMethods::ToTexture2D(Host::Color(1, 0, 0));
//     ExtensionMethods::SetTextureScaleOffset(overrides, "_MainTex", {2, 2, 0.5f, 0});
#pragma once

#include "host/picture/materials/Shader.h"
#include "host/picture/materials/Texture.h"

namespace MaterialTracks::ExtensionMethods {

/// Returns the dimension of a texture property, or `Unknown` when the shader has no such property.
Host::TextureDimension GetPropertyTextureDimension(const Host::Shader& shader, std::string_view propertyName);

/// The colour of a shader's default texture: "black", "grey" or "bump" in any case, and white for all other names.
Host::Color TextureDefaultNameToColor(std::string_view name);

/// A new texture of one pixel in this colour.
Host::Ref<Host::Texture> ToTexture2D(const Host::Color& color);
Host::Ref<Host::Texture> ToTexture2D(const glm::vec4& color);

/// A new texture with the pixels that code has written into `target`.
Host::Ref<Host::Texture> ToTexture2D(const Host::TargetTexture& target);

// ---- How a texture lies on a surface: its scale in x and y, and its offset in z and w ----

/// The property that holds those four numbers for the texture `name`.
int ScaleOffsetId(std::string_view name);

glm::vec4 GetTextureScaleOffset(const Host::ShaderValues& values, std::string_view name);
glm::vec2 GetTextureScale(const Host::ShaderValues& values, std::string_view name);
glm::vec2 GetTextureOffset(const Host::ShaderValues& values, std::string_view name);

/// `SetTextureScale` also resets the offset to 0, and `SetTextureOffset` resets the scale to 1.
void SetTextureScaleOffset(Host::ShaderValues& values, std::string_view name, const glm::vec4& scaleOffset);
void SetTextureScale(Host::ShaderValues& values, std::string_view name, const glm::vec2& scale);
void SetTextureOffset(Host::ShaderValues& values, std::string_view name, const glm::vec2& offset);

}  // namespace MaterialTracks::ExtensionMethods
