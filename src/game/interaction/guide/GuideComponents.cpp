/*
 * Switches and poses hand models for a scene, and ties a guide to the selection of its target. The
 * pose controller turns flag bits into active objects and a pose into an animator state for each
 * side. The processor subscribes to its target while it is enabled, and passes on only the
 * selections that pass its filter. Its on/off flag is both the state of the guide's interactables
 * and a part of that filter.
 */
#include "game/interaction/guide/GuideComponents.h"

#include "foundation/core/EnumExtension.h"
#include "host/animation/states/StateAnimator.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"

#include <array>

namespace Fennic::Solvane::Interaction::Guide {
namespace {

struct PoseStates {
    std::string_view left;
    std::string_view right;
};

const PoseStates& StatesOf(HandGuidePoseController::Pose pose) {
    // The rows are indexed by the value of `Pose`, so they must keep its order, and a new pose
    // needs a row here.
    static constexpr std::array<PoseStates, 5> States{{{"root|Rur_Avatar_m_001", "root|Rur_Avatar_m_001"},
                                                       {"root|Rur_Avatar_m_003", "root|Rur_Avatar_m_002"},
                                                       {"root|Rur_Avatar_m_005", "root|Rur_Avatar_m_004"},
                                                       {"root|Rur_Avatar_m_017", "root|Rur_Avatar_m_010"},
                                                       {"root|Rur_Avatar_m_015", "root|Rur_Avatar_m_011"}}};
    const auto index = static_cast<std::size_t>(pose);
    // A negative value turns into a huge index in the cast, so the one comparison catches both
    // ends.
    return States[index < States.size() ? index : 0];
}

void PlayOn(std::initializer_list<Host::Ref<Host::StateAnimator>> hands, std::string_view state) {
    for (const auto& hand : hands) {
        if (hand) {
            hand->Play(state);
        }
    }
}

}  // namespace

// ---- Hand models ----

void HandGuidePoseController::ApplyInitialState() {
    // The models are switched first, so the poses are played on the set that is to be shown.
    SetDrawFlag(m_initialFlag);
    SetPoseLeft(m_initialLeftPose);
    SetPoseRight(m_initialRightPose);
}

void HandGuidePoseController::SetDrawFlag(UseFlags flags) {
    m_currentFlag = flags;
    const auto show = [flags](const Host::Ref<Host::StateAnimator>& hand, UseFlags bit) {
        if (hand) {
            // Each model is set either way, so a bit that is missing from the flags hides its
            // model. LeftGhostHand with RightRealHand, 1 + 8 = 9, shows those two and hides the
            // others.
            hand->Self()->SetActive(EnumExtension::HasFlagBit(flags, bit));
        }
    };
    show(m_leftGhostHand, UseFlags::LeftGhostHand);
    show(m_leftRealHand, UseFlags::LeftRealHand);
    show(m_rightGhostHand, UseFlags::RightGhostHand);
    show(m_rightRealHand, UseFlags::RightRealHand);
}

void HandGuidePoseController::SetPoseLeft(Pose pose) {
    PlayOn({m_leftGhostHand, m_leftRealHand}, GetLeftPoseName(pose));
}

void HandGuidePoseController::SetPoseRight(Pose pose) {
    PlayOn({m_rightGhostHand, m_rightRealHand}, GetRightPoseName(pose));
}

std::string_view HandGuidePoseController::GetLeftPoseName(Pose pose) {
    return StatesOf(pose).left;
}

std::string_view HandGuidePoseController::GetRightPoseName(Pose pose) {
    return StatesOf(pose).right;
}

// ---- A guide's interactables ----

void GuideInteractableProcessor::SetEnabledGuide(bool isEnabled) {
    // The flag is stored even if the guide has no interactables, because `Counts` depends on it.
    m_enabledGuide = isEnabled;
    for (const auto& interactable : m_guideInteractables) {
        if (interactable) {
            interactable->SetEnabled(isEnabled);
        }
    }
}

void GuideInteractableProcessor::OnEnabled() {
    // The facade and its target must both be set before this component is enabled. A target that
    // is exchanged later is not followed until the next enabling.
    Host::Interactable& target = *m_guideInteractableFacade->TargetInteractable();
    m_listening.Add(target.SelectEntered().Add([this](const auto& args) { OnTargetSelectEntered(args); }));
    m_listening.Add(target.SelectExited().Add([this](const auto& args) { OnTargetSelectExited(args); }));
}

bool GuideInteractableProcessor::Counts(const Host::InteractionArgs& args) const {
    // The interactor must share at least one layer with the mask, and the target must be hovered
    // at the moment of the event.
    return m_enabledGuide && args.interactable->IsHovered() &&
           args.interactor->GetInteractionLayers().Meet(m_targetInteractorLayerMask);
}

void GuideInteractableProcessor::OnTargetSelectEntered(const Host::SelectEnterArgs& args) {
    if (!Counts(args)) {
        return;
    }
    // The guide goes off before the event is raised, so listeners already find it off. The
    // matching exit is then not reported, unless the guide has been switched on again by that
    // time.
    if (m_guideInteractableFacade->DisableAfterTargetSelected()) {
        SetEnabledGuide(false);
    }
    m_targetSelectEntered.Invoke();
}

void GuideInteractableProcessor::OnTargetSelectExited(const Host::SelectExitArgs& args) const {
    if (Counts(args)) {
        m_targetSelectExited.Invoke();
    }
}

}  // namespace Fennic::Solvane::Interaction::Guide
