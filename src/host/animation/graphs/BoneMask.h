// Which parts of a character a layer of its animation moves: all that is listed and everything below it, but for the
// exceptions and what lies below those. Paths lead from the animated object: "root/spine".
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <string>
#include <vector>

namespace Host {

struct BoneMask final : Object {
    HOST_TYPE(BoneMask, Object, HOST_FIELD(bones), HOST_FIELD(except))

    std::vector<std::string> bones;
    std::vector<std::string> except;
};

}  // namespace Host
