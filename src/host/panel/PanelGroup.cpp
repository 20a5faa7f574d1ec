#include "host/panel/PanelGroup.h"

#include "host/objects/SceneObject.h"

namespace Host {

PanelGroup::Combined PanelGroup::Above(const Component& component) {
    Combined combined;
    for (Ref<Transform> each = component.Place(); each; each = each->Parent()) {
        const auto group = each->Self()->Get<PanelGroup>();
        if (group && group->IsEnabled()) {
            combined.alpha *= group->m_alpha;
            combined.isInteractable &= group->m_isInteractable;
        }
    }
    return combined;
}

}  // namespace Host
