// An invisible mask in the shape of a sprite. A `SpriteVisual` with `SpriteMasking` set shows only inside or only
// outside of the masks.
#pragma once

#include "host/picture/visuals/SpriteVisual.h"

namespace Host {

class SpriteMask : public SpriteVisual {
    HOST_TYPE(SpriteMask, SpriteVisual)

protected:
    Ref<Material> StockMaterial() const override;
    MaskUse Masks() const override { return MaskUse::Leave; }
};

}  // namespace Host
