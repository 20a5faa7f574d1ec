// Gauges that a shader draws from one number. With the default property, the stock looks fill clockwise from the top:
//
//     { "$type": "SpriteMaterialFill", "m_renderer": "#ring" }
//
//     m_gauge->SetFillAmount(0.25f);
#pragma once

#include "host/objects/Component.h"

#include <string>

namespace Host {
class Material;
class MeshVisual;
class SpriteVisual;
}  // namespace Host

namespace Fennic::Solvane::Materials {

class BaseMaterialFill : public Host::Component {
    HOST_TYPE(BaseMaterialFill, Host::Component, HOST_FIELD(m_gaugeParamName), HOST_FIELD(m_fillAmount),
              HOST_OPERATION(SetFillAmount), HOST_OPERATION(Reset))

public:
    /// The amount shown, from 0 (empty) to 1 (full). The authored amount is not written to the material.
    float FillAmount() const { return m_fillAmount; }
    virtual void SetFillAmount(float fillAmount);

    /// Empties the gauge.
    virtual void Reset() { SetFillAmount(0); }

    const std::string& GaugeParamName() const { return m_gaugeParamName; }

    /// The material that is written to. While it is empty, amounts are only stored.
    const Host::Ref<Host::Material>& GaugeMaterial() const { return m_gaugeMaterial; }
    void SetMaterial(const Host::Ref<Host::Material>& material) { m_gaugeMaterial = material; }

protected:
    /// Finds the material, and calls `SetMaterial`.
    virtual void SetupMaterialOnAwake() = 0;

private:
    void OnCreated() final;

    std::string m_gaugeParamName = "_FillAmount";
    float m_fillAmount = 0;
    Host::Ref<Host::Material> m_gaugeMaterial;
};

/// Writes to the mesh's shared material, so that all who use it show the same amount.
class MeshMaterialFill final : public BaseMaterialFill {
    HOST_TYPE(MeshMaterialFill, BaseMaterialFill, HOST_FIELD(m_renderer))

private:
    void SetupMaterialOnAwake() override;

    Host::Ref<Host::MeshVisual> m_renderer;
};

/// Writes to the sprite's own material.
class SpriteMaterialFill final : public BaseMaterialFill {
    HOST_TYPE(SpriteMaterialFill, BaseMaterialFill, HOST_FIELD(m_renderer))

private:
    void SetupMaterialOnAwake() override;

    Host::Ref<Host::SpriteVisual> m_renderer;
};

}  // namespace Fennic::Solvane::Materials
