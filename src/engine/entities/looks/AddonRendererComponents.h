// The simple render modes. The hologram and the particle fades have headers of their own.
#pragma once

#include "engine/entities/looks/AddonRendererComponentController.h"
#include "engine/entities/looks/ManagedOutline.h"

namespace Fennic::Velin {

/// `Dither`: draws the entity with its own materials, and fades it by leaving out pixels.
class AddonRendererDitherComponent final : public BaseAddonRendererComponent {
protected:
    void OnInitialize() override {}
};

/// `DitherOutline`: like `Dither`, with an outline that can be changed. A reset and each switch to this mode restore
/// the outline of the entity's first material.
class AddonRendererDitherOutlineComponent final : public BaseAddonRendererComponent {
public:
    using ParamMatarialField = ManagedOutline::ParamMatarialField;

    const ParamMatarialField& InitialMaterialParam() const { return m_outline.Initial(); }
    bool IsMaterialDirty() const { return m_outline.IsDirty(); }

    /// Call this after writing an outline into the materials directly, so that the next reset restores them.
    void SetMaterialDirty() { m_outline.SetDirty(); }
    void ResetMaterialParams() { m_outline.Restore(Owner()); }

    void SetOutline(const Host::Color& color, float width) override { m_outline.Set(Owner(), color, width); }
    void OnEnter(bool /*autoSwapMaterialMode*/) override { ResetMaterialParams(); }
    void OnEntityReset() override { ResetMaterialParams(); }

protected:
    void OnInitialize() override { m_outline.Remember(Owner()); }

private:
    ManagedOutline m_outline;
};

/// `Transition`: eases the shader property "_Transition", with which the stock shaders brighten from 0 to 1. A reset
/// during the mode restores the authored value.
class AddonRendererTransitionableComponent final : public BaseAddonRendererComponent {
public:
    /// Starts a transition. It runs to its end, even if the mode is left, unless another one starts.
    void PlayTransitionEffect(const ParamRendererComponentTransitionEffect& param) override;
    void OnEntityReset() override;

protected:
    void OnInitialize() override {}
};

/// `MonochromeHolo`: draws the entity with the first material of the mode's data, without glitches. A reset leads back
/// to the addon's default mode.
class AddonRendererMonochromeHoloComponent final : public BaseAddonRendererComponent {
public:
    void OnEntityReset() override { Controller().ChangeToDefaultComponent(); }

protected:
    void OnInitialize() override { SetupAdditionalMaterials(ComponentData()); }
};

}  // namespace Fennic::Velin
