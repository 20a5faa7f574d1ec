// The chart as a room shows it: for each day its chapters with their states, and the lines between them.
// `DezuzadDtoConverter` builds these records from the authored rows and the saved progress, and the views only read
// them.
#pragma once

#include "game/memory_room/progress/DataDezuzad.h"
#include "host/objects/Ref.h"

#include <glm/vec2.hpp>

#include <vector>

namespace Host {
class Sprite;
}

namespace Fennic::Solvane::MemoryRoom {

/// The state of a chapter, or of a day. A day only ever has the first or the last of these states.
HOST_ENUM(DezuzadOpenState,
          NotOpenedAndUnrecognizable,  // not shown on the chart
          NotOpenedAndRecognizable,    // shown, but the story has not reached it
          OpenedAndUnsatisfied,        // played, but cannot be chosen from the story's current sequence
          OpenedAndSatisfied)          // can be chosen

HOST_ENUM(DezuzadChapterType, Default,
          WorldBranchStart,  // in the investigation room: leads into the other world
          DayStraddleStart,  // in the investigation room: leads into the next day
          ThemeSong,
          BranchPointOnly)  // a bare junction of lines

/// The data of a chapter's node that never changes.
struct DezuzadChapterEntity {
    int SequenceId = 0;
    int AltSequenceId = 0;
    Host::Ref<Host::Sprite> NormalThumbnail{};  // either picture may be empty
    Host::Ref<Host::Sprite> GrayOutThumbnail{};
    DezuzadChapterType ChapterType = DezuzadChapterType::Default;
    Host::TextRef SummaryTitle{};
    Host::TextRef SummaryDescription{};
    glm::vec2 InstantiatePosition{0};  // on the board, in metres
    bool IsFirstWorldBoldLine = false;
};

struct DezuzadChapterDto {
    MemoryRoom::DezuzadChapterEntity DezuzadChapterEntity;
    MemoryRoom::DezuzadOpenState DezuzadOpenState{};
    MemoryRoom::DayType DayType{};
    MemoryRoom::WorldType WorldType{};
    bool IsDayStartSequence = false;
    bool IsDayEndSequence = false;
    bool IsAltFirstSequence = false;
    bool IsThemeSongSequence = false;
    std::vector<int> NextSequences{};
};

/// The lines that leave one chapter.
struct DezuzadChapterLineParam {
    int StartNodeSequence = 0;
    std::vector<int> EndNodeSequences;
};

struct DezuzadDayLineData {
    std::vector<int> DayStartSequences;  // the chapters with a line from the day's start point
    std::vector<int> DayEndSequences;    // the chapters with a line to the day's end point
    std::vector<DezuzadChapterLineParam> ChapterLineParams;
};

struct DezuzadDailyDto {
    MemoryRoom::DayType DayType{};
    MemoryRoom::DezuzadOpenState DezuzadOpenState{};
    Host::Ref<Host::Sprite> DayThumbnail{};  // may be empty
    std::vector<DezuzadChapterDto> DezuzadChapterDtos{};
    DezuzadDayLineData DayLineData{};
    bool IsDeadOnce = false;  // the day's second world has been opened
};

}  // namespace Fennic::Solvane::MemoryRoom
