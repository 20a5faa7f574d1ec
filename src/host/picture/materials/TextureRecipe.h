// Draws simple patterns for textures of content, from a JSON description:
//
//     { "recipe": "disc", "size": 64, "color": "#FFC000" }
//
// | recipe     | further members, with their defaults                                               |
// |------------|------------------------------------------------------------------------------------|
// | color      |                                                                                    |
// | gradient   | "to" (transparent): the colour at the top, or at the right with "across": true     |
// | checks     | "cells" (8): how many along an edge                                                |
// | noise      | "cells" (8): how fine, "seed" (0)                                                  |
// | disc       |                                                                                    |
// | ring       | "width" (0.1): of the band, as a share of the size                                 |
// | roundedBox | "radius" (0.25): of the corners, "width" (0): of the edge; 0 fills the box         |
// | arrow      | points up                                                                          |
//
// All have "size" (64, or [width, height]), "color" (white) and "background" (the colour, transparent).
#pragma once

#include "host/picture/materials/Image.h"

#include <string_view>

namespace Host {

Image DrawRecipe(std::string_view json);

}  // namespace Host
