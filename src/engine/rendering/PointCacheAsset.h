// Points on the skin of a model, each bound to a bone. Particles start from them when the model dissolves or gathers:
//
//     { "Points": [ { "BonePath": "Root/Body/Head", "Position": [0, 0.1, 0.12], "UV": [0.5, 0.9] } ] }
//
// `PointCacheGenerator` calculates their positions on a moving skeleton.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Object.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <string>
#include <vector>

namespace Host {
class Transform;
}

namespace Fennic {

class PointCacheAsset final : public Host::Object {
    HOST_TYPE(PointCacheAsset, Host::Object, HOST_FIELD(Points))

public:
    struct Point {
        HOST_TYPE(Point, void, HOST_FIELD(BonePath), HOST_FIELD(Position), HOST_FIELD(Normal), HOST_FIELD(Color),
                  HOST_FIELD(UV))

        std::string BonePath{};  // the names of the bones from the root bone on
        glm::vec3 Position{0};   // in the space of the bone
        glm::vec3 Normal{0};
        Host::Color Color{};
        glm::vec2 UV{0};  // `y`, from 0 to 1, is the progress of a dissolve at which the point emits particles
    };

    /// Returns `path` with the names of the ancestors of `t` in front, up to and including `end` or the root object.
    static std::string RetrievePath(Host::Ref<Host::Transform> t, std::string path,
                                    const Host::Ref<Host::Transform>& end);

    std::vector<Point> Points;
};

}  // namespace Fennic
