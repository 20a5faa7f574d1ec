/*
 * Gets the character from the character controller, which loads it if needed, and records it in
 * this placeholder's preload set. Afterwards the character's local transform is reset before it is
 * shown, and its activity is tied to the scene as the fields ask.
 */
#include "engine/scenes/placed/LoadCharacterComponent.h"

#include "engine/characters/CharacterController.h"
#include "engine/core/contracts/PreloadSet.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"

namespace Fennic::Velin {

Host::Task<Host::Ref<EntityCharacter>> LoadCharacterComponent::InternalLoadAssetComponentAsync(
    Host::CancellationToken token) {
    const auto character =
        co_await VelinManager::Objects()->Characters()->GetOrLoadCharacterAsync(m_targetIndex, token);
    // Without a character, no preload set is recorded.
    if (character) {
        const auto preloads = std::make_shared<Velin::PreloadSet>();
        preloads->AddPreload(PreloadDefine::IntType::Character, {m_targetIndex, ReferenceFlag::LoadRequested});
        SetPreloadSet(preloads);
    }
    co_return character;
}

void LoadCharacterComponent::InternalAfterInitAssetAsync(const Host::Ref<EntityCharacter>& component) {
    component->ResetLocalCharaTransform();
    // When this is off, the visibility is left as it is.
    if (m_spawnOnLoad) {
        component->ForceSetVisible(true);
        component->Spawn();
    }
    if (m_ignoreDescriptorDeactivation) {
        StayActiveWithout(InitialDescriptor(), component);
    }
    if (m_isChangeActiveOnDream) {
        ActivateWithScene(component);
    }
}

}  // namespace Fennic::Velin
