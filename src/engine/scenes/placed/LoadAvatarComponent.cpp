#include "engine/scenes/placed/LoadAvatarComponent.h"

#include "engine/characters/AvatarController.h"
#include "engine/core/contracts/PreloadSet.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"

namespace Fennic::Velin {

// The switch is not cancelled with the scene: it would leave the player between two avatars.
Host::Task<Host::Ref<EntityAvatarParent>> LoadAvatarComponent::InternalLoadAssetComponentAsync(
    Host::CancellationToken /*token*/) {
    const auto avatar = co_await VelinManager::Objects()->Avatars()->ChangeAvatarAsync(m_targetIndex);
    if (avatar) {
        const auto preloads = std::make_shared<Velin::PreloadSet>();
        preloads->AddPreload(PreloadDefine::IntType::Avatar, {m_targetIndex, ReferenceFlag::LoadRequested});
        SetPreloadSet(preloads);
    }
    co_return avatar;
}

void LoadAvatarComponent::InternalAfterInitAssetAsync(const Host::Ref<EntityAvatarParent>& component) {
    component->ForceSetVisible(true);
    component->Spawn();
}

}  // namespace Fennic::Velin
