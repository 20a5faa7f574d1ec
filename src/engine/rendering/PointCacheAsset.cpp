/*
 * Builds a bone's path by walking up its parents.
 */
#include "engine/rendering/PointCacheAsset.h"

#include "host/objects/Transform.h"

namespace Fennic {

std::string PointCacheAsset::RetrievePath(Host::Ref<Host::Transform> t, std::string path,
                                          const Host::Ref<Host::Transform>& end) {
    // `end` is tested before each step up, so its own name is included: "Head" becomes
    // "Body/Head", then "Root/Body/Head".
    while (t != end && t->Parent()) {
        t = t->Parent();
        path = t->ObjectName() + "/" + path;
    }
    return path;
}

}  // namespace Fennic
