// A prop that runs its own task each time it is spawned. Despawning or destroying the prop cancels the task.
#pragma once

#include "engine/entities/BaseEntityProp.h"

namespace Fennic::Velin::Props::Inspection {

class BaseSpawnFlowProp : public BaseEntityProp {
    HOST_TYPE(BaseSpawnFlowProp, BaseEntityProp)

protected:
    /// A failure is logged.
    virtual Host::Task<> PlayOnSpawnAsync(Host::CancellationToken despawned) = 0;

    void OnEntityPropAwake() final;

private:
    void StartFlow();

    Host::CancellationSource m_spawn;
};

}  // namespace Fennic::Velin::Props::Inspection
