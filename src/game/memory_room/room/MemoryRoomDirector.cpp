/*
 * Runs the title's timelines. The opening is started by one call and then polled with
 * `IsTitleInPlaying`, while the transition to the menu returns a task to wait for.
 */
#include "game/memory_room/room/MemoryRoomDirector.h"

#include "game/memory_room/progress/IMemoryRoomSceneJudger.h"
#include "game/memory_room/progress/MemoryRoomSaveDataLoader.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::MemoryRoom {

void MemoryRoomDirector::OnCreated() {
    // Both openings are rebuilt, because the choice between them is made only when one is needed.
    m_titleInInitialPhaseDirector->Rebuild();
    m_titleInFirstChapterClearedPhaseDirector->Rebuild();
    m_titleOutCommonDirector->Rebuild();
}

bool MemoryRoomDirector::IsTitle() const {
    return m_sceneJudger->JudgeMemoryRoomSceneType() == MemoryRoomSceneType::Title;
}

// Chosen anew on each call, so the switch for the first ending must not change during the opening.
// Otherwise `IsTitleInPlaying` would ask the timeline that was not started.
const Host::Ref<Host::TimelinePlayer>& MemoryRoomDirector::TargetDirector() const {
    return m_saveDataLoader->CheckFirstChapterCleared() ? m_titleInFirstChapterClearedPhaseDirector
                                                        : m_titleInInitialPhaseDirector;
}

bool MemoryRoomDirector::IsTitleInPlaying() const {
    return IsTitle() && TargetDirector()->IsPlaying();
}

void MemoryRoomDirector::PlayMemoryRoomAnimation() {
    if (IsTitle()) {
        TargetDirector()->Play();
    }
}

Host::Task<> MemoryRoomDirector::PlayTitleOutAsync() {
    // Starts at once, even if the caller does not await the returned task, because this function
    // is not a coroutine.
    m_titleOutCommonDirector->Play();
    return Host::WaitWhile([timeline = m_titleOutCommonDirector] { return timeline->IsPlaying(); }, Lifetime());
}

}  // namespace Fennic::Solvane::MemoryRoom
