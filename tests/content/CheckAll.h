// Helps with rules that check each component of a class on its own, as it is set up in its scene or template.
#pragma once

#include "content/Content.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Stage.h"

namespace ContentCheck {

/// Calls `check` for each component of that class in one scene or template.
template <class Component>
void ForAllIn(const Tree& tree, auto check) {
    for (const Host::Transform* root : tree.objects->roots) {
        for (const auto& component : root->Self()->GetAllBelow<Component>(Host::Inactive::Include)) {
            check(std::as_const(*component));
        }
    }
}

/// Calls `check` for each component of that class, and the scene or template that has it.
template <class Component>
void ForAll(const Content& content, auto check) {
    for (const Tree& tree : content.Trees()) {
        ForAllIn<Component>(tree, [&](const Component& component) { check(component, tree); });
    }
}

/// Calls `faultOf` for each component of that class, and reports the text that it returns. It returns null if there is
/// no fault.
template <class Component>
void CheckAll(Content& content, const char* (*faultOf)(const Component&)) {
    ForAll<Component>(content, [&](const Component& component, const Tree&) {
        if (const char* const fault = faultOf(component)) {
            content.Report(content.PlaceOf(component), fmt::format("\"{}\": {}", component.ObjectName(), fault));
        }
    });
}

}  // namespace ContentCheck
