// The placeholders for props. Placeholders are explained in BaseLoadComponent.h.
//
//     {"$type": "LoadScenePropComponent", "m_targetBackground": "AdvPortArea", "m_targetIndex": 2}
//     {"$type": "LoadGlobalPropComponent", "m_referenceProp": "Velin/Props/Vase"}
#pragma once

#include "engine/entities/BaseEntityProp.h"
#include "engine/scenes/placed/BaseLoadComponentAddressable.h"

#include <string>

namespace Fennic::Velin {

/// The placeholder for a prop of any loaded scene, including its own.
class LoadScenePropComponent final : public BaseLoadComponentOf<BaseEntity> {
    HOST_TYPE(LoadScenePropComponent, BaseLoadComponentOf<BaseEntity>, HOST_FIELD(m_targetBackground),
              HOST_FIELD(m_targetIndex), HOST_FIELD(m_createInstance), HOST_FIELD(m_spawnOnLoad),
              HOST_FIELD(m_parentizeOnLoad), HOST_FIELD(m_useOriginalTransform))

public:
    /// Returns the targeted prop. Empty if its scene is not loaded or has no prop with that index.
    Host::Ref<BaseEntity> GetEntity() const { return FindEntity(m_targetBackground, m_targetIndex); }

    /// Returns the prop with this index in this scene. Empty if the scene is not loaded or has no such prop.
    static Host::Ref<BaseEntity> FindEntity(const std::string& sceneName, int index);

protected:
    bool InstantiateOnLoad() const override { return m_createInstance; }
    bool ParentizeOnLoad() const override { return m_parentizeOnLoad; }
    bool UseOriginalTransform() const override { return m_useOriginalTransform; }
    void InternalSetInitialSpawnFlag(bool flag) override { m_spawnOnLoad = flag; }

    Host::Task<Host::Ref<BaseEntity>> InternalLoadAssetComponentAsync(Host::CancellationToken token) override;
    void InternalAfterInitAssetAsync(const Host::Ref<BaseEntity>& component) override;

private:
    Host::Ref<BaseSceneDescriptor> FindInactiveHome(const BaseEntity& prop) const;

    std::string m_targetBackground;  // the name of the scene that has the prop
    int m_targetIndex = 0;
    bool m_createInstance = false;  // place a copy, and despawn the prop itself
    bool m_spawnOnLoad = true;
    bool m_parentizeOnLoad = false;
    bool m_useOriginalTransform = true;

    Host::Ref<BaseEntity> m_targetedEntity;
};

/// The placeholder for its own copy of a prop from the catalogue.
class LoadGlobalPropComponent final : public BaseLoadComponentAddressable<BaseEntityProp> {
    HOST_TYPE(LoadGlobalPropComponent, BaseLoadComponentAddressable<BaseEntityProp>, HOST_FIELD(m_referenceProp),
              HOST_FIELD(m_spawnOnLoad), HOST_FIELD(m_parentizeOnLoad))

public:
    const ComponentReferenceProp& TargetReference() const override { return m_referenceProp; }

    /// Sets the prop for the next load.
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
