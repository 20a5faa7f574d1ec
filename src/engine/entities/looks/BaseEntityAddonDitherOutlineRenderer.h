// The base of renderer addons that can change their entity's outline in every render mode. A reset restores the outline
// of the first material. The components of the render modes are told neither of a reset nor of the disposal.
#pragma once

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/entities/looks/ManagedOutline.h"

namespace Fennic::Velin {

class BaseEntityAddonDitherOutlineRenderer : public BaseEntityAddonListRenderer {
    HOST_TYPE(BaseEntityAddonDitherOutlineRenderer, BaseEntityAddonListRenderer, HOST_FIELD(_isCloneMaterials),
              HOST_OPERATION(SetMaterialDirty), HOST_OPERATION(ResetMaterialParams))

public:
    using ParamMatarialField = ManagedOutline::ParamMatarialField;

    bool IsCloneMaterials() const override { return _isCloneMaterials; }
    bool IsUseDither() const override { return _isCloneMaterials; }

    const ParamMatarialField& InitialMaterialParam() const { return m_outline.Initial(); }
    bool IsMaterialDirty() const { return m_outline.IsDirty(); }

    /// Call this after writing an outline into the materials directly, so that the next reset restores them.
    void SetMaterialDirty() { m_outline.SetDirty(); }
    void SetOutline(const Host::Color& color, float width) { m_outline.Set(*this, color, width); }

    /// Stores the current values of the first managed material as the initial ones.
    virtual void SetupInitialParams() { m_outline.Remember(*this); }

    /// Writes the initial values back, if the materials are dirty.
    virtual void ResetMaterialParams() { m_outline.Restore(*this); }

protected:
    BaseEntityAddonDitherOutlineRenderer() = default;

    void OnAwakeSecondary() override { SetupInitialParams(); }
    void OnEntityReset() override { ResetMaterialParams(); }
    void OnEntityDestroyed() override {}

private:
    bool _isCloneMaterials = true;
    ManagedOutline m_outline;
};

}  // namespace Fennic::Velin
