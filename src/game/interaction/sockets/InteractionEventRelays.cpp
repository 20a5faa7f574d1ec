/*
 * Passes interaction events on to authored ones. A relay subscribes to its source at creation and
 * asks `IsRelayed` before it forwards the arguments. The group subscribes while it is enabled; at
 * each select or hover event it reads the state of all members afresh, but for activation it keeps
 * its own list. The filter at the end subscribes to nothing and is called from content.
 */
#include "game/interaction/sockets/InteractionEventRelays.h"

#include "game/interaction/sockets/HolderValueFinder.h"

#include <algorithm>

namespace Fennic::Solvane::Interaction {

namespace Event {

template <class Args>
void BaseInteractionRelay::Relay(Host::AuthoredEvent<Args>& from, const Host::AuthoredEvent<Args>& to) {
    // `to` is a field of this same component, so the reference holds as long as the subscription,
    // which ends with the component.
    const auto listener = [this, &to](const Args& args) {
        if (IsRelayed(args)) {
            to.Invoke(args);
        }
    };
    from.Add(listener).AddTo(this);
}

void BaseInteractionRelay::RelayAll(Host::InteractionSide& source) {
    Relay(source.HoverEntered(), m_hoverEntered);
    Relay(source.HoverExited(), m_hoverExited);
    Relay(source.SelectEntered(), m_selectEntered);
    Relay(source.SelectExited(), m_selectExited);
}

void InteractableEventProxy::OnCreated() {
    Host::Interactable& source = Required(*this, m_interactable);
    Relay(source.FirstHoverEntered(), m_firstHoverEntered);
    Relay(source.LastHoverExited(), m_lastHoverExited);
    RelayAll(source);
}

bool TagDetectionInteractableEvent::IsRelayed(const Host::InteractionArgs& args) const {
    const TagRef tag = Module::Component::HolderValueFinder<Host::Interactor, TagRef>().Convert(args.interactor);
    const auto isIt = [&](const TagRef& each) { return InteractionTagEqualityComparer()(each, tag); };
    // An interactor without a tag is refused whatever the list holds, and an empty list lets
    // nothing through.
    return tag && std::ranges::any_of(m_targetTags, isIt);
}

}  // namespace Event

// ---- A group ----

void CompositeAllInteractableEvent::OnEnabled() {
    for (const auto& member : m_interactables) {
        if (member) {
            ListenTo(*member);
        }
    }
}

void CompositeAllInteractableEvent::OnDisabled() {
    m_subscriptions.Clear();
    // Activations do not outlast a pause: after enabling, each member must be activated again to
    // count.
    m_activateInteractables.clear();
}

void CompositeAllInteractableEvent::ListenTo(Host::Interactable& member) {
    constexpr State Held = &Host::Interactable::IsSelected;
    constexpr State Touched = &Host::Interactable::IsHovered;
    m_subscriptions.Add(member.SelectEntered().Add([this] { InvokeIfAll(Held, true, m_selectEntered); }));
    m_subscriptions.Add(member.SelectExited().Add([this] { InvokeIfAll(Held, false, m_selectExited); }));
    m_subscriptions.Add(member.HoverEntered().Add([this] { InvokeIfAll(Touched, true, m_hoverEntered); }));
    m_subscriptions.Add(member.HoverExited().Add([this] { InvokeIfAll(Touched, false, m_hoverExited); }));
    m_subscriptions.Add(member.Activated().Add([this](const Host::ActivateArgs& args) { OnActivated(args); }));
    m_subscriptions.Add(member.Deactivated().Add([this](const Host::ActivateArgs& args) { OnDeactivated(args); }));
}

// A member that was destroyed is neither held nor touched.
void CompositeAllInteractableEvent::InvokeIfAll(State state, bool value, const Host::AuthoredEvent<>& event) const {
    // An empty entry counts as false. With one of three members destroyed, "all let go" can still
    // come, but "all held" cannot.
    const auto isSo = [&](const auto& member) { return (member && ((*member).*state)()) == value; };
    if (std::ranges::all_of(m_interactables, isSo)) {
        event.Invoke();
    }
}

void CompositeAllInteractableEvent::OnActivated(const Host::ActivateArgs& args) {
    // A member counts once. Otherwise, in a group of two, activating the same thing twice would
    // look like both.
    if (std::ranges::find(m_activateInteractables, args.interactable) != m_activateInteractables.end()) {
        return;
    }
    m_activateInteractables.push_back(args.interactable);
    if (m_activateInteractables.size() == m_interactables.size()) {
        m_activated.Invoke();
    }
}

void CompositeAllInteractableEvent::OnDeactivated(const Host::ActivateArgs& args) {
    // Comes when the last listed member is deactivated, even if the group was never complete: in a
    // group of two, one thing activated and deactivated is enough. A member that is not listed,
    // such as one activated before a pause, raises nothing.
    if (std::erase(m_activateInteractables, args.interactable) > 0 && m_activateInteractables.empty()) {
        m_deactivated.Invoke();
    }
}

// The selection is read once, at the call; taking something later in the same hover raises nothing
// here.
void InteractorSelectedOnHoverEnteredFilter::OnHoverEnteredFilterdWithSelect(const Host::HoverEnterArgs& args) {
    (args.interactor->HasSelection() ? m_selected : m_notSelected).Invoke();
}

}  // namespace Fennic::Solvane::Interaction
