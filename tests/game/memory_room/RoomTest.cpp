// The exhibits, and a room whose content is at fault.
#include "game/interaction/object/InteractableObject.h"
#include "game/memory_room/RoomRig.h"
#include "game/memory_room/chart/DezuzadChapterNode.h"
#include "game/memory_room/room/MemoryStoragePedestal.h"
#include "game/menus/pause/PauseSystem.h"

namespace Fennic::Solvane::MemoryRoom {
namespace {

using MemoryStorage::MemoryStorageObject;
using MemoryStorage::MemoryStoragePedestal;

// Moving the row of 1101 to day 4 gives the wheel a later day to turn to, with the net's episode.
// Forty degrees forward then show the net and forty back the bowl, both on one pedestal.
TEST(Exhibits, AreThoseOfTheSelectedEpisodeAlsoAfterAQuickChange) {
    // The net belongs to the second episode, and shares the bowl's pedestal. The lamp is not released.
    RoomRig rig({{"memory_room/chart.json", R"(101, "m_dayType": "Day1")", R"(101, "m_dayType": "Day4")"},
                 {"memory_room/exhibits/net_exhibit.json", R"("m_pedestalId": 2)", R"("m_episodeType": "Two")"}});
    rig.Enter(SongRoom, {2, 4, 1102, 1103});
    // The pedestals are checked along with the exhibits, because one without an exhibit has to be
    // hidden too.
    const auto expectShown = [&](const std::string& exhibits, const std::string& pedestals) {
        EXPECT_EQ(rig.Shown<MemoryStorageObject>(), exhibits);
        EXPECT_EQ(rig.Shown<MemoryStoragePedestal>(), pedestals);
    };
    expectShown("BowlExhibit", "Pedestal");

    rig.Play("walk to: BeforeTheChart\npoint at: Wheel/Handle\npress: right\ncircle: Rudder 40\nfinds: NetExhibit");
    // The wheel turns again as soon as the bowl is found, while that change may still be under
    // way. After two seconds only the last choice may be left.
    rig.Play("circle: Rudder -40\nfinds: BowlExhibit\ncircle: Rudder 40\nwait: 2");
    expectShown("NetExhibit", "Pedestal");

    // A system pause hides the exhibits together with their pedestal. Ending it has to bring back
    // the same selection, not the one with which the room began.
    Pause::PauseSystem::Instance()->ChangePauseState(Pause::PauseType::System, true);
    rig.Play("wait: 0.1");
    expectShown("", "");
    Pause::PauseSystem::Instance()->ChangePauseState(Pause::PauseType::System, false);
    rig.Play("release: right\nwait: 0.5");
    expectShown("NetExhibit", "Pedestal");

    rig.Play("walk to: Exhibits/Middle\nwalk to: BeforeTheChart\npoint at: NetExhibit/Thing\npress: right");
    rig.Play("holds: RightHand Thing\nnot lies at: Thing NetExhibit\nrelease: right\nlies at: Thing NetExhibit");

    // One in the hand goes with its episode as soon as it is let go.
    const auto net = Host::SceneObject::FindAll<MemoryStorageObject>().at(0);
    const auto& thing = net->GetInteractableObject();
    rig.Play("press: right\nholds: RightHand Thing");
    // Hiding the exhibit must not take the thing out of the player's hand, so it is still held
    // here and becomes inactive only after the release.
    net->UpdateVisibility(false);
    rig.Play("holds: RightHand Thing\nrelease: right\nwait: 0.5");
    EXPECT_FALSE(thing->Self()->IsActiveInHierarchy());
    // Shown again, the thing has to lie at its own place and not where it was dropped.
    net->UpdateVisibility(true);
    rig.Play("lies at: Thing NetExhibit");
}

TEST(Room, ShowsTheSkyOfTheSavedStep) {
    const std::string cases[] = {"NightSky", "DawnSky", "NightSky"};  // the last step leaves the sky of the scene
    // The steps are 0, 1 and 2. Each gets a new game, so no sky is carried over from the step
    // before.
    for (int step = 0; const std::string& sky : cases) {
        RoomRig rig;
        VelinManager::States()->SetFileVariable(9200, step++);
        rig.Enter("EvtMemoryRoom_PocketWatch", {});
        // NightSky is looked for first. If it stayed on beside DawnSky, the answer would be
        // "NightSky" and the second case would fail.
        EXPECT_EQ(FindNamed("NightSky") ? "NightSky" : FindNamed("DawnSky") ? "DawnSky" : "", sky);
    }
}

// One edit of the shipped content together with what the room must still show after it.
struct Fault {
    std::string name;
    Edit edit;
    // A part of the expected message is enough, such as "Nut" for the exhibit whose path was
    // changed.
    std::string error;  // empty when it is none
    bool hasChart;
    std::string exhibits;

