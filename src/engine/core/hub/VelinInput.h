// The buttons as the story and its interface see them, whatever the device:
//
//     VelinManager::Inputs()->ButtonStatus(ButtonType::Cancel).ActivatedAsObservable().Subscribe(...).AddTo(this);
//     if (VelinManager::Inputs()->ButtonStatus(TargetHandType::Left, ButtonType::Trigger).IsActive()) { ... }
#pragma once

#include "engine/core/hub/BaseVelinController.h"
#include "engine/core/hub/InputStatusContainer.h"
#include "host/frame/FramePoint.h"

namespace Fennic::Velin {

class VelinInput final : public BaseVelinPernamentController {
public:
    using TargetHandType = UInput::TargetHandType;
    using ButtonType = UInput::ButtonType;

    VelinInput();

    /// Returns the state of a button, for either hand or for the given one.
    UInput::ButtonStatusContainer& ButtonStatus(ButtonType button) { return ButtonStatus(TargetHandType::Any, button); }
    UInput::ButtonStatusContainer& ButtonStatus(TargetHandType handType, ButtonType button);

    /// Emits each time a hand releases one of the buttons, even while the other hand still holds it. Whoever presses
    /// with both hands at once, and opens one after the other, has clicked once. So has he who presses A, which is both
    /// `Trigger` and `Decide`.
    Host::Observable<Host::Unit> ReleasedByEitherHandAsObservable(std::initializer_list<ButtonType> buttons);

    /// The frame in which a hand last pressed one of the buttons by which the player goes on, and -1 before the first.
    std::int64_t FrameOfClick();

    /// Sets the state of a button as if the device had reported it. `Any` sets it for all five hand types.
    void SetButtonActive(TargetHandType handType, ButtonType button, bool isActive);

    /// Emits once for each press: true as soon as it has lasted `duration` seconds of real time, or false if the button
    /// is released earlier. The button is polled once in each frame.
    Host::Observable<bool> ButtonShortOrLongAsObservable(TargetHandType hand, ButtonType button, float duration,
                                                         Host::FramePoint timing = Host::FramePoint::Update);

    /// Whether the device's grip changes the `Grab` button. While this is false, `Grab` keeps its state. At the end,
    /// hands that have opened meanwhile release it, unless they are closed again.
    bool IsTakeGrabInput() const { return m_isTakeGrabInput; }
    void SetIsTakeGrabInput(bool isTaken);

    void OnVelinStart() override {}
    void OnVelinClose() override {}

private:
    void Follow(const Host::Observable<bool>& source, TargetHandType handType, ButtonType button);
    Host::Task<> InternalButtonShortOrLongAsync(TargetHandType hand, ButtonType button, float duration,
                                                Host::FramePoint timing, Host::Emitter<bool> emitter,
                                                Host::CancellationToken token);

    UInput::InputStatusContainer m_container;
    bool m_isTakeGrabInput = true;
    std::vector<TargetHandType> m_openedHands;  // while the grip was not taken
};

}  // namespace Fennic::Velin
