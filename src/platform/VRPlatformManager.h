// Gives access to the player's device, and is the place to begin in `src/platform`: head and hands, buttons, lasers,
// save files, and the player's camera.
//
//     const auto head = VRPlatformManager::Instance()->HeadObject()->MyTransform();
//     VRPlatformManager::Platform()->Vibrate(VRDefine::HandType::Left, 0.1f, 1, 0.5f);
//
// There is one manager, in the permanent scene. The scene's container calls `Construct`, which detects the device and
// creates the platform for it. The game's start waits for `IsInitialized()`.
#pragma once

#include "host/base/Color.h"
#include "host/base/Pose.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"
#include "platform/FFRStateController.h"
#include "platform/PauseData.h"
#include "platform/VRDefine.h"
#include "platform/tracking/TrackerController.h"

#include <glm/vec3.hpp>

#include <exception>
#include <vector>

namespace Host {
class Camera;
class Interactable;
class InteractionManager;
class Interactor;
template <class T>
class MessageSubscriber;
}  // namespace Host

namespace Fennic::Platform {

class AchievementController;
class BaseVRPlatform;
class CameraStateController;
class DataAchivement;
class DataAxisConvert;
class DataLayerMaskCamera;
class IRecenterController;
class RenderingController;
class SpecialStateController;

/// One template for each `VRDefine::PlatformType`. The first one is used where an entry is empty.
class DataPlatformPrefabs final : public Host::Object {
    HOST_TYPE(DataPlatformPrefabs, Host::Object, HOST_FIELD(PrefabPlatforms))

public:
    std::vector<Host::Ref<BaseVRPlatform>> PrefabPlatforms;
};

class VRPlatformManager final : public Host::Component {
    HOST_TYPE(VRPlatformManager, Host::Component, HOST_FIELD(_prefabData), HOST_FIELD(_eyeCamera),
              HOST_FIELD(_trackerComponents), HOST_FIELD(_cameraClearColor), HOST_FIELD(_cameraFarClip),
              HOST_FIELD(_cameraNearClip), HOST_FIELD(_defaultFFR), HOST_FIELD(m_dataLayerSetting),
              HOST_FIELD(_skeletonAxisConverts), HOST_FIELD(_leftHandGrabInteractor),
              HOST_FIELD(_rightHandGrabInteractor), HOST_FIELD(_achivementData))

public:
    using PauseStream = Host::MessageSubscriber<Solvane::Pause::PauseData>;

    VRPlatformManager();

    // ---- The manager and its parts: empty if there is no manager, or if it has failed to create them ----

    static const Host::Ref<VRPlatformManager>& Instance() { return s_instance; }
    static bool HasInstance() { return static_cast<bool>(s_instance); }

    static Host::Ref<BaseVRPlatform> Platform() { return Part(&VRPlatformManager::m_platform); }
    static Host::Ref<AchievementController> Achievement() { return Part(&VRPlatformManager::m_achievement); }
    static Host::Ref<TrackerController> Trackers() { return Part(&VRPlatformManager::m_trackers); }
    static Host::Ref<CameraStateController> CameraState() { return Part(&VRPlatformManager::m_cameraState); }
    static Host::Ref<SpecialStateController> SpecialState() { return Part(&VRPlatformManager::m_specialState); }
    static Host::Ref<FFRStateController> FFRState() { return Part(&VRPlatformManager::m_ffrState); }
    static Host::Ref<Platform::RenderingController> RenderingController() {
        return Part(&VRPlatformManager::m_renderingController);
    }

    /// Called by the container. Throws `SingletonDuplicationException` for a second manager.
    void Construct(const Host::Ref<IRecenterController>& recenterController,
                   const Host::Ref<PauseStream>& pauseObservable,
                   const Host::Ref<Host::InteractionManager>& xrInteractionManager);

    /// Whether the device is ready for use.
    bool IsInitialized() const { return m_isInitialized; }

    /// Returns why the initialisation has failed; empty if it has not.
    const std::exception_ptr& ActivationFailure() const { return m_activationFailure; }

    VRDefine::PlatformType LoadedVR() const { return m_loadedVR; }

    /// Whether there is a headset that the game supports.
    bool IsVRLoaded() const { return m_loadedVR > VRDefine::PlatformType::Unsupported; }

    // ---- The player's rig ----

    Host::Transform* MyTransform() const { return Place(); }
    const Host::Ref<Host::Camera>& EyeCamera() const { return _eyeCamera; }
    const Host::Ref<HeadTracker>& HeadObject() const { return _trackerComponents.Head(); }
    const Host::Ref<HandTracker>& LeftHandObject() const { return _trackerComponents.LeftHand(); }
    const Host::Ref<HandTracker>& RightHandObject() const { return _trackerComponents.RightHand(); }

