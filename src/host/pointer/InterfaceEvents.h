// Brings what pointers do to the objects under them:
//
//     std::vector<Host::PointerHit> hits;
//     InterfaceEvents::Cast(record, hits);
//     InterfaceEvents::MovePointer(record, hits.empty() ? nullptr : hits.front().object);
//     pressed = InterfaceEvents::SendUp<Host::PointerDownReceiver>(record.entered, record);
//
// A `PointerModule` does that once a frame for all pointers.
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
    /// Fills `hits` with all that lies under the pointer, what is in front first: by sort layer, sort order, and then
    /// distance; within one panel what is drawn later comes first.
    static void Cast(const PointerRecord& record, std::vector<PointerHit>& hits);

    /// Tells all active and enabled receivers on the object, in component order. Gives whether there were any.
    template <class Receiver>
    static bool Send(const Ref<SceneObject>& object, PointerRecord& record) {
        if (!HasReceiver<Receiver>(object)) {
            return false;
        }
        Tell<Receiver>(*object, [&](Receiver& receiver) { Receiver::Tell(receiver, record); });
        return true;
    }

    /// The object, or the nearest one above it, that has such a receiver.
    template <class Receiver>
    static Ref<SceneObject> Nearest(Ref<SceneObject> object) {
        while (object && !HasReceiver<Receiver>(object)) {
            const Ref<Transform> parent = object->Place()->Parent();
            object = parent ? parent->Self() : nullptr;
        }
        return object;
    }

    /// Tells the receivers on that nearest object, and gives it.
    template <class Receiver>
    static Ref<SceneObject> SendUp(const Ref<SceneObject>& object, PointerRecord& record) {
        const Ref<SceneObject> nearest = Nearest<Receiver>(object);
        Send<Receiver>(nearest, record);
        return nearest;
    }

    /// The pointer is on `object` now, or on nothing. Those that it has left hear of it, from the old object upwards,
    /// then those that it has entered. What lies above both hears nothing: a button is not left when the pointer moves
    /// from its label to its icon.
    static void MovePointer(PointerRecord& record, const Ref<SceneObject>& object);

    /// One object at a time is selected, or none.
    static Ref<SceneObject> Selected();
    static void Select(const Ref<SceneObject>& object, PointerRecord& record);

private:
    template <class Receiver>
    static bool HasReceiver(const Ref<SceneObject>& object) {
        return object && std::ranges::any_of(object->GetAll<Receiver>(), [](const Ref<Receiver>& receiver) {
                   return Receives(*receiver.HostObject(), Receiver::Kind);
               });
    }

    /// Active, enabled, and not a source to which nobody listens.
    static bool Receives(const Object& component, PointerKind kind);
};

}  // namespace Host
