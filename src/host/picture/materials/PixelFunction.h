// Shaders that fill textures on the processor instead of the graphics device. `Picture::Blit` runs them.
#pragma once

#include "host/picture/materials/Material.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <string_view>

namespace Host {

struct PixelFunction {
    std::string_view shader;  // its name
    std::string_view marks;   // its properties, as a shader file marks them

    /// The new pixel at a texture coordinate.
    glm::vec4 (*pixel)(const Texture& source, const Material& material, const glm::vec2& coord);
};

/// Null when the shader has none.
const PixelFunction* FindPixelFunction(std::string_view shader);

}  // namespace Host
