// Uploads geometry to the graphics driver. Only lists that have changed are uploaded again.
#pragma once

#include "host/device/GlState.h"
#include "host/picture/meshes/Geometry.h"

namespace Host {

/// The locations of the vertex inputs in all programs; `PlaceInput` is the matrix of an instance. Common.glsl has the
/// same numbers.
enum VertexInput : GLuint { PositionInput = 0, NormalInput = 1, TexCoordInput = 2, ColorInput = 3, PlaceInput = 4 };

/// Selects the geometry for the next draw, and uploads its changes. Missing lists get the defaults of Geometry.h.
void BindGeometry(GlState& state, const Geometry& geometry);

}  // namespace Host
