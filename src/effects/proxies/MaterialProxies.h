// Components through which clips and authored events drive a material's shader property. A clip calls
// "RendererMaterialFloatPropertyProxy.SetValue" in every step, or writes
// "RendererMultiMaterialColorPropertyProxy.m_blend":
//
//     { "$type": "RendererMaterialFloatPropertyProxy", "m_renderer": "#lamp", "m_property": "_Transition",
//       "m_range": [0, 0.6] }
//
// They write to the visual's own copies of its materials. With `m_useSharedMaterial` they write to the shared material
// instead, so every visual that uses it changes. A missing visual or material slot is skipped with one warning.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Component.h"

#include <string>
#include <vector>

namespace Host {
class Material;
class Visual;
}  // namespace Host

namespace Fennic::Velin {
class BaseEntityAddonRenderer;
}

namespace Fennic::Solvane::MaterialProxy {

class BaseMaterialProxy : public Host::Component {
    HOST_TYPE(BaseMaterialProxy, Host::Component, HOST_FIELD(m_materialIndex), HOST_FIELD(m_property),
              HOST_FIELD(m_useSharedMaterial))

protected:
    using Materials = std::vector<Host::Ref<Host::Material>>;

    explicit BaseMaterialProxy(int materialIndex) : m_materialIndex(materialIndex) {}

    int PropertyId();

    /// Returns the visual's current material in the proxy's slot. Empty when there is none.
    Host::Ref<Host::Material> MaterialOf(const Host::Ref<Host::Visual>& visual);

    /// Returns the materials of several visuals in the proxy's slot, or in all slots when that is negative. Missing
    /// materials are left out.
    Materials MaterialsOf(const std::vector<Host::Ref<Host::Visual>>& visuals);

private:
    Host::Ref<Host::Material> MaterialAt(const Host::Ref<Host::Visual>& visual, int slot);

    int m_materialIndex;
    std::string m_property;
    bool m_useSharedMaterial = false;

    int m_propertyId = -1;
    bool m_hasWarned = false;
};

// ---- One material: slot 0 unless content names another ----

class RendererMaterialColorPropertyProxy final : public BaseMaterialProxy {
    HOST_TYPE(RendererMaterialColorPropertyProxy, BaseMaterialProxy, HOST_FIELD(m_renderer), HOST_OPERATION(SetValue))

public:
    RendererMaterialColorPropertyProxy() : BaseMaterialProxy(0) {}

    /// The colour that was set last. Before that, the material's initial colour.
    const Host::Color& Value() const { return m_valueCache; }
    void SetValue(const Host::Color& value);

private:
    void OnCreated() override;

    Host::Ref<Host::Visual> m_renderer;
    Host::Color m_valueCache;
};

class RendererMaterialFloatPropertyProxy final : public BaseMaterialProxy {
    HOST_TYPE(RendererMaterialFloatPropertyProxy, BaseMaterialProxy, HOST_FIELD(m_renderer), HOST_FIELD(m_range),
              HOST_OPERATION(SetValue))

public:
    RendererMaterialFloatPropertyProxy() : BaseMaterialProxy(0) {}

    /// The value that was set last. Before that, the material's initial number, without regard to `m_range`.
    float Value() const { return m_valueCache; }
    void SetValue(float value);

private:
    void OnCreated() override;

    Host::Ref<Host::Visual> m_renderer;
    glm::vec2 m_range{0, 1};  // the material's numbers for the values 0 and 1; other values are not clamped
    float m_valueCache = 0;
};

// ---- Several materials: all slots unless content names one. They write in every frame while `m_isDirty` is set ----

/// Blends the materials from their original colours towards one colour, and restores the originals when it is
/// destroyed.
class RendererMultiMaterialColorPropertyProxy final : public BaseMaterialProxy {
    HOST_TYPE(RendererMultiMaterialColorPropertyProxy, BaseMaterialProxy, HOST_FIELD(m_isUseAddonRenderer),
              HOST_FIELD(m_renderer), HOST_FIELD(m_AddonRenderer), HOST_FIELD(m_useHdrColor), HOST_FIELD(m_color),
              HOST_FIELD(m_colorHdr), HOST_FIELD(m_blend), HOST_FIELD(m_isDirty))

public:
    RendererMultiMaterialColorPropertyProxy() : BaseMaterialProxy(-1) {}

private:
    struct MaterialInfo {
        Host::Ref<Host::Material> m_material;
        Host::Color m_valueCache;  // the material's original colour
    };

    void OnCreated() override { Initialize(); }
    void OnLateFrame() override;
    void OnDestroyed() override { Show(0); }

    void Initialize();
    void Show(float blend);

    bool m_isUseAddonRenderer = false;  // drives the managed materials of `m_AddonRenderer`, and not `m_renderer`
    std::vector<Host::Ref<Host::Visual>> m_renderer;
    Host::Ref<Velin::BaseEntityAddonRenderer> m_AddonRenderer;
    bool m_useHdrColor = false;  // the target is `m_colorHdr`, and not `m_color`
    Host::Color m_color;
    Host::Color m_colorHdr{0.5f, 0.5f, 0.5f};
    float m_blend = 0;  // from the original colours (0) to the target (1); not clamped
    bool m_isDirty = false;

    std::vector<MaterialInfo> m_materialInfos;
    bool m_isInitialized = false;  // an addon may get its materials after the proxy is created
};

class RendererMultiMaterialFloatPropertyProxy final : public BaseMaterialProxy {
    HOST_TYPE(RendererMultiMaterialFloatPropertyProxy, BaseMaterialProxy, HOST_FIELD(m_renderer), HOST_FIELD(m_range),
              HOST_FIELD(m_value), HOST_FIELD(m_isDirty), HOST_FIELD(m_isAppyOnAwake), HOST_OPERATION(SetFloat))

public:
    RendererMultiMaterialFloatPropertyProxy() : BaseMaterialProxy(-1) {}

    /// Only stores the value: it shows after the frame's updates, if `m_isDirty` is set.
    void SetFloat(float value) { m_value = value; }

private:
    void OnCreated() override;
    void OnLateFrame() override;

    void Apply();

    std::vector<Host::Ref<Host::Visual>> m_renderer;
    glm::vec2 m_range{0, 1};  // the materials' numbers for the values 0 and 1; other values are not clamped
    float m_value = 0;
    bool m_isDirty = false;
    bool m_isAppyOnAwake = false;  // writes once at creation, whatever `m_isDirty` says

    Materials m_materials;
};

}  // namespace Fennic::Solvane::MaterialProxy
