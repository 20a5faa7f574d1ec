// A placeholder for an entity that comes from elsewhere: a character, the avatar, or a prop of another scene or of the
// catalogue. While its scene starts up, it gets the entity, moves it to the placeholder's pose, and becomes a child of
// it. From then on, commands that target the placeholder reach the entity.
//
//     {"$name": "Spot", "$position": [1, 0, 2],
//      "$components": [{"$type": "LoadGlobalPropComponent", "m_referenceProp": "Velin/Props/Vase"}]}
//
// Load requests never throw: a failure is logged, and the load returns an empty reference. The placeholders for props
// are in LoadPropComponents.h.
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
    /// Loads the entity and returns it. Returns an empty reference if the condition does not hold or the load fails;
    /// the next request then tries again. A request during a running load waits for that load.
    Host::Task<Host::Ref<Host::Object>> RequestLoadAssetAsync(Host::CancellationToken token = {});

    /// Releases the loaded entity, and destroys the placeholder. Does nothing if nothing is loaded.
    Host::Task<> RequestUnloadAssetAsync();

    /// Sets whether the next load spawns the entity.
    void SetInitialSpawnFlag(bool flag) final { InternalSetInitialSpawnFlag(flag); }

    /// The result of the last evaluation of `m_conditionsToLoad`.
    bool IsLoadConditionMet() const { return m_isLoadConditionMet; }
    bool IsLoaded() const { return m_isLoaded; }

    /// The placed entity. Empty while nothing is loaded.
    const Host::Ref<Host::Object>& InstanceObject() const { return m_instanceObject; }

    /// The preloads that keep the entity loaded while the scene exists. Null if this kind of placeholder needs none.
    const std::shared_ptr<Velin::PreloadSet>& PreloadSet() const { return m_preloadSet; }

    /// The scene that the placeholder belonged to when the load was requested.
    const Host::Scene& InitialScene() const { return m_initialiScene; }

protected:
    /// How the loaded entity is placed.
    struct Placement {
        bool instantiate;           // place a copy instead of the entity itself
        bool parentize;             // give it the placeholder's parent
        bool useOriginalTransform;  // keep the entity's pose and scale, not the placeholder's
    };

    virtual Host::Task<Host::Ref<Host::Object>> InternalLoadAssetAsync(Host::CancellationToken token) = 0;
    virtual Host::Task<> InternalBeforeUnloadAssetAsync() = 0;
    virtual void InternalSetInitialSpawnFlag(bool /*flag*/) {}

    /// Places `source` or a copy of it, makes the placeholder a child of that instance, and returns the instance.
    Host::Ref<BaseEntity> PlaceEntity(const Host::Ref<BaseEntity>& source, Placement placement);

    /// Deactivates an instance that belongs to the initial scene while that is inactive.
    void AdoptInstance(const Host::Ref<BaseEntity>& instance) const;

    /// Until the placeholder is destroyed, an instance that belongs to another scene is activated and deactivated with
    /// the initial scene.
    void ActivateWithScene(const Host::Ref<BaseEntity>& instance);

    /// Until the placeholder is destroyed, the instance is not affected when this descriptor's scene is activated or
    /// deactivated.
    void StayActiveWithout(const Host::Ref<BaseSceneDescriptor>& descriptor, const Host::Ref<BaseEntity>& instance);

    /// Returns the descriptor of the initial scene, or an empty reference if it has none.
    Host::Ref<BaseSceneDescriptor> InitialDescriptor() const;

    void SetPreloadSet(std::shared_ptr<Velin::PreloadSet> preloads) { m_preloadSet = std::move(preloads); }

private:
    using Registration = bool (BaseSceneDescriptor::*)(const Host::Ref<Host::SceneObject>&);

    Host::Task<> LoadAsync(Host::CancellationToken token);
    void RegisterWithDescriptor(const Host::Ref<BaseSceneDescriptor>& descriptor, const Host::Ref<BaseEntity>& instance,
                                Registration enter, Registration leave);
    Host::Ref<BaseEntity> CopyIntoScene(const Host::Ref<BaseEntity>& source) const;
    void InitLoadedTransform(const Host::Transform& source, Host::Transform& instance, Placement placement) const;
    void MoveToInitialScene(Host::SceneObject& root) const;

    std::optional<ParamConditionsNestable> m_conditionsToLoad;  // if absent, the entity is always loaded

    Host::Scene m_initialiScene;
    bool m_isLoadConditionMet = false;
    bool m_isLoaded = false;
    Host::Task<> m_loading;
    Host::Ref<Host::Object> m_instanceObject;
    std::shared_ptr<Velin::PreloadSet> m_preloadSet;
};

/// A placeholder for an entity of the class `TComponent`. Subclasses define how the entity is loaded and placed.
template <class TComponent>
class BaseLoadComponentOf : public BaseLoadComponent {
    HOST_TYPE(BaseLoadComponentOf, BaseLoadComponent)

public:
    /// The name of the loaded entity itself, not of its copy.
    const std::string& NameInstance() const { return m_nameInstance; }

    /// The placed entity, which may be a copy. Empty unless it is loaded.
    const Host::Ref<TComponent>& InstanceComponent() const { return m_instanceComponent; }

protected:
    virtual bool InstantiateOnLoad() const = 0;
    virtual bool ParentizeOnLoad() const = 0;
    virtual bool UseOriginalTransform() const = 0;

    /// Loads the entity, and returns it. Empty if there is none.
    virtual Host::Task<Host::Ref<TComponent>> InternalLoadAssetComponentAsync(Host::CancellationToken token) = 0;

    /// Called when the entity has been placed.
    virtual void InternalAfterInitAssetAsync(const Host::Ref<TComponent>& /*component*/) {}

    /// Releases what `InternalLoadAssetComponentAsync` has loaded.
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
        AdoptInstance(m_instanceComponent);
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
