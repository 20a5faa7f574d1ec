// A placeholder for an entity that lives elsewhere: a character, the avatar, a prop of a scene or of the catalogue.
// While its scene starts up it obtains the entity, puts it where the placeholder stands, and hangs itself below it.
// From then on, whoever targets the placeholder reaches the entity.
//
//     {"$name": "Spot", "$position": [1, 0, 2],
//      "$components": [{"$type": "LoadGlobalPropComponent", "m_referenceProp": "Velin/Props/Vase"}]}
//
// Its requests never fail: a failure is logged, and the load gives nothing. LoadPropComponents.h has the kinds for
// props.
#pragma once

#include "engine/core/contracts/IInitialSpawn.h"
#include "engine/core/values/ParamConditions.h"
#include "host/objects/SceneObject.h"

#include <memory>
#include <optional>
#include <string>

namespace Fennic::Velin {

class BaseEntity;
class BaseSceneDescriptor;
class PreloadSet;

class BaseLoadComponent : public Host::Component, public IInitialSpawnPlaceholder {
    HOST_TYPE(BaseLoadComponent, Host::Component, HOST_FIELD(m_conditionsToLoad), HOST_OPERATION(SetInitialSpawnFlag))

public:
    /// Gives the instance, or nothing when the condition does not hold or the load fails; a later request then tries
    /// again. A request during another one joins it.
    Host::Task<Host::Ref<Host::Object>> RequestLoadAssetAsync(Host::CancellationToken token = {});

    /// Releases what was loaded, and destroys the placeholder. Does nothing when nothing is loaded.
    Host::Task<> RequestUnloadAssetAsync();

    /// Whether the entity is spawned by a load that is still to come.
    void SetInitialSpawnFlag(bool flag) final { InternalSetInitialSpawnFlag(flag); }

    /// The result of the last evaluation of `m_conditionsToLoad`.
    bool IsLoadConditionMet() const { return m_isLoadConditionMet; }
    bool IsLoaded() const { return m_isLoaded; }

    /// The entity that it stands for. Empty unless it is loaded.
    const Host::Ref<Host::Object>& InstanceObject() const { return m_instanceObject; }

    /// What keeps the entity loaded while the scene is there. Null when the kind needs nothing for that.
    const std::shared_ptr<Velin::PreloadSet>& PreloadSet() const { return m_preloadSet; }

    /// The scene in which the placeholder stood when the load was requested.
    const Host::Scene& InitialScene() const { return m_initialiScene; }

protected:
    /// How the obtained entity gets to the placeholder.
    struct Placement {
        bool instantiate;           // a copy is placed instead of the entity itself
        bool parentize;             // it takes the placeholder's place in the hierarchy
        bool useOriginalTransform;  // it keeps the entity's pose and size instead of taking the placeholder's
    };

    virtual Host::Task<Host::Ref<Host::Object>> InternalLoadAssetAsync(Host::CancellationToken token) = 0;
    virtual Host::Task<> InternalBeforeUnloadAssetAsync() = 0;
    virtual void InternalSetInitialSpawnFlag(bool /*flag*/) {}

    /// Places `source` or a copy of it, hangs the placeholder below that instance, and returns the instance.
    Host::Ref<BaseEntity> PlaceEntity(const Host::Ref<BaseEntity>& source, Placement placement);

    /// The descriptor of the initial scene. Empty when that has none.
    Host::Ref<BaseSceneDescriptor> InitialDescriptor() const;

    void SetPreloadSet(std::shared_ptr<Velin::PreloadSet> preloads) { m_preloadSet = std::move(preloads); }

private:
    Host::Task<> LoadAsync(Host::CancellationToken token);
    Host::Ref<BaseEntity> CopyIntoScene(const Host::Ref<BaseEntity>& source) const;
    void InitLoadedTransform(const Host::Transform& source, Host::Transform& instance, Placement placement) const;
    void MoveToInitialScene(Host::SceneObject& root) const;

    std::optional<ParamConditionsNestable> m_conditionsToLoad;  // none means always

    Host::Scene m_initialiScene;
    bool m_isLoadConditionMet = false;
    bool m_isLoaded = false;
    Host::Task<> m_loading;
    Host::Ref<Host::Object> m_instanceObject;
    std::shared_ptr<Velin::PreloadSet> m_preloadSet;
};

/// A placeholder for an entity of the class `TComponent`. The kinds say how it is obtained and placed.
template <class TComponent>
class BaseLoadComponentOf : public BaseLoadComponent {
    HOST_TYPE(BaseLoadComponentOf, BaseLoadComponent)

public:
    /// The name of the entity that was obtained, before any copy was made.
    const std::string& NameInstance() const { return m_nameInstance; }

    /// The entity that was placed. Empty unless it is loaded.
    const Host::Ref<TComponent>& InstanceComponent() const { return m_instanceComponent; }

protected:
    virtual bool InstantiateOnLoad() const = 0;
    virtual bool ParentizeOnLoad() const = 0;
    virtual bool UseOriginalTransform() const = 0;

    /// Obtains the entity. Empty when there is none.
    virtual Host::Task<Host::Ref<TComponent>> InternalLoadAssetComponentAsync(Host::CancellationToken token) = 0;

    /// The instance stands in its place.
    virtual void InternalAfterInitAssetAsync(const Host::Ref<TComponent>& /*component*/) {}

    /// Releases what the kind has loaded.
    virtual Host::Task<> InternalBeforeUnloadAssetComponentAsync() { return {}; }

private:
    Host::Task<Host::Ref<Host::Object>> InternalLoadAssetAsync(Host::CancellationToken token) final {
        const Host::Ref<TComponent> source = co_await InternalLoadAssetComponentAsync(token);
        token.ThrowIfCancelled();
        if (!source) {
            co_return nullptr;
        }
        m_nameInstance = source->ObjectName();
        m_instanceComponent = PlaceEntity(source, {InstantiateOnLoad(), ParentizeOnLoad(), UseOriginalTransform()})
                                  .template As<TComponent>();
        InternalAfterInitAssetAsync(m_instanceComponent);
        co_return m_instanceComponent;
    }

    Host::Task<> InternalBeforeUnloadAssetAsync() final {
        co_await InternalBeforeUnloadAssetComponentAsync();
        m_instanceComponent = nullptr;
    }

    std::string m_nameInstance;
    Host::Ref<TComponent> m_instanceComponent;
};

}  // namespace Fennic::Velin
