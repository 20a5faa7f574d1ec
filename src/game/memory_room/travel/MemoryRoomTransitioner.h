// Moves the player between the story and the memory room. IMemoryRoomTransitioner.h explains the three moves. The
// project creates one from the template "MemoryRoom/Transitioner".
//
// A move disables the player's hands and locomotion, stops all sounds, plays its effect, fades to white and loads its
// target. If it fails, the player can act again, the screen is faded in, and the exception reaches the caller.
#pragma once

#include "game/memory_room/travel/IMemoryRoomTransitioner.h"
#include "game/memory_room/travel/MemoryRoomFadeProxy.h"
#include "host/objects/Ref.h"

#include <functional>
#include <string>

namespace Host {
class StateAnimator;
}
namespace FNSound {
class FNSSource;
}
namespace Fennic::Solvane::Pause {
class IPauseActivatable;
}
namespace Fennic::Solvane::States::Storyline {
class StorylineSaveStateController;
}

namespace Fennic::Solvane::MemoryRoom {

class IMemoryRoomSaveDataLoader;
class IMemoryRoomSceneJudger;

class MemoryRoomTransitioner final : public Host::Component, public IMemoryRoomTransitioner {
    HOST_TYPE(MemoryRoomTransitioner, Host::Component, HOST_FIELD(m_dezuzadEffectPrefab),
              HOST_FIELD(m_pocketWatchEffectPrefab), HOST_FIELD(m_transitionAnimator), HOST_FIELD(m_openAllStateName),
              HOST_FIELD(m_openFadeEffectOnlyStateName), HOST_FIELD(m_closeAllStateName),
              HOST_FIELD(m_closeEffectOnlyStateName), HOST_FIELD(m_evtPocketWatchName),
              HOST_FIELD(m_transitionFadeDuration), HOST_FIELD(m_loadInGameSceneSound),
              HOST_FIELD(m_loadMemoryRoomSceneSound), HOST_INJECT(m_memoryRoomSaveDataLoader),
              HOST_INJECT(m_saveStateController), HOST_INJECT(m_memoryRoomSceneJudger), HOST_INJECT(m_pauseActivatable),
              HOST_INJECT(m_memoryRoomFadeProxy))

public:
    bool IsLoading() const override { return m_isLoading; }
    Host::Task<bool> LoadCurrentSequenceAsync(glm::vec3 effectPosition) override;
    Host::Task<bool> LoadDezuzadChapterSequenceAsync(int dezuzadEntitySequenceId, glm::vec3 effectPosition) override;
    Host::Task<bool> LoadMemoryRoomSceneAsync(glm::vec3 effectPosition) override;
    bool CheckIsTransitionPermitted() const override;
    bool CheckIsPocketWatchUsable() const override;

protected:
    void OnCreated() override { HideEffects(); }

private:
    using FadeSourceType = MemoryRoomFadeProxy::FadeSourceType;

    /// Runs the steps of a move, and keeps the player from acting until they have ended.
    Host::Task<> HoldDuringAsync(std::function<Host::Task<>()> steps);
    Host::Task<> EnterStoryAsync(int sequenceIndex, FadeSourceType fadeSource, glm::vec3 effectPosition);
    Host::Task<> EnterRoomAsync(glm::vec3 effectPosition);
    Host::Task<> PlayEffectAsync(std::string stateName, glm::vec3 position);
    void HideEffects() const;
    bool IsInPocketWatchRoom() const;

    Host::Ref<Host::SceneObject> m_dezuzadEffectPrefab;      // shown at a chapter's node while that chapter starts
    Host::Ref<Host::SceneObject> m_pocketWatchEffectPrefab;  // shown during every move, facing the player
    Host::Ref<Host::StateAnimator> m_transitionAnimator;
    std::string m_openAllStateName = "Open_All";                         // plays on the way into the room
    std::string m_openFadeEffectOnlyStateName = "Open_FadeEffect_Only";  // plays when a chapter of the chart starts
    std::string m_closeAllStateName = "Close_All";                       // plays on the way back into the story
    std::string m_closeEffectOnlyStateName = "Close_Effect_Only";        // not used by any move
    std::string m_evtPocketWatchName = "EvtMemoryRoom_PocketWatch";
    float m_transitionFadeDuration = 0.75f;  // seconds
    Host::Ref<FNSound::FNSSource> m_loadInGameSceneSound;
    Host::Ref<FNSound::FNSSource> m_loadMemoryRoomSceneSound;

    Host::Ref<IMemoryRoomSaveDataLoader> m_memoryRoomSaveDataLoader;
    Host::Ref<States::Storyline::StorylineSaveStateController> m_saveStateController;
    Host::Ref<IMemoryRoomSceneJudger> m_memoryRoomSceneJudger;
    Host::Ref<Pause::IPauseActivatable> m_pauseActivatable;
    Host::Ref<MemoryRoomFadeProxy> m_memoryRoomFadeProxy;

    int m_currentSequenceIndex = -1;  // the sequence that was last left for the room; -1 for none. It is not saved.
    bool m_isLoading = false;
};

}  // namespace Fennic::Solvane::MemoryRoom
