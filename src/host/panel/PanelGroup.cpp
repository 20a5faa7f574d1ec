/*
 * Multiplies the alphas and combines the interactable flags of the enabled groups upwards from a
 * component; with none, the result stays 1 and true.
 */
#include "host/panel/PanelGroup.h"

#include "host/objects/SceneObject.h"

namespace Host {

PanelGroup::Combined PanelGroup::Above(const Component& component) {
    Combined combined;
    Ref<PanelGroup> group = component.Self()->GetAbove<PanelGroup>();
    while (group) {
        if (group->IsEnabled()) {
            combined.alpha *= group->m_alpha;
            combined.isInteractable &= group->m_isInteractable;
        }
        // Goes on from the parent, as a search from the group's own object would find the same
        // group again.
        const Ref<Transform> parent = group->Place()->Parent();
        group = parent ? parent->Self()->GetAbove<PanelGroup>() : nullptr;
    }
    return combined;
}

}  // namespace Host
