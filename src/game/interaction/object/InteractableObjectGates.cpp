// Who may touch and take an `InteractableObject`. These run for each hand and each object near it in every frame, and
// allocate nothing.
#include "game/interaction/object/InteractableObject.h"

#include "engine/characters/SubQuestManager.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/interaction/object/GameState.h"
#include "host/base/Scratch.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::InteractableObject {

using Solvane::Interaction::PlayerHands::SideOf;

bool InteractableObject::IsHoverableBy(const InteractorRef& interactor) const {
    return Admits(interactor) && IsFirstChoiceOf(interactor);
}

bool InteractableObject::IsSelectableBy(const InteractorRef& interactor) const {
    return Admits(interactor);
}

// The tests that hover and select share; a hover must also pass `IsFirstChoiceOf`. They run in
// this order and stop at the first refusal, so an inactive object costs only a flag check.
// `interactor` is dereferenced and must not be empty.
bool InteractableObject::Admits(const InteractorRef& interactor) const {
    return m_IsActive && m_allowInteractable && IsNearEnough(*interactor) && !IsSuppressedFor(interactor) &&
           FitsHand(interactor);
}

bool InteractableObject::IsNearEnough(const Host::Interactor& interactor) const {
    return !m_IsInteractableByDistance ||
           glm::distance(Place()->Position(), interactor.Place()->Position()) <= m_InteractableDistance;
}

bool InteractableObject::IsSuppressedFor(const InteractorRef& interactor) const {
    if (!m_IsSuppressInteractWhenPlayingVelinSequence) {
        return false;
    }
    const auto& quest = Solvane::SubQuest::SubQuestManager::Instance();
    // A normal sequence refuses hands only, so a socket can go on holding the object meanwhile.
    // The sub quest half refuses everybody, and drops out when there is no manager.
    return (GameState::IsNormalSequencePlaying() && SideOf(interactor) != Hand::None) ||
           (quest && quest->IsSubQuestPlaying());
}

bool InteractableObject::FitsHand(const InteractorRef& interactor) const {
    const Hand hand = HandType();
    if (hand == Hand::Both || hand == Hand::None) {
        return hand == Hand::Both;
    }
    // The side of a socket is `None`, which equals neither `Left` nor `Right`, so a one-handed
    // object refuses sockets here. Without a platform manager the side is not compared, and `Left`
    // then admits the right hand too.
    return !Platform::VRPlatformManager::HasInstance() || SideOf(interactor) == hand;
}

// Walks the interactor's targets in their order, and the first one that accepts a hover wins. With
// the targets lid, cup, and the cup asking, the cup is refused if the lid can be hovered. Asking
// another `InteractableObject` may run this method again on that object, but the nested walk stops
// at its own entry and asks only those before it, so the recursion ends.
bool InteractableObject::IsFirstChoiceOf(const InteractorRef& interactor) const {
    if (!interactor->HasHover()) {
        return true;
    }
    Host::ScratchList<Host::Ref<Interactable>> targets;
    interactor->ValidTargets(targets);
    for (const Host::Ref<Interactable>& target : targets) {
        if (!target || !target->GetInteractionLayers().Meet(interactor->GetInteractionLayers())) {
            continue;
        }
        if (target.Get() == this) {
            return true;
        }
        // What a hand holds does not keep it from touching, say, a lid.
        const bool isInTheWay = m_Behaviours != Behaviours::Touch || !interactor->IsSelecting(target);
        if (isInTheWay && interactor->CanHover(target) && target->IsHoverableBy(interactor)) {
            return false;
        }
    }
    // Reached when the object is not among the targets, or is there with layers that do not meet
    // the interactor's. Only an empty list counts as consent.
    return targets.empty();
}

bool InteractableObject::CanHaptics(HapticsType /*type*/, HapticsTiming /*timing*/,
                                    const Host::Ref<Host::ControllerInteractor>& /*interactor*/) const {
    return !m_IsEvaluateCanHaptics || (m_HasTouch && m_TouchModule.HasActiveSequence()) ||
           (m_CanPickupSequence && m_PickupReactionModule.HasActiveSequence()) ||
           (m_HasReleaseSequence && m_ReleaseSequenceModule.HasActiveSequence()) ||
           (m_CanMemoryDive && m_PsychometryModule.HasActiveSequence());
}

}  // namespace Fennic::InteractableObject
