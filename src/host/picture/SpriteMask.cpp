/*
 * Makes "Mask" the stock material of sprite masks.
 */
#include "host/picture/SpriteMask.h"

#include "host/picture/StockMaterial.h"

namespace Host {

Ref<Material> SpriteMask::StockMaterial() const {
    return StockMaterialOf("Mask");
}

}  // namespace Host