    /// Returns the hand that the player points with. If there is no primary hand, returns the left one.
    const Host::Ref<HandTracker>& PrimaryHandObject() const;
    const Host::Ref<HandTracker>& SecondaryHandObject() const;

    /// The local position of the rig's offset object, in metres.
    glm::vec3 Offset() const;
    void SetOffset(const glm::vec3& offset);

    /// Returns the head's pose relative to the offset object, for headsets as well as for mouse control.
    Host::Pose HeadLocalPose() const;

    // ---- Recentring ----

    void Recenter();

    /// Called when the player has recentred the view by the headset's own means.
    void OnHardwareRecentered();

    /// Publishes each recentring, by either of the two ways.
    Host::Observable<Host::Unit> PositionRecenteredObservable() const { return m_recenteredSubject; }

    // ---- What the hands hold ----

    const Host::Ref<Host::Interactor>& LeftHandGrabInteractor() const { return _leftHandGrabInteractor; }
    const Host::Ref<Host::Interactor>& RightHandGrabInteractor() const { return _rightHandGrabInteractor; }
    const Host::Ref<Host::InteractionManager>& XRInteractionManager() const { return m_interactionManager; }

    /// Returns the hand to which an interactor belongs, or `None`.
    VRDefine::HandType CheckInteractorHandType(const Host::Ref<Host::Interactor>& interactor) const;

    /// Return which hands are holding, or hovering over, an interactable.
    VRDefine::HandType CheckInteractorHandType(const Host::Ref<Host::Interactable>& interactable) const;
    VRDefine::HandType CheckInteractorHoverHandType(const Host::Ref<Host::Interactable>& interactable) const;

    /// Makes the hand drop what it holds.
    void ForceGrabCancel(VRDefine::HandType handType);

    /// Whether the hand is holding anything. For `Both`: whether at least one is.
    bool CheckGrabbableInteractor(VRDefine::HandType handType) const;

    // ---- Data for other parts of the game ----

    /// Publishes the changes that the pause system announces.
    Host::Observable<Solvane::Pause::PauseData> OnChangePauseCategoryStateAsObservable() const;

    const Host::Ref<DataAxisConvert>& SkeletonAxisConverts() const { return _skeletonAxisConverts; }
    const Host::Ref<DataAchivement>& AchivementData() const { return _achivementData; }

protected:
    void OnCreated() override;

private:
    template <class T>
    static Host::Ref<T> Part(Host::Ref<T> VRPlatformManager::* part) {
        return s_instance ? (*s_instance).*part : nullptr;
    }

    void ActivateDevice();
    void MakePlatform();
    void MakeControllers();
    void SetUpCamera();
    VRDefine::HandType HandsOf(const std::vector<Host::Ref<Host::Interactor>>& interactors) const;
    std::vector<Host::Ref<Host::Interactor>> GrabInteractors(VRDefine::HandType handType) const;

    static inline Host::Ref<VRPlatformManager> s_instance;

    Host::Ref<DataPlatformPrefabs> _prefabData;
    Host::Ref<Host::Camera> _eyeCamera;
    TrackerComponents _trackerComponents;
    Host::Color _cameraClearColor;
    float _cameraFarClip = 2000;
    float _cameraNearClip = 0.01f;
    FFRStateController::Mode _defaultFFR = FFRStateController::Mode::HighTop;
    Host::Ref<DataLayerMaskCamera> m_dataLayerSetting;
    Host::Ref<DataAxisConvert> _skeletonAxisConverts;
    Host::Ref<Host::Interactor> _leftHandGrabInteractor;
    Host::Ref<Host::Interactor> _rightHandGrabInteractor;
    Host::Ref<DataAchivement> _achivementData;

    Host::Ref<IRecenterController> m_recenterController;
    Host::Ref<PauseStream> m_pauseObservable;
    Host::Ref<Host::InteractionManager> m_interactionManager;

    VRDefine::PlatformType m_loadedVR = VRDefine::PlatformType::Disabled;
    bool m_isInitialized = false;
    std::exception_ptr m_activationFailure;
    Host::Ref<BaseVRPlatform> m_platform;
    Host::Ref<AchievementController> m_achievement;
    Host::Ref<CameraStateController> m_cameraState;
    Host::Ref<FFRStateController> m_ffrState;
    Host::Ref<SpecialStateController> m_specialState;
    Host::Ref<TrackerController> m_trackers;
    Host::Ref<Platform::RenderingController> m_renderingController;
    Host::Subject<Host::Unit> m_recenteredSubject;
};

}  // namespace Fennic::Platform
