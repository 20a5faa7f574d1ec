// Functions for the parts that a scene may leave out. They do nothing if the reference is empty:
//
//     SetActiveIfThere(m_heart, false);
#pragma once

#include "host/objects/SceneObject.h"

namespace Fennic {

inline void SetActiveIfThere(const Host::Ref<Host::SceneObject>& object, bool isActive) {
    if (object) {
        object->SetActive(isActive);
    }
}

inline void SetEnabledIfThere(const Host::Ref<Host::Component>& component, bool isEnabled) {
    if (component) {
        component->SetEnabled(isEnabled);
    }
}

}  // namespace Fennic
