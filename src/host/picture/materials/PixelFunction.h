// Shaders that run on the processor instead of the graphics device, to fill textures. `Picture::Blit` runs them.
#pragma once

#include "host/picture/materials/Material.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <string_view>

namespace Host {

struct PixelFunction {
    std::string_view shader;  // the name of the shader
    std::string_view marks;   // its properties, in the `//#` format of ShaderReader.h

    /// Computes the pixel at a texture coordinate.
    glm::vec4 (*pixel)(const Texture& source, const Material& material, const glm::vec2& coord);
};

/// Returns the pixel function of a shader. Null if it has none.
const PixelFunction* FindPixelFunction(std::string_view shader);

}  // namespace Host
