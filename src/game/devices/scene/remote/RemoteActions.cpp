/*
 * Connects emitters with receivers through a shared processor that keeps the list of enabled
 * receivers. Each frame an emitter that is not paused asks for the best receiver and raises hover
 * events when the answer changes. Emitting searches again instead of using the hover, so it also
 * works while paused. Event handlers may destroy or disable either side, which is why state is
 * updated before events and references are checked after them.
 */
#include "game/devices/scene/remote/RemoteActions.h"

#include "host/base/Math.h"

namespace Fennic::Solvane::RemoteAction {

// ---- The choice ----

bool RemoteActionEventProcessor::Register(const Receiver& receiver) {
    const bool isNew = std::ranges::count(m_registeredReceivers, receiver) == 0;
    if (isNew) {
        m_registeredReceivers.push_back(receiver);
    }
    return isNew;
}

auto RemoteActionEventProcessor::CalculateReceiver(const IRemoteActionEmitter& emitter) const -> Receiver {
    constexpr float Rounding = 0.001f;  // in degrees: the cone's very edge is inside
    const glm::vec3 tip = emitter.EmitPosition();
    const glm::vec3 axis = emitter.EmitForward();
    Receiver best;
    float bestDistance = 0;
    for (const Receiver& receiver : m_registeredReceivers) {
        if (!receiver || receiver->RemoteChannelId() != emitter.RemoteChannelId()) {
            continue;
        }
        const glm::vec3 way = receiver->ReceiverPosition() - tip;
        const float distance = glm::length(way);
        // The first match may lie exactly at the maximum distance, but a later one has to be
        // strictly nearer. With receivers at 5, 3 and 3 metres in the cone, the second is chosen.
        const bool isNearest = best ? distance < bestDistance : distance <= emitter.EmitMaxDistance();
        if (isNearest && Host::Angle(axis, way) <= emitter.EmitMaxAngle() + Rounding) {
            best = receiver;
            bestDistance = distance;
        }
    }
    return best;
}

auto RemoteActionEventProcessor::RequestEmit(const IRemoteActionEmitter& emitter) -> Receiver {
    const Receiver receiver = CalculateReceiver(emitter);
    if (receiver) {
        // The search is over by now, so a handler may register or unregister receivers without
        // disturbing the loop.
        receiver->OnReceived(emitter);
    }
    return receiver;
}

void Installer::RemoteActionInstaller::InstallBindings() {
    Bind<IRemoteActionEventProcessor>().To<RemoteActionEventProcessor>();
}

// ---- The two ends ----

namespace {

/// Empty for a receiver that is gone, as its own event may have destroyed it.
Host::Ref<Host::SceneObject> ObjectOf(const Host::Ref<IRemoteActionReceiver>& receiver) {
    return receiver ? receiver->ThisObject() : nullptr;
}

}  // namespace

Host::Ref<IRemoteActionReceiver> RemoteActionEmitter::RemoteEmitReturn() {
    const auto receiver = m_manager->RequestEmit(*this);
    // The receiver's own event has already run and may have destroyed it.
    if (receiver) {
        m_eventOnEmitReceived.Invoke(receiver->ThisObject());
    }
    return receiver;
}

void RemoteActionEmitter::OnFrame() {
    if (m_isPaused) {
        return;
    }
    const auto best = m_manager->CalculateReceiver(*this);
    // With nothing in reach, the flag decides and not the reference, which is empty once the
    // hovered receiver is destroyed. The exit event is still raised that way.
    if (best ? best != m_currentHover : m_isHovering) {
        ChangeHover(best);
    }
}

void RemoteActionEmitter::ChangeHover(const Host::Ref<IRemoteActionReceiver>& receiver) {
    // Both fields change before any event, so a handler that calls back into this method sees the
    // new state.
    const auto previous = std::exchange(m_currentHover, receiver);
    if (std::exchange(m_isHovering, static_cast<bool>(receiver))) {
        if (previous) {
            previous->OnHoverExit(*this);
        }
        m_eventOnHoverExit.Invoke(ObjectOf(previous));
    }
    // An exit handler may have changed the hover again, for example by disabling this emitter, and
    // the enter events would then be out of date.
    if (receiver && receiver == m_currentHover) {
        receiver->OnHoverEnter(*this);
        m_eventOnHoverEnter.Invoke(ObjectOf(receiver));
    }
}

void RemoteActionReceiver::OnDisabled() {
    if (m_manager) {
        m_manager->Unregister(this);
    }
}

}  // namespace Fennic::Solvane::RemoteAction
