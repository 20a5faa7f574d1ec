// A cell of the texture with the buttons' icons, which has 5 × 5 cells. The cell also determines a button's sounds.
#pragma once

#include "host/objects/types/Type.h"

namespace Fennic::Solvane::SubQuest {

struct IconCell {
    HOST_TYPE(IconCell, void, HOST_FIELD(x), HOST_FIELD(y))

    /// The width and height of a cell, as a fraction of the texture.
    static constexpr float Size = 0.2f;

    friend bool operator==(const IconCell&, const IconCell&) = default;

    // (0, 0) is the lower left cell. The texture repeats, so (0, 1) is the cell in the top row.
    int x = 0;  // cells to the right
    int y = 0;  // cells downwards
};

}  // namespace Fennic::Solvane::SubQuest
