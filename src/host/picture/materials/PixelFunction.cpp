#include "host/picture/materials/PixelFunction.h"

#include "host/base/Math.h"

#include <algorithm>

namespace Host {
namespace {

/// From the source to another texture, by weight.
glm::vec4 BlendTextures(const Texture& source, const Material& material, const glm::vec2& coord) {
    const Ref<Texture> side = material.GetTexture("_SideTex");
    const glm::vec4 from = source.Sample(coord);
    return side ? Lerp(from, side->Sample(coord), material.GetFloat("_Weight")) : from;
}

constexpr PixelFunction Functions[] = {
    {"Hidden/MaterialTrack/TextureBlend",
     "uniform sampler2D _MainTex;  //# Texture white\n"
     "uniform sampler2D _SideTex;  //# Texture white\n"
     "uniform float _Weight;       //# Range 0 1 0\n",
     BlendTextures},
};

}  // namespace

const PixelFunction* FindPixelFunction(std::string_view shader) {
    const auto* const found = std::ranges::find(Functions, shader, &PixelFunction::shader);
    return found == std::end(Functions) ? nullptr : found;
}

}  // namespace Host
