// Components for scenes that bring hand models and guides of their own, and switch them by authored events.
#pragma once

#include "host/interaction/Interactable.h"

#include <string_view>
#include <vector>

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::Interaction::Guide {

/// Switches four animated hand models on and off, and plays finger poses on them. Any of them may be missing. Each time
/// it is enabled it returns to its initial flags and poses.
class HandGuidePoseController final : public Host::Component {
    HOST_TYPE(HandGuidePoseController, Host::Component, HOST_FIELD(m_initialFlag), HOST_FIELD(m_initialLeftPose),
              HOST_FIELD(m_initialRightPose), HOST_FIELD(m_leftGhostHand), HOST_FIELD(m_leftRealHand),
              HOST_FIELD(m_rightGhostHand), HOST_FIELD(m_rightRealHand), HOST_OPERATION(SetDrawFlag),
              HOST_OPERATION(SetPoseLeft), HOST_OPERATION(SetPoseRight))

public:
    /// Bit flags of the models that are shown.
    HOST_INNER_ENUM(UseFlags, None = 0, LeftGhostHand = 1, LeftRealHand = 2, RightGhostHand = 4, RightRealHand = 8)
    HOST_INNER_ENUM(Pose, Idle, Open, Grab, Grip, Pointing)

    UseFlags CurrentFlag() const { return m_currentFlag; }
    void SetDrawFlag(UseFlags flags);

    /// Plays the pose on the ghost and the real hand of that side.
    void SetPoseLeft(Pose pose);
    void SetPoseRight(Pose pose);

    /// Returns the name of the animator state for a pose; the state of `Idle` for an invalid value.
    static std::string_view GetLeftPoseName(Pose pose);
    static std::string_view GetRightPoseName(Pose pose);

protected:
    void OnEnabled() override { ApplyInitialState(); }
    void OnStarted() override { ApplyInitialState(); }

private:
    void ApplyInitialState();

    UseFlags m_initialFlag = UseFlags::None;
    Pose m_initialLeftPose = Pose::Idle;
    Pose m_initialRightPose = Pose::Idle;
    Host::Ref<Host::StateAnimator> m_leftGhostHand;
    Host::Ref<Host::StateAnimator> m_leftRealHand;
    Host::Ref<Host::StateAnimator> m_rightGhostHand;
    Host::Ref<Host::StateAnimator> m_rightRealHand;

    UseFlags m_currentFlag = UseFlags::None;
};

/// Names the interactable to which a `GuideInteractableProcessor` guides the hand.
class GuideInteractableFacade final : public Host::Component {
    HOST_TYPE(GuideInteractableFacade, Host::Component, HOST_FIELD(m_targetInteractable),
              HOST_FIELD(m_disableAfterTargetSelected))

public:
    const Host::Ref<Host::Interactable>& TargetInteractable() const { return m_targetInteractable; }

    /// Whether the guide is switched off when the target is taken for the first time.
    bool DisableAfterTargetSelected() const { return m_disableAfterTargetSelected; }

private:
    Host::Ref<Host::Interactable> m_targetInteractable;
    bool m_disableAfterTargetSelected = false;
};

/// Switches the interactables of a guide together. While the guide is on, it reports when the facade's target is taken
/// and let go under a hovering interactor.
class GuideInteractableProcessor final : public Host::Component {
    HOST_TYPE(GuideInteractableProcessor, Host::Component, HOST_FIELD(m_guideInteractableFacade),
              HOST_FIELD(m_guideInteractables), HOST_FIELD(m_targetInteractorLayerMask),
              HOST_FIELD(m_targetSelectEntered), HOST_FIELD(m_targetSelectExited), HOST_FIELD(m_enabledGuide),
              HOST_OPERATION(SetEnabledGuide))

public:
    bool EnabledGuide() const { return m_enabledGuide; }
    void SetEnabledGuide(bool isEnabled);

protected:
    void OnCreated() override { SetEnabledGuide(m_enabledGuide); }
    void OnEnabled() override;
    void OnDisabled() override { m_listening.Clear(); }

private:
    bool Counts(const Host::InteractionArgs& args) const;
    void OnTargetSelectEntered(const Host::SelectEnterArgs& args);
    void OnTargetSelectExited(const Host::SelectExitArgs& args) const;

    Host::Ref<GuideInteractableFacade> m_guideInteractableFacade;
    std::vector<Host::Ref<Host::Interactable>> m_guideInteractables;
    Host::InteractionLayers m_targetInteractorLayerMask = Host::InteractionLayers::All();  // others are ignored
    Host::AuthoredEvent<> m_targetSelectEntered;
    Host::AuthoredEvent<> m_targetSelectExited;
    bool m_enabledGuide = true;

    Host::SubscriptionGroup m_listening;
};

}  // namespace Fennic::Solvane::Interaction::Guide
