// What touches and takes things: a hand, or a socket that holds what is put into it.
//
//     m_hand->SelectEntered().Add([this](const Host::SelectEnterArgs& args) { Show(args.interactable); }).AddTo(this);
//     if (m_hand->HasSelection()) { ... }
//
// It touches an `Interactable` ("hover") and takes it ("select"). `InteractionManager` decides about both once a frame,
// after the hands have moved, and calls the hooks below. An override of a hook calls that of its base; without it, an
// "-ed" hook keeps the event back and changes nothing else.
#pragma once

#include "host/interaction/InteractionArgs.h"
#include "host/interaction/InteractionLayers.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/objects/Enum.h"
#include "host/objects/Transform.h"

#include <optional>
#include <vector>

namespace Host {

namespace Interaction {
class Pair;
}

/// How a thing follows what holds it: pushed along, so that walls stop it; as a kinematic body; or put there at once.
HOST_ENUM(MovementType, VelocityTracking, Kinematic, Instantaneous)

class Interactor : public Component {
    HOST_TYPE(Interactor, Component, HOST_FIELD(m_InteractionLayers), HOST_FIELD(m_attachTransform),
              HOST_FIELD(m_movementTypeOverride), HOST_FIELD(m_hoverEntered), HOST_FIELD(m_hoverExited),
              HOST_FIELD(m_selectEntered), HOST_FIELD(m_selectExited))

public:
    /// All of them at first.
    Host::InteractionLayers InteractionLayers() const { return m_InteractionLayers; }
    void SetInteractionLayers(Host::InteractionLayers layers) { m_InteractionLayers = layers; }

    /// Where it holds a thing: an authored point, or its own place.
    virtual Ref<Transform> GetAttachTransform(const Ref<Interactable>& interactable);

    /// How things move while it holds them, whatever they say themselves.
    std::optional<MovementType> MovementTypeOverride() const { return m_movementTypeOverride; }

    /// Fills the list with all that it could touch or take now, the most likely first. Layers and tests do not matter.
    virtual void ValidTargets(std::vector<Ref<Interactable>>& targets);

    /// Asked in each update, also for what it touches or holds already.
    virtual bool CanHover(const Ref<Interactable>& interactable) const;
    virtual bool CanSelect(const Ref<Interactable>& interactable) const;

    // ---- What it touches and holds, in the order in which that began ----

    const std::vector<Ref<Interactable>>& Hovered() const { return m_hovered; }
    const std::vector<Ref<Interactable>>& Selected() const { return m_selected; }
    bool HasHover() const { return !m_hovered.empty(); }
    bool HasSelection() const { return !m_selected.empty(); }
    bool IsHovering(const Ref<Interactable>& interactable) const;
    bool IsSelecting(const Ref<Interactable>& interactable) const;

    /// Empty when it holds nothing.
    Ref<Interactable> FirstSelected() const;

    /// Empty when there is none.
    Ref<InteractionManager> Manager() const;

    // ---- Events, for content and code ----

    AuthoredEvent<HoverEnterArgs>& HoverEntered() { return m_hoverEntered; }
    AuthoredEvent<HoverExitArgs>& HoverExited() { return m_hoverExited; }
    AuthoredEvent<SelectEnterArgs>& SelectEntered() { return m_selectEntered; }
    AuthoredEvent<SelectExitArgs>& SelectExited() { return m_selectExited; }

protected:
    // ---- Hooks: at each change the interactor's "-ing", the thing's "-ing", then the "-ed" of both ----

    /// The base's "-ing" hooks write the lists above, so that they tell the new state from there on.
    virtual void OnHoverEntering(const HoverEnterArgs& args);
    virtual void OnHoverExiting(const HoverExitArgs& args);
    virtual void OnSelectEntering(const SelectEnterArgs& args);
    virtual void OnSelectExiting(const SelectExitArgs& args);

    /// The base's "-ed" hooks raise the events.
    virtual void OnHoverEntered(const HoverEnterArgs& args);
    virtual void OnHoverExited(const HoverExitArgs& args);
    virtual void OnSelectEntered(const SelectEnterArgs& args);
    virtual void OnSelectExited(const SelectExitArgs& args);

    // ---- For the kinds of interactors ----

    /// Does it take the first target that it can, in this very update? A hand does when it closes.
    virtual bool IsTaking() const { return false; }

    /// Does it want to go on holding what it holds? An open hand does not.
    virtual bool IsHolding() const { return true; }

    /// Does it choose after all others? So sockets get what a hand has just let go.
    virtual bool ChoosesLast() const { return false; }

    /// In the phases `Update`, after all changes, and `BeforeRender`.
    virtual void ProcessInteractor(UpdatePhase /*phase*/) {}

    void OnEnabled() override;

    /// Ends all that it touches and holds.
    void OnDisabled() override;

private:
    friend class Interaction::Pair;
    friend class InteractionManager;

    Host::InteractionLayers m_InteractionLayers = Host::InteractionLayers::All();
    Ref<Transform> m_attachTransform;
    std::optional<MovementType> m_movementTypeOverride;
    AuthoredEvent<HoverEnterArgs> m_hoverEntered;
    AuthoredEvent<HoverExitArgs> m_hoverExited;
    AuthoredEvent<SelectEnterArgs> m_selectEntered;
    AuthoredEvent<SelectExitArgs> m_selectExited;

    std::vector<Ref<Interactable>> m_hovered;
    std::vector<Ref<Interactable>> m_selected;
    std::vector<Ref<Interactable>> m_targets;  // of this update
};

}  // namespace Host
