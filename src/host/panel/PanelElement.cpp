/*
 * Supplies what images and texts share: their frame, visibility, tint and clipping. The frame
 * comes from the PanelRect on the same object, while panels, groups and scroll areas are looked up
 * in the hierarchy at each call, so moving an element needs no update here.
 */
#include "host/panel/PanelElement.h"

#include "host/objects/SceneObject.h"
#include "host/panel/Panel.h"
#include "host/panel/PanelGroup.h"
#include "host/panel/PanelRect.h"
#include "host/panel/ScrollArea.h"

namespace Host {

glm::vec4 PanelElement::Frame() const {
    const auto rect = Self()->Get<PanelRect>();
    return rect ? rect->Frame() : glm::vec4(0);
}

Bounds PanelElement::ShapeBounds() const {
    const glm::vec4 frame = Frame();
    return {{frame.x, frame.y, 0}, {frame.z, frame.w, 0}};
}

bool PanelElement::IsShown() const {
    const auto panel = Self()->GetAbove<Panel>();
    const auto area = Self()->GetAbove<ScrollArea>();
    return (!panel || panel->IsEnabled()) && (!area || area->Shows(WorldBounds()));
}

Color PanelElement::Veil() const {
    // Opacities multiply: a tint alpha of 0.5 under groups with 0.5 gives 0.25.
    return m_tint.WithAlpha(m_tint.a * PanelGroup::Above(*this).alpha);
}

void PanelElement::Clip(ShaderValues& values) const {
    static const int isClipped = PropertyId("_CLIPPED");
    static const int space = PropertyId("_ClipSpace");
    const auto area = Self()->GetAbove<ScrollArea>();
    // Set in both cases, so values used before inside a scroll area do not keep clipping.
    values.SetKeyword(isClipped, bool(area));
    if (area) {
        values.SetMatrix(space, area->ClipSpace());
    }
}

}  // namespace Host
