// Selects the parts of a character that an animation layer moves: the listed bones with everything below them, without
// the exceptions and everything below those. Paths start at the animated object: "root/spine".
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
