// Stores which buttons are pressed, for each `TargetHandType`. A button that was never pressed counts as released.
#pragma once

#include "host/objects/types/Enum.h"
#include "host/streams/Stream.h"

#include <map>

namespace Fennic::Velin::UInput {

/// `Any` stands for either hand. Which one is `Primary` can change while a button is held.
HOST_ENUM(TargetHandType, Any, Left, Right, Primary, Secondary)

HOST_ENUM(ButtonType, OpenDebugScreen, DebugReserved, Trigger, Grab, Cancel, OpenInGameMenu, OpenOutGameMenu, Teleport,
          SoftSkip, DirectionUp, DirectionDown, DirectionLeft, DirectionRight, Decide, Crouch, TriggerOnly, Count)

class ButtonStatusContainer {
public:
    bool IsActive() const { return m_reactiveActive.Value(); }
    void SetIsActive(bool isActive);
    Host::ReadOnlyValue<bool> ReactiveActive() const { return m_reactiveActive.ReadOnly(); }

    /// The frame of the last press, and -1 before the first.
    std::int64_t FrameOfPress() const { return m_frameOfPress; }

    /// Emit each time the button is pressed, or released, after the subscription.
    Host::Observable<Host::Unit> ActivatedAsObservable() const { return ChangesTo(true); }
    Host::Observable<Host::Unit> DeactivatedAsObservable() const { return ChangesTo(false); }

private:
    Host::Observable<Host::Unit> ChangesTo(bool isActive) const;

    Host::ReactiveValue<bool> m_reactiveActive;
    std::int64_t m_frameOfPress = -1;
};

// The two containers below return the same object for a key at every call, so callers may keep the reference.

class HandStatusContainer {
public:
    ButtonStatusContainer& ButtonStatus(ButtonType button) { return m_buttonStatus[button]; }
    void SetButtonActive(ButtonType button, bool isActive) { ButtonStatus(button).SetIsActive(isActive); }

private:
    std::map<ButtonType, ButtonStatusContainer> m_buttonStatus;
};

class InputStatusContainer {
public:
    HandStatusContainer& HandStatus(TargetHandType handType) { return m_handStatus[handType]; }
    void SetButtonActive(TargetHandType handType, ButtonType button, bool isActive) {
        HandStatus(handType).SetButtonActive(button, isActive);
    }

private:
    std::map<TargetHandType, HandStatusContainer> m_handStatus;
};

}  // namespace Fennic::Velin::UInput
