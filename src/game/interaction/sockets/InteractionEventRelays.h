// Components that turn the events of hands, sockets and things into authored events of their own, so that a scene can
// react to them without code. They stop listening when they are destroyed.
#pragma once

#include "foundation/core/Required.h"
#include "game/interaction/sockets/InteractionTag.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"

namespace Fennic::Solvane::Interaction {

namespace Event {

/// Forwards the hover and select events of an interactor or interactable, with the same arguments.
class BaseInteractionRelay : public Host::Component {
    HOST_TYPE(BaseInteractionRelay, Host::Component, HOST_FIELD(m_hoverEntered), HOST_FIELD(m_hoverExited),
              HOST_FIELD(m_selectEntered), HOST_FIELD(m_selectExited))

protected:
    void RelayAll(Host::InteractionSide& source);

    template <class Args>
    void Relay(Host::AuthoredEvent<Args>& from, const Host::AuthoredEvent<Args>& to);

    virtual bool IsRelayed(const Host::InteractionArgs& /*args*/) const { return true; }

private:
    Host::AuthoredEvent<Host::HoverEnterArgs> m_hoverEntered;
    Host::AuthoredEvent<Host::HoverExitArgs> m_hoverExited;
    Host::AuthoredEvent<Host::SelectEnterArgs> m_selectEntered;
    Host::AuthoredEvent<Host::SelectExitArgs> m_selectExited;
};

class InteractableEventProxy final : public BaseInteractionRelay {
    HOST_TYPE(InteractableEventProxy, BaseInteractionRelay, HOST_FIELD(m_interactable), HOST_FIELD(m_firstHoverEntered),
              HOST_FIELD(m_lastHoverExited))

protected:
    void OnCreated() override;

private:
    Host::Ref<Host::Interactable> m_interactable;
    Host::AuthoredEvent<Host::HoverEnterArgs> m_firstHoverEntered;
    Host::AuthoredEvent<Host::HoverExitArgs> m_lastHoverExited;
};

class InteractorEventProxy final : public BaseInteractionRelay {
    HOST_TYPE(InteractorEventProxy, BaseInteractionRelay, HOST_FIELD(m_interactor))

protected:
    void OnCreated() override { RelayAll(Required(*this, m_interactor)); }

private:
    Host::Ref<Host::Interactor> m_interactor;
};

/// Relays an interactable's events only for interactors whose object holds one of the tags.
class TagDetectionInteractableEvent final : public BaseInteractionRelay {
    HOST_TYPE(TagDetectionInteractableEvent, BaseInteractionRelay, HOST_FIELD(m_interactable), HOST_FIELD(m_targetTags))

protected:
    void OnCreated() override { RelayAll(Required(*this, m_interactable)); }
    bool IsRelayed(const Host::InteractionArgs& args) const override;

private:
    Host::Ref<Host::Interactable> m_interactable;
    std::vector<Host::Ref<DataInteractionTag>> m_targetTags;
};

}  // namespace Event

/// Raises an event when all things of a group have reached the same state: all held, all let go, all touched and so on.
/// A hand holds a thing just as a socket does. It listens only while it is enabled.
class CompositeAllInteractableEvent final : public Host::Component {
    HOST_TYPE(CompositeAllInteractableEvent, Host::Component, HOST_FIELD(m_interactables), HOST_FIELD(m_selectEntered),
              HOST_FIELD(m_selectExited), HOST_FIELD(m_hoverEntered), HOST_FIELD(m_hoverExited),
              HOST_FIELD(m_activated), HOST_FIELD(m_deactivated))

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    using State = bool (Host::Interactable::*)() const;

    void ListenTo(Host::Interactable& member);
    void InvokeIfAll(State state, bool value, const Host::AuthoredEvent<>& event) const;
    void OnActivated(const Host::ActivateArgs& args);
    void OnDeactivated(const Host::ActivateArgs& args);

    std::vector<Host::Ref<Host::Interactable>> m_interactables;
    Host::AuthoredEvent<> m_selectEntered;
    Host::AuthoredEvent<> m_selectExited;
    Host::AuthoredEvent<> m_hoverEntered;
    Host::AuthoredEvent<> m_hoverExited;
    Host::AuthoredEvent<> m_activated;
    Host::AuthoredEvent<> m_deactivated;

    std::vector<Host::Ref<Host::Interactable>> m_activateInteractables;
    Host::SubscriptionGroup m_subscriptions;
};

/// Splits a hover event, which content passes on to it, by whether the interactor holds something.
class InteractorSelectedOnHoverEnteredFilter final : public Host::Component {
    HOST_TYPE(InteractorSelectedOnHoverEnteredFilter, Host::Component, HOST_FIELD(m_notSelected),
              HOST_FIELD(m_selected), HOST_OPERATION(OnHoverEnteredFilterdWithSelect))

public:
    void OnHoverEnteredFilterdWithSelect(const Host::HoverEnterArgs& args);

private:
    Host::AuthoredEvent<> m_notSelected;
    Host::AuthoredEvent<> m_selected;
};

}  // namespace Fennic::Solvane::Interaction
