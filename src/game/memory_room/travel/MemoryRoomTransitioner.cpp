/*
 * Moves the player between a chapter and the memory room. Each move first checks whether it may
 * start, and then passes its steps to `HoldDuringAsync`, which holds the player and the pause for
 * as long as they run and tidies up if they fail. The steps play a sound and an effect, cover the
 * screen, and only then change the scene. `EnterRoomAsync` stores the chapter that
 * `LoadCurrentSequenceAsync` later returns to; an index of -1 means that there is none.
 */
#include "game/memory_room/travel/MemoryRoomTransitioner.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/player/locomotion/HoldPlayer.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "game/memory_room/progress/IMemoryRoomSceneJudger.h"
#include "game/memory_room/progress/MemoryRoomSaveDataLoader.h"
#include "game/menus/pause/PauseType.h"
#include "game/save_state/StorylineSaveStateController.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Math.h"
#include "host/frame/Finally.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"
#include "sound/library/channels/VoiceManager.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::MemoryRoom {
namespace {

using Velin::VelinManager;

void ForceStopSound() {
    using FNSound::SoundManager;
    if (SoundManager::HasInstance()) {
        SoundManager::SE()->Stop();
        SoundManager::Music()->Stop(0, FNSound::FadeType::Volume);
        SoundManager::Voice()->Stop();
    }
}

/// The upright rotation with which something at `position` looks at the player.
glm::quat FacingPlayer(const glm::vec3& position) {
    const glm::vec3 head = Platform::VRPlatformManager::Instance()->HeadObject()->Place()->Position();
    return Host::LookRotation(Host::ProjectOnPlane(head - position, Host::Axis::Up));
}

}  // namespace

bool MemoryRoomTransitioner::CheckIsTransitionPermitted() const {
    const bool isInMenu = VelinManager::Screen()->TargetSystemSceneLayer() == Velin::SystemSceneLayerType::InMenu;
    return !isInMenu && !VelinManager::Busy()->IsAnyBusy() && !VelinManager::Sequence()->IsNormalPlaying() &&
           !VelinManager::Screen()->HasAnyDefaultElementFade() && !m_isLoading;
}

bool MemoryRoomTransitioner::CheckIsPocketWatchUsable() const {
    // These are the same conditions under which `LoadCurrentSequenceAsync` and
    // `LoadMemoryRoomSceneAsync` refuse. Change them together, or the watch would seem usable and
    // then do nothing.
    const bool hasGoal = m_memoryRoomSceneJudger->IsMemoryRoomScene()
                             ? m_currentSequenceIndex != -1
                             : m_memoryRoomSaveDataLoader->CheckPocketWatchOpened() &&
                                   m_memoryRoomSaveDataLoader->CheckPocketWatchAvailable();
    return hasGoal && CheckIsTransitionPermitted();
}

// ---- The three moves. Those out of a room ask for its type first, because afterwards it is gone ----

Host::Task<bool> MemoryRoomTransitioner::LoadDezuzadChapterSequenceAsync(int dezuzadEntitySequenceId,
                                                                         glm::vec3 effectPosition) {
    if (!CheckIsTransitionPermitted()) {
        co_return false;
    }
    const bool isFromWatchRoom = IsInPocketWatchRoom();
    // The lambda refers to the parameters of this coroutine, which live until the awaited steps
    // have ended.
    co_await HoldDuringAsync(
        [&] { return EnterStoryAsync(dezuzadEntitySequenceId, FadeSourceType::Dezuzad, effectPosition); });
    // Reached only if the move has not thrown, so a failed first transit is not recorded as done.
    // Moves from another type of room do not count.
    if (isFromWatchRoom && !m_memoryRoomSaveDataLoader->CheckFirstPocketWatchTransitEnded()) {
        m_memoryRoomSaveDataLoader->SetFirstPocketWatchTransitEnded();
    }
    co_return true;
}

Host::Task<bool> MemoryRoomTransitioner::LoadCurrentSequenceAsync(glm::vec3 effectPosition) {
    if (m_currentSequenceIndex == -1 || !CheckIsTransitionPermitted()) {
        co_return false;
    }
    const bool isFromWatchRoom = IsInPocketWatchRoom();
    co_await HoldDuringAsync(
        [&] { return EnterStoryAsync(m_currentSequenceIndex, FadeSourceType::PocketWatchInBound, effectPosition); });
    if (isFromWatchRoom && !m_memoryRoomSaveDataLoader->CheckFirstPocketWatchReturnEnded()) {
        m_memoryRoomSaveDataLoader->SetFirstPocketWatchReturnEnded();
    }
    co_return true;
}

Host::Task<bool> MemoryRoomTransitioner::LoadMemoryRoomSceneAsync(glm::vec3 effectPosition) {
    if (!CheckIsTransitionPermitted() || !m_memoryRoomSaveDataLoader->CheckPocketWatchOpened() ||
        !m_memoryRoomSaveDataLoader->CheckPocketWatchAvailable()) {
        co_return false;
    }
    co_await HoldDuringAsync([&] { return EnterRoomAsync(effectPosition); });
    co_return true;
}

