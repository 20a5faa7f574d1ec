/*
 * Ties a template's three hooks to the matching start-up steps of the scene descriptor, through
 * subscriptions bound to this component.
 */
#include "engine/scenes/placed/TemplatePrefabObject.h"

#include "engine/scenes/descriptors/BaseSceneDescriptor.h"

#include <utility>

namespace Fennic::Velin::Components {

void TemplatePrefabObject::OnLoaderCompleted(const Host::Ref<TemplatePrefabLoader>& /*loader*/,
                                             const Host::Ref<BaseSceneDescriptor>& sceneDescriptor) {
    // The flag is set before the descriptor is tested, so a first call without a descriptor leaves
    // the hooks unconnected for good.
    if (std::exchange(m_isLoaderCompletedRequested, true) || !sceneDescriptor) {
        return;
    }
    sceneDescriptor->OnAfterEventOnLoadCompletedAsObservable()
        .Subscribe([this] { m_eventOnLoadCompleted.Invoke(); })
        .AddTo(this);
    sceneDescriptor->OnAfterSequenceOnLoadedAsObservable()
        .Subscribe([this](int progressID) { m_sequencesToPlayOnLoad.PlayMatching(progressID); })
        .AddTo(this);
    sceneDescriptor->OnAfterEventOnReadyAsObservable().Subscribe([this] { m_eventOnReady.Invoke(); }).AddTo(this);
}

}  // namespace Fennic::Velin::Components
