// Shapes as the graphics driver has them, brought up to date when they are drawn.
#pragma once

#include "host/device/GlNames.h"
#include "host/picture/meshes/Geometry.h"

namespace Host {

/// Where every program finds what vertices carry, and where instances stand. Common.glsl lists the same numbers.
enum VertexInput : GLuint { PositionInput = 0, NormalInput = 1, TexCoordInput = 2, ColorInput = 3, PlaceInput = 4 };

/// Makes it the shape to draw, with its present vertices. Missing lists read as Geometry.h says.
void BindGeometry(const Geometry& geometry);

}  // namespace Host
