// The base of renderer addons that change their entity's outline themselves, in whichever mode it is. A reset brings
// back the outline of the first material. The modes hear neither of a reset nor of the disposal.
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

    /// For code that writes an outline into the materials itself: the next reset takes that back, too.
    void SetMaterialDirty() { m_outline.SetDirty(); }
    void SetOutline(const Host::Color& color, float width) { m_outline.Set(*this, color, width); }

    /// Takes the present values of the first managed material as the initial ones.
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
