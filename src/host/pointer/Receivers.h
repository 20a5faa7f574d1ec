// The interfaces through which components receive pointer events:
//
//     class Bell : public Host::Component, public Host::PointerClickReceiver {
//         void OnPointerClick(Host::PointerRecord& record) override { Ring(); }
//
// `InterfaceEvents` decides which object gets an event. `PointerSource` publishes all events as streams.
#pragma once

#include "host/objects/types/Enum.h"

namespace Host {

class PointerRecord;

HOST_ENUM(PointerKind, Enter, Exit, Down, Up, Click, PotentialDrag, DragBegin, Drag, DragEnd, Drop, Selected,
          Deselected)

/// Declares an interface with one operation. `Tell` calls that operation, so that templates need not know its name.
#define HOST_POINTER_RECEIVER(Name, kind, Operation)              \
    class Name {                                                  \
    public:                                                       \
        static constexpr PointerKind Kind = PointerKind::kind;    \
        static void Tell(Name& receiver, PointerRecord& record) { \
            receiver.Operation(record);                           \
        }                                                         \
        virtual ~Name() = default;                                \
        virtual void Operation(PointerRecord& record) = 0;        \
    }

/// Enter: the pointer has moved onto the object or something below it. Exit: it has left both.
HOST_POINTER_RECEIVER(PointerEnterReceiver, Enter, OnPointerEnter);
HOST_POINTER_RECEIVER(PointerExitReceiver, Exit, OnPointerExit);

/// Down: the button was pressed on the object. Up: it was released, wherever the pointer is by then. Click: it was
/// pressed and released on the same object.
HOST_POINTER_RECEIVER(PointerDownReceiver, Down, OnPointerDown);
HOST_POINTER_RECEIVER(PointerUpReceiver, Up, OnPointerUp);
HOST_POINTER_RECEIVER(PointerClickReceiver, Click, OnPointerClick);

/// PotentialDrag: the button was pressed, and a drag may follow. DragBegin, Drag and DragEnd: the object is dragged.
/// Drop: another object was dragged, and released over this one.
HOST_POINTER_RECEIVER(PotentialDragReceiver, PotentialDrag, OnPotentialDrag);
HOST_POINTER_RECEIVER(DragBeginReceiver, DragBegin, OnDragBegin);
HOST_POINTER_RECEIVER(DragReceiver, Drag, OnDrag);
HOST_POINTER_RECEIVER(DragEndReceiver, DragEnd, OnDragEnd);
HOST_POINTER_RECEIVER(DropReceiver, Drop, OnDrop);

/// The object has become the selected object of `InterfaceEvents`, or is no longer.
HOST_POINTER_RECEIVER(SelectedReceiver, Selected, OnSelected);
HOST_POINTER_RECEIVER(DeselectedReceiver, Deselected, OnDeselected);

}  // namespace Host
