#include "engine/scenes/placed/LoadPropComponents.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"

namespace Fennic::Velin {

// ---- A prop of a scene ----

Host::Ref<BaseEntity> LoadScenePropComponent::FindEntity(const std::string& sceneName, int index) {
    const auto scene = VelinManager::Scenes()->GetManagedScene(sceneName);
    return scene ? scene->GetSceneEntity(index) : nullptr;
}

Host::Task<Host::Ref<BaseEntity>> LoadScenePropComponent::InternalLoadAssetComponentAsync(Host::CancellationToken) {
    m_targetedEntity = GetEntity();
    co_return m_targetedEntity;
}

void LoadScenePropComponent::InternalAfterInitAssetAsync(const Host::Ref<BaseEntity>& component) {
    if (m_createInstance) {
        component->ForceSetVisible(false);
        m_targetedEntity->Despawn();
    }
    if (m_spawnOnLoad) {
        component->ForceSetVisible(true);
        component->Spawn();
    }
    if (const auto elsewhere = FindInactiveHome(*component)) {
        StayActiveWithout(elsewhere, component);
        ActivateWithScene(component);
    } else {
        component->ForceRecalculateObjectActive();  // the scene that it comes from may have switched it off
    }
}

/// Returns the descriptor of another scene if that is inactive and the prop is one of its root objects.
Host::Ref<BaseSceneDescriptor> LoadScenePropComponent::FindInactiveHome(const BaseEntity& prop) const {
    const Host::Scene home = prop.Self()->InScene();
    if (prop.Place()->Parent() || home == InitialScene()) {
        return nullptr;
    }
    const auto scene = VelinManager::Scenes()->GetManagedScene(home.Name());
    return scene && scene->Descriptor() && !scene->Descriptor()->DescriptorActive() ? scene->Descriptor() : nullptr;
}

// ---- A prop of the catalogue ----

void LoadGlobalPropComponent::InternalAfterInitAssetAsync(const Host::Ref<BaseEntityProp>& component) {
    if (m_spawnOnLoad) {
        component->SetInitialSpawnFlag(true, true);  // it also comes back after a reset
    }
}

Host::Task<> LoadGlobalPropComponent::InternalBeforeUnloadAssetComponentIndividualAsync() {
    if (InstanceComponent()) {
        InstanceComponent()->Dispose();
    }
    return {};
}

}  // namespace Fennic::Velin
