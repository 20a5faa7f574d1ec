// The placeholders for props. BaseLoadComponent.h says what a placeholder does.
//
//     {"$type": "LoadScenePropComponent", "m_targetBackground": "AdvPortArea", "m_targetIndex": 2}
//     {"$type": "LoadGlobalPropComponent", "m_referenceProp": "Velin/Props/Vase"}
#pragma once

#include "engine/entities/BaseEntityProp.h"
#include "engine/scenes/placed/BaseLoadComponentAddressable.h"

#include <string>

namespace Fennic::Velin {

/// Stands for a prop of a scene that is loaded, its own scene included.
class LoadScenePropComponent final : public BaseLoadComponentOf<BaseEntity> {
    HOST_TYPE(LoadScenePropComponent, BaseLoadComponentOf<BaseEntity>, HOST_FIELD(m_targetBackground),
              HOST_FIELD(m_targetIndex), HOST_FIELD(m_createInstance), HOST_FIELD(m_spawnOnLoad),
              HOST_FIELD(m_parentizeOnLoad), HOST_FIELD(m_useOriginalTransform))

public:
    /// The prop that it targets. Empty when the scene is not loaded, or has no prop with that index.
    Host::Ref<BaseEntity> GetEntity() const { return FindEntity(m_targetBackground, m_targetIndex); }

    /// The same for any scene and index.
    static Host::Ref<BaseEntity> FindEntity(const std::string& sceneName, int index);

protected:
    bool InstantiateOnLoad() const override { return m_createInstance; }
    bool ParentizeOnLoad() const override { return m_parentizeOnLoad; }
    bool UseOriginalTransform() const override { return m_useOriginalTransform; }
    void InternalSetInitialSpawnFlag(bool flag) override { m_spawnOnLoad = flag; }

    Host::Task<Host::Ref<BaseEntity>> InternalLoadAssetComponentAsync(Host::CancellationToken token) override;
    void InternalAfterInitAssetAsync(const Host::Ref<BaseEntity>& component) override;

private:
    std::string m_targetBackground;  // the name of the scene that has the prop
    int m_targetIndex = 0;
    bool m_createInstance = false;  // a copy is placed, and the prop itself is despawned
    bool m_spawnOnLoad = true;
    bool m_parentizeOnLoad = false;
    bool m_useOriginalTransform = true;

    Host::Ref<BaseEntity> m_targetedEntity;
};

/// Stands for its own copy of a prop of the catalogue.
class LoadGlobalPropComponent final : public BaseLoadComponentAddressable<BaseEntityProp> {
    HOST_TYPE(LoadGlobalPropComponent, BaseLoadComponentAddressable<BaseEntityProp>, HOST_FIELD(m_referenceProp),
              HOST_FIELD(m_spawnOnLoad), HOST_FIELD(m_parentizeOnLoad))

public:
    const ComponentReferenceProp& TargetReference() const override { return m_referenceProp; }

    /// Counts for a load that is still to come.
    void SetReferenceProp(ComponentReferenceProp prop) { m_referenceProp = std::move(prop); }

protected:
    bool ParentizeOnLoad() const override { return m_parentizeOnLoad; }
    bool UseOriginalTransform() const override { return false; }
    void InternalSetInitialSpawnFlag(bool flag) override { m_spawnOnLoad = flag; }

    void InternalAfterInitAssetAsync(const Host::Ref<BaseEntityProp>& component) override;
    Host::Task<> InternalBeforeUnloadAssetComponentIndividualAsync() override;

private:
    ComponentReferenceProp m_referenceProp;
    bool m_spawnOnLoad = true;
    bool m_parentizeOnLoad = true;
};

}  // namespace Fennic::Velin
