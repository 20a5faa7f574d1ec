// Builds meshes from their JSON text, see Mesh.h.
// Blend shapes are numbered from 0, in the order in which they are written.
#pragma once

#include "host/picture/meshes/Mesh.h"

#include <memory>
#include <string_view>

namespace Host {

std::shared_ptr<Mesh> ReadMesh(std::string_view json);

}  // namespace Host
