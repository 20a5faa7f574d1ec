/*
 * Picks the day by the kind of room that is loaded, from either the storyline or the saved day
 * switches. `LastReachedDay` serves the title and is also the fallback after a theme song.
 */
#include "game/memory_room/progress/MemoryRoomSpaceDayCalculator.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/StorylineController.h"
#include "game/memory_room/progress/IMemoryRoomSceneJudger.h"
#include "game/memory_room/progress/MemoryRoomSaveDataLoader.h"

namespace Fennic::Solvane::MemoryRoom {

using Velin::VelinManager;

DayType MemoryRoomSpaceDayCalculator::CalculateDay() const {
    switch (m_sceneJudger->JudgeMemoryRoomSceneType()) {
        case MemoryRoomSceneType::Title:
            return LastReachedDay();
        case MemoryRoomSceneType::PocketWatch:
        case MemoryRoomSceneType::Investigation:
            return VelinManager::Storyline()->CurrentDayType();
        case MemoryRoomSceneType::AfterThemeSong: {
            // The id is -1 until a song is chosen on the chart. When the storyline has no entry
            // for the id, the fallback applies.
            const auto song =
                VelinManager::Storyline()->GetStorylineParameter(m_saveDataLoader->GetLastThemeSongSequence());
            return song ? song->TargetDayType : LastReachedDay();
        }
    }
    return DayType::Invalid;
}

DayType MemoryRoomSpaceDayCalculator::LastReachedDay() const {
    const auto after = [](DayType day) { return static_cast<DayType>(std::to_underlying(day) + 1); };
    DayType day = DayType::Day1;
    // Stops at the first gap: with the switches of days 2 and 4 on and that of day 3 off, the
    // result is `Day2`. The bound at `Day7` keeps `after` from producing a day for which
    // `CheckTargetDayPassed` throws.
    while (day < DayType::Day7 && m_saveDataLoader->CheckTargetDayPassed(after(day))) {
        day = after(day);
    }
    return day;
}

}  // namespace Fennic::Solvane::MemoryRoom
