/*
 * Supplies the stock material "Mask" in place of the base class's own.
 */
#include "host/picture/visuals/SpriteMask.h"

#include "host/picture/materials/StockMaterial.h"

namespace Host {

Ref<Material> SpriteMask::StockMaterial() const {
    return StockMaterialOf("Mask");
}

}  // namespace Host
