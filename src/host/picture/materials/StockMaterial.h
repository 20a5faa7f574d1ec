// The material that stands in where somebody has given none. Everybody shares it.
#pragma once

#include "host/picture/materials/Material.h"

namespace Host {

/// One for each stock shader.
Ref<Material> StockMaterialOf(std::string_view shader);

}  // namespace Host
