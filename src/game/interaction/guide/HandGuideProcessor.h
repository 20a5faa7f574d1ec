// Shows the player how to put a hand on its object. While a hand hovers, a ghost hand lies at the nearest pose on the
// object's surfaces. When the hand selects, the avatar's hand is drawn into that pose, and the ghost fades out:
//
//     {"$type": "HandGuideProcessor", "m_guideMode": {"HandPose": "Place"},
//      "m_settings": [{"SurfaceType": "PlaneCircle", "Plane_Radius": 0.1, "CheckLeft": true, "CheckRight": true}]}
//
// An `InteractableObject` with `m_HasGuideInteraction` feeds the processor on its own scene object; content wires the
// events of any other interactable to it. `HandGuideManager` draws the hands, and needs a worn avatar for that.
//
// A held pose stays where it is in the world, so the guide of a thing that is carried needs `FreeHand`.
#pragma once

#include "engine/player/avatar/AvatarDefine.h"
#include "game/interaction/guide/GuideSurface.h"
#include "host/interaction/InteractionArgs.h"
#include "host/objects/Component.h"
#include "host/tweens/Ease.h"
#include "platform/VRDefine.h"

#include <vector>

namespace Fennic::Solvane::Interaction::Guide {

class HandGuideManager;

/// Bit flags. `InvisibleGuide` hides the ghost; `LockSecondAxis` also aligns the hand with the surface's forward axis.
HOST_ENUM(GuideStyle, None = 0, InvisibleGuide = 1, LockSecondAxis = 2)

/// Bit flags. With `FreeHand` a hand that holds the object keeps sliding over its surface.
HOST_ENUM(LockStyle, None = 0, FreeHand = 1)

struct GuideModeSetting {
    HOST_TYPE(GuideModeSetting, void, HOST_FIELD(GuideStyle), HOST_FIELD(LockStyle), HOST_FIELD(PositionEaseType),
              HOST_FIELD(EnableLeft), HOST_FIELD(EnableRight), HOST_FIELD(DualGuide), HOST_FIELD(NoInterpolate),
              HOST_FIELD(HandPose))

    Guide::GuideStyle GuideStyle = Guide::GuideStyle::None;
    Guide::LockStyle LockStyle = Guide::LockStyle::None;
    Host::Ease PositionEaseType = Host::Ease::InQuad;  // of the real hand's way into the pose
    bool EnableLeft = true;
    bool EnableRight = true;
    bool DualGuide = false;      // both hands may be drawn in; otherwise only the one that selected last
    bool NoInterpolate = false;  // the ghost jumps instead of gliding
    Velin::HandPose HandPose = Velin::HandPose::Neutral;  // of the avatar's fingers, while the hand is drawn in
};

/// What one hand does with the guided object.
struct GuideState {
    bool EnableGuide() const { return Hovered || Selected; }
    bool LockGuide(const GuideModeSetting& setting) const;
    bool VisibleGhost(const GuideModeSetting& setting) const;
    bool ActiveRealHand() const { return Selected; }

    bool Hovered = false;
    bool Selected = false;
    bool ForceDisableGhost = false;
    bool IsLeft = false;
    int GuideIndex = -1;  // the running number of the selection; -1 while this hand does not select
};

/// One frame of a hand's guide. Each time is the seconds for which its state has lasted without a break.
struct HandState {
    bool EnableGhost() const { return EnableGhostTime > 0; }
    bool EnableDecide() const { return EnableDecideTime > 0; }

    Host::Pose Pose;             // of the ghost, in the world
    float EnableGhostTime = 0;   // a pose is found
    float EnableLockTime = 0;    // the hand holds, and the pose is locked
    float EnableDecideTime = 0;  // the real hand is drawn in
};

/// The pose of a rig's hand joint, in the world.
using AttachInfo = Host::Pose;

/// Objects that are moved onto the real hand's joint in every frame of a guide. Either may be empty.
struct AttachTarget {
    HOST_TYPE(AttachTarget, void, HOST_FIELD(RealHandLeft), HOST_FIELD(RealHandRight))

    Host::Ref<Host::SceneObject> RealHandLeft;
    Host::Ref<Host::SceneObject> RealHandRight;
};

class HandGuideProcessor final : public Host::Component {
    using HandType = Platform::VRDefine::HandType;
    using HoverEnter = const Host::HoverEnterArgs&;
    using HoverExit = const Host::HoverExitArgs&;
    using SelectEnter = const Host::SelectEnterArgs&;
    using SelectExit = const Host::SelectExitArgs&;

