/*
 * Lets the companion walk with the player, and each frame decides first whether she should wait
 * for a pat instead. If she stays in this state, the mover runs, then the motion follows what the
 * mover does, and last the idle talk advances or starts its timer again.
 */
#include "game/stealth_npc/companion/FollowState.h"

#include "engine/characters/SubQuestManager.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "game/stealth_npc/companion/CompanionStory.h"
#include "game/stealth_npc/companion/FollowerLily.h"
#include "game/stealth_npc/companion/patting/FollowerLilySequenceManager.h"

#include <utility>

namespace Fennic::Solvane::Lily {
namespace {

using Velin::VelinManager;

/// Whether a menu, a talk or a sub quest has the player's attention.
bool IsPlayerOccupied() {
    const auto isOpen = [](const Host::Ref<Velin::BaseGameMenuController>& menu) { return menu && menu->IsOpen(); };
    const auto& quests = SubQuest::SubQuestManager::Instance();
    return isOpen(VelinManager::SystemMenuController()) || isOpen(VelinManager::MainMenuController()) ||
           isOpen(VelinManager::InventoryMenuController()) ||
           (quests && (quests->IsNPCTalking() || quests->IsSubQuestPlaying()));
}

}  // namespace

void FollowState::In(const StateInParameterBase* parameter) {
    // The cast gives null for a null parameter as well as for one of another type, so only a
    // `PatGivenUp` sets the flag.
    m_isPatGivenUp = dynamic_cast<const PatGivenUp*>(parameter) != nullptr;
    // Matches the idle motion set below. If the mover is already walking, `UpdateMotion` sees the
    // difference and switches.
    m_isMoving = false;
    m_lily.ChangeFacial(m_setting.facial);
    m_lily.ChangeMotion(m_setting.idleMotion);
    m_idleTalk.ResetTimer(true);
}

void FollowState::Update() {
    // The flag lasts only as long as the wish for a pat does. Until that wish has ended once, the
    // same gaze cannot send her back to waiting.
    m_isPatGivenUp = m_isPatGivenUp && WantsPat();
    if (!m_isPatGivenUp && IsFreeWithPlayer() && WantsPat()) {
        m_lily.ChangeWaitPattedState();
        // The flag was off before the call. If it is on now, `In` has run again with `PatGivenUp`,
        // and this state carries on; otherwise the frame ends here.
        if (!m_isPatGivenUp) {
            return;
        }
    }
    m_mover.Update();
    if (m_lily.IsPlayerFollowing() && m_lily.ToPlayerDistance() >= m_setting.tooFarDistance) {
        m_lily.PlaceBesidePlayer();
    }
    UpdateMotion();
    if (IsFreeWithPlayer() && !IsPlayerOccupied()) {
        m_idleTalk.Update(!m_isMoving);
    } else {
        // Being reset in each such frame, the timer counts from the moment the player is free
        // again.
        m_idleTalk.ResetTimer(true);
    }
}

void FollowState::OnPlayerTeleportCompleted(const Host::Ref<Velin::ITeleportTarget>& /*teleportTarget*/) {
    if (!m_lily.IsEnabledAIStopper() && m_lily.IsPlayerFollowing()) {
        m_lily.PlaceBesidePlayer();
    }
}

bool FollowState::IsFreeWithPlayer() const {
    return m_lily.IsPlayerFollowing() && !Story::IsAnySequencePlaying();
}

// A pat begins with its start sequence. Without one she does not ask for a pat.
bool FollowState::WantsPat() const {
    if (!m_lily.SequenceManager() || !m_lily.SequenceManager()->HasPattedStartSequence()) {
        return false;
    }
    // A pat counts at once, while a gaze also needs that she has not finished being patted, is not
    // in serious mode and the player is not occupied.
    return m_lily.IsPatted() ||
           (m_lily.IsGazedFromPlayer() && !m_lily.IsFinishPatted() && !m_lily.IsSeriousMode() && !IsPlayerOccupied());
}

void FollowState::UpdateMotion() {
    // The exchange stands first so that the request is used up even when the walking state has
    // changed too.
    if (std::exchange(m_forceUpdateAnimation, false) || m_isMoving != m_mover.IsWalking()) {
        m_isMoving = m_mover.IsWalking();
        m_lily.ChangeMotion(m_isMoving ? m_setting.moveMotion : m_setting.idleMotion);
    }
}

}  // namespace Fennic::Solvane::Lily
