// Draws an entity's fades, and controls everything else about its look. It gives the entity's renderers private copies
// of their materials, writes the alpha into those once a frame, and switches between render modes:
//
//     const auto look = entity->GetAddon<BaseEntityAddonRenderer>();
//     for (const auto& material : look->ManagedMaterials()) { material->SetColor("_EmissionColor", glow); }
//     look->ChangeComponent(ObjectRenderMode::Holo);
//
//     {"$type": "EntityAddonRendererGeneral", "_targetRederers": ["#body", "#lid"],
//      "m_addtionalComponents": [{"ComponentType": "Dither"}, {"ComponentType": "Holo", "Data": "Effects/Hologram"}]}
//
// Only listed renderers fade, and only with a material of their own: a sprite on the stock material is only switched on
// and off. Lights and colliders stay until the entity's scene object becomes inactive. The lists are read once, at
// creation.
#pragma once

#include "engine/entities/addons/BaseEntityAddon.h"
#include "engine/entities/looks/AddonRendererComponentController.h"
#include "engine/entities/looks/MaterialCopies.h"
#include "engine/rendering/RenderQueueDefine.h"
#include "host/base/Bounds.h"

#include <unordered_map>
#include <vector>

namespace Host {
class Visual;
}

namespace Fennic::Velin {

class BaseEntityAddonRenderer : public BaseEntityAddon {
    HOST_TYPE(BaseEntityAddonRenderer, BaseEntityAddon, HOST_FIELD(m_defaultComponentType),
              HOST_FIELD(m_addtionalComponents), HOST_FIELD(m_renderQueue), HOST_FIELD(m_additionalMaterials),
              HOST_OPERATION(ChangeComponent), HOST_OPERATION(ChangeMaterialsToAddtional),
              HOST_OPERATION(ResetMaterials))

public:
    using Renderers = std::vector<Host::Ref<Host::Visual>>;
    using Modes = std::vector<ParamAddonRendererComponent>;

    /// An alternative set of materials, one for each slot of a renderer.
    class MaterialList {
        HOST_TYPE(MaterialList, void, HOST_FIELD(m_materials))

    public:
        const Velin::Materials& Materials() const { return m_materials; }

    private:
        Velin::Materials m_materials;
    };

    // ---- Defined by each kind of renderer addon ----

    /// Whether the addon copies its renderers' materials. Without copies it can only switch the renderers on and off.
    virtual bool IsCloneMaterials() const = 0;

    /// Whether the entity's alpha is written into the copies.
    virtual bool IsUseDither() const = 0;

    /// The renderers that make up the entity. Entries may be empty, but none may be listed twice.
    virtual const Renderers& TargetRenderers() const = 0;

    // ---- Visibility ----

    /// Publishes the entity's alpha in the late step of each frame in which it has changed, after the materials were
    /// updated.
    Host::Observable<float> ThrottledAlphaAsObservable() const { return m_subjectThrottledAlpha; }

    /// Publish when the first renderer has come into a camera's view, and when the last one has left it.
    Host::Observable<Host::Unit> OnBecameAnyVisibleAsObservable() const { return m_subjectAnyVisible; }
    Host::Observable<Host::Unit> OnBecameAllInvisibleAsObservable() const { return m_subjectAllInvisible; }

    /// Returns the bounds of all renderers in world space. Without renderers, that is a point at the addon's position.
    Host::Bounds GetCombinedBounds() const;

    // ---- Materials. The lists are empty before creation, and when `IsCloneMaterials()` is false ----

    /// The entity's own copies, one for each source material. Changes to them affect this entity only.
    const Materials& ManagedMaterials() const { return m_managedMaterialsDictionary.Copies(); }
    const Materials& OriginalMaterials() const { return m_managedMaterialsDictionary.Sources(); }
    const MaterialCopies& MaterialsDictionary() const { return m_managedMaterialsDictionary; }
    bool HasInstancedMaterial() const { return !ManagedMaterials().empty(); }

    /// The managed copies that each renderer wears at first.
    const std::unordered_map<Host::Ref<Host::Visual>, Materials>& RendererDefaults() const {
        return m_rendererDefaults;
    }

    /// Returns the managed copy of `original`, and creates it on the first call. Returns an empty reference for an
    /// empty one. Throws `InvalidOperationException` when the addon does not clone materials.
    Host::Ref<Host::Material> RegisterMaterial(const Host::Ref<Host::Material>& original);

    /// Gives each renderer the managed copies of its authored materials back.
    void ResetMaterials();

    /// Gives each renderer the managed copies of the alternative set at `index`. An index past the last set does
    /// nothing; a negative one throws `ArgumentOutOfRangeException`.
    void ChangeMaterialsToAddtional(int index);

    // ---- Render modes ----

    ObjectRenderMode CurrentComponentType() const { return m_componentController.CurrentComponentType(); }

    /// The component of the active mode. Null before the addon is created, and if its creation has failed.
    BaseAddonRendererComponent* CurrentComponent() const { return m_componentController.CurrentComponent(); }