    HOST_TYPE(HandGuideProcessor, Host::Component, HOST_FIELD(m_settings), HOST_FIELD(m_guideMode),
              HOST_FIELD(m_attachTargets), HOST_OPERATION(OnGuide_XRTKHoverEnter),
              HOST_OPERATION(OnGuide_XRTKHoverExit), HOST_OPERATION_AS(OnGuide_XRTKSelectEnter, SelectEnter),
              HOST_OPERATION_AS(OnGuide_XRTKSelectEnter, HoverEnter),
              HOST_OPERATION_AS(OnGuide_XRTKSelectExit, SelectExit),
              HOST_OPERATION_AS(OnGuide_XRTKSelectExit, HoverExit),
              HOST_OPERATION_AS(OnGuide_XRTKEnableForceDisableGhost, HoverEnter),
              HOST_OPERATION_AS(OnGuide_XRTKEnableForceDisableGhost, HoverExit),
              HOST_OPERATION_AS(OnGuide_XRTKEnableForceDisableGhost, SelectEnter),
              HOST_OPERATION_AS(OnGuide_XRTKEnableForceDisableGhost, SelectExit),
              HOST_OPERATION_AS(OnGuide_XRTKDisableForceDisableGhost, HoverEnter),
              HOST_OPERATION_AS(OnGuide_XRTKDisableForceDisableGhost, HoverExit),
              HOST_OPERATION_AS(OnGuide_XRTKDisableForceDisableGhost, SelectEnter),
              HOST_OPERATION_AS(OnGuide_XRTKDisableForceDisableGhost, SelectExit),
              HOST_OPERATION(OnGuide_LeftHoverEnter), HOST_OPERATION(OnGuide_LeftHoverExit),
              HOST_OPERATION(OnGuide_LeftSelectEnter), HOST_OPERATION(OnGuide_LeftSelectExit),
              HOST_OPERATION(OnGuide_LeftEnableForceDisableGhost), HOST_OPERATION(OnGuide_LeftDisableForceDisableGhost),
              HOST_OPERATION(OnGuide_RightHoverEnter), HOST_OPERATION(OnGuide_RightHoverExit),
              HOST_OPERATION(OnGuide_RightSelectEnter), HOST_OPERATION(OnGuide_RightSelectExit),
              HOST_OPERATION(OnGuide_RightEnableForceDisableGhost),
              HOST_OPERATION(OnGuide_RightDisableForceDisableGhost))

public:
    // ---- What a hand does. Sides that are not enabled, or are neither `Left` nor `Right`, are ignored ----

    void SetIsHovered(HandType side, bool isHovered);
    void SetIsSelected(HandType side, bool isSelected);

    /// Hides only the ghost. Its pose is still updated.
    void SetIsGhostDisabled(HandType side, bool isDisabled);

    // ---- The same for content, for the hand that an event passes on. A hover event may set a select ----

    void OnGuide_XRTKHoverEnter(HoverEnter args) { SetIsHovered(SideOf(args), true); }
    void OnGuide_XRTKHoverExit(HoverExit args) { SetIsHovered(SideOf(args), false); }
    void OnGuide_XRTKSelectEnter(SelectEnter args) { SetIsSelected(SideOf(args), true); }
    void OnGuide_XRTKSelectEnter(HoverEnter args) { SetIsSelected(SideOf(args), true); }
    void OnGuide_XRTKSelectExit(SelectExit args) { SetIsSelected(SideOf(args), false); }
    void OnGuide_XRTKSelectExit(HoverExit args) { SetIsSelected(SideOf(args), false); }
    void OnGuide_XRTKEnableForceDisableGhost(HoverEnter args) { SetIsGhostDisabled(SideOf(args), true); }
    void OnGuide_XRTKEnableForceDisableGhost(HoverExit args) { SetIsGhostDisabled(SideOf(args), true); }
    void OnGuide_XRTKEnableForceDisableGhost(SelectEnter args) { SetIsGhostDisabled(SideOf(args), true); }
    void OnGuide_XRTKEnableForceDisableGhost(SelectExit args) { SetIsGhostDisabled(SideOf(args), true); }
    void OnGuide_XRTKDisableForceDisableGhost(HoverEnter args) { SetIsGhostDisabled(SideOf(args), false); }
    void OnGuide_XRTKDisableForceDisableGhost(HoverExit args) { SetIsGhostDisabled(SideOf(args), false); }
    void OnGuide_XRTKDisableForceDisableGhost(SelectEnter args) { SetIsGhostDisabled(SideOf(args), false); }
    void OnGuide_XRTKDisableForceDisableGhost(SelectExit args) { SetIsGhostDisabled(SideOf(args), false); }

