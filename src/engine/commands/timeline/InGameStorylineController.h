// Lets the markers of a timeline vibrate the controllers, answer selections and end waits. The component belongs on the
// object of the `TimelinePlayer`:
//
//     "markers": [ { "$type": "VibrateMarker", "time": 1, "Duration": 2, "Power": 1, "shouldEasing": true },
//                  { "$type": "ForceSelectSelectionMarker", "time": 8, "m_selectionId": 2 },
//                  { "$type": "CallMarker", "time": 9, "call": "NextInputCommand" } ]
#pragma once

#include "host/animation/timelines/TimelinePlayer.h"
#include "host/objects/Component.h"
#include "host/tweens/Tween.h"
#include "platform/VRDefine.h"

namespace Fennic::Velin {

/// Vibrates the controllers. A marker that is reported a second or more away from its own time is ignored.
class VibrateMarker final : public Host::TimelineMarker {
    HOST_TYPE(VibrateMarker, Host::TimelineMarker, HOST_FIELD(HandType), HOST_FIELD(Duration), HOST_FIELD(Power),
              HOST_FIELD(Frequency), HOST_FIELD(shouldEasing), HOST_FIELD(PowerEase))

public:
    Platform::VRDefine::HandType HandType = Platform::VRDefine::HandType::Both;
    float Duration = 0.5f;      // seconds
    float Power = 0.5f;         // from 0 to 1
    float Frequency = 0.5f;     // from 0 to 1
    bool shouldEasing = false;  // the strength ramps to `Power` instead of jumping there
    Host::Ease PowerEase = Host::Ease::Linear;
};

/// Answers the selection that waits for the player, if there is one.
class ForceSelectSelectionMarker final : public Host::TimelineMarker {
    HOST_TYPE(ForceSelectSelectionMarker, Host::TimelineMarker, HOST_FIELD(m_selectionId))

public:
    int m_selectionId = 1;  // the answer to give
};

class InGameStorylineController final : public Host::Component, public Host::IMarkerListener {
    HOST_TYPE(InGameStorylineController, Host::Component, HOST_OPERATION(NextInputCommand))

    using HandType = Platform::VRDefine::HandType;

public:
    void OnNotify(const Host::TimelineNode& origin, const Host::TimelineMarker& notification,
                  const Host::Ref<Host::TimelinePlayer>& context) override;
    void OnVibrateMarker(const Host::TimelineNode& origin, const VibrateMarker& marker);
    void OnForceSelectSelectionMarker(const ForceSelectSelectionMarker& marker) const;

    /// Ends the waits of the running sequence.
    void NextInputCommand();

    /// Starts a vibration in place of the hand's current one. With `shouldEasing`, its strength ramps up from that of
    /// the vibration that it replaces, or from 0 when that has ended. A ramp ends with this component.
    void Vibrate(HandType handType, bool shouldEasing, float duration, float power, float frequency,
                 Host::Ease powerEase);

    /// Passes one vibration on to the platform, if there is one.
    static void VibrateCommand(HandType handType, float duration, float power, float frequency);

private:
    struct Hand {
        HandType type;
        float lastPower = 0;
        Host::Tween tween{};  // the ramp, or the time for which a plain vibration lasts
    };

    static void Ramp(Hand& hand, float duration, float power, float frequency, Host::Ease ease);
    static void Hold(Hand& hand, float duration, float power, float frequency);

    Hand m_right{HandType::Right};
    Hand m_left{HandType::Left};
};

}  // namespace Fennic::Velin
