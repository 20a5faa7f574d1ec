// A pedestal, which holds one exhibit of each episode. Its object must be active in the scene file, and is hidden when
// it is created.
#pragma once

#include "game/memory_room/room/MemoryStorageObject.h"
#include "host/frame/RunSlot.h"

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::MemoryStorage {

class MemoryStoragePedestal final : public Host::Component {
    HOST_TYPE(MemoryStoragePedestal, Host::Component, HOST_FIELD(m_id), HOST_FIELD(m_memoryStorageType),
              HOST_FIELD(m_pedestalObject), HOST_FIELD(m_visibleEffectAnimator), HOST_FIELD(m_visibleEffectStateName),
              HOST_FIELD(m_idleStateName))

public:
    int Id() const { return m_id; }
    MemoryStorageType GetMemoryStorageType() const { return m_memoryStorageType; }

    /// Shows or hides the pedestal: with its effect, or at once if `isForce` is set. A new request cancels the one that
    /// still runs. If the token is cancelled during a hide, the pedestal is hidden at once.
    Host::Task<> UpdateVisibilityAsync(bool isVisible, bool isForce, Host::CancellationToken token);

protected:
    void OnCreated() override { SetIsShown(false); }

private:
    Host::Task<> PlayEffectAsync(Host::CancellationToken token) const;
    void SetIsShown(bool isShown) const;

    int m_id = 0;  // unique among the pedestals of its kind
    MemoryStorageType m_memoryStorageType = MemoryStorageType::Normal;
    Host::Ref<Host::SceneObject> m_pedestalObject;
    Host::Ref<Host::StateAnimator> m_visibleEffectAnimator;
    std::string m_visibleEffectStateName;  // plays when it appears and when it vanishes
    std::string m_idleStateName;
    Host::RunSlot m_changing;
};

}  // namespace Fennic::Solvane::MemoryStorage
