/*
 * Detects the headset, clones a platform for it, builds the controllers around that platform, and
 * then answers questions about the rig and the hands. `Construct` publishes the instance before
 * the activation, so after a failure the manager can still be reached, but the parts that were not
 * yet made are empty. The platform has to come first, because the controllers and the picture
 * settings depend on it. Questions about hands are worked out from the object tree at each call,
 * so nothing has to be kept up to date when objects move.
 */
#include "platform/VRPlatformManager.h"

#include "foundation/core/Singleton.h"
#include "foundation/data/ColorDefine.h"
#include "host/base/Log.h"
#include "host/headset/Headset.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/Interactor.h"
#include "host/objects/Clone.h"
#include "host/picture/Camera.h"
#include "host/picture/PictureSettings.h"
#include "host/streams/Messages.h"
#include "platform/AchievementController.h"
#include "platform/CameraStateController.h"
#include "platform/RenderingController.h"
#include "platform/SpecialStateController.h"
#include "platform/devices/BaseVRPlatform.h"
#include "platform/tracking/HandTracker.h"
#include "platform/xr_rig/IRecenterController.h"

#include <algorithm>

namespace Fennic::Platform {

using VRDefine::HandType;
using VRDefine::PlatformType;

namespace {

/// In capitals or not. `word` is in small letters.
bool Contains(std::string text, std::string_view word) {
    // `tolower` is undefined for negative values, which a plain `char` may have, hence the
    // unsigned parameter. The text is a copy and can be changed in place.
    std::ranges::transform(text, text.begin(), [](unsigned char each) { return std::tolower(each); });
    return text.contains(word);
}

PlatformType DetectDevice() {
    if (!Host::Headset::IsPresent()) {
        return PlatformType::Disabled;
    }
    const std::string device = Host::Headset::DeviceName();
    // Has to come before the test for "openxr": a name with both words, such as "Oculus OpenXR",
    // counts as Oculus.
    if (Contains(device, "oculus")) {
        return PlatformType::Oculus;
    }
    const bool isOnComputer = Contains(device, "openvr") || Contains(device, "openxr");
    // `Unsupported` lies below the real devices in the enumeration, so `IsVRLoaded()` is false for
    // it, as it is for `Disabled`.
    return isOnComputer ? PlatformType::OpenVR : PlatformType::Unsupported;
}

}  // namespace

VRPlatformManager::VRPlatformManager()
    : _cameraClearColor(ColorDefine::TransparentBlack),
      m_renderingController(std::make_shared<Fennic::Platform::RenderingController>()) {}

// ---- Beginning ----

void VRPlatformManager::Construct(const Host::Ref<IRecenterController>& recenterController,
                                  const Host::Ref<PauseStream>& pauseObservable,
                                  const Host::Ref<Host::InteractionManager>& xrInteractionManager) {
    m_recenterController = recenterController;
    m_pauseObservable = pauseObservable;
    m_interactionManager = xrInteractionManager;
    // The static instance is still untouched here, so a second manager throws without replacing
    // the first.
    if (s_instance) {
        throw SingletonDuplicationException("VRPlatformManager was duplicated");
    }
    s_instance = this;
    try {
        ActivateDevice();
        // Reached only if no step has thrown. After a failure it stays false for good, so whoever
        // waits for it must look at `ActivationFailure()` too.
        m_isInitialized = true;
    } catch (...) {  // boot asks for it
        m_activationFailure = std::current_exception();
        Host::Log::Exception(m_activationFailure, this);
    }
}

void VRPlatformManager::ActivateDevice() {
    m_loadedVR = DetectDevice();
    MakePlatform();
    // Only this one exception counts as success. Others leave the method before the controllers
    // are made, and `Construct` records them.
    try {
        m_platform->OnInitialize();
    } catch (const VRDefine::NotImplementedVRPlatformException&) {  // it has nothing to prepare
    }
    MakeControllers();
    Host::PictureSettings::Current().SetSamples(m_platform->AntiAiliasRate());
    Host::Headset::Picture().eyeTextureScale = m_platform->EyeTextureScale();
}

void VRPlatformManager::MakePlatform() {
    const auto& templates = _prefabData->PrefabPlatforms;
    // The enumeration value is the index: `Oculus` is 3, so the list needs at least four entries.
    // An empty entry falls back to the first, but a list that is too short makes `at` throw.
    const auto& own = templates.at(static_cast<std::size_t>(m_loadedVR));
    const auto& chosen = own ? own : templates.front();
    if (chosen) {
        m_platform = Host::Clone(chosen, Place());
    }
    if (!m_platform) {
        throw VRDefine::MissingVRPlatformPrefabException();
    }
}

void VRPlatformManager::MakeControllers() {
    m_achievement = std::make_shared<AchievementController>(m_platform);
    m_cameraState = std::make_shared<CameraStateController>(_eyeCamera, m_dataLayerSetting);
    SetUpCamera();
    m_ffrState = std::make_shared<FFRStateController>(_defaultFFR);
    m_specialState = std::make_shared<SpecialStateController>(m_platform);
    // Needs both controllers made above. The manager reserves under its own identity, so the end
    // of busy mode releases its own reservation and leaves those of other owners.
    m_specialState->ReactiveBusyMode()
        .Subscribe([this](bool isBusy) {
            if (isBusy) {
                m_cameraState->ReserveLayerMode(VRDefine::LayerMode::Minimum, this);
            } else {
                m_cameraState->DisposeLayerMode(this);
            }
        })
        .AddTo(this);
    m_trackers = std::make_shared<TrackerController>(_trackerComponents, m_platform);
    // Until this call, the platform's base class reports `None` as the primary hand, also during
    // `OnInitialize`.
    m_platform->SetTrackerController(m_trackers);
}

void VRPlatformManager::SetUpCamera() {
    m_cameraState->SetClearColor(_cameraClearColor);
    m_cameraState->SetDefaultFarClip(_cameraFarClip);
    m_cameraState->SetDefaultNearClip(_cameraNearClip);
    // Comes last, since it goes back to the defaults that the two lines above have set.
    m_cameraState->ResetClipsToDefault();
}

void VRPlatformManager::OnCreated() {
    constexpr int CoarsestLevel = 4;
    Host::Headset::Picture().isFoveationDynamic = true;
    Host::Headset::Picture().foveationLevel = CoarsestLevel;
    // Puts the eye camera at the bottom of the renderer stack; before this, `ChangeRenderer` has
    // nothing to act on.
    m_renderingController->Push(_eyeCamera);
}

// ---- The rig ----

const Host::Ref<HandTracker>& VRPlatformManager::PrimaryHandObject() const {
    return m_trackers->PrimaryHand() == HandType::Right ? RightHandObject() : LeftHandObject();
}

const Host::Ref<HandTracker>& VRPlatformManager::SecondaryHandObject() const {
    // Without a primary hand this gives the right one, so the two methods always name opposite
    // hands.
    return m_trackers->PrimaryHand() == HandType::Right ? LeftHandObject() : RightHandObject();
}

glm::vec3 VRPlatformManager::Offset() const {
    return _trackerComponents.Offset()->LocalPosition();
}

void VRPlatformManager::SetOffset(const glm::vec3& offset) {
    _trackerComponents.Offset()->SetLocalPosition(offset);
}

Host::Pose VRPlatformManager::HeadLocalPose() const {
    const Host::Transform& offset = *_trackerComponents.Offset();
    const Host::Transform& head = *HeadObject()->MyTransform();
    // Both parts start from world values, so objects between the offset and the head make no
    // difference. If the offset is turned by 90 degrees about the vertical axis and the head by
    // 120, the result is 30.
    return {offset.PointToLocal(head.Position()), glm::inverse(offset.Rotation()) * head.Rotation()};
}

void VRPlatformManager::Recenter() {
    // Listeners are told after the controller has returned, so that they don't act on the state
    // before it.
    m_recenterController->Recenter();
    m_recenteredSubject.Publish();
}

void VRPlatformManager::OnHardwareRecentered() {
    // The headset has already moved the view, so the controller is not called again.
    m_recenteredSubject.Publish();
}

// ---- What the hands hold ----

HandType VRPlatformManager::CheckInteractorHandType(const Host::Ref<Host::Interactor>& interactor) const {
    // Climbs from the interactor's own object to the root, so it may sit at any depth below a
    // hand. An empty interactor skips the loop and gives `None`.
    for (Host::Ref<Host::Transform> place = interactor ? interactor->Place() : nullptr; place;
         place = place->Parent()) {
        if (place == LeftHandObject()->Place()) {
            return HandType::Left;
        }
        if (place == RightHandObject()->Place()) {
            return HandType::Right;
        }
    }
    return HandType::None;
}

HandType VRPlatformManager::CheckInteractorHandType(const Host::Ref<Host::Interactable>& interactable) const {
    return HandsOf(interactable->Selecting());
}

HandType VRPlatformManager::CheckInteractorHoverHandType(const Host::Ref<Host::Interactable>& interactable) const {
    return HandsOf(interactable->Hovering());
}

HandType VRPlatformManager::HandsOf(const std::vector<Host::Ref<Host::Interactor>>& interactors) const {
    const auto has = [&](HandType hand) {
        return std::ranges::any_of(interactors,
                                   [&](const auto& each) { return CheckInteractorHandType(each) == hand; });
    };
    // Two interactors of the left hand still give `Left`; one in each hand gives `Both`.
    // Interactors outside the hands don't count.
    if (has(HandType::Left)) {
        return has(HandType::Right) ? HandType::Both : HandType::Left;
    }
    return has(HandType::Right) ? HandType::Right : HandType::None;
}

std::vector<Host::Ref<Host::Interactor>> VRPlatformManager::GrabInteractors(HandType handType) const {
    switch (handType) {
        case HandType::Left:
            return {_leftHandGrabInteractor};
        case HandType::Right:
            return {_rightHandGrabInteractor};
        case HandType::Both:
            return {_leftHandGrabInteractor, _rightHandGrabInteractor};
        // For `None` the list is empty, so `ForceGrabCancel` does nothing and
        // `CheckGrabbableInteractor` returns false.
        default:
            return {};
    }
}

void VRPlatformManager::ForceGrabCancel(HandType handType) {
    if (m_interactionManager) {
        for (const auto& interactor : GrabInteractors(handType)) {
            m_interactionManager->CancelSelection(interactor);
        }
    }
}

bool VRPlatformManager::CheckGrabbableInteractor(HandType handType) const {
    return std::ranges::any_of(GrabInteractors(handType), [](const auto& each) { return each->HasSelection(); });
}

Host::Observable<Solvane::Pause::PauseData> VRPlatformManager::OnChangePauseCategoryStateAsObservable() const {
    return m_pauseObservable->AsObservable();
}

}  // namespace Fennic::Platform
