// Tells components what happens to their object, by an interface that those who want to know implement:
//
//     Host::Tell<ContactReceiver>(*body->Self(), [&](ContactReceiver& receiver) { receiver.OnEntered(other); });
#pragma once

#include "host/base/Guarded.h"
#include "host/objects/SceneObject.h"

namespace Host {

/// Calls `tell` for each active and enabled component of the object that is a `Receiver`, in component order. A
/// receiver may end itself or others meanwhile; a failure is logged, and the others are told. Gives how many were told.
template <class Receiver, class Function>
int Tell(const SceneObject& object, Function&& tell) {
    int told = 0;
    for (const Ref<Receiver>& receiver : object.GetAll<Receiver>()) {
        const auto* const component = static_cast<const Component*>(receiver.HostObject());
        if (!component || !component->IsActiveAndEnabled()) {
            continue;
        }
        const Pin pin = PinOf(*component);
        ++told;
        Guarded([&] { tell(*receiver); }, component);
    }
    return told;
}

}  // namespace Host
