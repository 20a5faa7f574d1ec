// The map, and the ways between it and a diagram.
#include "engine/core/hub/ParamStartGame.h"
#include "game/investigation/probe_log/ProbeLogRig.h"
#include "game/investigation/probe_log/diagram/DiagramLine.h"
#include "game/investigation/probe_log/window/LogSelectionIcon.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

// In sorted order, as Subjects returns the ids.
const std::string WholeCase = "cat lamp moon night watch window";

/// The images and names of an icon that are drawn.
std::string PartsOf(std::string_view icon) {
    std::vector<std::string_view> parts;
    for (const std::string_view part : {"FirstImage", "FirstName", "SecondImage", "SecondName", "Question"}) {
        if (ProbeLogRig::Named(icon).Child(part)->Self()->Get<Host::Visual>()->IsEnabled()) {
            parts.push_back(part);
        }
    }
    return fmt::format("{}", fmt::join(parts, " "));
}

/// The map is shown with its icons in place, and a touch leads to the case with its box.
void ExpectASoundMap(ProbeLogRig& rig) {
    // Needs the menu open on the map, and leaves it in the moon's diagram, so a caller that goes
    // on has to find its own way back.
    EXPECT_EQ(rig.Subjects(), "");
    EXPECT_FALSE(FindNamed("Mount/ShardFact"));
    // A switch that was broken off must not leave an icon displaced or shrunk.
    EXPECT_EQ(rig.Named("MoonIcon").LocalPosition(), glm::vec3(-0.015f, 0.07f, 0));
    EXPECT_EQ(rig.Named("LamplighterIcon").LocalScale(), glm::vec3(1));
    rig.Tap("MoonIcon");
    rig.Wait(1.2);
    EXPECT_EQ(rig.Subjects(), WholeCase);
    EXPECT_TRUE(FindNamed("Mount/ShardFact"));
}

TEST(ProbeLogMap, IconsFollowTheSwitches) {
    struct Case {
        bool isObtained, hasOwnedUp, isChapterCleared;
        std::string parts;
    };
    ProbeLogRig rig;
    rig.Switch({0});  // the moon has no second image, whatever switch 0 says
    // The icon shows nothing, a question once the chapter is cleared, its first image once
    // obtained, or its second when 120320 is on, even without 120331.
    for (const auto& [isObtained, hasOwnedUp, isChapterCleared, parts] :
         {Case{false, false, false, ""},
          {false, false, true, "Question"},
          {true, false, true, "FirstImage FirstName"},
          {false, true, false, "SecondImage SecondName"}}) {
        rig.Switch({120331}, isObtained);
        rig.Switch({120320}, hasOwnedUp);
        Velin::VelinManager::States()->SetGlobalSwitch(10010, isChapterCleared);
        rig.OpenMenu();
        EXPECT_EQ(PartsOf("LamplighterIcon"), parts);
        EXPECT_EQ(PartsOf("MoonIcon"), "FirstImage FirstName");
        EXPECT_EQ(rig.The<DiagramLine>("Map/Line")->IsEnabled(), isObtained || hasOwnedUp);

        rig.Tap("LamplighterIcon");
        rig.Wait(1);
        // An icon that is a mere question, or not drawn, leads nowhere.
        EXPECT_EQ(rig.Subjects(), isObtained || hasOwnedUp ? "lamplighter" : "") << parts;
        if (isObtained || hasOwnedUp) {
            rig.Play(hasOwnedUp ? "reads: The lamplighter, who borrowed the moon" : "reads: The lamplighter");
            // Goes back to the map, as the window would otherwise reopen in the diagram for the
            // next case.
            rig.Play("push: BackToMap\n move: right 0 0 -0.2");
        }
        rig.Menu().Close();
    }
}

TEST(ProbeLogMap, AnImageStaysUntilAKnownOneReplacesIt) {
    ProbeLogRig rig;
    rig.OpenMenu();
    const auto updater = rig.The<LogicMap::ThumbnailUpdater>("MoonIcon/FirstImage");
    const auto shown = [&] { return updater->Self()->Get<Host::SpriteVisual>()->GetSprite()->ObjectName(); };
    // An unknown and an empty address leave the moon in place. The cat comes last, since its
    // picture would stay from then on.
    for (const auto& [address, after] : {std::pair("Nowhere", "Moon"), {"", "Moon"}, {"Case/Pictures/Cat", "Cat"}}) {
        const auto update = updater->UpdateThumbnailAsync(address, {});
        rig.RunUntil([&] { return update.IsDone(); });
        EXPECT_EQ(shown(), after);
    }
}

TEST(ProbeLogWindow, ClosingAtAnyStageOfASwitchLeavesASoundMap) {
    ProbeLogRig rig;
    rig.OpenMenu();

    // The finger is watched, the icon sinks, rises, and glides.
    for (const int frames : {0, 6, 14, 28}) {
        SCOPED_TRACE(frames);
        rig.PutHand(rig.Named("MoonIcon").Position(), Host::Hand::Right, 3);
        rig.PutHand(rig.Away, Host::Hand::Right, frames);
        // The other icon is locked, which shows that the switch is under way when the menu closes.
        ASSERT_FALSE(rig.The<LogicMap::LogSelectionIcon>("LamplighterIcon")->IsInteractable());
        rig.Menu().Close();
        rig.OpenMenu();
        ExpectASoundMap(rig);

        // The same on the way back.
        const glm::vec3 back = rig.Named("BackToMap").Position();
        // Pushes the finger through the button by 0.01 a frame, and stops as soon as the diagram
        // is left, so that the frames below count from there.
        for (float depth = -0.08f; !rig.Window().CurrentDiagramId().empty() && depth < 0.1f; depth += 0.01f) {
            rig.PutHand(back + Host::Axis::Forward * depth, Host::Hand::Right, 1);
        }
        rig.PutHand(rig.Away, Host::Hand::Right, frames / 2);
        rig.Menu().Close();
        rig.OpenMenu();
        EXPECT_EQ(rig.Subjects(), "");
    }
    ExpectASoundMap(rig);
}

