/*
 * Copies the device's buttons into a container of states, one for each kind of hand, and answers
 * questions about them. The constructor subscribes to the device, and `Follow` writes what arrives
 * into the container. Grab input can be cut off from the device for a time, and releases missed
 * meanwhile are made up for afterwards. `SetButtonActive` writes to the same container without the
 * device, so the queries and streams treat both sources alike.
 */
#include "engine/core/hub/VelinInput.h"

#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

#include <algorithm>
#include <utility>

namespace Fennic::Velin {

using Platform::VRDefine::Buttons;
using Platform::VRDefine::HandType;
using UInput::ButtonType;
using UInput::TargetHandType;

namespace {

constexpr TargetHandType AllHands[] = {TargetHandType::Any, TargetHandType::Left, TargetHandType::Right,
                                       TargetHandType::Primary, TargetHandType::Secondary};

// A device button reaches the container only through a row here.
constexpr std::pair<Buttons, ButtonType> ButtonsOfTheDevice[] = {
    {Buttons::DebugScreen, ButtonType::OpenDebugScreen},
    {Buttons::DebugReserved, ButtonType::DebugReserved},
    {Buttons::TriggerAction, ButtonType::Trigger},
    {Buttons::TriggerOnly, ButtonType::TriggerOnly},
    {Buttons::GripAction, ButtonType::Grab},
    {Buttons::Cancel, ButtonType::Cancel},
    {Buttons::InGameMenu, ButtonType::OpenInGameMenu},
    {Buttons::OutGameMenu, ButtonType::OpenOutGameMenu},
    {Buttons::Teleport, ButtonType::Teleport},
    {Buttons::Skip, ButtonType::SoftSkip},
    {Buttons::MoveUp, ButtonType::DirectionUp},
    {Buttons::MoveDown, ButtonType::DirectionDown},
    {Buttons::MoveLeft, ButtonType::DirectionLeft},
    {Buttons::MoveRight, ButtonType::DirectionRight},
    {Buttons::Decide, ButtonType::Decide},
    {Buttons::PositionReset, ButtonType::Crouch},
};

/// Publishes nothing for the secondary hand: its buttons are pressed only by `SetButtonActive`.
Host::Observable<bool> GetPlatformButtonObservable(TargetHandType handType, Buttons button) {
    // The platform has to exist before `VelinInput` is constructed, since it is used at once.
    const auto platform = Platform::VRPlatformManager::Platform();
    switch (handType) {
        case TargetHandType::Any:
            return platform->ButtonAsObservable(HandType::Both, button);
        case TargetHandType::Left:
            return platform->ButtonAsObservable(HandType::Left, button);
        case TargetHandType::Right:
            return platform->ButtonAsObservable(HandType::Right, button);
        case TargetHandType::Primary:
            return platform->ButtonPrimaryHandAsObservable(button);
        case TargetHandType::Secondary:
            return {};
    }
    // A new `TargetHandType` needs its own case above, because reaching this point is undefined
    // behaviour.
    std::unreachable();
}

}  // namespace

VelinInput::VelinInput() {
    for (const TargetHandType handType : AllHands) {
        for (const auto& [source, button] : ButtonsOfTheDevice) {
            Follow(GetPlatformButtonObservable(handType, source), handType, button);
        }
    }
}

void VelinInput::Follow(const Host::Observable<bool>& source, TargetHandType handType, ButtonType button) {
    source
        .Subscribe([=, this](bool isActive) {
            // While grab input is not taken, the container keeps its last grab state. An opened
            // hand is only noted, and closing it again removes the note.
            if (button != ButtonType::Grab || m_isTakeGrabInput) {
                m_container.SetButtonActive(handType, button, isActive);
            } else if (isActive) {
                std::erase(m_openedHands, handType);
            } else {
                m_openedHands.push_back(handType);
            }
        })
        .AddTo(this);
}

// If the left hand held something when the input was cut off and has opened since, its release is
// published here. If it opened and closed again, the grab simply goes on.
void VelinInput::SetIsTakeGrabInput(bool isTaken) {
    m_isTakeGrabInput = isTaken;
    if (isTaken) {
        // The list is emptied before the releases go out, so a subscriber that changes it does not
        // disturb this loop.
        for (const TargetHandType hand : std::exchange(m_openedHands, {})) {
            m_container.SetButtonActive(hand, ButtonType::Grab, false);
        }
    }
}

UInput::ButtonStatusContainer& VelinInput::ButtonStatus(TargetHandType handType, ButtonType button) {
    return m_container.HandStatus(handType).ButtonStatus(button);
}

Host::Observable<Host::Unit> VelinInput::ReleasedByEitherHandAsObservable(std::initializer_list<ButtonType> buttons) {
    Host::Observable<bool> changes;
    for (const ButtonType button : buttons) {
        for (const TargetHandType hand : {TargetHandType::Left, TargetHandType::Right}) {
            // The present state is skipped, so a button that is up at the subscription does not
            // count as released.
            changes = changes.Merge(ButtonStatus(hand, button).ReactiveActive().SkipCurrent());
        }
    }
    // Press left, press right, release left, release right: the stream emits once, at the release
    // of the left.
    return changes
        .Changes()  // of two releases without a press between them, only the first counts
        .Where([](bool isPressed) { return !isPressed; })
        .AsUnit();
}

// Gives -1 if neither button was pressed with either hand. A left `Trigger` in frame 120 and a
// right `Decide` in frame 200 give 200.
std::int64_t VelinInput::FrameOfClick() {
    std::int64_t latest = -1;
    for (const TargetHandType hand : {TargetHandType::Left, TargetHandType::Right}) {
        for (const ButtonType button : {ButtonType::Trigger, ButtonType::Decide}) {
            latest = std::max(latest, ButtonStatus(hand, button).FrameOfPress());
        }
    }
    return latest;
}

void VelinInput::SetButtonActive(TargetHandType handType, ButtonType button, bool isActive) {
    for (const TargetHandType each : AllHands) {
        // `Any` sets all five entries, while another type sets just its own: a press for `Left`
        // does not show under `Any`. Grab is set here even while the device's grab input is cut
        // off.
        if (handType == TargetHandType::Any || handType == each) {
            m_container.SetButtonActive(each, button, isActive);
        }
    }
}

Host::Observable<bool> VelinInput::ButtonShortOrLongAsObservable(TargetHandType hand, ButtonType button, float duration,
                                                                 Host::FramePoint timing) {
    return Host::Observable<bool>::FromLoop(
        [=, this](const Host::Emitter<bool>& emitter, const Host::CancellationToken& token) {
            return InternalButtonShortOrLongAsync(hand, button, duration, timing, emitter, token);
        });
}

// Publishes false for a short press and true for a long one. With a duration of 0.5, a release
// after 0.2 seconds publishes false at the release, and a button still held publishes true after
// 0.5 seconds without waiting for the release.
Host::Task<> VelinInput::InternalButtonShortOrLongAsync(TargetHandType hand, ButtonType button, float duration,
                                                        Host::FramePoint timing, Host::Emitter<bool> emitter,
                                                        Host::CancellationToken token) {
    // The reference stays valid across the waits because the container returns the same object for
    // a key at every call.
    const auto isPressed = [&status = ButtonStatus(hand, button)] { return status.IsActive(); };
    try {
        while (true) {
            co_await Host::WaitUntil(isPressed, token, timing);
            const auto race = Host::CancellationSource::Linked(token);
            // Stops whichever wait lost the race, also when the race ends with an exception.
            const Host::Finally stop([&] { race.Cancel(); });
            co_await Host::WhenAny(Host::Delay(duration, race.Token(), {.isUnscaled = true, .point = timing}),
                                   Host::WaitWhile(isPressed, race.Token(), timing));
            // The button's state decides, not the wait that ended first, so a button already up
            // when the delay ends counts as short.
            const bool isLong = isPressed();
            emitter.Publish(isLong);
            if (isLong) {
                // Without this wait the loop would take the same press for a new one and publish
                // true again after each further `duration`.
                co_await Host::WaitWhile(isPressed, token, timing);
            }
        }
    } catch (...) {  // whatever stops the detection completes the stream
    }
}

}  // namespace Fennic::Velin
