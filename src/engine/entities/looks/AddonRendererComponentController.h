// Keeps the render modes of one renderer addon, and switches between them. The addon owns it and forwards to it.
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
    Host::Ref<BaseDataMaterialRenderer> Data{};  // required by holograms and particle fades
};

class AddonRendererComponentController {
public:
    AddonRendererComponentController() = default;
    AddonRendererComponentController(const AddonRendererComponentController&) = delete;
    AddonRendererComponentController& operator=(const AddonRendererComponentController&) = delete;

    /// Creates a component for each render mode that the owner lists, or for its default mode if it lists none, and
    /// activates the first. Throws `DuplicateKeyException` if a mode is listed twice; then no mode is active.
    void Setup(BaseEntityAddonRenderer& owner);

    /// Creates and initialises the component of a render mode. Returns null and logs an error if there is no such mode.
    std::unique_ptr<BaseAddonRendererComponent> CreateComponent(const ParamAddonRendererComponent& param);

    /// These two are null until `Setup`.
    BaseEntityAddonRenderer* OwnerAddon() const { return m_ownerAddon; }
    BaseAddonRendererComponent* CurrentComponent() const { return m_currentComponent; }
    ObjectRenderMode CurrentComponentType() const { return m_currentComponentType; }

    /// Returns the component of a mode, or null if it is not a `TComponent`. Throws `MissingKeyException` for a mode
    /// that the addon does not offer.
    template <class TComponent>
    TComponent* GetComponent(ObjectRenderMode mode) const {
        return dynamic_cast<TComponent*>(&ComponentOf(mode));
    }

    /// Switches to another mode. Does nothing if the mode is active already, or if the addon does not offer it.
    void ChangeActiveComponent(ObjectRenderMode type);
    void ChangeToDefaultComponent() { ChangeActiveComponent(m_defaltType); }

    /// These forward to the component of the active mode.
    void PlayTransitionEffect(const ParamRendererComponentTransitionEffect& param) const;
    void OnEntityReset() const;

    /// Forwards to the components of all modes.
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
