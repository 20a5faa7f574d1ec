// Puts a template of the catalogue into its scene while the scene starts up, if a condition holds then:
//
//     {"$name": "Stall", "$position": [4, 0, 1],
//      "$components": [{"$type": "TemplatePrefabLoader", "m_prefabReference": "Harbour/Stall"}]}
//
// A template may hold further loaders, but none that leads back to itself. It may also hold load components and
// sequence components, since the descriptor looks for those afterwards. The instance is destroyed with its loader.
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

/// The templates inside whose instances a loader stands, the outermost first.
using EnclosingTemplates = std::vector<Host::Ref<Host::SceneObject>>;

class TemplatePrefabLoader final : public Host::Component {
    HOST_TYPE(TemplatePrefabLoader, Host::Component, HOST_FIELD(m_conditionsToLoad), HOST_FIELD(m_prefabReference),
              HOST_FIELD(m_parentizeToThis), HOST_OPERATION(SetParentizeToThis))

public:
    TemplatePrefabLoader();

    /// Ends when the template and all that are nested in it are in place. Only the first request does anything. It
    /// never fails: a failure is logged, and the loader stays unloaded.
    Host::Task<> RequestLoadAsync(Host::Ref<BaseSceneDescriptor> descriptor, Host::CancellationToken token,
                                  EnclosingTemplates enclosing = {});

    const Host::AssetRef<Host::SceneObject>& PrefabReference() const { return m_prefabReference; }
    void SetPrefabReference(Host::AssetRef<Host::SceneObject> reference) { m_prefabReference = std::move(reference); }

    /// Whether the instance goes below the loader, or else right after it. The template's own pose is its local one.
    bool ParentizeToThis() const { return m_parentizeToThis; }
    void SetParentizeToThis(bool parentize) { m_parentizeToThis = parentize; }

    // ---- How far it has come ----

    bool IsLoadProcessed() const { return m_isLoadProcessed; }
    bool IsLoadConditionMet() const { return m_isLoadConditionMet; }
    bool IsLoaded() const { return m_isLoaded; }

    /// The descriptor that requested the load.
    const Host::Ref<BaseSceneDescriptor>& SceneDescriptor() const { return m_sceneDescriptor; }

    /// The template's handle. None before the load.
    const auto& OperationHandle() const { return m_template.GetHandle(); }

    /// The component on the instance's root. Empty until it is loaded, and for a template without one.
    const Host::Ref<TemplatePrefabObject>& InstanceComponent() const { return m_instanceComponent; }

    /// The objects that `InstanceComponent()` lists. Null without one.
    const std::vector<Host::Ref<Host::SceneObject>>* ObjectReferences() const;

private:
    Host::Task<> LoadAsync(Host::CancellationToken token, EnclosingTemplates enclosing);
    void Instantiate(const Host::Ref<Host::SceneObject>& prefab);

    std::optional<ParamConditionsNestable> m_conditionsToLoad;  // none means always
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
