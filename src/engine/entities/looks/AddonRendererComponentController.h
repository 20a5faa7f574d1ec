// Keeps the render modes of one renderer addon, and switches between them. The addon owns it and forwards to it.
//
// An entity no longer fades after it has left `MonochromeHolo`, or a hologram that was its first mode: its renderers
// then have materials that the addon does not manage. So list `Dither` before a hologram.
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/entities/looks/BaseAddonRendererComponent.h"
#include "engine/entities/looks/DataMaterialRenderer.h"

#include <map>
#include <memory>

namespace Fennic::Velin {

/// One mode that a renderer addon offers.
struct ParamAddonRendererComponent {
    HOST_TYPE(ParamAddonRendererComponent, void, HOST_FIELD(ComponentType), HOST_FIELD(Data))

    ObjectRenderMode ComponentType = ObjectRenderMode::DitherOutline;
    Host::Ref<BaseDataMaterialRenderer> Data{};  // holograms and particle fades do nothing without theirs
};

class AddonRendererComponentController {
public:
    AddonRendererComponentController() = default;
    AddonRendererComponentController(const AddonRendererComponentController&) = delete;
    AddonRendererComponentController& operator=(const AddonRendererComponentController&) = delete;

    /// Makes a component for each of the owner's modes, or for its default when it lists none, and enters the first.
    /// Throws `DuplicateKeyException` for a mode that is listed twice; then none is active.
    void Setup(BaseEntityAddonRenderer& owner);

    /// Returns an initialised component. A number that is no mode gives null, and an error in the log.
    std::unique_ptr<BaseAddonRendererComponent> CreateComponent(const ParamAddonRendererComponent& param);

    /// These two are null until `Setup`.
    BaseEntityAddonRenderer* OwnerAddon() const { return m_ownerAddon; }
    BaseAddonRendererComponent* CurrentComponent() const { return m_currentComponent; }
    ObjectRenderMode CurrentComponentType() const { return m_currentComponentType; }

    /// Null when the mode's component is of another class. Throws `MissingKeyException` for a mode that is not offered.
    template <class TComponent>
    TComponent* GetComponent(ObjectRenderMode mode) const {
        return dynamic_cast<TComponent*>(&ComponentOf(mode));
    }

    /// Leaves the active mode, then enters the other. Does nothing for the active mode, and for one that is not
    /// offered.
    void ChangeActiveComponent(ObjectRenderMode type);
    void ChangeToDefaultComponent() { ChangeActiveComponent(m_defaltType); }

    /// These go to the active mode.
    void PlayTransitionEffect(const ParamRendererComponentTransitionEffect& param) const;
    void OnEntityReset() const;

    /// Tells every mode.
    void OnEntityDestroy() const;

private:
    void AddComponent(const ParamAddonRendererComponent& param);
    BaseAddonRendererComponent& ComponentOf(ObjectRenderMode mode) const;
    void Enter(ObjectRenderMode type, bool isSwitch);

    BaseEntityAddonRenderer* m_ownerAddon = nullptr;  // owns this controller
    BaseAddonRendererComponent* m_currentComponent = nullptr;
    ObjectRenderMode m_currentComponentType = ObjectRenderMode::DitherOutline;
    ObjectRenderMode m_defaltType = ObjectRenderMode::Dither;
    std::map<ObjectRenderMode, std::unique_ptr<BaseAddonRendererComponent>> m_components;
};

}  // namespace Fennic::Velin
