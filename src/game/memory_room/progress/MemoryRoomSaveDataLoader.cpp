/*
 * Answers questions about the room's progress from numbered switches and variables in the engine's
 * state, and keeps no copy of them. Most checks go through `IsOn`, and the setters go through
 * `TurnOnAndSave`. Days, chapters and the constants below share one range of global switch
 * numbers, so a new constant must not collide with a day or a sequence on the chart.
 */
#include "game/memory_room/progress/MemoryRoomSaveDataLoader.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"

namespace Fennic::Solvane::MemoryRoom {
namespace {

using Velin::VelinManager;

// Global switches. Those of the days and the chapters have their numbers.
constexpr int SecondMessageIndex = 10;
constexpr int FirstEpisodeClearedMessageIndex = 11;
constexpr int PocketWatchOpenedIndex = 1000;
constexpr int FirstPocketWatchReturnIndex = 1001;
constexpr int FirstPocketWatchTransitIndex = 1002;
constexpr int FirstChapterClearedIndex = 10010;
constexpr int MemoryButtonReleasedOnceIndex = 13000;

// Read from the evt state, not from the global switches. Its sense is reversed: while it is on,
// `CheckPocketWatchAvailable` returns false.
constexpr int PocketWatchForbiddenEvtSwitch = 12000;
constexpr int BackgroundTypeFileVariable = 9200;

bool IsOn(int globalSwitch) {
    return VelinManager::States()->GetGlobalSwitch(globalSwitch);
}

}  // namespace

// The switch is set before the save starts, so that the saved record includes it. The save is not
// awaited, so a return from here does not mean that the record has been written.
void TurnOnAndSave(int globalSwitch) {
    VelinManager::States()->SetGlobalSwitch(globalSwitch, true);
    VelinManager::States()->SaveGlobalAsync().Forget();
}

// ---- The story's progress ----

bool MemoryRoomSaveDataLoader::CheckTargetDayPassed(DayType dayType) const {
    const int day = std::to_underlying(dayType);
    // Checked before the lookup, because the day's value is used as a switch number and a value
    // out of range would read a switch that belongs to something else.
    if (dayType < DayType::Invalid || dayType > DayType::Day7) {
        throw Host::ArgumentOutOfRangeException("dayType", day);
    }
    // `Day1` and `Invalid` need no switch. Every later day has its own, so a day can be on while
    // the one before it is off.
    return dayType <= DayType::Day1 || IsOn(day);
}

bool MemoryRoomSaveDataLoader::CheckChapterSequenceOpened(int dezuzadEntitySequenceId) const {
    return IsOn(dezuzadEntitySequenceId);
}

bool MemoryRoomSaveDataLoader::CheckFirstChapterCleared() const {
    return IsOn(FirstChapterClearedIndex);
}

MemoryRoomBackgroundType MemoryRoomSaveDataLoader::GetMemoryRoomBackgroundType() const {
    // The variable stores the step as a number, so the order of the enumerators is part of the
    // saved data. Inserting one in the middle would change what existing saves mean.
    return static_cast<MemoryRoomBackgroundType>(VelinManager::States()->GetFileVariable(BackgroundTypeFileVariable));
}

// ---- The title ----

bool MemoryRoomSaveDataLoader::CheckMemoryRoomButtonSelectedOnce() const {
    // True once `SetMemoryRoomButtonReleased` has run, since both use the same switch. Nothing
    // here records a selection.
    return IsOn(MemoryButtonReleasedOnceIndex);
}

void MemoryRoomSaveDataLoader::SetMemoryRoomButtonReleased() {
    TurnOnAndSave(MemoryButtonReleasedOnceIndex);
}

bool MemoryRoomSaveDataLoader::CheckSecondTitleDiscordMessageDisplayed() const {
    return IsOn(SecondMessageIndex);
}

void MemoryRoomSaveDataLoader::SetSecondTitleDiscordMessageDisplayed() {
    TurnOnAndSave(SecondMessageIndex);
}

bool MemoryRoomSaveDataLoader::CheckFirstEpisodeDiscordMessageDisplayed() const {
    return IsOn(FirstEpisodeClearedMessageIndex);
}

void MemoryRoomSaveDataLoader::SetFirstEpisodeDiscordMessageDisplayed() {
    TurnOnAndSave(FirstEpisodeClearedMessageIndex);
}

// ---- The pocket watch ----

bool MemoryRoomSaveDataLoader::CheckPocketWatchOpened() const {
    return IsOn(PocketWatchOpenedIndex);
}

bool MemoryRoomSaveDataLoader::CheckPocketWatchAvailable() const {
    return !VelinManager::States()->EvtState().GetSwitch(PocketWatchForbiddenEvtSwitch);
}

bool MemoryRoomSaveDataLoader::CheckFirstPocketWatchReturnEnded() const {
    return IsOn(FirstPocketWatchReturnIndex);
}

void MemoryRoomSaveDataLoader::SetFirstPocketWatchReturnEnded() {
    TurnOnAndSave(FirstPocketWatchReturnIndex);
}

bool MemoryRoomSaveDataLoader::CheckFirstPocketWatchTransitEnded() const {
    return IsOn(FirstPocketWatchTransitIndex);
}

void MemoryRoomSaveDataLoader::SetFirstPocketWatchTransitEnded() {
    TurnOnAndSave(FirstPocketWatchTransitIndex);
}

}  // namespace Fennic::Solvane::MemoryRoom