    // ---- The same for content, for a fixed hand ----

    void OnGuide_LeftHoverEnter() { SetIsHovered(HandType::Left, true); }
    void OnGuide_LeftHoverExit() { SetIsHovered(HandType::Left, false); }
    void OnGuide_LeftSelectEnter() { SetIsSelected(HandType::Left, true); }
    void OnGuide_LeftSelectExit() { SetIsSelected(HandType::Left, false); }
    void OnGuide_LeftEnableForceDisableGhost() { SetIsGhostDisabled(HandType::Left, true); }
    void OnGuide_LeftDisableForceDisableGhost() { SetIsGhostDisabled(HandType::Left, false); }
    void OnGuide_RightHoverEnter() { SetIsHovered(HandType::Right, true); }
    void OnGuide_RightHoverExit() { SetIsHovered(HandType::Right, false); }
    void OnGuide_RightSelectEnter() { SetIsSelected(HandType::Right, true); }
    void OnGuide_RightSelectExit() { SetIsSelected(HandType::Right, false); }
    void OnGuide_RightEnableForceDisableGhost() { SetIsGhostDisabled(HandType::Right, true); }
    void OnGuide_RightDisableForceDisableGhost() { SetIsGhostDisabled(HandType::Right, false); }

    // ---- Its state ----

    const GuideModeSetting& ModeSetting() const { return m_guideMode; }
    AttachTarget& Attach() { return m_attachTargets; }

    bool IsHoverdLeft() const { return m_left.state.Hovered; }
    bool IsHoverdRight() const { return m_right.state.Hovered; }
    bool IsSelectedLeft() const { return m_left.state.Selected; }
    bool IsSelectedRight() const { return m_right.state.Selected; }
    bool IsForceDisableGhostLeft() const { return m_left.state.ForceDisableGhost; }

    // ---- This frame's result. These throw `InvalidOperationException` unless the hand is `Left` or `Right` ----

    /// The best weighted score among the hand's surfaces; -1 while the hand has no pose.
    float GetDrawScore(HandType handType) const { return HandOf(handType).score; }
    bool GetShowGhostHand(HandType handType) const;
    bool GetShowRealHand(HandType handType) const { return HandOf(handType).frame.EnableDecide(); }
    const AttachInfo& GetGhostAttach(HandType handType) const { return HandOf(handType).ghostAttach; }
    const AttachInfo& GetRealAttach(HandType handType) const { return HandOf(handType).realAttach; }

    bool ShowGhostLeftHand() const { return GetShowGhostHand(HandType::Left); }
    bool ShowGhostRightHand() const { return GetShowGhostHand(HandType::Right); }
    bool ShowRealLeftHand() const { return GetShowRealHand(HandType::Left); }
    bool ShowRealRightHand() const { return GetShowRealHand(HandType::Right); }

    // ---- The steps of a frame, which the manager calls in this order ----

    /// Finds the pose of each hand that hovers or selects.
    void UpdateGuide();

    /// Poses the manager's ghost and real rigs, and asks it for the ghost's alpha.
    void UpdateHandPosition(HandType handType, HandGuideManager& manager) const;

    /// Stores the resulting poses of the rigs' hand joints, and moves the attach target there.
    void UpdateAttach(HandType handType, const HandGuideManager& manager);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Hand {
        GuideState state;
        HandState frame{};
        float score = -1;
        AttachInfo ghostAttach{};
        AttachInfo realAttach{};
    };

    static HandType SideOf(const Host::InteractionArgs& args);
    const Hand& HandOf(HandType handType) const;

    /// Null for a side that is not guided.
    GuideState* EnabledState(HandType side);

    void UpdateHand(Hand& hand, const GuideState& otherState);

    /// The best weighted score, and its pose. Without a pose the score is -1.
    std::pair<float, Host::Pose> FindBestPose(const GuideState& state) const;
    Host::Pose Glide(const Host::Pose& from, const Host::Pose& to) const;

    std::vector<GuideSurfaceSetting> m_settings;  // if two have the same score, the first wins
    GuideModeSetting m_guideMode;
    AttachTarget m_attachTargets;

    Hand m_left{.state = {.IsLeft = true}};
    Hand m_right;
    int m_guideIndexBase = 0;
};

}  // namespace Fennic::Solvane::Interaction::Guide
