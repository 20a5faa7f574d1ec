// Lets authored events act on whatever a socket holds. It goes beside an `InteractionTagFilteredSocketInteractor`, and
// does nothing while that is empty:
//
//     "m_selectEntered": [ { "to": "#socket", "call": "ChangeEnableWithInteractableLayer", "with": false } ]
#pragma once

#include "host/interaction/InteractionLayers.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

#include <optional>

namespace Host {
class Interactable;
class Interactor;
}  // namespace Host

namespace Fennic::Solvane::Interaction {

class SocketSelectTargetProxy final : public Host::Component {
    HOST_TYPE(SocketSelectTargetProxy, Host::Component, HOST_OPERATION(SetActiveSelectTarget),
              HOST_OPERATION(SetInteractableEnabled), HOST_OPERATION(SetAnimatorState),
              HOST_OPERATION(ChangeEnableWithInteractableLayer), HOST_OPERATION(InvokeEvent))

public:
    void SetActiveSelectTarget(bool value);
    void SetInteractableEnabled(bool value);

    /// Plays that state of the `StateAnimator` on the thing's object, if it has one.
    void SetAnimatorState(const std::string& value);

    /// In the proxy's next frame hook, false leaves the thing on the layer "Socket" alone, so that no hand can take it.
    /// True gives it the layers that the socket had at first.
    void ChangeEnableWithInteractableLayer(bool enable) { m_isChangeEnable = enable; }

    /// Raises the `EventOfSocketSelectTargetProxy` on the thing's object, if it has one.
    void InvokeEvent();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    Host::Ref<Host::Interactable> Target() const;

    Host::Ref<Host::Interactor> m_interactor;
    Host::InteractionLayers m_origInteractionLayerMask;
    std::optional<bool> m_isChangeEnable;  // absent when no change is requested
};

/// Goes on a thing, and gives it an event that the proxy of its socket can raise.
class EventOfSocketSelectTargetProxy final : public Host::Component {
    HOST_TYPE(EventOfSocketSelectTargetProxy, Host::Component, HOST_FIELD(m_event), HOST_OPERATION(Invoke))

public:
    void Invoke() { m_event.Invoke(); }

private:
    Host::AuthoredEvent<> m_event;
};

}  // namespace Fennic::Solvane::Interaction