bool MemoryRoomTransitioner::IsInPocketWatchRoom() const {
    return m_memoryRoomSceneJudger->JudgeMemoryRoomSceneType() == MemoryRoomSceneType::PocketWatch;
}

// ---- Their steps ----

Host::Task<> MemoryRoomTransitioner::HoldDuringAsync(std::function<Host::Task<>()> steps) {
    // Locals are destroyed in reverse order, so the pause ends first and the player can walk again
    // last.
    const auto standing = Velin::HoldPlayer();
    // Set before the first wait, so a second request is already refused by
    // `CheckIsTransitionPermitted`.
    m_isLoading = true;
    m_pauseActivatable->EnablePause(this, Pause::PauseType::MemoryRoomEffect);
    const Host::Finally release([this] {
        m_isLoading = false;
        // The steps unload scenes, so the pause object is tested before it is used again.
        if (m_pauseActivatable) {
            m_pauseActivatable->DisablePause(this, Pause::PauseType::MemoryRoomEffect);
        }
    });

    try {
        ForceStopSound();
        co_await steps();
    } catch (...) {
        // After a failure the player must not be left behind a covered screen or a frozen effect.
        // `LiftFade` does nothing if the steps failed before the fade-out. When this component
        // itself is going away, its objects are left alone.
        if (!Lifetime().IsCancelled()) {
            HideEffects();
            m_memoryRoomFadeProxy->LiftFade();
        }
        // Passed on, so that the move does not go on to return true.
        throw;
    }
    VelinManager::Locomotion()->SetViewDownedForCrouch(false);
}

Host::Task<> MemoryRoomTransitioner::EnterStoryAsync(int sequenceIndex, FadeSourceType fadeSource,
                                                     glm::vec3 effectPosition) {
    m_loadInGameSceneSound->PlaySound();
    m_saveStateController->OnChapterSelected(sequenceIndex);
    if (fadeSource == FadeSourceType::Dezuzad) {
        // The chart's effect gets a fixed half turn, while that of the watch faces the player. It
        // has no wait of its own: both play together, and `PlayEffectAsync` hides both when the
        // watch's animation ends.
        m_dezuzadEffectPrefab->Place()->SetPose({effectPosition, Host::AxisRotation(180, Host::Axis::Up)});
        m_dezuzadEffectPrefab->SetActive(true);
        co_await PlayEffectAsync(m_openFadeEffectOnlyStateName, effectPosition);
    } else {
        co_await PlayEffectAsync(m_closeAllStateName, effectPosition);
    }
    // Awaited until the screen is covered, so the scene change stays unseen. The proxy fades in
    // again by itself.
    co_await m_memoryRoomFadeProxy->FadeOutAsync(fadeSource, m_transitionFadeDuration);
    co_await VelinManager::Instance()->StartVelinGameAsync(
        {.Type = Velin::ParamStartGame::GameLoadType::LoadSequence, .Index = sequenceIndex});
}

Host::Task<> MemoryRoomTransitioner::EnterRoomAsync(glm::vec3 effectPosition) {
    // Read while the chapter still runs, before the storyline is stopped and reset below.
    m_currentSequenceIndex = VelinManager::States()->CurrentSequenceIndex();
    m_loadMemoryRoomSceneSound->PlaySound();
    co_await PlayEffectAsync(m_openAllStateName, effectPosition);
    co_await m_memoryRoomFadeProxy->FadeOutAsync(FadeSourceType::PocketWatchOutBound, m_transitionFadeDuration);
    // The way back begins the chapter anew. Whatever is left of it here would follow the player into the room.
    VelinManager::Storyline()->StopAll();
    VelinManager::Sequence()->StopAll();
    VelinManager::Events()->EndGameLifetime();
    // Sounds were already stopped before the first step, but the chapter went on during the effect
    // and the fade and may have started new ones.
    ForceStopSound();
    co_await VelinManager::Scenes()->UnloadAllSceneAsync();
    VelinManager::Storyline()->RequestReset();  // also what its scenes have begun in their last frames
    co_await VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync(m_evtPocketWatchName, {});
}

Host::Task<> MemoryRoomTransitioner::PlayEffectAsync(std::string stateName, glm::vec3 position) {
    m_pocketWatchEffectPrefab->Place()->SetPose({position, FacingPlayer(position)});
    m_pocketWatchEffectPrefab->SetActive(true);
    // Without a state name there is no animation to wait for: the effect is hidden again at once
    // and the move goes on.
    if (!stateName.empty()) {
        co_await m_transitionAnimator->PlayToEndAsync(stateName, {.layer = 0, .time = 0, .token = Lifetime()});
    }
    // Skipped if the wait throws; `HoldDuringAsync` then hides the effects.
    HideEffects();
}

void MemoryRoomTransitioner::HideEffects() const {
    m_dezuzadEffectPrefab->SetActive(false);
    m_pocketWatchEffectPrefab->SetActive(false);
}

}  // namespace Fennic::Solvane::MemoryRoom
