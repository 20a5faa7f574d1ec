// Collects the shader values that describe a camera's scene: view, time, lights and fog. The shader files Common.glsl,
// Air.glsl and Surface.glsl declare them.
#pragma once

#include "host/picture/materials/ShaderValues.h"

namespace Host {

class Camera;

ShaderValues SceneValuesFor(const Camera& camera);

}  // namespace Host
