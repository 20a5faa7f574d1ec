#include "engine/rendering/RenderQueueSetter.h"

#include "host/objects/SceneObject.h"
#include "host/picture/visuals/Visual.h"

#include <utility>

namespace Fennic {

void RenderQueueSetter::OnFrame() {
    if (!std::exchange(m_isInitialized, true)) {
        for (const Data& entry : m_targets) {
            SetQueues(entry);
        }
        Self()->SetActive(false);
    }
    if (m_isDisableOnStart) {
        SetEnabled(false);
    } else if (m_isDeactivateOnStart) {
        Self()->SetActive(false);
    }
}

void RenderQueueSetter::SetQueues(const Data& entry) {
    int queue = std::to_underlying(entry.Queue) + entry.QueueAdjustment;
    for (const auto& visual : entry.Targets) {
        if (!visual) {
            continue;
        }
        std::vector<Host::Ref<Host::Material>> materials;
        for (const auto& source : visual->SharedMaterials()) {
            materials.push_back(source ? CopyOf(source, entry, queue) : nullptr);
        }
        visual->SetSharedMaterials(std::move(materials));
    }
}

/// Returns the copy of a material, and makes it if there is none. A new copy is drawn at `queue`, which then changes by
/// one if the entry says so.
Host::Ref<Host::Material> RenderQueueSetter::CopyOf(const Host::Ref<Host::Material>& source, const Data& entry,
                                                    int& queue) {
    const auto known = m_instancedMaterials.find(source);
    if (known != m_instancedMaterials.end() && !entry.IsForceInstantiateMaterial) {
        return known->second;
    }
    const auto copy = source->Copy();
    m_instancedMaterials.emplace(entry.IsForceInstantiateMaterial ? copy : source, copy);
    copy->SetQueue(queue);
    queue += entry.IsIncrementQueue ? 1 : entry.IsDecrementQueue ? -1 : 0;
    return copy;
}

}  // namespace Fennic
