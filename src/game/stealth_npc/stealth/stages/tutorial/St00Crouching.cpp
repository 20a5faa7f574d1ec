/*
 * Keeps standing up disabled while the player is in at least one crouch area, and plays sequences
 * that depend on his stance. The areas share one static count, so overlapping areas act as one. A
 * further component polls one area and the stance on each fixed step.
 */
#include "game/stealth_npc/stealth/stages/tutorial/St00Crouching.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "game/stealth_npc/stealth/run/StealthPlayer.h"
#include "game/stealth_npc/stealth/stages/tutorial/PlayIfSet.h"
#include "host/physics/Collider.h"

namespace Fennic::Solvane::Stealth {

using Velin::VelinManager;

void St00CrouchAreaTrigger::OnEntered(const Host::Ref<Host::Collider>& other) {
    if (StealthPlayerCollider::On(other)) {
        m_playerTransform = other->Place();
        SetIsInside(true);
    }
}

void St00CrouchAreaTrigger::OnLeft(const Host::Ref<Host::Collider>& other) {
    if (m_playerTransform.Get() == other->Place()) {
        SetIsInside(false);
    }
}

void St00CrouchAreaTrigger::SetIsInside(bool isInside) {
    // Only a change may touch the shared count; a disable after a leave would otherwise subtract
    // twice. Crossing from one area into an overlapping one counts 1, 2, 1, so the lock holds
    // throughout.
    if (std::exchange(m_isAreaEnter, isInside) == isInside) {
        return;
    }
    s_enteredAreas += isInside ? 1 : -1;
    if (VelinManager::IsExistAndInitialized() && VelinManager::Locomotion()) {
        VelinManager::Locomotion()->SetDisableStandable(s_enteredAreas > 0);
    }
}

void St00CrouchDetector::Play() {
    PlayIfSet(VelinManager::Locomotion()->IsCrouch() ? m_crouchSequence : m_standSequence);
}

void St00CrouchEvent::OnFixedStep() {
    const bool isInside = m_trigger->IsAreaEnter();
    if (m_standSequencePlayed && isInside) {
        return;
    }
    m_standSequencePlayed = false;
    if (m_player->IsCrouch()) {
        m_collider->SetEnabled(false);
        // The flag is tested first, so a crouch before `EnableCrouchSequence` does not use up the
        // single play.
        if (m_canPlayCrouchSequence && !std::exchange(m_crouchSequencePlayed, true)) {
            PlayIfSet(m_crouchSequence);
        }
    } else if (isInside) {
        m_standSequencePlayed = true;
        PlayIfSet(m_standSequence);
    } else {
        m_collider->SetEnabled(true);
    }
}

}  // namespace Fennic::Solvane::Stealth
