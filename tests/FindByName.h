// Finds the objects of all loaded scenes by their names.
#pragma once

#include "host/objects/SceneObject.h"

#include <string_view>

namespace Fennic {

/// Returns the first object with this name, active or not, or an empty reference if there is none.
inline Host::Ref<Host::SceneObject> Find(std::string_view name) {
    for (const auto& place : Host::SceneObject::FindAll<Host::Transform>(Host::Inactive::Include)) {
        if (place->ObjectName() == name) {
            return place->Self();
        }
    }
    return nullptr;
}

inline bool IsShown(std::string_view name) {
    return Find(name) && Find(name)->IsActiveInHierarchy();
}

}  // namespace Fennic
