/*
 * Runs a pat from the request to the reaction. `WaitPattedState` plays the start sequence, whose
 * callback opens the timed wait; a touch then leads to `BeingPattedState`, which adds up the
 * contact and judges it once the hand has been gone long enough. Waits that fail and finished pats
 * end through `EndWith`. While `IsPaused` holds, neither state advances its timers or looks for a
 * touch.
 */
#include "game/stealth_npc/companion/PattedStates.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "game/menus/pause/PauseSystem.h"
#include "game/stealth_npc/companion/CompanionStory.h"
#include "game/stealth_npc/companion/FollowerLily.h"
#include "game/stealth_npc/companion/patting/FollowerLilySequenceManager.h"
#include "host/frame/Clock.h"

namespace Fennic::Solvane::Lily {
namespace {

using Manager = Velin::FollowerLilySequenceManager;

/// Whether a menu or a fade keeps the player from patting her. Her patience does not run out meanwhile.
bool IsPaused() {
    return Pause::PauseSystem::IsPaused(Pause::PauseCategory::CharaTimerSequence);
}

/// Lets her follow again, and plays one of her reactions if she has any. Her usual clips come first, or they would
/// replace those of the reaction.
void EndWith(FollowerLily& lily, void (Manager::*reaction)(Manager::OnFinish)) {
    // The change happens inside this call, so the state that called has been left before the
    // reaction starts.
    lily.ChangeFollowState();
    lily.ApplyReservedClips();
    if (const auto& manager = lily.SequenceManager()) {
        std::invoke(reaction, *manager, nullptr);
    }
}

}  // namespace

// ---- Asking for the pat ----

void WaitPattedState::In(const StateInParameterBase* /*parameter*/) {
    m_isFinishSequence = false;
    m_timeOutTimer = 0;
    // A new source for each stay, cancelled when the state is left.
    m_visit = Host::CancellationSource::Linked(m_lily.Lifetime());
    const auto& manager = m_lily.SequenceManager();
    if (!manager || !manager->HasPattedStartSequence()) {
        return m_lily.ChangeFollowState();
    }
    // The callback holds the token of its own stay. If it comes late, after she has left the state
    // or even entered it again, that token is cancelled and the new stay is not disturbed.
    manager->PlayPattedStartSequence([this, visit = m_visit.Token()](bool isCompleted) {
        if (!visit.IsCancelled()) {
            OnStartSequenceEnded(isCompleted);
        }
    });
}

void WaitPattedState::OnStartSequenceEnded(bool isCompleted) {
    // A completed sequence opens the wait only if the event switch is on as well; with the switch
    // off she just follows again. A sequence that was cut short gives up the pat instead.
    m_isFinishSequence = isCompleted && Velin::VelinManager::States()->EvtState().GetSwitch(Story::NadeNadeModeFlag);
    if (!isCompleted) {
        m_lily.GiveUpPat();
    } else if (!m_isFinishSequence) {
        m_lily.ChangeFollowState();
    }
}

void WaitPattedState::Update() {
    if (!m_isFinishSequence || IsPaused()) {
        return;
    }
    m_timeOutTimer += Host::Clock::FrameTime();
    // The touch is tested first, so it still counts in the very frame in which the time runs out
    // or he is too far away.
    if (m_lily.IsPatted()) {
        m_lily.ChangeBeingPattedState();
    } else if (m_lily.ToPlayerDistance() >= m_setting.awayDistance) {
        EndWith(m_lily, &Manager::PlayPattedAwayCancelSequences);
    } else if (m_timeOutTimer >= m_setting.timerOut) {
        EndWith(m_lily, &Manager::PlayPattedFailureSequences);
    }
}

// ---- The pat ----

void BeingPattedState::In(const StateInParameterBase* /*parameter*/) {
    m_lily.ChangeFacial(m_setting.facial);
    m_lily.ChangeMotion(m_setting.motion);
    m_finishTimer = m_pattedTimer = 0;
}

void BeingPattedState::Update() {
    if (IsPaused()) {
        return;
    }
    if (m_lily.IsPatted()) {
        m_pattedTimer += Host::Clock::FrameTime();
        // A short gap restarts only this timer and keeps the contact so far: with the default
        // settings, 0.6 seconds of contact, a gap of 0.3 and another 0.6 make 1.2 seconds, a
        // success.
        m_finishTimer = 0;
        return;
    }
    m_finishTimer += Host::Clock::FrameTime();
    if (m_finishTimer >= m_setting.finishDelay) {
        Finish();
    }
}

void BeingPattedState::Finish() {
    m_lily.FinishPatted();
    // The gaps and the final delay are not part of this sum, so a single touch of 0.7 seconds
    // fails by default, although she stays in the state for longer than a second.
    const bool isSuccess = m_pattedTimer >= m_setting.successTime;
    if (isSuccess) {
        Story::CountPat();
    }
    EndWith(m_lily, isSuccess ? &Manager::PlayPattedSuccessSequences : &Manager::PlayPattedFailureSequences);
}

}  // namespace Fennic::Solvane::Lily
