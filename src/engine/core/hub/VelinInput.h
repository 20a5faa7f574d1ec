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

    /// Of either hand, or of one.
    UInput::ButtonStatusContainer& ButtonStatus(ButtonType button) { return ButtonStatus(TargetHandType::Any, button); }
    UInput::ButtonStatusContainer& ButtonStatus(TargetHandType handType, ButtonType button);

    /// As if the device had reported it. `Any` means all five ways to name a hand.
    void SetButtonActive(TargetHandType handType, ButtonType button, bool isActive);

    /// For each press: true as soon as it has lasted `duration` seconds of real time, or false when it is released
    /// before. The button is looked at once in each frame, from the subscription on.
    Host::Observable<bool> ButtonShortOrLongAsObservable(TargetHandType hand, ButtonType button, float duration,
                                                         Host::FramePoint timing = Host::FramePoint::Update);

    /// While it is off, `Grab` stays as it is, whatever the grip does.
    bool IsTakeGrabInput() const { return m_isTakeGrabInput; }
    void SetIsTakeGrabInput(bool isTaken) { m_isTakeGrabInput = isTaken; }

    void OnVelinStart() override {}
    void OnVelinClose() override {}

private:
    void Follow(const Host::Observable<bool>& source, TargetHandType handType, ButtonType button);
    Host::Task<> InternalButtonShortOrLongAsync(TargetHandType hand, ButtonType button, float duration,
                                                Host::FramePoint timing, Host::Emitter<bool> emitter,
                                                Host::CancellationToken token);

    UInput::InputStatusContainer m_container;
    bool m_isTakeGrabInput = true;
};

}  // namespace Fennic::Velin
