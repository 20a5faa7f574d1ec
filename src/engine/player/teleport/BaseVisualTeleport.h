// The base of markers for teleport targets. A marker is visible while the player aims, and lights up while he aims at
// its target.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Fennic::Velin {

class BaseEntityTeleport;
class DataVisualTeleport;

class BaseVisualTeleport : public Host::Component {
    HOST_TYPE(BaseVisualTeleport, Host::Component, HOST_FIELD(m_dataVisual), HOST_FIELD(m_teleport))

public:
    HOST_INNER_ENUM(IconType, Invalid = -1, SwitchScene, MoveLocation, Locked)

    /// Binds the marker to its teleport target, and hides it.
    void Initialize(Host::Ref<BaseEntityTeleport> teleport) {
        m_teleport = std::move(teleport);
        UpdateVisuals(false);
    }

    virtual void UpdateVisuals(bool isShown) = 0;
    virtual void Highlight(bool isHighlighted) = 0;

protected:
    void OnCreated() final { OnAwake(); }
    virtual void OnAwake() = 0;

    Host::Ref<DataVisualTeleport> m_dataVisual;
    Host::Ref<BaseEntityTeleport> m_teleport;
};

}  // namespace Fennic::Velin
