/*
 * Turns authored rows into days for the views. Initialize must come before each conversion, as it
 * sets the room type and current sequence and clears what the last conversion noted. A first pass
 * converts the rows, takes their open states from the save data and notes a row at which the
 * investigation branches or enters the next day. A second pass builds the days and applies that
 * note. The rules only change open states; ConvertDay then erases the hidden chapters and collects
 * the lines of the rest.
 */
#include "game/memory_room/progress/DezuzadDtoConverter.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/StorylineController.h"
#include "game/memory_room/progress/MemoryRoomSaveDataLoader.h"
#include "host/picture/visuals/Sprite.h"
#include "platform/media/AddressableRuntimeUtility.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

namespace Fennic::Solvane::MemoryRoom {
namespace {

using AddressableRuntimeUtility::LoadIfValidAsync;
using enum DezuzadOpenState;

// The followers of a day's end are ignored even if the row names some. For other rows the zeros
// are dropped, so 1102 and 0 give a list with 1102 alone.
std::vector<int> FollowersOf(const ParamDezuzad& row) {
    std::vector<int> followers;
    if (!row.IsDayEndSequence()) {
        followers = {row.NextSequenceId1(), row.NextSequenceId2()};
        std::erase(followers, 0);
    }
    return followers;
}

/// Returns the chapter that opens the day's second world, or null when there is none.
const DezuzadChapterDto* FindAltFirst(const DezuzadDailyDto& day) {
    const auto& chapters = day.DezuzadChapterDtos;
    if (std::ranges::count(chapters, true, &DezuzadChapterDto::IsAltFirstSequence) > 1) {
        throw Host::DuplicateKeyException(
            fmt::format("{} has more than one alt-first row on the chart.", Host::EnumText(day.DayType)));
    }
    // The pointer refers into the day's own vector, so it is valid only until chapters are erased
    // from it.
    const auto found = std::ranges::find(chapters, true, &DezuzadChapterDto::IsAltFirstSequence);
    return found == chapters.end() ? nullptr : &*found;
}

// Theme songs take no part in the lines. The follower lists are copied as they are, so they can
// still name a chapter that was erased from the day.
DezuzadDayLineData LinesOf(const std::vector<DezuzadChapterDto>& chapters) {
    DezuzadDayLineData lines;
    for (const DezuzadChapterDto& chapter : chapters) {
        if (chapter.IsThemeSongSequence) {
            continue;
        }
        const int sequenceId = chapter.DezuzadChapterEntity.SequenceId;
        if (chapter.IsDayStartSequence) {
            lines.DayStartSequences.push_back(sequenceId);
        }
        if (chapter.IsDayEndSequence) {
            lines.DayEndSequences.push_back(sequenceId);
        }
        lines.ChapterLineParams.push_back({sequenceId, chapter.NextSequences});
    }
    return lines;
}

// ---- The rules of the investigation room. A closed second world is hidden before they run ----

void Demote(DezuzadChapterDto& chapter) {
    // Closed and hidden chapters keep their state, so a demotion cannot open anything.
    if (chapter.DezuzadOpenState == OpenedAndSatisfied) {
        chapter.DezuzadOpenState = OpenedAndUnsatisfied;
    }
}

/// Demotes a chapter of the day on which the story stands. A second world counts only once the story has taken it.
void DemoteInItsWorld(DezuzadChapterDto& chapter, bool isSecondWorldOpen) {
    if (chapter.WorldType == WorldType::First || (chapter.WorldType == WorldType::Second && isSecondWorldOpen)) {
        Demote(chapter);
    }
}

void Hide(DezuzadDailyDto& day) {
    // The chapters are marked as well as the day, because ConvertDay erases by the chapter's
    // state. The day itself stays in the list, without chapters or lines.
    day.DezuzadOpenState = NotOpenedAndUnrecognizable;
    for (DezuzadChapterDto& chapter : day.DezuzadChapterDtos) {
        chapter.DezuzadOpenState = NotOpenedAndUnrecognizable;
    }
}

/// Nothing but the branch can be chosen, and later days are hidden.
void ApplyBranchRule(DezuzadDailyDto& day, const BranchStartSpecificChapter& branch) {
    // With a branch on Day3, the open chapters of Day1 and Day2 are demoted, those of Day3 are
    // demoted according to their world, and Day4 onwards is hidden.
    if (day.DayType > branch.DayType) {
        Hide(day);
    }
    for (DezuzadChapterDto& chapter : day.DezuzadChapterDtos) {
        if (day.DayType < branch.DayType) {
            Demote(chapter);
        } else {
            DemoteInItsWorld(chapter, day.IsDeadOnce);
        }
        // The target is the branch row's AltSequenceId, so that row matches itself. This must
        // follow the demotion, which would undo it. Without the test for 0, a branch row with no
        // alternative would open each row that has none either.
        if (branch.TargetChapterSequenceId != 0 &&
            chapter.DezuzadChapterEntity.AltSequenceId == branch.TargetChapterSequenceId) {
            chapter.DezuzadOpenState = OpenedAndSatisfied;
        }
    }
}

/// The next day can be reached, but only at its beginning. Later days are hidden.
void ApplyDayStraddleRule(DezuzadDailyDto& day, const DayStraddleSpecificChapter& straddle) {
    if (day.DayType > straddle.DayType) {
        Hide(day);
    } else {
        // Set outright, because the save data may not count the next day as reached yet.
        day.DezuzadOpenState = OpenedAndSatisfied;
    }
    for (DezuzadChapterDto& chapter : day.DezuzadChapterDtos) {
        const bool isOnNextDay = day.DayType == straddle.DayType;
        if (isOnNextDay) {
            DemoteInItsWorld(chapter, day.IsDeadOnce);
        }
        const bool beginsNextDay = isOnNextDay && chapter.WorldType == WorldType::First && chapter.IsDayStartSequence;
        // For a row 4101 on Day4 that the story enters from Day3, chapter 4101 and the first
        // world's start chapters of Day4 become selectable, even if the save has not opened them.
        // Other open chapters of Day4 are demoted, and those of Day3 keep their state.
        if (beginsNextDay || chapter.DezuzadChapterEntity.SequenceId == straddle.TargetChapterSequenceId) {
            chapter.DezuzadOpenState = OpenedAndSatisfied;
        }
    }
}

}  // namespace

void DezuzadDtoConverter::Initialize(int currentSequenceId, MemoryRoomSceneType memoryRoomSceneType) {
    m_currentSequenceId = currentSequenceId;
    m_memoryRoomSceneType = memoryRoomSceneType;
    // A note left from an earlier room would otherwise apply its rule to this one.
    m_branchStartSpecificChapter.reset();
    m_dayStraddleSpecificChapter.reset();
}

Host::Task<std::vector<DezuzadDailyDto>> DezuzadDtoConverter::ConvertToDailyDtoAsync(DataDezuzads dataDezuzads) {
    std::map<DayType, std::vector<DezuzadChapterDto>> chaptersByDay;
    // All rows must be read before any day is built: a branch noted on a row of Day3 also changes
    // Day1 and Day2. The list is taken by value, so its references keep the assets loaded while
    // the coroutine is suspended.
    for (const Host::Ref<DataDezuzad>& data : dataDezuzads) {
        for (const ParamDezuzad& row : data->Params()) {
            if (!IsLeftOut(row)) {
                chaptersByDay[row.GetDayType()].push_back(co_await ConvertRowAsync(row));
                NoteSpecificChapters(row);
            }
        }
    }

    std::vector<DezuzadDailyDto> days;
    // The map is ordered by its key, so the days come out ascending. Groups outside Day1 to Day7
    // are dropped.
    for (auto& [dayType, chapters] : chaptersByDay) {
        if (dayType >= DayType::Day1 && dayType <= DayType::Day7) {
            days.push_back(ConvertDay(dayType, std::move(chapters)));
            // The picture's name ends in the numeric value of the enumerator, so renumbering
            // DayType would load other pictures.
            days.back().DayThumbnail = co_await LoadIfValidAsync<Host::Sprite>(
                fmt::format("MRY_Icon_Day_Normal_{}", std::to_underlying(dayType)));
        }
    }
    co_return days;
}

// ---- Rows ----

bool DezuzadDtoConverter::IsLeftOut(const ParamDezuzad& row) const {
    // Such rows are skipped before conversion, so their sprites are not loaded and they cannot be
    // noted as a branch or a day change.
    return row.IsThemeSongSequence() && (m_memoryRoomSceneType == MemoryRoomSceneType::PocketWatch ||
                                         m_memoryRoomSceneType == MemoryRoomSceneType::Investigation);
}

// Rows say 0 for "none", which is also where a fresh save stands.
bool DezuzadDtoConverter::IsEnteredFrom(int sequenceId) const {
    return m_memoryRoomSceneType == MemoryRoomSceneType::Investigation && sequenceId != 0 &&
           sequenceId == m_currentSequenceId;
}

DezuzadChapterType DezuzadDtoConverter::TypeOf(const ParamDezuzad& row) const {
    // The order of the tests sets the precedence. A branch goes before a day change, as in
    // ApplyInvestigationRule, and a junction from which the story branches becomes
    // WorldBranchStart, so ConvertRowAsync loads its pictures and checks its switch.
    if (IsEnteredFrom(row.BranchStartSequenceId())) {
        return DezuzadChapterType::WorldBranchStart;
    }
    if (IsEnteredFrom(row.DayStraddleSequenceId())) {
        return DezuzadChapterType::DayStraddleStart;
    }
    if (row.IsThemeSongSequence()) {
        return DezuzadChapterType::ThemeSong;
    }
    return row.IsBranchOnlyVoidSequence() ? DezuzadChapterType::BranchPointOnly : DezuzadChapterType::Default;
}

// The row is taken by value so that it outlives the suspensions while the sprites load.
Host::Task<DezuzadChapterDto> DezuzadDtoConverter::ConvertRowAsync(ParamDezuzad row) const {
    DezuzadChapterEntity entity{.SequenceId = row.SequenceId(),
                                .AltSequenceId = row.AltSequenceId(),
                                .ChapterType = TypeOf(row),
                                .SummaryTitle = row.SummaryTitle(),
                                .SummaryDescription = row.SummaryDescription(),
                                .InstantiatePosition = {row.XPos(), row.YPos()},
                                .IsFirstWorldBoldLine = row.IsFirstWorldBoldLine()};
    const bool isJunction = entity.ChapterType == DezuzadChapterType::BranchPointOnly;
    if (!isJunction) {
        entity.NormalThumbnail = co_await LoadIfValidAsync<Host::Sprite>(row.NormalThumbnailName());
        entity.GrayOutThumbnail = co_await LoadIfValidAsync<Host::Sprite>(row.GrayOutThumbnailName());
    }
    // A junction counts as open without a look at the save data. Other closed chapters start as
    // recognizable, which keeps them on the board unless a later rule hides them.
    const bool isOpen = isJunction || m_memoryRoomSaveDataLoader->CheckChapterSequenceOpened(row.SequenceId());
    co_return {.DezuzadChapterEntity = std::move(entity),
               .DezuzadOpenState = isOpen ? OpenedAndSatisfied : NotOpenedAndRecognizable,
               .DayType = row.GetDayType(),
               .WorldType = row.GetWorldType(),
               .IsDayStartSequence = row.IsDayStartSequence(),
               .IsDayEndSequence = row.IsDayEndSequence(),
               .IsAltFirstSequence = row.IsAltFirstSequence(),
               .IsThemeSongSequence = row.IsThemeSongSequence(),
               .NextSequences = FollowersOf(row)};
}

// The two targets differ: a branch notes the row's alternative sequence, a day change the row's
// own. At sequence 3105, a row 4101 of Day4 with the day-change sequence 3105 is noted as 3105,
// 4101, Day4. If several rows match, the last one wins.
void DezuzadDtoConverter::NoteSpecificChapters(const ParamDezuzad& row) {
    if (IsEnteredFrom(row.BranchStartSequenceId())) {
        m_branchStartSpecificChapter = {row.BranchStartSequenceId(), row.AltSequenceId(), row.GetDayType()};
    }
    if (IsEnteredFrom(row.DayStraddleSequenceId())) {
        m_dayStraddleSpecificChapter = {row.DayStraddleSequenceId(), row.SequenceId(), row.GetDayType()};
    }
}

// ---- Days ----

DezuzadDailyDto DezuzadDtoConverter::ConvertDay(DayType dayType, std::vector<DezuzadChapterDto> chapters) const {
    const bool isReached = m_memoryRoomSaveDataLoader->CheckTargetDayPassed(dayType);
    DezuzadDailyDto day{.DayType = dayType,
                        .DezuzadOpenState = isReached ? OpenedAndSatisfied : NotOpenedAndUnrecognizable,
                        .DezuzadChapterDtos = std::move(chapters)};
    // This runs before the investigation rules, which read IsDeadOnce to decide whether chapters
    // of the second world are demoted.
    if (const DezuzadChapterDto* const altFirst = FindAltFirst(day)) {
        day.IsDeadOnce =
            m_memoryRoomSaveDataLoader->CheckChapterSequenceOpened(altFirst->DezuzadChapterEntity.SequenceId);
        for (DezuzadChapterDto& chapter : day.DezuzadChapterDtos) {
            if (chapter.WorldType == WorldType::Second && !day.IsDeadOnce) {
                chapter.DezuzadOpenState = NotOpenedAndUnrecognizable;
            }
        }
    }
    if (m_memoryRoomSceneType == MemoryRoomSceneType::Investigation) {
        ApplyInvestigationRule(day);
    }
    // Erasing has to wait until the rules have set the final states, and the lines are collected
    // afterwards so that no hidden chapter gets an entry of its own.
    std::erase_if(day.DezuzadChapterDtos, [](const DezuzadChapterDto& chapter) {
        return chapter.DezuzadOpenState == NotOpenedAndUnrecognizable;
    });
    day.DayLineData = LinesOf(day.DezuzadChapterDtos);
    return day;
}

void DezuzadDtoConverter::ApplyInvestigationRule(DezuzadDailyDto& day) const {
    // At most one rule applies, and a branch wins over a day change. Without either, days after
    // the story's current one are hidden: on Day3, Day4 disappears while Day3 stays.
    if (m_branchStartSpecificChapter) {
        ApplyBranchRule(day, *m_branchStartSpecificChapter);
    } else if (m_dayStraddleSpecificChapter) {
        ApplyDayStraddleRule(day, *m_dayStraddleSpecificChapter);
    } else if (Velin::VelinManager::Storyline()->CurrentDayType() < day.DayType) {
        Hide(day);
    }
}

}  // namespace Fennic::Solvane::MemoryRoom
