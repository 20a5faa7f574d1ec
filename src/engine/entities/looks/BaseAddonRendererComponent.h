// One render mode of an entity: plain fading, an outline, a hologram, a dissolve. The entity's renderer addon makes one
// component for each mode that it offers, and keeps exactly one of them active:
//
//     look->CurrentComponent()->SetOutline(red, 0.3f);
//     look->PlayTransitionEffect({.Duration = 2, .StartValue = 0, .EndValue = 1});
//
// A component lives as long as its addon. Whatever it starts has to end with `Owner().Lifetime()`.
#pragma once

#include "engine/entities/looks/MaterialCopies.h"
#include "host/base/Color.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <unordered_map>

namespace Host {
class Visual;
}

namespace Fennic::Velin {

class AddonRendererComponentController;
class BaseDataMaterialRenderer;
class BaseEntityAddonRenderer;

/// A request for a mode's transition. Each mode defines what the values mean.
struct ParamRendererComponentTransitionEffect {
    HOST_TYPE(ParamRendererComponentTransitionEffect, void, HOST_FIELD(Duration), HOST_FIELD(StartValue),
              HOST_FIELD(EndValue))

    /// The usual range of `StartValue` and `EndValue`.
    static constexpr float _START_VALUE = 0;
    static constexpr float _END_VALUE = 1;

    float Duration = 1;  // seconds
    float StartValue = 1;
    float EndValue = 1;
};

class BaseAddonRendererComponent {
public:
    BaseAddonRendererComponent(const BaseAddonRendererComponent&) = delete;
    BaseAddonRendererComponent& operator=(const BaseAddonRendererComponent&) = delete;
    virtual ~BaseAddonRendererComponent() = default;

    /// Called once, by the controller. `data` may be empty.
    void Initialize(AddonRendererComponentController& owner, const Host::Ref<BaseDataMaterialRenderer>& data);

    AddonRendererComponentController& Controller() const { return *m_controller; }
    const Host::Ref<BaseDataMaterialRenderer>& ComponentData() const { return m_componentData; }

    /// The managed copy of the mode's own material. Empty for a mode that draws with the entity's materials.
    const Host::Ref<Host::Material>& FirstMaterial() const { return m_firstMaterial; }

    /// Whether the renderers wear the mode's own material.
    bool IsMaterialChanged() const { return !m_wornBefore.empty(); }
    bool HasInstancedMaterial() const;
    bool IsControllerCurrentValid() const;

    // ---- How the entity's alpha is written while the mode is active ----

    /// The id of the shader property that receives the alpha, and of the one used by materials that lack the first.
    int PropertyAlpha() const { return m_propertyAlpha; }
    int PropertyAlpha2() const { return m_propertyAlpha2; }

    /// The value of that property at which the entity is invisible.
    float AlphaInvisibleValue() const;

    // ---- Called by the controller. `autoSwapMaterialMode` is false only for the first mode, at creation ----

    /// Called when the mode becomes active. Puts the mode's own material, if it has one, on the renderers.
    virtual void OnEnter(bool autoSwapMaterialMode);

    /// Called when the mode is left. Gives the renderers back what they have worn before.
    virtual void OnExit(bool autoSwapMaterialMode);

    /// `OnEntityReset` is called for the active mode only, `OnEntityDestroy` for all modes. Some kinds of addons call
    /// neither.
    virtual void OnEntityReset() {}
    virtual void OnEntityDestroy() {}

    // ---- Requests that only some modes handle ----

    virtual void PlayTransitionEffect(const ParamRendererComponentTransitionEffect& /*param*/) {}
    virtual void SetOutline(const Host::Color& /*color*/, float /*width*/) {}

protected:
    BaseAddonRendererComponent() = default;

    BaseEntityAddonRenderer& Owner() const;

    virtual void OnInitialize() = 0;

    /// Registers the materials of `data` with the owner. The first one becomes `FirstMaterial()`.
    virtual void SetupAdditionalMaterials(const Host::Ref<BaseDataMaterialRenderer>& data);

    // ---- These write to every managed material of the owner ----

    void SetParamFloat(int id, float value) const;
    void SetParamColor(int id, const Host::Color& color) const;

private:
    AddonRendererComponentController* m_controller = nullptr;  // owns this component
    Host::Ref<BaseDataMaterialRenderer> m_componentData;
    Host::Ref<Host::Material> m_firstMaterial;
    int m_propertyAlpha = 0;
    int m_propertyAlpha2 = 0;
    std::unordered_map<Host::Ref<Host::Visual>, Materials> m_wornBefore;  // filled while the mode has replaced them
};

}  // namespace Fennic::Velin
