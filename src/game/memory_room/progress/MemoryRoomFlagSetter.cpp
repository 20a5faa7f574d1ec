/*
 * Records story progress in the global switches that the chart is later built from. Once the
 * engine is initialized and the chart's rows are read, two watches pass the current sequence and
 * the current day to the setters here. Without a chart neither watch starts, so days are not
 * recorded either.
 */
#include "game/memory_room/progress/MemoryRoomFlagSetter.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "game/memory_room/progress/DataDezuzad.h"
#include "game/memory_room/progress/MemoryRoomSaveDataLoader.h"
#include "host/streams/TimeStreams.h"

#include <algorithm>

namespace Fennic::Solvane::MemoryRoom {
namespace {

using Velin::VelinManager;

void SetMemoryRoomDayOpened(DayType day) {
    if (day != DayType::Invalid) {
        TurnOnAndSave(std::to_underlying(day));
    }
}

}  // namespace

Host::Task<> MemoryRoomFlagSetter::StartAsync() {
    co_await VelinManager::InitializeCompletedAsObservable().FirstAsync(Lifetime());
    const std::optional<DataDezuzads> chart = co_await m_dezuzadDataRepository->ReadAllDezuzadDataAsync();
    Lifetime().ThrowIfCancelled();
    if (!chart) {
        co_return;
    }
    // Must be filled before the subscription below, whose handler searches these rows.
    m_dataDezuzads = *chart;

    const auto sequences = Host::Watch([] { return VelinManager::States()->CurrentSequenceIndex(); });
    sequences.Subscribe([this](int index) { SetMemoryRoomChapterSequenceOpened(index); }).AddTo(this);
    const auto days = Host::Watch([] { return VelinManager::Storyline()->CurrentDayType(); });
    days.Subscribe(SetMemoryRoomDayOpened).AddTo(this);
}

void MemoryRoomFlagSetter::SetMemoryRoomChapterSequenceOpened(int sequenceId) const {
    // The sequence number doubles as the switch number, so a sequence that no row knows must not
    // be written. Sequence 1000, for instance, would turn on the switch for the opened pocket
    // watch.
    if (std::ranges::any_of(m_dataDezuzads, [&](const auto& data) { return data->GetDezuzadSet(sequenceId); })) {
        TurnOnAndSave(sequenceId);
    }
}

}  // namespace Fennic::Solvane::MemoryRoom
