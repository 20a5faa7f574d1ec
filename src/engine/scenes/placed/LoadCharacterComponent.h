// The placeholder for a character. BaseLoadComponent.h says what a placeholder does.
//
//     {"$name": "GuideSpot", "$position": [1, 0, 2], "$components": [{"$type": "LoadCharacterComponent", "m_targetIndex": 1}]}
//
// The character stays the registry's. An event scene keeps it loaded; in a node with a sequence, it stays only if the
// sequence preloads it, which every command that targets it does.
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
    void RegisterWithDescriptor(const Host::Ref<Host::SceneObject>& character);

    int m_targetIndex = 0;
    bool m_spawnOnLoad = true;
    bool m_ignoreDescriptorDeactivation = false;  // the character stays on while the scene is switched off
    bool m_isChangeActiveOnDream = false;         // the character is switched off and on with the scene
    bool m_useOriginalTransform = false;          // the character stays where it is, and the placeholder comes to it
};

}  // namespace Fennic::Velin
