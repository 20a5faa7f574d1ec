/*
 * Runs the derived prop's task once per spawn, under a token that despawning cancels.
 */
#include "game/investigation/trial/BaseSpawnFlowProp.h"

namespace Fennic::Velin::Props::Inspection {

void BaseSpawnFlowProp::OnEntityPropAwake() {
    OnSpawnedAsObservable().Subscribe([this] { StartFlow(); }).AddTo(this);
    OnDespawnedAsObservable().Subscribe([this] { m_spawn.Cancel(); }).AddTo(this);
    // Covers a prop that is already spawned when it awakes.
    if (IsSpawned()) {
        StartFlow();
    }
}

void BaseSpawnFlowProp::StartFlow() {
    m_spawn = Host::CancellationSource::Linked(Lifetime());
    PlayOnSpawnAsync(m_spawn.Token()).Forget();
}

}  // namespace Fennic::Velin::Props::Inspection
