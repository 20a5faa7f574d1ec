// One of the 5 × 5 cells of the picture that holds the buttons' icons. It also chooses a button's sounds.
#pragma once

#include "host/objects/types/Type.h"

namespace Fennic::Solvane::SubQuest {

struct IconCell {
    HOST_TYPE(IconCell, void, HOST_FIELD(x), HOST_FIELD(y))

    /// The width and height of a cell, as a share of the picture.
    static constexpr float Size = 0.2f;

    friend bool operator==(const IconCell&, const IconCell&) = default;

    // (0, 0) is the lower left cell. The picture repeats, so the row below that one is its top row.
    int x = 0;  // to the right
    int y = 0;  // downwards
};

}  // namespace Fennic::Solvane::SubQuest
