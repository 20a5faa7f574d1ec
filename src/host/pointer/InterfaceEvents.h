// Finds what lies under a pointer, and sends pointer events to these objects:
//
//     std::vector<Host::PointerHit> hits;
//     InterfaceEvents::Cast(record, hits);
//     InterfaceEvents::MovePointer(record, hits.empty() ? nullptr : hits.front().object);
//     pressed = InterfaceEvents::SendUp<Host::PointerDownReceiver>(record.entered, record);
//
// A `PointerModule` does this once a frame for all pointers.
//
// This folder connects pointers, such as the player's lasers, with objects and panels. To react to a pointer, implement
// an interface of Receivers.h or use PointerSource.h.
#pragma once

#include "host/objects/SceneObject.h"
#include "host/objects/Tell.h"
#include "host/pointer/PointerRecord.h"
#include "host/pointer/Receivers.h"

#include <algorithm>
#include <vector>

namespace Host {

class InterfaceEvents {
public:
    /// Fills `hits` with everything under the pointer, the frontmost first. Hits are sorted by sort layer, sort order
    /// and distance; within one panel, what is drawn later comes first.
    static void Cast(const PointerRecord& record, std::vector<PointerHit>& hits);

    /// Calls all active and enabled receivers on the object, in component order. Returns whether there are any.
    template <class Receiver>
    static bool Send(const Ref<SceneObject>& object, PointerRecord& record) {
        if (!HasReceiver<Receiver>(object)) {
            return false;
        }
        Tell<Receiver>(*object, [&](Receiver& receiver) { Receiver::Tell(receiver, record); });
        return true;
    }

    /// Returns the object, or the nearest one above it, that has a receiver of this type. Empty if there is none.
    template <class Receiver>
    static Ref<SceneObject> Nearest(Ref<SceneObject> object) {
        while (object && !HasReceiver<Receiver>(object)) {
            const Ref<Transform> parent = object->Place()->Parent();
            object = parent ? parent->Self() : nullptr;
        }
        return object;
    }

    /// Calls the receivers on the object that `Nearest` finds. Returns that object.
    template <class Receiver>
    static Ref<SceneObject> SendUp(const Ref<SceneObject>& object, PointerRecord& record) {
        const Ref<SceneObject> nearest = Nearest<Receiver>(object);
        Send<Receiver>(nearest, record);
        return nearest;
    }

    /// Moves the pointer to `object`, or to nothing if that is empty. Sends exit events from the old object upwards,
    /// then enter events from the new one upwards. Common parents of both get no event: a button is not left when the
    /// pointer moves from its label to its icon.
    static void MovePointer(PointerRecord& record, const Ref<SceneObject>& object);

    /// The selected object. Empty if there is none. `Select` sends events to the old and the new one.
    static Ref<SceneObject> Selected();
    static void Select(const Ref<SceneObject>& object, PointerRecord& record);

private:
    template <class Receiver>
    static bool HasReceiver(const Ref<SceneObject>& object) {
        return object && std::ranges::any_of(object->GetAll<Receiver>(), [](const Ref<Receiver>& receiver) {
                   return Receives(*receiver.HostObject(), Receiver::Kind);
               });
    }

    /// Whether a component receives events of this kind: it is active and enabled, and not a `PointerSource` without
    /// listeners for them.
    static bool Receives(const Object& component, PointerKind kind);
};

}  // namespace Host
