// A fact as the player takes it from the probe log's box. Its model has a `FactItemInteractable`, a `FactItemInfo`, a
// `FactItemEventSender` and the item's holder on one object; "ProbeLog/Fact" is the template.
#pragma once

#include "game/interaction/sockets/GrabInteractable.h"
#include "host/objects/AuthoredEvent.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {

class FactItemInteractable final : public Interaction::GrabInteractable {
    HOST_TYPE(FactItemInteractable, Interaction::GrabInteractable)

public:
    /// The facts that the player holds, in either hand.
    static std::vector<Host::Ref<FactItemInteractable>> InHands();

    /// Whether hands can take the fact. Sockets always can.
    bool IsSelectable() const { return m_isSelectable; }
    void SetIsSelectable(bool isSelectable) { m_isSelectable = isSelectable; }

    bool IsSelectableBy(const Host::Ref<Host::Interactor>& interactor) const override;

private:
    bool m_isSelectable = true;
};

/// Stands below the info menu, and tells the probe log when the player takes a fact and lets it go.
class FactItemEventReceiver final : public Host::Component {
    HOST_TYPE(FactItemEventReceiver, Host::Component, HOST_FIELD(EventOnSelectEntered), HOST_FIELD(EventOnSelectExited),
              HOST_OPERATION(OnSelectEntered), HOST_OPERATION(OnSelectExited))

public:
    void OnSelectEntered() { EventOnSelectEntered.Invoke(); }
    void OnSelectExited() { EventOnSelectExited.Invoke(); }

    Host::AuthoredEvent<> EventOnSelectEntered;
    Host::AuthoredEvent<> EventOnSelectExited;
    std::string FactItemId;  // of the fact that was taken or let go last
};

/// Reports to the `FactItemEventReceiver` once the engine is ready. Does nothing in a game without one.
class FactItemEventSender final : public Host::Component {
    HOST_TYPE(FactItemEventSender, Host::Component, HOST_FIELD(m_interactable))

protected:
    void OnCreated() override;

private:
    void Connect();

    Host::Ref<Host::Interactable> m_interactable;
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
