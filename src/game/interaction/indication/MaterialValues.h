// Writes one value into all of a thing's materials that can show it.
#pragma once

#include "host/picture/materials/Material.h"

#include <span>

namespace Fennic::InteractableObject {

using MaterialSpan = std::span<const Host::Ref<Host::Material>>;

/// Skips empty slots, and materials whose shader does not declare the property.
inline void SetWhereDeclared(MaterialSpan materials, Host::Property property, const Host::ShaderValue& value) {
    for (const Host::Ref<Host::Material>& material : materials) {
        if (material && material->Has(property)) {
            material->Set(property, value);
        }
    }
}

/// Sets the highlight colour, which multiplies the material's look. White means no highlight.
inline void SetHighlightColor(MaterialSpan materials, const Host::Color& color) {
    static const int HighlightColor = Host::PropertyId("_InteractionHighlightColor");
    SetWhereDeclared(materials, HighlightColor, glm::vec4(color));
}

}  // namespace Fennic::InteractableObject