TEST(ProbeLogWindow, OpensAsItWasLeftOrAtItsTarget) {
    ProbeLogRig rig({{"probe_log/map/map.json", R"("m_diagramId": "lamplighter")", R"("m_diagramId": "other")"}});
    const auto reopen = [&](std::string diagram, std::string subject) {
        rig.Menu().Close();
        rig.OpenAt(std::move(diagram), std::move(subject));
        // Gives diagram, selection and box, as in "moon/night box"; a bare "/" is the map.
        return rig.Window().CurrentDiagramId() + "/" + rig.Selected() + (FindNamed("Mount/FurFact") ? " box" : "");
    };
    rig.Switch({120345}, false);
    EXPECT_EQ(reopen("moon", ""), "/");
    EXPECT_EQ(reopen("lamplighter", "lamplighter"), "lamplighter/lamplighter box");  // it has no icon
    EXPECT_EQ(reopen("moon", "night"), "moon/night box");
    // Without a target the last diagram opens again, but at its root, not at the night that was
    // selected.
    EXPECT_EQ(reopen("", ""), "moon/moon box");
    EXPECT_EQ(reopen("moon", "watch"), "moon/moon box");  // a hidden subject

    // An unknown diagram leads to the map, even though the moon's was open before.
    EXPECT_EQ(reopen("sun", "spots"), "/");
    rig.ExpectError("no diagram \"sun\"");
    // The watch is needed again, as the map check expects the whole case.
    rig.Switch({120345});
    ExpectASoundMap(rig);
}

TEST(ProbeLogWindow, OpenedAgainInTheFrameOfItsClosingItHasItsBox) {
    ProbeLogRig rig;
    rig.OpenAt("moon", "moon");
    // Neither task is awaited, so closing and opening overlap, and the end of the closing must not
    // take the box from the new opening.
    rig.Window().CloseAsync(true, {}).Forget();
    rig.Window().OpenAsync(true, {}).Forget();
    rig.Play("finds: Mount/FurFact");
}

TEST(ProbeLogWindow, AnotherGameBeginsOnTheMap) {
    ProbeLogRig rig;
    rig.OpenAt("moon", "moon");
    rig.Menu().Close();
    // The old game leaves both a last diagram and a target behind, and the new one must begin with
    // neither.
    rig.Window().SetOpenTarget("moon", "moon");
    Velin::VelinManager::Instance()
        ->StartVelinGameAsync({Velin::ParamStartGame::GameLoadType::LoadSequence, 1101})
        .Forget();
    rig.Play("node: 1101");
    rig.Window().OpenAsync(true, {}).Forget();
    rig.Wait(2);
    EXPECT_EQ(rig.Window().CurrentDiagramId(), "");
}

// One way to spoil the lamplighter's diagram: `edit` makes the fault, and `error` is the text that
// follows the diagram's name in the log.
struct BadRows {
    const char* name;
    Edit edit;
    const char* error;
};

// The test names are made from this text, so it may hold only letters, digits and underscores.
void PrintTo(const BadRows& rows, std::ostream* out) {
    *out << rows.name;
}

class BadDiagram : public testing::TestWithParam<BadRows> {};

TEST_P(BadDiagram, IsNamedInTheLogAndLeftOffTheMap) {
    ProbeLogRig rig({GetParam().edit});
    rig.ExpectError(std::string("\"lamplighter\" ") + GetParam().error);
    // With the chapter cleared even an unobtained diagram would show its question, so an empty
    // icon proves that this one was left off.
    Velin::VelinManager::States()->SetGlobalSwitch(10010, true);
    rig.OpenMenu();
    EXPECT_EQ(PartsOf("LamplighterIcon"), "");
    ExpectASoundMap(rig);
}

// The start of the lamplighter's row. Each edit puts a field or a whole row at this place and
// keeps the rest as it was.
const std::string Root = R"({ "Id": "lamplighter",)";

// The first gives the root a parent, the second sets a short row with the same id before it, and
// the third adds a child that belongs to another diagram.
INSTANTIATE_TEST_SUITE_P(
    ProbeLogWindow, BadDiagram,
    testing::Values(BadRows{"NoRoot", {"case/subjects.json", Root, Root + R"("Parent": "nobody",)"}, "has no root"},
                    BadRows{"IdTwice",
                            {"case/subjects.json", Root, Root + R"("DiagramId": "lamplighter"}, )" + Root},
                            "has the subject \"lamplighter\" twice"},
                    BadRows{"ForeignChild",
                            {"case/subjects.json", Root,
                             R"({"Id": "can", "Parent": "lamplighter", "DiagramId": "oil"}, )" + Root},
                            "has the subject \"can\" of another diagram"}),
    testing::PrintToStringParamName());

TEST(ProbeLogWindow, AMissingTextRowIsLoggedAndShowsItsNumber) {
    // There is no text 77, so the number itself stands where the name would be.
    ProbeLogRig rig({{"case/subjects.json", R"("TextId": 120342)", R"("TextId": 77)"}});
    rig.ExpectError("no row 77");
    rig.OpenAt("moon", "moon");
    rig.Play("reads: 77");
}

}  // namespace
}  // namespace Fennic::Solvane::UI::CorrelationDiagram
