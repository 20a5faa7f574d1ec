// The device that the game is played with: a headset with two controllers, or mouse and keyboard. `VRPlatformManager`
// creates the right one at the start:
//
//     const auto platform = VRPlatformManager::Platform();
//     platform->Vibrate(HandType::Right, 0.1f, 0.5f, 0.5f);
//     platform->ButtonAsObservable(HandType::Left, Buttons::Cancel).Subscribe([this](bool isHeld) { ... }).AddTo(this);
//
// By default, this base class has no hands, buttons or other abilities. Each device overrides the functions for what it
// has.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"
#include "platform/VRDefine.h"
#include "platform/files/FileUtilities.h"

#include <glm/vec2.hpp>

#include <map>
#include <string>
#include <vector>

namespace Fennic::Platform {

class TrackerController;

class BaseVRPlatform : public Host::Component {
    HOST_TYPE(BaseVRPlatform, Host::Component)

public:
    using HandType = VRDefine::HandType;
    using Buttons = VRDefine::Buttons;

    // ---- What the device is like ----

    /// Whether the game offers a way to recentre the view. False if the device has its own.
    virtual bool IsAvailableRecenter() const { return true; }

    virtual int AntiAiliasRate() const { return 8; }
    virtual float EyeTextureScale() const { return 1.5f; }
    virtual float TargetFPS() const { return 90; }
    virtual float PitchControllerOffset() const { return 0; }
    virtual int DegreeOfFreedomHead() const { return 6; }
    virtual int DegreeOfFreedomHand() const { return 6; }
    virtual bool IsForceHandTrackingEnabled() const { return false; }

    /// Returns the hands that the device has.
    virtual HandType AvailableHand() const { return HandType::None; }

    /// Whether the device has this hand.
    bool GetHandAvailable(HandType hand) const;

    virtual VRDefine::ControllerType GetHandControllerType(HandType /*hand*/) const {
        return VRDefine::ControllerType::Disabled;
    }

    /// Whether the right hand sits in the player's eye, because he plays with the mouse.
    virtual bool IsHandInEye() const { return false; }

    // ---- Buttons: of one hand, or of any hand for `Both` ----

    virtual bool GetButton(HandType /*hand*/, Buttons /*button*/) const { return false; }

    /// Whether the button was pressed, or released, in this frame.
    virtual bool GetButtonPressed(HandType /*hand*/, Buttons /*button*/) const { return false; }
    virtual bool GetButtonReleased(HandType /*hand*/, Buttons /*button*/) const { return false; }

    virtual bool GetTouch(HandType /*hand*/, Buttons /*button*/) const { return false; }

    bool GetPrimaryHandButton(Buttons button) const;

    /// Whether the button was pressed in this frame.
    bool GetPrimaryHandButtonPressed(Buttons button) const;

    /// Publishes each change of whether the button is held. The first subscriber also gets the present state. The
    /// button is read only once per frame for all subscribers.
    Host::Observable<bool> ButtonAsObservable(HandType hand, Buttons button);

    /// Publish the button's changes on the hand that is the primary one at that time, or on the other hand. Without a
    /// primary hand, the first stream publishes nothing, and the second publishes the changes of both hands.
    Host::Observable<bool> ButtonPrimaryHandAsObservable(Buttons button);
    Host::Observable<bool> ButtonSecondaryHandAsObservable(Buttons button);

    // ---- Sticks, fingers ----

    /// Returns how far a control is pressed, from 0 to 1.
    virtual float GetAxis1D(HandType /*hand*/, Buttons /*button*/) const { return 0; }
    virtual glm::vec2 GetAxisTouchPad2D(HandType /*hand*/) const { return {0, 0}; }
    virtual glm::vec2 GetAxisStick2D(HandType /*hand*/) const { return {0, 0}; }

    /// Returns how far a finger is bent: 0 is straight, 1 is fully bent.
    virtual float GetFingerCurl(HandType /*hand*/, VRDefine::FingerType /*finger*/) const { return 1; }
    virtual bool IsHandSkeletonAvailable(HandType /*hand*/) const { return false; }