    /// Returns the component of a mode, or null if it is not a `TComponent`. Throws `MissingKeyException` for a mode
    /// that the addon does not offer.
    template <class TComponent>
    TComponent* GetRendererComponent(ObjectRenderMode mode) const {
        return m_componentController.GetComponent<TComponent>(mode);
    }

    /// Switches to another mode. Does nothing if the mode is active already, or if the addon does not offer it.
    void ChangeComponent(ObjectRenderMode type) { m_componentController.ChangeActiveComponent(type); }

    /// Called by the controller before it switches between modes. If the next one writes the alpha to another shader
    /// property, that of the last one is left fully visible, or it would go on hiding the entity.
    void MoveAlpha(const BaseAddonRendererComponent& last, const BaseAddonRendererComponent& next) const;

    /// Plays the transition of the active mode, if that has one.
    void PlayTransitionEffect(const ParamRendererComponentTransitionEffect& param) {
        m_componentController.PlayTransitionEffect(param);
    }

    // ---- The authored modes. Changes have an effect only before the addon is created ----

    /// The mode to which a reset returns from a hologram or a particle fade. It is also the only mode if none is
    /// listed.
    ObjectRenderMode DefaultComponentType() const { return m_defaultComponentType; }
    void SetDefaultComponentType(ObjectRenderMode type) { m_defaultComponentType = type; }

    /// The modes that the addon offers. The entity starts in the first one, not in the default mode.
    const Modes& AdditionalComponents() const { return m_addtionalComponents; }
    void SetAdditionalComponents(Modes modes) { m_addtionalComponents = std::move(modes); }
    void ClearComponents() { m_addtionalComponents.clear(); }
    void AddRenderComponent(ObjectRenderMode type, const Host::Ref<BaseDataMaterialRenderer>& data) {
        m_addtionalComponents.push_back({type, data});
    }

protected:
    BaseEntityAddonRenderer() = default;

    /// Called at the end of the addon's creation, when the first mode is active.
    virtual void OnAwakeSecondary() {}

    /// Throws the `InvalidCastException` that says that the entity is not of the class `expected`.
    [[noreturn]] void RejectEntity(const std::type_info& expected) const;

    void OnAwake() final;
    void OnEntityReset() override { m_componentController.OnEntityReset(); }
    void OnEntityDestroyed() override { m_componentController.OnEntityDestroy(); }
    void OnLateFrame() override;

private:
    void SetupRenderer(const Host::Ref<Host::Visual>& renderer);
    void CloneMaterialsOf(const Host::Ref<Host::Visual>& renderer);
    void RegisterAddtionalMaterials();
    void OnVisibleChanged(const Host::Ref<Host::Visual>& renderer, bool isVisible);
    void SetMaterialAlpha(const BaseAddonRendererComponent& mode, float alpha) const;

    bool m_isAlphaDirty = false;
    ObjectRenderMode m_defaultComponentType = ObjectRenderMode::Dither;
    Modes m_addtionalComponents;
    RenderQueueDefine::Queue m_renderQueue = RenderQueueDefine::Queue::None;  // `None` keeps each material's own
    std::vector<MaterialList> m_additionalMaterials;

    Renderers m_fadingRenderers;  // `TargetRenderers()` at creation
    Renderers m_visibleRenderers;
    MaterialCopies m_managedMaterialsDictionary;
    std::vector<Materials> m_managedAdditionalMaterials;
    std::unordered_map<Host::Ref<Host::Visual>, Materials> m_rendererDefaults;
    AddonRendererComponentController m_componentController;

    Host::Subject<float> m_subjectThrottledAlpha;
    Host::Subject<Host::Unit> m_subjectAnyVisible;
    Host::Subject<Host::Unit> m_subjectAllInvisible;
};

/// The base of a renderer addon that works only on entities of one class and its subclasses.
template <class TEntity>
class BaseEntityAddonRendererOf : public BaseEntityAddonRenderer {
    HOST_TYPE(BaseEntityAddonRendererOf, BaseEntityAddonRenderer)

public:
    /// The addon's entity. Empty if there is none or it is not a `TEntity`.
    Host::Ref<TEntity> TypedEntity() const { return Entity().template As<TEntity>(); }

protected:
    void CheckType() override {
        if (!TypedEntity()) {
            RejectEntity(typeid(TEntity));
        }
    }
};

/// The base of renderer addons whose renderers are listed one by one in content.
class BaseEntityAddonListRenderer : public BaseEntityAddonRenderer {
    HOST_TYPE(BaseEntityAddonListRenderer, BaseEntityAddonRenderer, HOST_FIELD(_targetRederers))

public:
    const Renderers& TargetRenderers() const final { return _targetRederers; }
    const Renderers& EditorTargetRenderers() const { return _targetRederers; }
    void SetEditorTargetRenderers(Renderers renderers) { _targetRederers = std::move(renderers); }

protected:
    BaseEntityAddonListRenderer() = default;

private:
    Renderers _targetRederers;
};

}  // namespace Fennic::Velin
