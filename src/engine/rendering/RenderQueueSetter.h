// Sets the order in which some visuals are drawn. In its first frame it gives them copies of their materials with other
// render queues.
//
//     { "$type": "RenderQueueSetter", "m_targets": [
//         { "Targets": ["#hair", "#face"], "Queue": "Chara", "IsIncrementQueue": true } ] }
//
// After that it deactivates its own object, so put it on a separate one.
#pragma once

#include "engine/rendering/RenderQueueDefine.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <unordered_map>
#include <vector>

namespace Host {
class Material;
class Visual;
}  // namespace Host

namespace Fennic {

class RenderQueueSetter final : public Host::Component {
    HOST_TYPE(RenderQueueSetter, Host::Component, HOST_FIELD(m_targets), HOST_FIELD(m_isDisableOnStart),
              HOST_FIELD(m_isDeactivateOnStart))

public:
    struct Data {
        HOST_TYPE(Data, void, HOST_FIELD(Targets), HOST_FIELD(Queue), HOST_FIELD(QueueAdjustment),
                  HOST_FIELD(IsIncrementQueue), HOST_FIELD(IsDecrementQueue), HOST_FIELD(IsForceInstantiateMaterial))

        std::vector<Host::Ref<Host::Visual>> Targets;
        RenderQueueDefine::Queue Queue = RenderQueueDefine::Queue::OpaqueStart;
        int QueueAdjustment = 0;        // added to `Queue`
        bool IsIncrementQueue = false;  // each new copy gets the next higher queue
        bool IsDecrementQueue = false;  // each new copy gets the next lower queue, unless `IsIncrementQueue` is set

        /// Whether every material slot gets its own copy. If false, each material is copied only once, with the queue
        /// of the first entry that uses it.
        bool IsForceInstantiateMaterial = false;
    };

private:
    void OnFrame() override;
    void SetQueues(const Data& entry);
    Host::Ref<Host::Material> CopyOf(const Host::Ref<Host::Material>& source, const Data& entry, int& queue);

    std::vector<Data> m_targets;
    bool m_isDisableOnStart = true;      // the component disables itself in its first frame
    bool m_isDeactivateOnStart = false;  // otherwise it can deactivate its object each time that becomes active

    std::unordered_map<Host::Ref<Host::Material>, Host::Ref<Host::Material>> m_instancedMaterials;  // by their source
    bool m_isInitialized = false;
};

}  // namespace Fennic
