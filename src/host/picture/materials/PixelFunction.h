// Shaders that fill textures. `Picture::Blit` runs them on the device, or without one on the processor.
#pragma once

#include "host/picture/materials/Material.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <string_view>

namespace Host {

struct PixelFunction {
    std::string_view shader;   // the name of the shader
    std::string_view program;  // the shader file that does the same on a device, and lists the properties

    /// Computes the pixel at a texture coordinate.
    glm::vec4 (*pixel)(const Texture& source, const Material& material, const glm::vec2& coord);
};

/// Returns the pixel function of a shader. Null if it has none.
const PixelFunction* FindPixelFunction(std::string_view shader);

}  // namespace Host
