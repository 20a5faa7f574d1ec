/*
 * Turns button states that are polled from the device into shared streams, and answers questions
 * about the hands. A stream is made at the first request and then kept under a number for its
 * button and hand. The streams for the primary and the secondary hand are filtered from the kept
 * streams of the right and left hands.
 */
#include "platform/devices/BaseVRPlatform.h"

#include "host/streams/TimeStreams.h"
#include "platform/tracking/TrackerController.h"

namespace Fennic::Platform {

// ---- What the device is like ----

bool BaseVRPlatform::GetHandAvailable(HandType hand) const {
    // If only the left hand is available, `Both` gives false.
    return AvailableHand() == HandType::Both || AvailableHand() == hand;
}

void BaseVRPlatform::SetTrackerController(Host::Ref<TrackerController> trackers) {
    m_trackers = std::move(trackers);
}

BaseVRPlatform::HandType BaseVRPlatform::PrimaryHand() const {
    return m_trackers ? m_trackers->PrimaryHand() : HandType::None;
}

// ---- Buttons ----

bool BaseVRPlatform::GetPrimaryHandButton(Buttons button) const {
    return GetButton(PrimaryHand(), button);
}

bool BaseVRPlatform::GetPrimaryHandButtonPressed(Buttons button) const {
    return GetButtonPressed(PrimaryHand(), button);
}

Host::Observable<bool> BaseVRPlatform::InternalButtonAsObservable(HandType hand, Buttons button) {
    // The stream ends with the component, since the function it polls uses `this`.
    return Host::Watch([this, hand, button] { return GetButton(hand, button); }).TakeUntilDestroyed(this);
}

// Eight numbers for each button: its hands, then the primary hand and the other one.
int BaseVRPlatform::ButtonHandToHash(HandType hand, Buttons button) {
    // Hands take 0 to 3, which leaves 4 and 5 for the two below. Button 2 gives 17 for `Right`, 20
    // for the primary hand and 21 for the secondary one.
    return static_cast<int>(hand) + static_cast<int>(button) * 8;
}

int BaseVRPlatform::ButtonPrimaryHandToHash(Buttons button) {
    return static_cast<int>(button) * 8 + 4;
}

int BaseVRPlatform::ButtonSecondaryHandToHash(Buttons button) {
    return static_cast<int>(button) * 8 + 5;
}

template <class Make>
Host::Observable<bool> BaseVRPlatform::Cached(int hash, Make make) {
    const auto found = m_obButtonHash.find(hash);
    // `make` may add entries itself, as `ChangesOfHands` does through `ButtonAsObservable`, so
    // `found` must not be used after it has run.
    return found != m_obButtonHash.end() ? found->second : m_obButtonHash.emplace(hash, make().Share()).first->second;
}

Host::Observable<bool> BaseVRPlatform::ButtonAsObservable(HandType hand, Buttons button) {
    constexpr double SecondsAfterFailure = 1;
    // The stream is kept, so without the retry one error would end it for later subscribers too.
    return Cached(ButtonHandToHash(hand, button),
                  [&] { return InternalButtonAsObservable(hand, button).Retry(SecondsAfterFailure); });
}

template <class Test>
Host::Observable<bool> BaseVRPlatform::ChangesOfHands(Buttons button, Test test) {
    const auto changesOf = [&](HandType hand) {
        // The test runs at each change, so a switch of the primary hand takes effect in existing
        // streams. It is copied, because the stream outlives this call.
        return ButtonAsObservable(hand, button).Where([test, hand] { return test(hand); });
    };
    return changesOf(HandType::Right).Merge(changesOf(HandType::Left));
}

Host::Observable<bool> BaseVRPlatform::ButtonPrimaryHandAsObservable(Buttons button) {
    return Cached(ButtonPrimaryHandToHash(button),
                  [&] { return ChangesOfHands(button, [this](HandType hand) { return hand == PrimaryHand(); }); });
}

Host::Observable<bool> BaseVRPlatform::ButtonSecondaryHandAsObservable(Buttons button) {
    // While the primary hand is `None`, both hands pass this test and neither passes the one for
    // the primary hand.
    return Cached(ButtonSecondaryHandToHash(button),
                  [&] { return ChangesOfHands(button, [this](HandType hand) { return hand != PrimaryHand(); }); });
}

// ---- Tracking ----

VRDefine::TrackerState BaseVRPlatform::GetHandTrackerState(HandType hand) const {
    return GetHandAvailable(hand) ? InternalGetHandTrackerState(hand) : VRDefine::TrackerState::NotAvailable;
}

Host::Observable<VRDefine::TrackerState> BaseVRPlatform::HandTrackerStateChangedObservable(HandType hand) {
    return Host::Watch([this, hand] { return GetHandTrackerState(hand); }).TakeUntilDestroyed(this);
}

Host::ReadOnlyValue<VRDefine::TrackingOriginMode> BaseVRPlatform::OnTrackingOriginModeChangedAsObservable() const {
    return m_trackingOriginModeSubject.ReadOnly();
}

}  // namespace Fennic::Platform
