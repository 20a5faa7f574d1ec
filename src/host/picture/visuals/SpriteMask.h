// Leaves a mask in the shape of a sprite. Sprites that mind masks show only inside or only outside of all of them.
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
