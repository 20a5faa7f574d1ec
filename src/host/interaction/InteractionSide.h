// The common base of both sides of touching ("hover") and holding ("select"): `Interactor`, the hand or socket, and
// `Interactable`, the thing.
//
// At each change, the hooks of both sides are called: first `On...ing` of the interactor and of the interactable, then
// `On...ed` of both. An override must call its base class. The `On...ing` hook of the base updates the side's own
// lists, and the `On...ed` hook sends the event.
#pragma once

#include "host/interaction/InteractionArgs.h"
#include "host/interaction/InteractionLayers.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Host {

namespace Interaction {
class Pair;
}

class InteractionSide : public Component {
    HOST_TYPE(InteractionSide, Component, HOST_FIELD(m_InteractionLayers), HOST_FIELD(m_hoverEntered),
              HOST_FIELD(m_hoverExited), HOST_FIELD(m_selectEntered), HOST_FIELD(m_selectExited))

public:
    /// The layers that decide what this side can interact with. A change takes effect in the next update.
    InteractionLayers GetInteractionLayers() const { return m_InteractionLayers; }
    void SetInteractionLayers(InteractionLayers layers) { m_InteractionLayers = layers; }

    /// Returns the interaction manager, or empty if there is none.
    Ref<InteractionManager> Manager() const;

    // ---- Events, for content and code ----

    AuthoredEvent<HoverEnterArgs>& HoverEntered() { return m_hoverEntered; }
    AuthoredEvent<HoverExitArgs>& HoverExited() { return m_hoverExited; }
    AuthoredEvent<SelectEnterArgs>& SelectEntered() { return m_selectEntered; }
    AuthoredEvent<SelectExitArgs>& SelectExited() { return m_selectExited; }

protected:
    explicit InteractionSide(InteractionLayers layers) : m_InteractionLayers(layers) {}

    virtual void OnHoverEntering(const HoverEnterArgs& args) = 0;
    virtual void OnHoverExiting(const HoverExitArgs& args) = 0;
    virtual void OnSelectEntering(const SelectEnterArgs& args) = 0;
    virtual void OnSelectExiting(const SelectExitArgs& args) = 0;

    virtual void OnHoverEntered(const HoverEnterArgs& args) { m_hoverEntered.Invoke(args); }
    virtual void OnHoverExited(const HoverExitArgs& args) { m_hoverExited.Invoke(args); }
    virtual void OnSelectEntered(const SelectEnterArgs& args) { m_selectEntered.Invoke(args); }
    virtual void OnSelectExited(const SelectExitArgs& args) { m_selectExited.Invoke(args); }

private:
    friend class Interaction::Pair;

    InteractionLayers m_InteractionLayers;
    AuthoredEvent<HoverEnterArgs> m_hoverEntered;
    AuthoredEvent<HoverExitArgs> m_hoverExited;
    AuthoredEvent<SelectEnterArgs> m_selectEntered;
    AuthoredEvent<SelectExitArgs> m_selectExited;
};

}  // namespace Host
