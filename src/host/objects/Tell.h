// Tells the components of an object what happens to it. Components that want to know implement an interface:
//
//     Host::Tell<ContactReceiver>(*body->Self(), [&](ContactReceiver& receiver) { receiver.OnEntered(other); });
#pragma once

#include "host/base/Guarded.h"
#include "host/objects/SceneObject.h"

namespace Host {

/// Calls `tell` for each active and enabled component of the object that implements `Receiver`, in component order. A
/// receiver may destroy itself or others meanwhile. An exception is logged, and the others are told. Returns how many
/// components were told.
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