    // The line ends with a line break, so it can stand directly before further script commands.
    // Without an error it is empty and adds no command.
    std::string Announcement() const { return error.empty() ? "" : "error: " + error + "\n"; }
};

// The test framework finds this function by its name and builds each test's name from the output.
// Fault names must therefore be unique and consist of letters, digits or underscores.
void PrintTo(const Fault& fault, std::ostream* out) {
    *out << fault.name;
}

// The faults differ in how much they take away. An exhibit without a pedestal loses only itself,
// but one that cannot be found leaves the room with no exhibits. Two alt-first rows cost the whole
// board and leave the exhibits alone.
const Fault Faults[] = {
    {"NoChart", {"memory_room/catalogue.json", R"(["DataDezuzad"])", "[]"}, "", false, "BowlExhibit NetExhibit"},
    {"NoExhibits", {"memory_room/catalogue.json", R"(["DataMemoryStorage"])", "[]"}, "", true, ""},
    {"TwoAltFirstRows",
     {"memory_room/chart.json", R"("m_isThemeSongSequence")", R"("m_isAltFirstSequence")"},
     "more than one alt-first row",
     false,
     "BowlExhibit NetExhibit"},
    {"StrayExhibit",
     {"memory_room/exhibits/net_exhibit.json", R"("m_pedestalId": 2)", R"("m_pedestalId": 9)"},
     "has no pedestal",
     true,
     "BowlExhibit"},
    {"MissingExhibit", {"memory_room/exhibits/exhibits.json", "Exhibits/Net", "Exhibits/Nut"}, "Nut", true, ""},
    {"MissingState",
     {"memory_room/services/states.json", "Open_FadeEffect_Only", "Other"},
     "",
     true,
     "BowlExhibit NetExhibit"},
};

class FaultyRoom : public testing::TestWithParam<Fault> {};

TEST_P(FaultyRoom, StillLetsAGameStart) {
    const Fault& fault = GetParam();
    RoomRig rig({fault.edit});
    // Load is used instead of Enter because Enter plays its own wait. Here the expected error has
    // to be announced before that time passes.
    rig.Load(SongRoom, {1101, 1102, 1103});
    rig.Play(fault.Announcement() + "wait: 1.5\nwalk to: BeforeTheChart");
    EXPECT_EQ(rig.Shown<DezuzadChapterNode>().empty(), !fault.hasChart);
    EXPECT_EQ(rig.Shown<MemoryStorageObject>(), fault.exhibits);
    // Where the board is left, a chapter must not only be seen but also start.
    if (fault.hasChart) {
        rig.Play("point at: Chapter1101\npress: left\nnode: 1101");
    }
}

TEST_P(FaultyRoom, StillGivesTheTitleItsMenu) {
    const Fault& fault = GetParam();
    // The error is announced right after the start, within the constructor's own script, since the
    // title scene meets the same faulty content. The menu must still lead to node 100.
    RoomRig rig({fault.edit}, "start: scene Title\n" + fault.Announcement() + "play: title/continue.txt\nnode: 100");
}

// The faults are defined above in the same file, so they are initialised before this line reads
// them. Each one runs through both tests.
INSTANTIATE_TEST_SUITE_P(, FaultyRoom, testing::ValuesIn(Faults), testing::PrintToStringParamName());

}  // namespace
}  // namespace Fennic::Solvane::MemoryRoom
