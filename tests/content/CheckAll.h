// For rules that judge each component of a class by itself, as its scene or template has set it up.
#pragma once

#include "content/Content.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Stage.h"

namespace ContentCheck {

/// Reports what `faultOf` says of each component of that class; null stands for no fault.
template <class Component>
void CheckAll(Content& content, const char* (*faultOf)(const Component&)) {
    for (const Tree& tree : content.Trees()) {
        for (const Host::Transform* root : tree.objects->roots) {
            for (const auto& component : root->Self()->GetAllBelow<Component>(Host::Inactive::Include)) {
                if (const char* const fault = faultOf(*component)) {
                    content.Report(tree.place, fmt::format("\"{}\": {}", component->ObjectName(), fault));
                }
            }
        }
    }
}

}  // namespace ContentCheck
