// Creates an instance of a template from the catalogue while its scene starts up, if a condition holds then:
//
//     {"$name": "Stall", "$position": [4, 0, 1],
//      "$components": [{"$type": "TemplatePrefabLoader", "m_prefabReference": "Harbour/Stall"}]}
//
// A template may contain further loaders, but none that loads the template itself again. It may also contain load
// components and sequence components, because the descriptor searches for those afterwards. The instance is destroyed
// with its loader.
#pragma once

#include "engine/core/values/ParamConditions.h"
#include "engine/scenes/placed/HeldAsset.h"
#include "host/objects/SceneObject.h"

#include <optional>
#include <vector>

namespace Fennic::Velin {
class BaseSceneDescriptor;
}

namespace Fennic::Velin::Components {

class TemplatePrefabObject;

/// The templates whose instances contain a loader, the outermost first.
using EnclosingTemplates = std::vector<Host::Ref<Host::SceneObject>>;

class TemplatePrefabLoader final : public Host::Component {
    HOST_TYPE(TemplatePrefabLoader, Host::Component, HOST_FIELD(m_conditionsToLoad), HOST_FIELD(m_prefabReference),
              HOST_FIELD(m_parentizeToThis), HOST_OPERATION(SetParentizeToThis))

public:
    TemplatePrefabLoader();

    /// Loads the template, and completes when it and all templates nested in it are in the scene. Only the first call
    /// does anything. Never throws: a failure is logged, and `IsLoaded()` stays false.
    Host::Task<> RequestLoadAsync(Host::Ref<BaseSceneDescriptor> descriptor, Host::CancellationToken token,
                                  EnclosingTemplates enclosing = {});

    const Host::AssetRef<Host::SceneObject>& PrefabReference() const { return m_prefabReference; }
    void SetPrefabReference(Host::AssetRef<Host::SceneObject> reference) { m_prefabReference = std::move(reference); }

    /// Whether the instance becomes a child of the loader's object. If false, it becomes the next sibling. In both
    /// cases the template's own pose becomes its local pose.
    bool ParentizeToThis() const { return m_parentizeToThis; }
    void SetParentizeToThis(bool parentize) { m_parentizeToThis = parentize; }

    // ---- Progress of the load ----

    bool IsLoadProcessed() const { return m_isLoadProcessed; }
    bool IsLoadConditionMet() const { return m_isLoadConditionMet; }
    bool IsLoaded() const { return m_isLoaded; }

    /// The descriptor that requested the load.
    const Host::Ref<BaseSceneDescriptor>& SceneDescriptor() const { return m_sceneDescriptor; }

    /// The template's handle. None before the load.
    const auto& OperationHandle() const { return m_template.GetHandle(); }

    /// The `TemplatePrefabObject` on the instance's root. Empty until it is loaded, and for a template without that
    /// component.
    const Host::Ref<TemplatePrefabObject>& InstanceComponent() const { return m_instanceComponent; }

    /// The objects that `InstanceComponent()` lists, or null if there is no such component.
    const std::vector<Host::Ref<Host::SceneObject>>* ObjectReferences() const;

private:
    Host::Task<> LoadAsync(Host::CancellationToken token, EnclosingTemplates enclosing);
    void Instantiate(const Host::Ref<Host::SceneObject>& prefab);

    std::optional<ParamConditionsNestable> m_conditionsToLoad;  // if absent, the template is always loaded
    Host::AssetRef<Host::SceneObject> m_prefabReference;
    bool m_parentizeToThis = true;

    bool m_isLoadProcessed = false;
    bool m_isLoadConditionMet = false;
    bool m_isLoaded = false;
    Host::Ref<BaseSceneDescriptor> m_sceneDescriptor;
    Host::Ref<Host::SceneObject> m_instanceObject;
    Host::Ref<TemplatePrefabObject> m_instanceComponent;
    HeldAsset<Host::SceneObject> m_template{*this};
};

}  // namespace Fennic::Velin::Components
