// What both sides of touching ("hover") and holding ("select") have in common: `Interactor`, the hand or socket, and
// `Interactable`, the thing.
//
// `InteractionManager` calls the hooks of both at each change: the "-ing" of the interactor, that of the thing, then
// the "-ed" of both. An override calls its base. Behind that call of an "-ing" hook the side's own lists tell the new
// state; an "-ed" hook without it keeps the event back and changes nothing else.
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
    /// Without a layer in common, two leave each other alone from the next update on.
    InteractionLayers GetInteractionLayers() const { return m_InteractionLayers; }
    void SetInteractionLayers(InteractionLayers layers) { m_InteractionLayers = layers; }

    /// Empty when there is none.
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
