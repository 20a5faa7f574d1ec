#include "engine/scenes/placed/LoadCharacterComponent.h"

#include "engine/characters/CharacterController.h"
#include "engine/core/contracts/PreloadSet.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"

namespace Fennic::Velin {

Host::Task<Host::Ref<EntityCharacter>> LoadCharacterComponent::InternalLoadAssetComponentAsync(
    Host::CancellationToken token) {
    const auto character =
        co_await VelinManager::Objects()->Characters()->GetOrLoadCharacterAsync(m_targetIndex, token);
    if (character) {
        const auto preloads = std::make_shared<Velin::PreloadSet>();
        preloads->AddPreload(PreloadDefine::IntType::Character, {m_targetIndex, ReferenceFlag::LoadRequested});
        SetPreloadSet(preloads);
    }
    co_return character;
}

void LoadCharacterComponent::InternalAfterInitAssetAsync(const Host::Ref<EntityCharacter>& component) {
    component->ResetLocalCharaTransform();
    if (m_spawnOnLoad) {
        component->ForceSetVisible(true);
        component->Spawn();
    }
    RegisterWithDescriptor(component->Self());
}

// Takes back only the registrations that it has made itself.
void LoadCharacterComponent::RegisterWithDescriptor(const Host::Ref<Host::SceneObject>& character) {
    const auto descriptor = InitialDescriptor();
    const auto undoAtTheEnd = [&](auto unregister) {
        WhenDestroyed([descriptor, character, unregister] {
            if (descriptor) {
                std::invoke(unregister, *descriptor, character);
            }
        });
    };
    if (descriptor && m_ignoreDescriptorDeactivation && descriptor->RegisterObjectIgnoreDeactivation(character)) {
        undoAtTheEnd(&BaseSceneDescriptor::UnregisterObjectIgnoreDeactivation);
    }
    if (descriptor && m_isChangeActiveOnDream && descriptor->RegisterObjectToChangeActiveOnEnable(character)) {
        undoAtTheEnd(&BaseSceneDescriptor::UnregisterObjectToChangeActiveOnEnable);
    }
}

}  // namespace Fennic::Velin
