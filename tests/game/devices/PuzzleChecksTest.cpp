/*
 * Runs the puzzle validators, and the checkers that act on their verdicts, in scenes written as
 * JSON and loaded by a ControlRig. A checker asks its validator and raises a success or failure
 * event, which the rig notes under the field's name without "m_" and "Event" until Heard takes the
 * notes away. In the two checker tests a row starts from the keys, pieces and cleared state that
 * the row before left, so the order of the rows matters.
 */
#include "game/devices/DeviceRig.h"
#include "game/devices/puzzle/checks/PuzzleChecker.h"
#include "game/devices/puzzle/checks/PuzzleCircularValidator.h"
#include "game/devices/puzzle/checks/PuzzleListOrderValidator.h"
#include "game/devices/puzzle/checks/PuzzleTextNumberPanel.h"
#include "host/panel/TextVisual.h"

namespace Fennic::Solvane::Puzzle {
namespace {

TEST(CycleDegreeValidator, PassesNearTheRightAngleInAnyCycle) {
    struct Case {
        int degree, correct, allowed, cycle;
        bool passes;
    };
    constexpr int Most = std::numeric_limits<int>::max();
    // The cycle counts full turns: with 2, the 360 between 450 and 90 is half of 720 and fails,
    // while 810 is a whole 720 off and passes. A tolerance of -5 acts as 5, since 357 and 1 lie 4
    // apart. A cycle of 0 fails even an exact match, and the rows with Most would overflow int
    // arithmetic.
    const Case cases[] = {
        {85, 90, 5, 1, true},   {95, 90, 5, 1, true},    {96, 90, 5, 1, false},         {445, 90, 5, 1, true},
        {-270, 90, 5, 1, true}, {357, 1, -5, 1, true},   {450, 90, 5, 2, false},        {810, 90, 5, 2, true},
        {90, 90, 5, 0, false},  {90, 90, 0, Most, true}, {Most, -Most, 5, Most, false},
    };
    const auto hold = [](int value) { return Fennic::Module::Generic::Holder::Create([value] { return value; }); };
    for (const auto& [degree, correct, allowed, cycle, passes] : cases) {
        EXPECT_EQ(CycleDegreeValidator(hold(correct), hold(allowed), hold(cycle)).Validate(degree), passes)
            << degree << " against " << correct << " in " << cycle;
    }
}

TEST(PuzzleChecker, JudgesEachKeyOnceTheSceneIsReadyAndUntilItSucceeds) {
    // The success event of Code calls Check on the same checker, which must already count as
    // cleared by then, or one right key would be judged twice.
    ControlRig rig(
        Listed(Object("Code", R"({"$type": "TextVisual"}, {"$type": "PuzzleTextNumberPanel", "m_text": "#Code"},
        {"$type": "PuzzleListOrderValidator", "m_stackedPartMax": 3, "m_puzzleChecker": "#Code",
         "m_correctPartList": ["Lighthouse/Key3", "Lighthouse/Key1", "Lighthouse/Key3"]},
        {"$type": "PuzzleChecker", "m_puzzleValidator": "#Code", "m_successEvent": [{"to": "#Code", "call": "Check"}]})"),
               Object("Early", R"({"$type": "PuzzleListOrderValidator"},
        {"$type": "PuzzleChecker", "m_puzzleValidator": "#Early"},
        {"$type": "AwakeEvent", "m_event": [{"to": "#Early", "call": "Check"}]})"),
               Object("Both", R"({"$type": "PuzzleCompositeAllValidator", "m_validators": ["#Code", "#Early"]})"),
               Object("None", R"({"$type": "PuzzleCompositeAllValidator"})")));
    // Nothing pushed matches an empty correct list, so the validator passes; the checker is still
    // not cleared because the awake event asked it too early.
    EXPECT_TRUE(rig.The<PuzzleValidatorBase>("Early")->Validate());
    EXPECT_FALSE(rig.The<PuzzleChecker>("Early")->IsCleared());
    EXPECT_FALSE(rig.The<PuzzleValidatorBase>("None")->Validate());

    const auto code = rig.The<PuzzleListOrderValidator>("Code");
    // The list is Key3, Key1, Key3, so index 1 below gives Key1 and index 0 gives Key3.
    const auto keys = Field<std::vector<PuzzleListOrderValidator::Element>>(code, "m_correctPartList");
    rig.Watch<>(*rig.The<PuzzleChecker>("Code"), {"m_successEvent", "m_failureEvent"});
    // '<' takes a key back, and 'C' clears them all.
    const std::tuple<std::string_view, const char*, const char*, bool> cases[] = {
        {"<13", "13", "failure failure", false},
        {"31", "133", "failure failure", false},
        {"C31", "31", "failure failure", false},
        {"1<3", "313", "failure success", true},
        {"<1", "31", "", false},
    };
    // In the second row the list is full at 133, so the last 1 is dropped, yet the list is judged
    // again. In the fourth, 1 gives 311, the pop leaves 31 and 3 completes 313. After that success
    // a push is neither added nor judged, but Pop still works, which leaves 31.
    for (const auto& [input, shown, events, isRight] : cases) {
        for (const char key : input) {
            key == '<' ? code->Pop() : key == 'C' ? code->Reset() : code->PushAndCheck(keys[key == '1']);
        }
        rig.The<PuzzleTextNumberPanel>()->Redraw();
        EXPECT_EQ(rig.The<Host::TextVisual>("Code")->Text(), shown);
        EXPECT_EQ(rig.Heard(), events) << input;
        EXPECT_EQ(rig.The<PuzzleValidatorBase>("Both")->Validate(), isRight) << input;
    }
}

TEST(PuzzleSocketAllChecker, TellsWrongPiecesFromMissingOnes) {
    const glm::vec3 shelf{0, 1, 1}, left{-1, 1, 0}, right{1, 1, 0};
    const auto socket = [](const char* name, const glm::vec3& place, const char* element) {
        return Thing(name, place,
                     fmt::format(R"({{"$type": "InteractionTagFilteredSocketInteractor", "m_recycleDelay": 0}},
            {{"$type": "PuzzleSocketValidator", "m_targetSocketInteractor": "#{}", "m_targetList": ["{}"]}})",
                                 name, element));
    };
    const auto piece = [&](const char* name, const char* element) {
        return Thing(name, shelf,
                     fmt::format(R"({{"$type": "GrabInteractable"}},
            {{"$type": "PuzzleElementHolder", "m_part": "{}"}})",
                                 element));
    };
    ControlRig rig(
        Listed(socket("Left", left, "Lighthouse/Key1"), socket("Right", right, "Lighthouse/Key2"),
               piece("One", "Lighthouse/Key1"), piece("Two", "Lighthouse/Key2"),
               Object("All", R"({"$type": "PuzzleSocketAllChecker", "m_puzzleValidators": ["#Left", "#Right"]})"),
               Object("None", R"({"$type": "PuzzleSocketAllChecker"})")));
    const auto put = [&](const char* name, const glm::vec3& place) {
        Host::SceneObject& thing = *rig.Named(name).Self();
        // The piece is off for two frames while it moves, so that the socket which held it can let
        // go before it turns up elsewhere.
        thing.SetActive(false);
        thing.Place()->SetPosition(place);
        rig.Frames(2);
        thing.SetActive(true);
    };
    for (const char* name : {"All", "None"}) {
        rig.Watch<>(*rig.The<BasePuzzleChecker>(name), {"m_successEvent", "m_failureEvent", "m_failureFilledEvent"});
    }
    // One fits Left and Two fits Right. An empty socket gives a plain failure, while two filled
    // sockets with wrong pieces give failureFilled. The fourth row is silent because All has
    // already succeeded, and a checker without validators fails.
    const std::tuple<const char*, glm::vec3, glm::vec3, const char*> cases[] = {
        {"All", left, shelf, "failure"}, {"All", right, left, "failureFilled"}, {"All", left, right, "success"},
        {"All", left, shelf, ""},        {"None", left, right, "failure"},
    };
    for (const auto& [checker, one, two, event] : cases) {
        // One goes to the shelf first, or Two could find its socket still taken: from the second
        // row to the third the two swap places.
        put("One", shelf);
        put("Two", two);
        put("One", one);
        rig.Frames(5);
        rig.The<BasePuzzleChecker>(checker)->Check();
        EXPECT_EQ(rig.Heard(), event);
    }
}

TEST(PuzzleDisplays, SayWhatTheyLack) {
    ControlRig rig(Listed(Object("Display", R"({"$type": "PuzzleTextNumberPanel"})"),
                          Object("Tail", R"({"$type": "PrismLaserRaycastTail", "m_tail": "#Tail"})")));
    const std::string errors = std::exchange(rig.errors, "");
    EXPECT_TRUE(errors.contains("Not found \"IHolder<IReadOnlyList<IPuzzleElement>>\" in Display")) << errors;
    EXPECT_TRUE(errors.contains("\"Tail\" does not have the parent")) << errors;
    EXPECT_EQ(std::ranges::count(errors, '\n'), 2) << errors;
}

}  // namespace
}  // namespace Fennic::Solvane::Puzzle
