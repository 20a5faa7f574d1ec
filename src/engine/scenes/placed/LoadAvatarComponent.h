// The placeholder for the player's avatar, which he uses from the scene's start-up on. Placeholders are explained in
// BaseLoadComponent.h.
//
//     {"$name": "Hands", "$components": [{"$type": "LoadAvatarComponent", "m_targetIndex": 100}]}
//
// The scene of every scene-based node needs one. A sequence-based node names its avatar in `DefaultAvatarIndex`
// instead.
#pragma once

#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/scenes/placed/BaseLoadComponent.h"

namespace Fennic::Velin {

class LoadAvatarComponent final : public BaseLoadComponentOf<EntityAvatarParent> {
    HOST_TYPE(LoadAvatarComponent, BaseLoadComponentOf<EntityAvatarParent>, HOST_FIELD(m_targetIndex))

public:
    /// The avatar's index in the character table.
    int TargetIndex() const { return m_targetIndex; }

protected:
    bool InstantiateOnLoad() const override { return false; }
    bool ParentizeOnLoad() const override { return false; }
    bool UseOriginalTransform() const override { return false; }

    Host::Task<Host::Ref<EntityAvatarParent>> InternalLoadAssetComponentAsync(Host::CancellationToken token) override;
    void InternalAfterInitAssetAsync(const Host::Ref<EntityAvatarParent>& component) override;

private:
    int m_targetIndex = 0;
};

}  // namespace Fennic::Velin
