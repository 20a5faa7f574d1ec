// The device for playing with a headset and a controller in each hand:
//
// | button                    | left                | right               |
// | ------------------------- | ------------------- | ------------------- |
// | TriggerOnly, IndexGesture | trigger             | trigger             |
// | TriggerAction             | trigger             | trigger, A          |
// | GripAction, MiddleGesture | grip                | grip                |
// | Cancel                    | Y, menu             | B                   |
// | InGameMenu                | Y                   | B                   |
// | OutGameMenu               | menu                |                     |
// | Decide                    | X                   | A                   |
// | Teleport, MoveUp          | stick up            | stick up            |
// | MoveDown, -Left, -Right   | stick               | stick               |
// | PositionReset             | stick pressed       | stick pressed       |
// | ThumbGesture              | X, Y, stick pressed | A, B, stick pressed |
//
// While both controllers are switched off, mouse and keyboard work instead, and the right hand follows the head.
//
// If the headset has no recentring of its own, the player can hold the left stick down for half a second.
#pragma once

#include "host/frame/Cancellation.h"
#include "platform/devices/BaseVRPlatform.h"

#include <map>

namespace Fennic::Platform {

class VRPlatformOculus final : public BaseVRPlatform {
    HOST_TYPE(VRPlatformOculus, BaseVRPlatform, HOST_FIELD(m_desktop), HOST_FIELD(m_controllersOffSign),
              HOST_OPERATION(OnBackFromRoot))

public:
    /// Whether this is a standalone headset, which needs no computer.
    bool IsQuest() const;

    bool IsAvailableRecenter() const override { return !IsQuest(); }
    int AntiAiliasRate() const override { return IsQuest() ? 4 : 8; }
    float EyeTextureScale() const override { return 1.25f; }
    float TargetFPS() const override { return 72; }
    HandType AvailableHand() const override { return m_standIn ? HandType::Right : HandType::Both; }
    bool IsHandInEye() const override { return static_cast<bool>(m_standIn); }
    VRDefine::ControllerType GetHandControllerType(HandType hand) const override;

    void OnInitialize() override;

    bool GetButton(HandType hand, Buttons button) const override;
    bool GetButtonPressed(HandType hand, Buttons button) const override;
    bool GetButtonReleased(HandType hand, Buttons button) const override;
    bool GetTouch(HandType hand, Buttons button) const override;

    float GetAxis1D(HandType hand, Buttons button) const override;
    glm::vec2 GetAxisStick2D(HandType hand) const override;

    /// Returns 0 for a straight finger and 1 for a bent one.
    float GetFingerCurl(HandType hand, VRDefine::FingerType finger) const override;

    void SetHMDTrackingEnable(bool isEnable) override;
    void SetTrackingOrigin(VRDefine::TrackingOriginMode trackingOriginMode) override;

    /// Vibrates a controller. The duration is in real time, so that the vibration also ends while the game is paused.
    void Vibrate(HandType hand, float duration, float amplitude, float frequency) override;
    void ForceStopVibrate(HandType hand) override;

    void UnlockAchievement(int id) override;

    /// Asks the player whether to quit the game.
    void OnBackFromRoot();

protected:
    VRDefine::TrackerState InternalGetHandTrackerState(HandType hand) const override;
    void OnDestroyed() override { ForceStopVibrate(HandType::Both); }

private:
    bool IsRecenterPushing() const { return GetButton(HandType::Left, Buttons::PositionReset); }
    bool IsRecenterDown() const { return GetButtonPressed(HandType::Left, Buttons::PositionReset); }

    void LookForControllers();
    void BeginStandIn();
    void EndStandIn();

    /// Recentres the view once the player has held the button for long enough.
    Host::Task<> EmitRecenterAsync();

    static Host::Task<> VibrateAsync(HandType hand, float duration, float amplitude, float frequency,
                                     Host::CancellationToken token);

    Host::Ref<BaseVRPlatform> m_desktop;                // template of the device that stands in for the controllers
    Host::Ref<Host::SceneObject> m_controllersOffSign;  // tells the player to switch them on

    Host::Ref<BaseVRPlatform> m_standIn;     // empty while there is a controller
    HandType m_handBefore = HandType::None;  // the one that he pointed with
    double m_controllersSeenAt = 0;          // in real seconds
    int m_headsetType = 0;
    std::map<HandType, Host::CancellationSource> m_vibrations;  // the latest vibration of each hand
};

}  // namespace Fennic::Platform
