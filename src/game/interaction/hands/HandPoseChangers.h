// Components that give the avatar's hand an authored pose in place of its gestures, while it touches, holds or points
// at something. They need a spawned avatar, and work late in the frame, just before `HandPoseController`.
//
//     { "$type": "InteractableHandPoseChanger", "m_interactable": "#torch", "m_selectHandPose": "GrabGun" }
#pragma once

#include "engine/player/avatar/AvatarDefine.h"
#include "host/interaction/ControllerInteractor.h"
#include "host/interaction/Interactable.h"
#include "platform/VRDefine.h"
#include "platform/laser/LaserController.h"

namespace Fennic::Velin {
class HandPoseController;
}

namespace Fennic::Solvane::Interaction::HandPose {

class BaseHandPoseChanger : public Host::Component {
    HOST_TYPE(BaseHandPoseChanger, Host::Component, HOST_FIELD(m_hoverHandPose), HOST_FIELD(m_hoverWeight),
              HOST_FIELD(m_selectHandPose), HOST_FIELD(m_selectWeight), HOST_ORDER(50))

protected:
    using Fingers = Fennic::Velin::HandPoseController;
    using HandType = Platform::VRDefine::HandType;

    /// One hand of the avatar, while a changer controls it.
    struct PosedHand {
        Host::Ref<Fingers> fingers;
        bool isPosed = false;  // the changer's weights are set on `fingers`
    };

    /// Calls `update` with the interactor of each hover and select event of `side`. Starts once the engine and the
    /// platform hub are ready.
    Host::Task<> FollowAsync(Host::Ref<Host::InteractionSide> side,
                             std::function<void(const Host::Ref<Host::Interactor>&)> update);

    /// Mutes the gestures, and shows the select pose or the hover pose.
    void Apply(PosedHand& hand, bool isSelecting) const;

    /// Removes both poses if they were applied: their weights would override every gesture.
    void Withdraw(PosedHand& hand) const;

    /// Withdraws the poses and unmutes the gestures.
    void GiveBack(PosedHand& hand) const;

private:
    Fennic::Velin::HandPose m_hoverHandPose = Fennic::Velin::HandPose::Neutral;
    float m_hoverWeight = 1;  // from 0 to 1
    Fennic::Velin::HandPose m_selectHandPose = Fennic::Velin::HandPose::Neutral;
    float m_selectWeight = 1;
};

/// Goes on the object of a hand's interactor or below it, and poses that hand whatever it touches or holds.
class InteractorHandPoseChanger final : public BaseHandPoseChanger {
    HOST_TYPE(InteractorHandPoseChanger, BaseHandPoseChanger, HOST_FIELD(m_controllerInteractor))

public:
    /// False while the changer of an interactable poses the hand instead.
    bool CanOverrideHandPose() const { return m_canOverrideHandPose; }
    void SetCanOverrideHandPose(bool canOverride);

protected:
    void OnStarted() override;
    void OnLateFrame() override;
    void OnDestroyed() override { GiveBack(m_hand); }

private:
    void UpdateHand();

    Host::Ref<Host::ControllerInteractor> m_controllerInteractor;
    PosedHand m_hand;
    bool m_canOverrideHandPose = true;
};

/// Poses whichever hand touches or holds an interactable, until that hand does neither.
class InteractableHandPoseChanger final : public BaseHandPoseChanger {
    HOST_TYPE(InteractableHandPoseChanger, BaseHandPoseChanger, HOST_FIELD(m_interactable),
              HOST_FIELD(m_overrideInteractorSetting))

protected:
    void OnStarted() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    struct Side : PosedHand {
        Host::Ref<InteractorHandPoseChanger> silenced;
    };

    void UpdateHand(const Host::Ref<Host::Interactor>& interactor);
    bool IsUsedBy(HandType side) const;
    void Begin(Side& hand, const Host::Ref<Host::Interactor>& interactor) const;
    void End(Side& hand) const;

    Host::Ref<Host::Interactable> m_interactable;
    bool m_overrideInteractorSetting = true;  // false leaves the posing to the hand's own changer
    Side m_leftHand;
    Side m_rightHand;
};

/// Shows the hover pose while a hand's laser points at something. It takes the hand when the laser becomes visible, so
/// an avatar that is spawned later is posed only after the laser was hidden once. The other changers run later.
class LaserHandPoseChanger final : public BaseHandPoseChanger {
    HOST_TYPE(LaserHandPoseChanger, BaseHandPoseChanger, HOST_FIELD(m_laserController), HOST_FIELD(m_isLeft),
              HOST_ORDER(49))

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    Host::Ref<Platform::LaserController> m_laserController;
    bool m_isLeft = false;
    PosedHand m_hand;
    bool m_wasVisible = false;
};

}  // namespace Fennic::Solvane::Interaction::HandPose
