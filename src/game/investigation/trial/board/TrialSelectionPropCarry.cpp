// How a card follows the hand, hovers over targets and snaps onto them.
#include "engine/player/avatar/EntityAvatarParent.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/investigation/trial/board/TrialSelectionItem.h"
#include "game/investigation/trial/board/TrialSelectionProp.h"
#include "game/investigation/trial/board/TrialSelectionTarget.h"
#include "game/menus/MenuFeedback.h"
#include "host/objects/Transform.h"
#include "host/picture/particles/Particles.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

namespace Fennic::Velin::Props::Inspection {

// ---- Taking and dropping ----

void TrialSelectionProp::AttachToHand(const Card& card, Platform::VRDefine::HandType hand) {
    const auto avatar = Solvane::Interaction::PlayerHands::CurrentAvatar();
    if (!avatar) {
        return;
    }
    m_currentHand = avatar->GetHand(hand);
    m_currentHandType = hand;
    if (isHolding()) {
        DropCard();
    }
    ChangeCurrentTarget({});  // the target that the last card has solved
    m_currentItem = card;
    m_isFirstFrameOnTouch = true;

    m_particle->Place()->SetParent(card->Place());
    m_particle->Place()->SetLocalPosition({});
    m_particle->Play();
    Solvane::PlayMenuCue("SE_cmn_sinmon_choice2");
    Vibrate(m_touchVibrationDuration, m_touchVibrationAmplitude, m_touchVibrationFrequency);
    card->Select();
}

TrialSelectionProp::Card TrialSelectionProp::DetachFromHand() {
    Solvane::PlayMenuCue("SE_cmn_ARhuman_off");
    m_particle->Stop();
    return std::exchange(m_currentItem, nullptr);
}

/// The card returns to its slot.
void TrialSelectionProp::DropCard() {
    const Card card = DetachFromHand();
    card->Release();
    card->ResetPosition();
    ChangeCurrentTarget({});
}

void TrialSelectionProp::Vibrate(float duration, float amplitude, float frequency) const {
    Platform::VRPlatformManager::Platform()->Vibrate(m_currentHandType, duration, amplitude, frequency);
}

// ---- Each frame ----

void TrialSelectionProp::OnEntityUpdate() {
    if (!isHolding()) {
        return;
    }
    if (!TryUpdateDummyPosition()) {
        return DropCard();
    }
    if (const Target hit = GetNearTarget(m_hitDistance)) {
        return Snap(hit);
    }
    m_currentItem->UpdatePosition(dummyTransform->Position(), std::exchange(m_isFirstFrameOnTouch, false));
    m_isHit = false;
    ChangeCurrentTarget(GetNearTarget(m_hoverDistance));
    if (m_currentTarget) {
        m_currentTarget->Hover();
    }
}

/// Returns false when the hand has left the box, or is gone.
bool TrialSelectionProp::TryUpdateDummyPosition() {
    if (!m_currentHand) {
        return false;
    }
    dummyTransform->SetPosition(m_currentHand->Place()->Position() + m_handOffset);
    const glm::vec3 local = dummyTransform->LocalPosition();
    dummyTransform->SetLocalPosition({local.x, local.y, m_zOffset});
    return glm::all(glm::lessThanEqual(glm::abs(local), glm::vec3(m_movableX, m_movableY, m_movableZ)));
}

/// The nearest open target within `range` of the carry point. Of equally near ones the first that was set up wins.
TrialSelectionProp::Target TrialSelectionProp::GetNearTarget(float range) const {
    Target nearest;
    for (const Target& target : m_shownTargets) {
        const float distance = glm::distance(target->Position(), dummyTransform->Position());
        if (distance < range && target->IsInteractable() && !IsSolved(target->Anchor())) {
            nearest = target;
            range = distance;
        }
    }
    return nearest;
}

void TrialSelectionProp::Snap(const Target& target) {
    ChangeCurrentTarget(target);
    if (!std::exchange(m_isHit, true)) {
        m_currentItem->Hold(target->Position());
        target->Hold();
        Vibrate(m_hitVibrationDuration, m_hitVibrationAmplitude, m_hitVibrationFrequency);
    }
}

/// The former target goes back to `Normal`, which stops its gauge.
void TrialSelectionProp::ChangeCurrentTarget(const Target& target) {
    const Target former = std::exchange(m_currentTarget, target);
    if (former == target) {
        return;
    }
    m_isHit = false;
    if (former && former->IsInteractable()) {
        former->UnHover();
    }
}

}  // namespace Fennic::Velin::Props::Inspection
