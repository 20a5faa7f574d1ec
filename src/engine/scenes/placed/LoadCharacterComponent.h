// The placeholder for a character. Placeholders are explained in BaseLoadComponent.h.
//
//     {"$name": "GuideSpot", "$position": [1, 0, 2], "$components": [{"$type": "LoadCharacterComponent", "m_targetIndex": 1}]}
//
// The character still belongs to the character container. An event scene keeps it loaded. In a sequence-based node it
// stays loaded only if the sequence preloads it, as every command that targets it does.
#pragma once

#include "engine/entities/EntityCharacter.h"
#include "engine/scenes/placed/BaseLoadComponent.h"

namespace Fennic::Velin {

class LoadCharacterComponent final : public BaseLoadComponentOf<EntityCharacter> {
    HOST_TYPE(LoadCharacterComponent, BaseLoadComponentOf<EntityCharacter>, HOST_FIELD(m_targetIndex),
              HOST_FIELD(m_spawnOnLoad), HOST_FIELD(m_ignoreDescriptorDeactivation),
              HOST_FIELD(m_isChangeActiveOnDream), HOST_FIELD(m_useOriginalTransform))

public:
    /// The character's index in the character table.
    int TargetIndex() const { return m_targetIndex; }

protected:
    bool InstantiateOnLoad() const override { return false; }
    bool ParentizeOnLoad() const override { return false; }
    bool UseOriginalTransform() const override { return m_useOriginalTransform; }
    void InternalSetInitialSpawnFlag(bool flag) override { m_spawnOnLoad = flag; }

    Host::Task<Host::Ref<EntityCharacter>> InternalLoadAssetComponentAsync(Host::CancellationToken token) override;
    void InternalAfterInitAssetAsync(const Host::Ref<EntityCharacter>& component) override;

private:
    int m_targetIndex = 0;
    bool m_spawnOnLoad = true;
    bool m_ignoreDescriptorDeactivation = false;  // the character stays active while the scene is inactive
    bool m_isChangeActiveOnDream = false;         // the character is deactivated and activated with the scene
    bool m_useOriginalTransform = false;          // the character stays where it is; the placeholder moves to it
};

}  // namespace Fennic::Velin
