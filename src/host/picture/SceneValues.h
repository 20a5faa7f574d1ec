// What every shader may ask about the scene that a camera sees. Common.glsl, Air.glsl and Surface.glsl name the values.
#pragma once

#include "host/picture/materials/ShaderValues.h"

namespace Host {

class Camera;

ShaderValues SceneValuesFor(const Camera& camera);

}  // namespace Host
