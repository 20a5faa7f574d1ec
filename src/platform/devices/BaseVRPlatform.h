// The device that the game is played with: a headset with two controllers, or mouse and keyboard. The hub makes the one
// that fits; everybody asks it there:
//
//     const auto platform = VRPlatformManager::Platform();
//     platform->Vibrate(HandType::Right, 0.1f, 0.5f, 0.5f);
//     platform->ButtonAsObservable(HandType::Left, Buttons::Cancel).Subscribe([this](bool isHeld) { ... }).AddTo(this);
//
// This class answers every question as if there were nothing; devices override what they have.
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

    /// The player recentres himself by a gesture, because the device has no way of its own.
    virtual bool IsAvailableRecenter() const { return true; }

    virtual int AntiAiliasRate() const { return 8; }
    virtual float EyeTextureScale() const { return 1.5f; }
    virtual float TargetFPS() const { return 90; }
    virtual float PitchControllerOffset() const { return 0; }
    virtual int DegreeOfFreedomHead() const { return 6; }
    virtual int DegreeOfFreedomHand() const { return 6; }
    virtual bool IsForceHandTrackingEnabled() const { return false; }

    /// The hands that it has at all.
    virtual HandType AvailableHand() const { return HandType::None; }

    /// True for every hand when the device has both.
    bool GetHandAvailable(HandType hand) const;

    virtual VRDefine::ControllerType GetHandControllerType(HandType /*hand*/) const {
        return VRDefine::ControllerType::Disabled;
    }

    // ---- Buttons, of one hand or of either ----

    virtual bool GetButton(HandType /*hand*/, Buttons /*button*/) const { return false; }

    /// In this frame.
    virtual bool GetButtonPressed(HandType /*hand*/, Buttons /*button*/) const { return false; }
    virtual bool GetButtonReleased(HandType /*hand*/, Buttons /*button*/) const { return false; }

    virtual bool GetTouch(HandType /*hand*/, Buttons /*button*/) const { return false; }

    bool GetPrimaryHandButton(Buttons button) const;

    /// In this frame.
    bool GetPrimaryHandButtonPressed(Buttons button) const;

    /// Whether the button is held. The first who listens gets the present state, and everybody each change. However
    /// many listen, a button is read once a frame.
    Host::Observable<bool> ButtonAsObservable(HandType hand, Buttons button);

    /// The changes of the hand that is, or is not, the primary one when they happen. Without a primary hand the first
    /// stream is silent, and the second has both.
    Host::Observable<bool> ButtonPrimaryHandAsObservable(Buttons button);
    Host::Observable<bool> ButtonSecondaryHandAsObservable(Buttons button);

    // ---- Sticks, fingers ----

    /// How far a control is pressed, from 0 to 1.
    virtual float GetAxis1D(HandType /*hand*/, Buttons /*button*/) const { return 0; }
    virtual glm::vec2 GetAxisTouchPad2D(HandType /*hand*/) const { return {0, 0}; }
    virtual glm::vec2 GetAxisStick2D(HandType /*hand*/) const { return {0, 0}; }

    /// From 0 to 1.
    virtual float GetFingerCurl(HandType /*hand*/, VRDefine::FingerType /*finger*/) const { return 1; }
    virtual bool IsHandSkeletonAvailable(HandType /*hand*/) const { return false; }

    // ---- Tracking ----

    VRDefine::TrackerState GetHandTrackerState(HandType hand) const;

    /// The present state, and its changes.
    virtual Host::Observable<VRDefine::TrackerState> HandTrackerStateChangedObservable(HandType hand);

    /// Turns the head to face along the rig, on a device that can: nobody turns a real head.
    virtual void StraightenHead() {}

    virtual void SetHMDTrackingEnable(bool /*isEnable*/) {}
    virtual void SetTrackingOrigin(VRDefine::TrackingOriginMode /*trackingOriginMode*/) {}
    Host::ReadOnlyValue<VRDefine::TrackingOriginMode> OnTrackingOriginModeChangedAsObservable() const;

    // ---- Vibration ----

    /// For so many seconds; amplitude and frequency from 0 to 1.
    virtual void Vibrate(HandType /*hand*/, float /*duration*/, float /*amplitude*/, float /*frequency*/) {}
    virtual void ForceStopVibrate(HandType /*hand*/) {}

    // ---- Achievements, by their number in `DataAchivement` ----

    virtual void PrepareAchievement(int /*id*/) {}
    virtual void UnlockAchievement(int /*id*/) {}
    virtual void ClearAllAchievements() {}

    // ---- Save files: whole files in one folder. Their short key is the name, the full key the path ----

    virtual std::string GetSavedataFolderPath() const;

    /// The full keys of all files with the extension (".vln") whose path contains `keyBaseName`.
    virtual std::vector<std::string> GetExistSavedataFullKeys(const std::string& saveKeyExtension,
                                                              const std::string& keyBaseName) const;
    virtual std::string ConvertToShortKey(const std::string& fullKey) const;

    /// See FileUtilities.h for what these promise.
    virtual Host::Task<FileUtilities::ResultRead> ReadSavedataAsync(std::string shortKey);
    virtual Host::Task<FileUtilities::ResultWrite> WriteSavedataAsync(
        std::string shortKey, Host::Bytes data, std::shared_ptr<FileUtilities::Backup> backup = {});
    virtual Host::Task<FileUtilities::ResultDelete> DeleteAllSaveataAsync();

    // ---- For the hub and what it owns ----

    /// Throws `NotImplementedVRPlatformException` when there is nothing to prepare.
    virtual void OnInitialize() { throw VRDefine::NotImplementedVRPlatformException(); }

    void SetTrackerController(Host::Ref<TrackerController> trackers);

    virtual void OnStartBusy() {}
    virtual void OnEndBusy() {}
    virtual void OnChangeSpoilerMode(bool /*isSpoiler*/) {}

protected:
    /// Asked only about hands that the device has.
    virtual VRDefine::TrackerState InternalGetHandTrackerState(HandType /*hand*/) const {
        return VRDefine::TrackerState::NotAvailable;
    }

    /// What `ButtonAsObservable` shares.
    virtual Host::Observable<bool> InternalButtonAsObservable(HandType hand, Buttons button);

    Host::ReactiveValue<VRDefine::TrackingOriginMode> m_trackingOriginModeSubject;

private:
    static int ButtonHandToHash(HandType hand, Buttons button);
    static int ButtonPrimaryHandToHash(Buttons button);
    static int ButtonSecondaryHandToHash(Buttons button);

    HandType PrimaryHand() const;

    /// The stream of that number, made at the first request.
    template <class Make>
    Host::Observable<bool> Cached(int hash, Make make);

    /// The changes of each hand, as long as it passes the test.
    template <class Test>
    Host::Observable<bool> ChangesOfHands(Buttons button, Test test);

    Host::Ref<TrackerController> m_trackers;
    std::map<int, Host::Observable<bool>> m_obButtonHash;
};

}  // namespace Fennic::Platform
