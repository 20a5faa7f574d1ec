/*
 * Passes calls from authored events on to the thing that a socket holds now. Target looks it up
 * afresh each time, and the operations do nothing for an empty socket. A change of layers is only
 * noted when requested, and OnFrame carries it out.
 */
#include "game/interaction/sockets/SocketSelectTargetProxy.h"

#include "game/interaction/sockets/InteractionTagFilteredInteractors.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Errors.h"

namespace Fennic::Solvane::Interaction {

void SocketSelectTargetProxy::OnCreated() {
    m_interactor = Self()->Get<InteractionTagFilteredSocketInteractor>();
    if (!m_interactor) {
        throw Host::MissingComponentException(
            fmt::format("\"{}\" needs an InteractionTagFilteredSocketInteractor.", ObjectName()));
    }
    // Read once, from the socket and not from the thing, so later changes to the socket's layers
    // do not alter it.
    m_origInteractionLayerMask = m_interactor->GetInteractionLayers();
}

void SocketSelectTargetProxy::OnFrame() {
    // The request is used up even if the socket is empty, so it cannot hit a thing that arrives
    // later. Of several requests between two frames, the last one counts.
    const std::optional<bool> isEnabled = std::exchange(m_isChangeEnable, std::nullopt);
    if (isEnabled && Target()) {
        Target()->SetInteractionLayers(*isEnabled ? m_origInteractionLayerMask : Host::InteractionLayers({"Socket"}));
    }
}

Host::Ref<Host::Interactable> SocketSelectTargetProxy::Target() const {
    return m_interactor ? m_interactor->FirstSelected() : nullptr;
}

void SocketSelectTargetProxy::SetActiveSelectTarget(bool value) {
    if (const auto target = Target()) {
        target->Self()->SetActive(value);
    }
}

void SocketSelectTargetProxy::SetInteractableEnabled(bool value) {
    if (const auto target = Target()) {
        target->SetEnabled(value);
    }
}

void SocketSelectTargetProxy::SetAnimatorState(const std::string& value) {
    if (const auto animator = Target() ? Target()->Self()->Get<Host::StateAnimator>() : nullptr) {
        animator->Play(value);
    }
}

void SocketSelectTargetProxy::InvokeEvent() {
    if (const auto event = Target() ? Target()->Self()->Get<EventOfSocketSelectTargetProxy>() : nullptr) {
        event->Invoke();
    }
}

}  // namespace Fennic::Solvane::Interaction
