// Places a menu where the player looks when it opens. The panels below it lie some 1.2 m ahead, along z:
//
//     { "$template": "Menus/Anchor", "$active": false, "$children": [ { "$template": "Menus/Frame" } ] }
//
// The menu stands upright, and leans towards him only if he looks steeply up or down. If a wall, the floor or a table
// is in its place, it opens before that, as much smaller as it is nearer: it looks the same, and can be reached.
#pragma once

#include "engine/scenes/wiring/BaseFetcherWithOffset.h"

namespace Fennic::Solvane {

class MenuAnchor final : public Velin::BaseFetcherWithOffset {
    HOST_TYPE(MenuAnchor, BaseFetcherWithOffset)

protected:
    std::optional<Host::ScaledPose> InternalGetFetchTarget() const override;
};

}  // namespace Fennic::Solvane
