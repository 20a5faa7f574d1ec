// A prop that plays a flow of its own each time it is spawned. Its despawning or destruction cancels that flow.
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
