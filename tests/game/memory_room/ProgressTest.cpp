// What the chart makes of the story's progress.
#include "game/memory_room/RoomRig.h"
#include "game/memory_room/progress/DezuzadDtoConverter.h"
#include "game/memory_room/progress/MemoryRoomSaveDataLoader.h"
#include "game/memory_room/progress/MemoryRoomSpaceDayCalculator.h"
#include "host/content/Assets.h"

namespace Fennic::Solvane::MemoryRoom {
namespace {

using enum MemoryRoomSceneType;

/// Day 1 has the chapters 21 and 22. Day 2 has 31 and 32, the song 35, and in its second world 33 and the junction 34.
/// Day 4 has 41. From sequence 7, chapter 32 branches to 33; from sequence 8, chapter 31 begins the next day.
Host::Ref<DataDezuzad> SmallChart() {
    const auto chart = Host::Assets::Create<DataDezuzad>("Chart");
    // The first four values are the sequence, the chapter that a branch leads to, the day and the
    // world. The 11th is the chapter that follows, the 13th the sequence from which the chapter
    // branches, and the 14th the one from which it begins the next day. 0 means none.
    chart->AddParam({21, 0, 1, 1, true, false, false, 0, 0, false, 22, 0, 0, 0, false, false});
    chart->AddParam({22, 0, 1, 1, false, true, false, 0, 0, false, 31, 0, 0, 0, false, false});
    chart->AddParam({31, 0, 2, 1, true, false, false, 0, 0, false, 32, 0, 0, 8, false, false});
    chart->AddParam({32, 33, 2, 1, false, true, false, 0, 0, false, 0, 0, 7, 0, false, false});
    chart->AddParam({33, 0, 2, 2, false, false, true, 0, 0, false, 34, 0, 0, 0, false, false});
    chart->AddParam({34, 0, 2, 2, false, true, false, 0, 0, false, 0, 0, 0, 0, false, true});
    chart->AddParam({35, 0, 2, 1, false, false, false, 0, 0, true, 0, 0, 0, 0, false, false});
    // This row has a sequence to branch from, 9, but 0 as its target. One of the cases below
    // depends on that.
    chart->AddParam({41, 0, 4, 1, true, true, false, 0, 0, false, 0, 0, 9, 0, false, false});
    return chart;
}

/// "1+ 21+ 22? | 2# 31-b": + can be chosen, - is barred, ? is not opened, # is a day that is not reached; b is a branch
/// and n the step into the next day.
std::string Describe(const std::vector<DezuzadDailyDto>& days) {
    // The state's number picks the letter, so this works only as long as the states run from 0 to
    // 3 in the order of these four signs.
    const auto mark = [](DezuzadOpenState state) { return "#?-+"[std::to_underlying(state)]; };
    // Chapter types 1 and 2 get a letter. The others are written as nothing, so they look alike in
    // the expected texts.
    constexpr std::string_view Types[] = {"", "b", "n", "", ""};
    std::vector<std::string> texts;
    for (const DezuzadDailyDto& day : days) {
        // Each day opens a new text, and its chapters are then appended to that last text. A day
        // without chapters is just its number and sign, as in "4#".
        texts.push_back(fmt::format("{}{}", std::to_underlying(day.DayType), mark(day.DezuzadOpenState)));
        for (const DezuzadChapterDto& chapter : day.DezuzadChapterDtos) {
            const DezuzadChapterEntity& entity = chapter.DezuzadChapterEntity;
            texts.back() += fmt::format(" {}{}{}", entity.SequenceId, mark(chapter.DezuzadOpenState),
                                        Types[std::to_underlying(entity.ChapterType)]);
        }
    }
    return fmt::format("{}", fmt::join(texts, " | "));
}

TEST(Chart, ShowsTheProgressAsEachRoomSeesIt) {
    // Neither 1 nor 34 is in the list, since day 1 is open without a switch and the junction 34
    // comes along once 33 is on.
    const std::vector<int> all{2, 4, 21, 22, 31, 32, 33, 35, 41};
    // The investigation room bars what the story's present step does not offer. At 7, chapter 32
    // is the branch and the only one to choose, and day 4 counts as not reached although its
    // switch is on. At 8, day 1 can be chosen again and 31 leads into day 2, whose other opened
    // chapters are barred.
    const struct {
        MemoryRoomSceneType room;
        // The sequence at which the story stands. It is matched against the branch and next-day
        // columns, so 7, 8 and 9 each find a row, while 6 and 0 find none.
        int current;
        std::vector<int> switches;
        std::string chart;
    } cases[] = {
        {Title, 7, {21, 32}, "1+ 21+ 22? | 2# 31? 32+ 35? | 4# 41?"},
        {AfterThemeSong, 8, all, "1+ 21+ 22+ | 2+ 31+ 32+ 33+ 34+ 35+ | 4+ 41+"},
        {PocketWatch, 7, all, "1+ 21+ 22+ | 2+ 31+ 32+ 33+ 34+ | 4+ 41+"},
        {Investigation, 7, {2, 4, 21, 31, 41}, "1+ 21- 22? | 2+ 31- 32+b | 4#"},
        {Investigation, 7, all, "1+ 21- 22- | 2+ 31- 32+b 33- 34- | 4#"},
        {Investigation, 9, all, "1+ 21- 22- | 2+ 31- 32- 33- 34- | 4+ 41-b"},  // a branch without a target
        {Investigation, 8, {21}, "1+ 21+ 22? | 2+ 31+n 32? | 4#"},
        {Investigation, 8, all, "1+ 21+ 22+ | 2+ 31+n 32- 33- 34- | 4#"},
        {Investigation, 6, all, "1+ 21+ 22+ | 2# | 4#"},  // no row names it: the story's own day counts
        {Investigation, 0, all, "1+ 21+ 22+ | 2# | 4#"},
    };
    // The start at 1101 puts the story itself on day 1. The cases in which no row names the
    // sequence rest on this.
    RoomRig rig({}, "start: node 1101");
    const auto converter = std::make_shared<DezuzadDtoConverter>(rig.The<MemoryRoomSaveDataLoader>());
    for (const auto& [room, current, switches, chart] : cases) {
        // All cases share one game, so without this the switches of earlier cases would open
        // chapters in later ones.
        VelinManager::States()->ClearGlobalSwitch();
        rig.TurnOn(switches);
        // One converter serves all cases. It has to be given the sequence and the room before each
        // conversion.
        converter->Initialize(current, room);
        EXPECT_EQ(Describe(rig.Finish(converter->ConvertToDailyDtoAsync({SmallChart()}))), chart);
    }
}

// Starting a chapter turns on the global switch of its own number, and that of its day. Chapter
// 1300 belongs to day 2, so both 1300 and 2 are on after it, and they outlast the restart into a
// scene without a chapter. 1102, which was skipped, stays off.
TEST(Chart, KeepsWhatPlayingHasOpened) {
    RoomRig rig({}, "start: node 1101");
    EXPECT_TRUE(rig.IsOn(1101));
    EXPECT_FALSE(rig.IsOn(2) || rig.IsOn(1300));

    rig.Play("restart: node 1300\nwait: 1\nrestart: scene ShowroomFloor\nwait: 0.1");
    EXPECT_TRUE(rig.IsOn(1101) && rig.IsOn(1300) && rig.IsOn(2));
    EXPECT_FALSE(rig.IsOn(1102));
}

TEST(Room, ShowsTheDayThatFitsItsKind) {
    // Stands in for the real judge, so that a case can name the kind of room without loading its
    // scene.
    struct Judger final : IMemoryRoomSceneJudger {
        MemoryRoomSceneType JudgeMemoryRoomSceneType() const override { return room; }
        bool IsMemoryRoomScene() const override { return true; }
        MemoryRoomSceneType room{};
    };
    // The title shows the latest day, the pocket watch room the day of the story, which is 1 here,
    // and the song room the day of the song's sequence. Without such a sequence, -1, the song room
    // also takes the latest day.
    const struct {
        MemoryRoomSceneType room;
        int song;
        DayType day;
    } cases[] = {{Title, 1300, DayType::Day3},
                 {PocketWatch, 1300, DayType::Day1},
                 {AfterThemeSong, 1300, DayType::Day2},
                 {AfterThemeSong, -1, DayType::Day3}};
    RoomRig rig({}, "start: node 1101");
    // 5 is on while 4 is off. The latest day is still expected to be 3, so a switch beyond the gap
    // does not count.
    rig.TurnOn({2, 3, 5});
    const auto judger = std::make_shared<Judger>();
    const auto saves = rig.The<MemoryRoomSaveDataLoader>();
    for (const auto& [room, song, day] : cases) {
        // The calculator holds this same judger, so changing its field is enough to change the
        // answer.
        judger->room = room;
        saves->SetThemeSongSequence(song);
        EXPECT_EQ(MemoryRoomSpaceDayCalculator(judger, saves).CalculateDay(), day) << Host::EnumText(room);
    }
}

}  // namespace
}  // namespace Fennic::Solvane::MemoryRoom
