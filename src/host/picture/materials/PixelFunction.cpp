/*
 * Looks up, by exact name, the function that computes a shader's pixels one at a time. The table
 * entry also names a program file, which `Shader::Find` reads for the properties, so a new entry
 * needs a shader file too.
 */
#include "host/picture/materials/PixelFunction.h"

#include "host/base/Math.h"

#include <algorithm>

namespace Host {
namespace {

/// From the source to another texture, by weight.
glm::vec4 BlendTextures(const Texture& source, const Material& material, const glm::vec2& coord) {
    const Ref<Texture> chosen = material.GetTexture("_SideTex");
    // With no texture set the blend goes towards white: a black source at weight 0.25 becomes a
    // grey of 0.25.
    const Texture& side = chosen ? *chosen : Texture::Plain("white");
    return Lerp(source.Sample(coord), side.Sample(coord), material.GetFloat("_Weight"));
}

constexpr PixelFunction Functions[] = {
    {"Hidden/MaterialTrack/TextureBlend", "TextureBlend", BlendTextures},
};

}  // namespace

const PixelFunction* FindPixelFunction(std::string_view shader) {
    const auto* const found = std::ranges::find(Functions, shader, &PixelFunction::shader);
    return found == std::end(Functions) ? nullptr : found;
}

}  // namespace Host
