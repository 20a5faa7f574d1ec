/*
 * Turns timeline markers into controller vibrations and selection answers, and ends waits on
 * request. OnNotify sorts markers by their dynamic type, while a CallMarker reaches
 * NextInputCommand by name. A vibration goes from Vibrate through Ramp or Hold to VibrateCommand,
 * and the two Hand records carry its strength and tween over to the next one.
 */
#include "engine/commands/timeline/InGameStorylineController.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/player/interaction/BaseInteractionSelectionController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "host/frame/Clock.h"
#include "host/tweens/Sequence.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

#include <cmath>

namespace Fennic::Velin {

// ---- What timelines ask for ----

void InGameStorylineController::OnNotify(const Host::TimelineNode& origin, const Host::TimelineMarker& notification,
                                         const Host::Ref<Host::TimelinePlayer>& /*context*/) {
    if (const auto* const vibration = dynamic_cast<const VibrateMarker*>(&notification)) {
        OnVibrateMarker(origin, *vibration);
    } else if (const auto* const answer = dynamic_cast<const ForceSelectSelectionMarker*>(&notification)) {
        OnForceSelectSelectionMarker(*answer);
    }
}

// The distance counts in both directions: a marker at 1 s vibrates when the node is at 1.4 s or
// 0.6 s, but not at 2 s.
void InGameStorylineController::OnVibrateMarker(const Host::TimelineNode& origin, const VibrateMarker& marker) {
    constexpr double TooLateSeconds = 1;
    if (std::abs(marker.time - origin.time) < TooLateSeconds) {
        Vibrate(marker.HandType, marker.shouldEasing, marker.Duration, marker.Power, marker.Frequency,
                marker.PowerEase);
    }
}

void InGameStorylineController::OnForceSelectSelectionMarker(const ForceSelectSelectionMarker& marker) const {
    VelinManager::Interaction()->Selection()->RequestSelectionComplete(marker.m_selectionId);
}

void InGameStorylineController::NextInputCommand() {
    VelinManager::Sequence()->RequestForceCancelWait();
}

// ---- Vibration ----

void InGameStorylineController::Vibrate(HandType handType, bool shouldEasing, float duration, float power,
                                        float frequency, Host::Ease powerEase) {
    for (Hand* const hand : {&m_right, &m_left}) {
        if (handType == hand->type || handType == HandType::Both) {
            // The old tween has to go before its replacement starts, or both would write
            // lastPower. The strength reached so far stays and is where a new ramp begins.
            hand->tween.Kill();
            shouldEasing ? Ramp(*hand, duration, power, frequency, powerEase) : Hold(*hand, duration, power, frequency);
            // The callback points into this component, so the tween is linked to it.
            hand->tween.OnComplete([hand] { hand->lastPower = 0; }).LinkTo(this);
        }
    }
}

void InGameStorylineController::Ramp(Hand& hand, float duration, float power, float frequency, Host::Ease ease) {
    const auto send = [&hand, frequency](float value) {
        // Each step asks for one frame of vibration, and the next step follows with a new
        // strength. A linear ramp from 0 to 1 over 2 s sends about 0.5 after 1 s.
        VibrateCommand(hand.type, Host::Clock::FrameTime(), value, frequency);
        hand.lastPower = value;
    };
    hand.tween = Host::Tween::To([&hand] { return hand.lastPower; }, send, power, duration).Ease(ease);
}

// The controller in the player's hand vibrates in real time, so the tween is unscaled, too.
void InGameStorylineController::Hold(Hand& hand, float duration, float power, float frequency) {
    VibrateCommand(hand.type, duration, power, frequency);
    hand.lastPower = power;
    // The interval changes no value; it only times the vibration, so that lastPower drops to 0 at
    // its end. After a 2 s hold at 0.5, a ramp begun at 1 s starts from 0.5, and one begun at 3 s
    // from 0.
    hand.tween = Host::Sequence().Interval(duration).Unscaled();
    hand.tween.Play();
}

void InGameStorylineController::VibrateCommand(HandType handType, float duration, float power, float frequency) {
    if (const auto platform = Platform::VRPlatformManager::Platform()) {
        platform->Vibrate(handType, duration, power, frequency);
    }
}

}  // namespace Fennic::Velin