    // ---- Tracking ----

    VRDefine::TrackerState GetHandTrackerState(HandType hand) const;

    /// Publishes the present tracking state, and then its changes.
    virtual Host::Observable<VRDefine::TrackerState> HandTrackerStateChangedObservable(HandType hand);

    /// Turns the player's head to the forward direction of the rig. Does nothing with a headset.
    virtual void StraightenHead() {}

    virtual void SetHMDTrackingEnable(bool /*isEnable*/) {}
    virtual void SetTrackingOrigin(VRDefine::TrackingOriginMode /*trackingOriginMode*/) {}
    Host::ReadOnlyValue<VRDefine::TrackingOriginMode> OnTrackingOriginModeChangedAsObservable() const;

    // ---- Vibration ----

    /// Vibrates a controller for `duration` seconds. Amplitude and frequency range from 0 to 1.
    virtual void Vibrate(HandType /*hand*/, float /*duration*/, float /*amplitude*/, float /*frequency*/) {}
    virtual void ForceStopVibrate(HandType /*hand*/) {}

    // ---- Achievements, by their number in `DataAchivement` ----

    virtual void PrepareAchievement(int /*id*/) {}
    virtual void UnlockAchievement(int /*id*/) {}
    virtual void ClearAllAchievements() {}

    // ---- Save files: all in one folder. The short key is a file's name, the full key its path ----

    virtual std::string GetSavedataFolderPath() const;

    /// Returns the full keys of all files with the extension, such as ".vln", whose path contains `keyBaseName`.
    virtual std::vector<std::string> GetExistSavedataFullKeys(const std::string& saveKeyExtension,
                                                              const std::string& keyBaseName) const;
    virtual std::string ConvertToShortKey(const std::string& fullKey) const;

    /// These work like the functions in FileUtilities.h.
    virtual Host::Task<FileUtilities::ResultRead> ReadSavedataAsync(std::string shortKey);
    virtual Host::Task<FileUtilities::ResultWrite> WriteSavedataAsync(
        std::string shortKey, Host::Bytes data, std::shared_ptr<FileUtilities::Backup> backup = {});
    virtual Host::Task<FileUtilities::ResultDelete> DeleteAllSaveataAsync();

    // ---- Called by `VRPlatformManager` and its parts ----

    /// Prepares the device. Throws `NotImplementedVRPlatformException` if it needs no preparation.
    virtual void OnInitialize() { throw VRDefine::NotImplementedVRPlatformException(); }

    void SetTrackerController(Host::Ref<TrackerController> trackers);

    virtual void OnStartBusy() {}
    virtual void OnEndBusy() {}
    virtual void OnChangeSpoilerMode(bool /*isSpoiler*/) {}

protected:
    /// Returns the tracking state. Called only for hands that the device has.
    virtual VRDefine::TrackerState InternalGetHandTrackerState(HandType /*hand*/) const {
        return VRDefine::TrackerState::NotAvailable;
    }

    /// Creates the stream that `ButtonAsObservable` shares among its subscribers.
    virtual Host::Observable<bool> InternalButtonAsObservable(HandType hand, Buttons button);

    Host::ReactiveValue<VRDefine::TrackingOriginMode> m_trackingOriginModeSubject;

private:
    static int ButtonHandToHash(HandType hand, Buttons button);
    static int ButtonPrimaryHandToHash(Buttons button);
    static int ButtonSecondaryHandToHash(Buttons button);

    HandType PrimaryHand() const;

    /// Returns the stream with this number. Creates it at the first request.
    template <class Make>
    Host::Observable<bool> Cached(int hash, Make make);

    /// Returns a stream with the changes of those hands for which `test` is true at that time.
    template <class Test>
    Host::Observable<bool> ChangesOfHands(Buttons button, Test test);

    Host::Ref<TrackerController> m_trackers;
    std::map<int, Host::Observable<bool>> m_obButtonHash;
};

}  // namespace Fennic::Platform
