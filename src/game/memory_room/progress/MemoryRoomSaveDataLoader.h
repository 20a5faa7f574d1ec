// Reads and writes the saved switches and variables of the memory room and the title, each by a function of its own. It
// is a service of the project:
//
//     if (!m_saveDataLoader->CheckFirstPocketWatchReturnEnded()) { m_saveDataLoader->SetFirstPocketWatchReturnEnded(); }
//
// A setter turns its global switch on and starts to save the global record. Values without a setter are written by the
// story's own commands, or by `MemoryRoomFlagSetter`.
#pragma once

#include "engine/state/ParamStoryline.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::MemoryRoom {

using Velin::DayType;

/// How the room looks when it is entered from the saved game.
HOST_ENUM(MemoryRoomBackgroundType, ZeroStep, FirstStep, SecondStep, LastStep)

class IMemoryRoomSaveDataLoader {
public:
    virtual ~IMemoryRoomSaveDataLoader() = default;

    // ---- The story's progress ----

    /// Whether the story has reached the day. Always true for `Day1` and `Invalid`.
    virtual bool CheckTargetDayPassed(DayType dayType) const = 0;
    /// Whether the story has entered the chapter.
    virtual bool CheckChapterSequenceOpened(int dezuzadEntitySequenceId) const = 0;
    /// Whether the story was played to its first ending.
    virtual bool CheckFirstChapterCleared() const = 0;
    virtual MemoryRoomBackgroundType GetMemoryRoomBackgroundType() const = 0;

    // ---- What the title shows only once: the arrival of the room's button, and two messages ----

    virtual bool CheckMemoryRoomButtonSelectedOnce() const = 0;
    virtual void SetMemoryRoomButtonReleased() = 0;
    virtual bool CheckSecondTitleDiscordMessageDisplayed() const = 0;
    virtual void SetSecondTitleDiscordMessageDisplayed() = 0;
    virtual bool CheckFirstEpisodeDiscordMessageDisplayed() const = 0;
    virtual void SetFirstEpisodeDiscordMessageDisplayed() = 0;

    // ---- The pocket watch ----

    /// Whether the story has handed the watch over.
    virtual bool CheckPocketWatchOpened() const = 0;
    /// Whether the current scene allows the watch to be used.
    virtual bool CheckPocketWatchAvailable() const = 0;
    /// Whether the player has ever returned by the watch.
    virtual bool CheckFirstPocketWatchReturnEnded() const = 0;
    virtual void SetFirstPocketWatchReturnEnded() = 0;
    /// Whether the player has ever started a chapter from the pocket-watch room.
    virtual bool CheckFirstPocketWatchTransitEnded() const = 0;
    virtual void SetFirstPocketWatchTransitEnded() = 0;

    // ---- The theme song that was last chosen on the chart. It is not saved, and -1 at first ----

    virtual void SetThemeSongSequence(int themeSongSequenceId) = 0;
    virtual int GetLastThemeSongSequence() const = 0;
};

class MemoryRoomSaveDataLoader final : public Host::Component, public IMemoryRoomSaveDataLoader {
    HOST_TYPE(MemoryRoomSaveDataLoader, Host::Component)

public:
    bool CheckTargetDayPassed(DayType dayType) const override;
    bool CheckChapterSequenceOpened(int dezuzadEntitySequenceId) const override;
    bool CheckFirstChapterCleared() const override;
    MemoryRoomBackgroundType GetMemoryRoomBackgroundType() const override;

    bool CheckMemoryRoomButtonSelectedOnce() const override;
    void SetMemoryRoomButtonReleased() override;
    bool CheckSecondTitleDiscordMessageDisplayed() const override;
    void SetSecondTitleDiscordMessageDisplayed() override;
    bool CheckFirstEpisodeDiscordMessageDisplayed() const override;
    void SetFirstEpisodeDiscordMessageDisplayed() override;

    bool CheckPocketWatchOpened() const override;
    bool CheckPocketWatchAvailable() const override;
    bool CheckFirstPocketWatchReturnEnded() const override;
    void SetFirstPocketWatchReturnEnded() override;
    bool CheckFirstPocketWatchTransitEnded() const override;
    void SetFirstPocketWatchTransitEnded() override;

    void SetThemeSongSequence(int themeSongSequenceId) override { m_currentThemeSongSequence = themeSongSequenceId; }
    int GetLastThemeSongSequence() const override { return m_currentThemeSongSequence; }

private:
    int m_currentThemeSongSequence = -1;
};

/// Turns a global switch on and starts to save the global record. If the save fails, the failure is logged.
void TurnOnAndSave(int globalSwitch);

}  // namespace Fennic::Solvane::MemoryRoom
