// Draws the hand guides of all `HandGuideProcessor`s. It owns one ghost hand for each side, fades it, and puts the
// avatar's hand into the pose of the guide with the highest score. One stands in the permanent scene:
//
//     if (const auto guides = HandGuideManager::Instance(); guides && guides->RightSelecting()) { ... }
//
// Each side has two rigs, each an arm with a hand joint somewhere below it: the ghost's, and an unseen one whose joint
// says where the avatar's hand goes. The manager works late in the frame, after the avatar's hands are placed and
// before `HandPoseController` bends their fingers. Without an avatar no ghost shows.
#pragma once

#include "engine/player/avatar/AvatarDefine.h"
#include "host/animation/clips/Curve.h"
#include "host/base/Color.h"
#include "host/base/Pose.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "platform/VRDefine.h"

#include <string>
#include <vector>

namespace Host {
class Material;
}

namespace Fennic::Velin {
class HandPoseController;
}  // namespace Fennic::Velin

namespace Fennic::Solvane::Interaction::Guide {

class HandGuideProcessor;

/// Returns the value for one side. Throws `InvalidOperationException` unless `side` is `Left` or `Right`.
template <class T>
T& OfSide(Platform::VRDefine::HandType side, T& left, T& right) {
    using enum Platform::VRDefine::HandType;
    if (side != Left && side != Right) {
        throw Host::InvalidOperationException("A hand guide has only a left and a right hand.");
    }
    return side == Left ? left : right;
}

class HandGuideManager final : public Host::Component {
    HOST_TYPE(HandGuideManager, Host::Component, HOST_FIELD(LeftHand), HOST_FIELD(RightHand),
              HOST_FIELD(AnimationSettings), HOST_ORDER(60))

    using HandType = Platform::VRDefine::HandType;

public:
    /// The two rigs of one side. Parts that are not set are skipped.
    struct References {
        HOST_TYPE(References, void, HOST_FIELD(Ghost), HOST_FIELD(GhostArmJoint), HOST_FIELD(GhostHandJoint),
                  HOST_FIELD(RealArmJoint), HOST_FIELD(RealHandJoint), HOST_FIELD(HandPositionOffset),
                  HOST_FIELD(HandRotationOffset), HOST_FIELD(HandPositionOffset_Real),
                  HOST_FIELD(HandRotationOffset_Real))

        /// Moves the arm of one rig so that its hand joint comes to `pose`, plus the rig's offsets.
        void SetHandPosition(const Host::Pose& pose, bool isGhost) const;

        Host::Ref<Host::SceneObject> Ghost;  // is switched on and off, and bears the visual that is faded
        Host::Ref<Host::SceneObject> GhostArmJoint;
        Host::Ref<Host::SceneObject> GhostHandJoint;
        Host::Ref<Host::SceneObject> RealArmJoint;
        Host::Ref<Host::SceneObject> RealHandJoint;
        glm::vec3 HandPositionOffset{0};  // metres, along the axes of the turned hand
        glm::vec3 HandRotationOffset{0};  // degrees
        glm::vec3 HandPositionOffset_Real{0};
        glm::vec3 HandRotationOffset_Real{0};

        // Filled at creation.
        Host::Ref<Host::Material> GhostMaterial;
        Host::Color GhostColor;
    };

    /// Each curve gives the ghost's alpha over a progress from 0 to 1.
    struct Animations {
        HOST_TYPE(Animations, void, HOST_FIELD(GhostMaterialIndex), HOST_FIELD(GhostColorName),
                  HOST_FIELD(RealHandMoveTime), HOST_FIELD(GhostToRealFadeOutCurve), HOST_FIELD(ShowGhostHandTime),
                  HOST_FIELD(ShowGhostCurve))

        int GhostMaterialIndex = 1;  // the slot of the ghost's visual that fades: the second, unless it is set
        std::string GhostColorName = "_BaseColor";
        float RealHandMoveTime = 0.3f;  // seconds in which the real hand is drawn into the pose
        Host::Curve GhostToRealFadeOutCurve = Host::Curve::Straight(0, 1, 1, 0);
        float ShowGhostHandTime = 0.3f;  // seconds in which the ghost fades in
        Host::Curve ShowGhostCurve = Host::Curve::Straight(0, 0, 1, 1);
    };

    /// The first manager that was created, for as long as it lives. Empty when there is none.
    static const Host::Ref<HandGuideManager>& Instance() { return m_instance; }
    static bool HasInstance() { return static_cast<bool>(m_instance); }

    /// Processors are listed while they are enabled, with or without a manager.
    static void AddProcessor(const Host::Ref<HandGuideProcessor>& processor);
    static void RemoveProcessor(const Host::Ref<HandGuideProcessor>& processor);

    /// Whether that hand selects any guided object.
    static bool LeftSelecting();
    static bool RightSelecting();

    /// Requests the ghost of one hand, or of `Both`, for this frame. The lowest requested alpha wins; negative ones are
    /// ignored.
    void RequestDrawGhostHand(HandType handType, float alpha);

    // ---- These throw `InvalidOperationException` unless the hand is `Left` or `Right` ----

    const References& GetHand(HandType handType) const { return OfSide(handType, LeftHand, RightHand); }

    /// Whether a guide poses the fingers of the avatar's hand.
    bool GetIsPoseSet(HandType handType) const { return static_cast<bool>(OfSide(handType, m_left, m_right).fingers); }

    /// Hides the ghost until it is requested again. Does nothing if `isDrawGhost` is true.
    void HideHand(HandType handType, bool isDrawGhost) const;
    void HideLeftHand(bool isDrawGhost) const { HideHand(HandType::Left, isDrawGhost); }
    void HideRightHand(bool isDrawGhost) const { HideHand(HandType::Right, isDrawGhost); }

    References LeftHand;
    References RightHand;
    Animations AnimationSettings;

protected:
    void OnCreated() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    struct Side {
        float ghostAlpha = -1;                         // the lowest requested in this frame; -1 for no request
        Host::Ref<Velin::HandPoseController> fingers;  // set while a guide poses them
        Velin::HandPose currentHandPose = Velin::HandPose::Neutral;

        void PoseFingers(const Host::Ref<Velin::HandPoseController>& controller, Velin::HandPose pose);
        void GiveFingersBack();
    };

    void TakeMaterial(References& hand) const;
    Host::Ref<HandGuideProcessor> PoseRigs(HandType handType);
    void GuideHand(HandType handType);
    void DrawGhost(HandType handType);

    static inline Host::Ref<HandGuideManager> m_instance;
    static inline std::vector<Host::Ref<HandGuideProcessor>> m_processors;

    Side m_left;
    Side m_right;
};

}  // namespace Fennic::Solvane::Interaction::Guide
