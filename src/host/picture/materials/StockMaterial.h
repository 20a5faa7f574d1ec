// The default materials, for visuals to which none was assigned.
#pragma once

#include "host/picture/materials/Material.h"

namespace Host {

/// Returns the default material of a built-in shader. All callers share it.
Ref<Material> StockMaterialOf(std::string_view shader);

}  // namespace Host
