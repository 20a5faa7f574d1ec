/*
 * Starts the trial's storyline once, by way of the dream transition if a dream system is found.
 * The frame check switches the dream's own button off and launches a coroutine, which plays the
 * cues and hands over to a second one that holds the player and makes the change. The object must
 * outlive the scene it came from, so it detaches itself first and destroys itself at the end; its
 * destruction switches the button on again.
 */
#include "game/investigation/trial/props/TrialEntrySystem.h"

#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/locomotion/HoldPlayer.h"
#include "engine/state/StorylineController.h"
#include "game/exploration/dream/ExtendedDreamSystem.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/menus/MenuFeedback.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin::Props::Inspection {
namespace {

using Solvane::Visor::ExtendedDreamSystem;

/// The dream's own button does nothing while its component is off.
void SetIsDreamListening(bool isListening) {
    if (const auto dream = ExtendedDreamSystem::Find()) {
        dream->SetEnabled(isListening);
    }
}

}  // namespace

void TrialEntrySystem::OnFrame() {
    // The exchange runs only when the first two conditions hold, so the flag is not used up early.
    // Once set it stays set, and the entry cannot start twice.
    if (m_canExtendedDream && !m_isProcessingExtendedDream && !std::exchange(m_isPreviousDecide, true)) {
        SetIsDreamListening(false);
        // The entry outlives its scene, but must not take the player away from the title.
        const auto game = VelinManager::Events()->GameLifetime();
        BootPinDeviceAsync(Host::CancellationSource::Linked(Lifetime(), game).Token()).Forget();
    }
}

void TrialEntrySystem::OnLateFrame() {
    if (const auto avatar = Solvane::Interaction::PlayerHands::CurrentAvatar()) {
        Place()->SetPosition(avatar->Chest()->Place()->Position());
    }
}

void TrialEntrySystem::OnDestroyed() {
    // Gives the button back only if this entry took it, and leaves it alone when the manager is
    // already gone.
    if (m_isPreviousDecide && VelinManager::HasInstance()) {
        SetIsDreamListening(true);
    }
}

Host::Task<> TrialEntrySystem::BootPinDeviceAsync(Token cancellation) {
    Solvane::PlayMenuCue("SE_cmn_dream_in_LP");
    co_await Host::Delay(_startDelay, cancellation);
    Solvane::PlayMenuCue("SE_cmn_dream_in_LPE");
    if (const auto dream = ExtendedDreamSystem::Find()) {
        dream->SetHapticImpulse();
    }
    TryPlayEndEffectExtendedDreamAsync(cancellation).Forget();
}

Host::Task<> TrialEntrySystem::TryPlayEndEffectExtendedDreamAsync(Token cancellation) {
    Place()->SetParent({});
    Self()->Survive();
    m_isProcessingExtendedDream = true;
    const auto standing = HoldPlayer();
    // Runs on success, failure and cancellation alike. If the object's own destruction caused the
    // end, it is not destroyed again.
    const Host::Finally leaving([this] {
        m_isProcessingExtendedDream = false;
        if (!Lifetime().IsCancelled()) {
            Host::Destroy(Self());
        }
    });
    const auto dream = ExtendedDreamSystem::Find();
    co_await (dream ? dream->ChangeToDreamAsync([this] { return StartStorylineAsync(); }, cancellation)
                    : StartStorylineAsync());
}

/// Ends when the trial's sequence is about to play, or when its storyline has ended before that. Fails when that does.
Host::Task<> TrialEntrySystem::StartStorylineAsync() {
    const auto storyline = VelinManager::Storyline();
    const auto waiting = Host::CancellationSource::Linked(Lifetime());
    const Host::Finally giveUp([waiting] { waiting.Cancel(); });
    // Subscribed before the storyline starts, so an early signal is not missed.
    const auto arrival = storyline->OnBeforeAdvSequenceAsObservable().FirstAsync(waiting.Token());

    storyline->MarkedAsCompatibilityCancellation(this);
    auto story = storyline->StartStorylineAsync(m_sequenceIndex);
    co_await Host::WhenAny(arrival, story);
    // The storyline goes on by itself after the arrival; only the wait for it ends here.
    std::move(story).Forget();
}

}  // namespace Fennic::Velin::Props::Inspection
