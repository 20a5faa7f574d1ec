/*
 * Brings a memory room up in a fixed order: engine, background, chart, storage system, opening,
 * and only then input. The scene type and the current day are worked out first and handed to the
 * parts that depend on them. A part that fails is logged and the rest goes on, whereas the end of
 * the room stops the whole sequence.
 */
#include "game/memory_room/room/MemoryRoomEntryPoint.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "game/memory_room/chart/DezuzadViews.h"
#include "game/memory_room/progress/DezuzadDtoConverter.h"
#include "game/memory_room/progress/MemoryRoomSpaceDayCalculator.h"
#include "game/memory_room/room/MemoryRoomBackgroundChanger.h"
#include "game/memory_room/room/MemoryRoomDirector.h"
#include "game/memory_room/room/MemoryStorageSystem.h"
#include "host/base/Guarded.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::MemoryRoom {

using Velin::VelinManager;

Host::Task<> MemoryRoomEntryPoint::InitializeAsync(Token token) {
    co_await VelinManager::InitializeCompletedAsObservable().FirstAsync(token);
    // Only the loading counts as busy. The opening below plays after the busy section has ended.
    co_await VelinManager::Busy()->ProcessBusyAsync(InitializeMemoryRoomAsync(token),
                                                    Velin::BusyPriorityType::MinorRoutine, this);

    m_memoryRoomDirector->PlayMemoryRoomAnimation();
    // Outside the title no opening was started and the condition is false, so there is nothing to
    // wait for.
    co_await Host::WaitWhile([this] { return m_memoryRoomDirector->IsTitleInPlaying(); }, token);

    m_dezuzadDailyNodesViewer->ControlInteractability(true);
    // At the title the current day is not shown from here.
    if (m_sceneJudger->JudgeMemoryRoomSceneType() != MemoryRoomSceneType::Title) {
        m_memoryStorageSystem->SetDisplayReady(true);
        m_memoryStorageSystem->ShowCurrentDay(true);
    }
}

Host::Task<> MemoryRoomEntryPoint::InitializeMemoryRoomAsync(Token token) {
    const MemoryRoomSceneType sceneType = m_sceneJudger->JudgeMemoryRoomSceneType();
    Host::Guarded([&] { m_backgroundChanger->Initialize(sceneType); }, this);

    const DayType currentDay = m_memoryRoomSpaceDayCalculator->CalculateDay();
    // Must come before `BuildChartAsync`, whose conversion depends on this sequence and scene
    // type.
    m_dezuzadDtoConverter->Initialize(VelinManager::States()->CurrentSequenceIndex(), sceneType);
    // The two parts are wrapped separately, so the storage system is still initialized when the
    // chart fails.
    co_await LogFailureAsync(BuildChartAsync(currentDay, token), token);
    co_await LogFailureAsync(m_memoryStorageSystem->InitializeAsync(currentDay), token);
    // Also reached after a part has failed and been logged, so it means that the start-up is over,
    // not that a chart exists.
    m_isReady = true;
}

Host::Task<> MemoryRoomEntryPoint::BuildChartAsync(DayType currentDay, Token token) {
    const std::optional<DataDezuzads> chart = co_await m_dezuzadDataRepository->ReadAllDezuzadDataAsync();
    // Neither the read nor the conversion takes the token, so each is followed by a check. This
    // keeps a room that ended in the meantime from spawning nodes.
    token.ThrowIfCancelled();
    if (!chart) {
        co_return;
    }
    const std::vector<DezuzadDailyDto> days = co_await m_dezuzadDtoConverter->ConvertToDailyDtoAsync(*chart);
    token.ThrowIfCancelled();
    m_dezuzadDailyNodeSpawner->Spawn(days, currentDay);
    co_await m_dezuzadChapterViewerNodeSpawner->SpawnAsync(days, currentDay, token);
}

/// Waits for a part of the room. Only the room's own end is handed on.
Host::Task<> MemoryRoomEntryPoint::LogFailureAsync(Host::Task<> part, Token token) const {
    try {
        co_await part;
    } catch (...) {
        // If the room has ended, this throws the cancellation in place of the caught exception,
        // and nothing is logged. Otherwise the failure is logged and the caller continues.
        token.ThrowIfCancelled();
        Host::Log::Exception(std::current_exception(), this);
    }
    // A part can finish normally although the room has ended, and the caller must not go on then
    // either.
    token.ThrowIfCancelled();
}

}  // namespace Fennic::Solvane::MemoryRoom
