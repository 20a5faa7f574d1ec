/*
 * Draws a scripted sequence from a list and plays it as a detached task, whose outcome reaches the
 * caller only through `onFinish`. Idle lines are drawn from a shrinking copy of their list, the
 * patting reactions from the full list each time. All of them end in `PlaySequence`, which keeps
 * the play count and undoes the interface and voice overrides when a sequence throws.
 */
#include "game/stealth_npc/companion/patting/FollowerLilySequenceManager.h"

#include "engine/characters/CharacterController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/text/interface/VelinInterface.h"
#include "host/base/Log.h"
#include "host/base/Random.h"

namespace Fennic::Velin {
namespace {

constexpr int VoiceCharacterIndex = 1000;

/// Does what the last commands of a sequence would have done, had it reached them.
void CleanUp() {
    // May run after a cancellation, so each object is checked before it is used.
    if (!VelinManager::HasInstance()) {
        return;
    }
    if (const auto& rig = VelinManager::Interface()) {
        rig->SetIsYawAngleFixed(false);
        rig->SetYawAngleOnFix(0);
        rig->SetIsPitchAngleFixed(false);
        rig->SetPitchAngleOnFix(0);
    }
    if (const auto& objects = VelinManager::Objects(); objects && objects->Characters()) {
        objects->Characters()->States().UnsetOverrideVoicePivot(VoiceCharacterIndex);
    }
}

}  // namespace

void FollowerLilySequenceManager::PlayIdleSequence(OnFinish onFinish) {
    if (m_unsaid.empty()) {
        m_unsaid = m_idleSequences;
        // The line said last is left out of the new round, so it cannot follow itself: with A and
        // B, and B said last, only A remains. A single line is kept, or nothing would be left to
        // play.
        if (m_unsaid.size() > 1) {
            std::erase(m_unsaid, m_lastSaid);
        }
    }
    if (!m_unsaid.empty()) {
        // Relies on `Int` leaving out its upper bound, as that index would be the end of the list.
        const auto drawn = m_unsaid.begin() + Host::Random::Int(0, std::ssize(m_unsaid));
        // Copied before the erase, which invalidates `drawn`.
        m_lastSaid = *drawn;
        m_unsaid.erase(drawn);
        PlaySequence(m_lastSaid, std::move(onFinish)).Forget();
    }
}

void FollowerLilySequenceManager::PlayPattedStartSequence(OnFinish onFinish) {
    PlayRandowmSequence(m_pattedStartSequences, std::move(onFinish));
}

void FollowerLilySequenceManager::PlayPattedAwayCancelSequences(OnFinish onFinish) {
    PlayRandowmSequence(m_pattedAwayCancelSequences, std::move(onFinish));
}

void FollowerLilySequenceManager::PlayPattedSuccessSequences(OnFinish onFinish) {
    PlayRandowmSequence(m_pattedSuccessSequences, std::move(onFinish));
}

void FollowerLilySequenceManager::PlayPattedFailureSequences(OnFinish onFinish) {
    PlayRandowmSequence(m_pattedFailureSequences, std::move(onFinish));
}

void FollowerLilySequenceManager::PlayRandowmSequence(const Sequences& sequences, OnFinish onFinish) {
    if (!sequences.empty()) {
        PlaySequence(sequences[Host::Random::Int(0, std::ssize(sequences))], std::move(onFinish)).Forget();
    }
}

// Both parameters are taken by value, so the coroutine owns them while it is suspended.
Host::Task<> FollowerLilySequenceManager::PlaySequence(Host::Ref<BaseSequenceComponent> sequence, OnFinish onFinish) {
    bool isCompleted = false;
    ++m_playCount;
    try {
        isCompleted = co_await sequence->PlayAsync(Lifetime()) != BaseSequenceComponent::NotPlayed;
    } catch (const Host::CancelledException&) {
        CleanUp();
    } catch (...) {
        Host::Log::Exception(std::current_exception(), this);
        CleanUp();
    }
    // Lowered before the callback, so `onFinish` no longer finds this sequence counted in
    // `IsPlaying`. It is a count because sequences may overlap.
    --m_playCount;
    if (onFinish) {
        onFinish(isCompleted);
    }
}

}  // namespace Fennic::Velin
