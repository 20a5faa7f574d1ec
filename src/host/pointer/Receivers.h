// What a pointer does to an object. Any component can receive it:
//
//     class Bell : public Host::Component, public Host::PointerClickReceiver {
//         void OnPointerClick(Host::PointerRecord& record) override { Ring(); }
//
// See `InterfaceEvents` for who gets which event. `PointerSource` offers all of them to others.
#pragma once

#include "host/objects/types/Enum.h"

namespace Host {

class PointerRecord;

HOST_ENUM(PointerKind, Enter, Exit, Down, Up, Click, PotentialDrag, DragBegin, Drag, DragEnd, Drop, Scroll, Selected,
          Deselected)

/// An interface with one operation, and a way to call it for those who know only the interface.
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

/// The pointer has come to the object or to something below it, and has left both.
HOST_POINTER_RECEIVER(PointerEnterReceiver, Enter, OnPointerEnter);
HOST_POINTER_RECEIVER(PointerExitReceiver, Exit, OnPointerExit);

/// Pressed; let go, wherever the pointer is by then; pressed and let go on the same object.
HOST_POINTER_RECEIVER(PointerDownReceiver, Down, OnPointerDown);
HOST_POINTER_RECEIVER(PointerUpReceiver, Up, OnPointerUp);
HOST_POINTER_RECEIVER(PointerClickReceiver, Click, OnPointerClick);

/// Pressed, and a drag may follow; it begins, goes on and ends; something that was dragged is let go above the object.
HOST_POINTER_RECEIVER(PotentialDragReceiver, PotentialDrag, OnPotentialDrag);
HOST_POINTER_RECEIVER(DragBeginReceiver, DragBegin, OnDragBegin);
HOST_POINTER_RECEIVER(DragReceiver, Drag, OnDrag);
HOST_POINTER_RECEIVER(DragEndReceiver, DragEnd, OnDragEnd);
HOST_POINTER_RECEIVER(DropReceiver, Drop, OnDrop);

HOST_POINTER_RECEIVER(ScrollReceiver, Scroll, OnScroll);

/// It has become, or is no longer, the selected object of `InterfaceEvents`.
HOST_POINTER_RECEIVER(SelectedReceiver, Selected, OnSelected);
HOST_POINTER_RECEIVER(DeselectedReceiver, Deselected, OnDeselected);

}  // namespace Host
