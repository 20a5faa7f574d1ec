/*
 * Puts a lift panel with three buttons into a scene and checks which button entities the
 * controller gives them, what a push plays and which arrow lights up. Watchers tied to file
 * switches select a layout, each entity sets up the button of its floor, and a pushed button plays
 * one of two shared sequences. The controller shows a trip by an arrow and locks the other buttons
 * while a sequence runs. The length of the sequences is a parameter of the rig, because several
 * checks depend on whether one is still playing.
 */
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/devices/DeviceRig.h"
#include "game/devices/facility/ElevatorController.h"
#include "host/picture/visuals/SpriteVisual.h"

#include <fmt/ranges.h>

namespace Fennic::Solvane::Elevator {
namespace {

/// A panel with buttons for the floors 1, 0 and -1, whose trips and refusals take `seconds`. `fields` are those of its
/// controller. The watchers "One" and "Two" follow the file switches 1 and 2.
struct LiftRig : ControlRig {
    // `fields` is pasted into the controller's JSON in front of a comma, so it must hold at least
    // one field and must not end with a comma. The catalogue adds two entities for the tests:
    // "Roof" for floor 9, which has no button here, and "ToCellar" for a trip to floor -1.
    explicit LiftRig(std::string_view fields, float seconds = 2)
        : ControlRig(
              Listed(Watcher("One", 1), Watcher("Two", 2), Pause("Trip", seconds), Pause("Refusal", seconds),
                     fmt::format(R"({{"$template": "Lift/Panel", "$position": [0, 1.3, 0.6], "$components": [
                                {{"$type": "ElevatorController", "$part": true, {},
                                  "m_elevatorButtons": ["#Landing", "#Ground", "#Cellar"]}}], "$children": [{}]}})",
                                 fields, Listed(Button("Landing", 1), Button("Ground", 0), Button("Cellar", -1)))),
              Device::Headset,
              {{"lift_test/catalogue.json", "", R"([
                          {"address": "Roof", "file": "roof.json", "type": "ElevatorButtonEntity"},
                          {"address": "ToCellar", "file": "cellar.json", "type": "ElevatorButtonEntity"}])"},
               {"lift_test/roof.json", "", R"({"m_floorNumber": 9})"},
               {"lift_test/cellar.json", "", R"({"m_floorNumber": -1, "m_buttonState": "AvailableAndMovable"})"}}) {}

    static std::string Watcher(std::string_view name, int fileSwitch) {
        return Object(name, fmt::format(R"({{"$type": "StateWatcherCondition", "m_evaluateCondition": {{"Comparisons": [
            {{"ConditionLeft": {{"StateType": "Switch", "SourceType": "StateFile", "Index": {}}},
              "ConditionRight": {{"Index": 1}}}}]}}}})",
                                        fileSwitch));
    }
    // With 0 seconds the sequence gets no command at all and ends as soon as it is played, which
    // is a case of its own for the arrows.
    static std::string Pause(std::string_view name, float seconds) {
        const std::string wait =
            fmt::format(R"({{"$type": "CommandWaitTime", "Duration": {{"Preset": "Custom", "Custom": {}}}}})", seconds);
        return Object(
            name, fmt::format(R"({{"$type": "SequenceComponentEmbed", "m_commands": [{}]}})", seconds > 0 ? wait : ""));
    }
    // Floors are 0.15 apart: floor 1 sits at 0.1, floor 0 at -0.05 and floor -1 at -0.2. All
    // buttons share "Trip" and "Refusal", so a test sees which kind was played but not by which
    // button.
    static std::string Button(std::string_view name, int floor) {
        return fmt::format(R"({{"$template": "Lift/Button", "$name": "{0}", "$id": "{0}", "$position": [0, {2}, -0.035],
            "$components": [{{"$type": "ElevatorButton", "$part": true, "m_floorNumber": {1},
                              "m_sequenceWhenMovableList": ["#Trip"], "m_sequenceWhenNotMovableList": ["#Refusal"]}}]}})",
                           name, floor, floor * 0.15 - 0.05);
    }

    /// For each button from the top: "here", "trip", "refusal", or "-" when it was never set up.
    static std::string Layout() {
        std::vector<std::string_view> states;
        for (const std::string name : {"Landing", "Ground", "Cellar"}) {
            const ElevatorButtonState state = The<ElevatorButton>(name)->ButtonState();
            // The missing picture is checked first, because a button that was never set up still
            // reports some state.
            states.emplace_back(!The<Host::SpriteVisual>(name + "/Face/Plate")->GetSprite() ? "-"
                                : state == ElevatorButtonState::NotAvailable                ? "here"
                                : state == ElevatorButtonState::AvailableAndMovable         ? "trip"
                                                                                            : "refusal");
        }
        return fmt::format("{}", fmt::join(states, " "));
    }

    static bool IsPlaying(std::string_view name) { return The<Velin::BaseSequenceComponent>(name)->IsProcessing(); }
    // Judged by the red part of the arrow's colour, so it shows what the player sees and not what
    // the controller believes.
    static bool IsLit(const std::string& arrow) {
        return The<Host::SpriteVisual>("LiftPanel/" + arrow)->GetColor().r > 0.9f;
    }
};

TEST(ElevatorController, TakesTheFirstLayoutOfTheHighestPriorityThatHolds) {
    // "Roof" matches no button, and the entry after it in the default list has no effect either:
    // the landing stays "-".
    LiftRig rig(R"("m_defaultButtonEntities": ["Lighthouse/Lift/AtGround", "Roof", "Lighthouse/Lift/ToLanding"],
        "m_buttonConditionSets": [
            {"m_watcherCondition": "#One", "m_elevatorButtonEntities": ["Lighthouse/Lift/ToLanding"]},
            {"m_watcherCondition": "#One", "m_elevatorButtonEntities": ["Lighthouse/Lift/ToGround"]},
            {"m_watcherCondition": "#Two", "m_priority": 1,
             "m_elevatorButtonEntities": ["Lighthouse/Lift/AtLanding", "Lighthouse/Lift/Cellar"]}])");
    EXPECT_EQ(rig.Layout(), "- here -");
    // Switch 1 makes two sets of equal priority hold, and the first of them wins. It remains on in
    // the second round, where the set of priority 1 comes last in the list and still wins.
    for (const auto& [fileSwitch, layout] : {std::pair(1, "trip - -"), {2, "here - refusal"}}) {
        States().SetFileSwitch(fileSwitch, true);
        Reload(rig);
        EXPECT_EQ(rig.Layout(), layout);
    }
}

TEST(ElevatorController, LogsASequenceIndexOutOfRangeOnce) {
    LiftRig rig(R"("m_defaultButtonEntities": ["Lighthouse/Lift/CellarAgain"])");
    // Leaves time for the error to be repeated, which the comparison with a single line would
    // reveal.
    rig.Wait(1);
    // Takes the expected error out of the rig, so that none is left over.
    EXPECT_EQ(std::exchange(rig.errors, ""), "ArgumentOutOfRangeException: 'notMovableIndex' is out of range: 1\n");
    EXPECT_TRUE(rig.Named("LiftPanel").Self()->IsActiveInHierarchy());
}

TEST(ElevatorButton, PlaysItsSequenceAndLocksTheOthersUntilThatEnds) {
    LiftRig rig(R"("m_defaultButtonEntities": ["Lighthouse/Lift/AtGround", "Lighthouse/Lift/ToLanding",
                                               "Lighthouse/Lift/Cellar"])",
                3);
    // Moves the panel between 9 and 0.6 every 0.2 seconds, faster than it can settle, and ends
    // with it in reach. The pushes below have to work as if it had never moved.
    for (int change = 0; change < 5; ++change) {
        rig.Named("LiftPanel").SetPosition({0, 1.3f, change % 2 ? 0.6f : 9});
        rig.Wait(0.2);
    }
    rig.Named("LiftPanel").SetPosition({0, 1.3f, 0.6f});
    rig.Wait(1);

    // The ground floor is "here", so its push must not lock the cellar's button. The cellar then
    // plays its refusal, which lights no arrow.
    rig.Play("keep pushed: Ground 1\nkeep pushed: Cellar 1");
    EXPECT_TRUE(rig.IsPlaying("Refusal"));
    EXPECT_FALSE(rig.IsLit("Down"));
    rig.Play("keep pushed: Landing 1");
    EXPECT_FALSE(rig.The<ElevatorButton>("Landing")->IsActivated());

    // Once the refusal is over, the push that was made meanwhile must not be made up for: "Trip"
    // starts only with the next push.
    rig.RunUntil([&] { return !rig.The<ElevatorButton>("Cellar")->IsActivated(); });
    EXPECT_FALSE(rig.IsPlaying("Trip"));
    rig.Play("keep pushed: Landing 1");
    EXPECT_TRUE(rig.IsPlaying("Trip"));
    EXPECT_TRUE(rig.IsLit("Up"));
    // Unloads the scene in the middle of a trip and then waits for as long as a trip takes, so
    // that anything still running has time to show itself.
    Reload(rig);
    rig.Wait(3);
}

TEST(ElevatorController, LightsAnArrowForATripThatEndsAtOnceButNotForARefusedOne) {
    LiftRig rig(R"("m_defaultButtonEntities": ["Lighthouse/Lift/AtGround", "Lighthouse/Lift/ToLanding"])", 0);
    using Sequence = Velin::BaseSequenceComponent;
    rig.Play("keep pushed: Landing 1");
    EXPECT_TRUE(rig.IsLit("Up"));
    // The arrow outlasts the empty sequence but must go out by itself. The second push would prove
    // nothing if it were still lit.
    rig.RunUntil([&] { return !rig.IsLit("Up"); });
    // From here on the sequence refuses to be played by a button, so the push is accepted but no
    // trip begins.
    rig.The<Sequence>("Trip")->SetProcessModeOnPlay(Sequence::ProcessModeType::FromCommandOnly);
    rig.Play("keep pushed: Landing 1");
    EXPECT_FALSE(rig.IsLit("Up"));
}

TEST(ElevatorController, LightsOnlyTheArrowOfTheLatestTrip) {
    LiftRig rig(R"("m_defaultButtonEntities": ["Lighthouse/Lift/AtGround", "Lighthouse/Lift/ToLanding", "ToCellar"],
                   "m_activateArrowDuration": 4)",
                0.1f);
    rig.Play("keep pushed: Landing 1\nwait: 0.4\nkeep pushed: Cellar 1");
    EXPECT_FALSE(rig.IsLit("Up"));
    // More than four seconds after the first trip began. The end of its arrow time must not put
    // out the arrow of the second trip, which has some of its own four seconds left.
    rig.Wait(3);
    EXPECT_TRUE(rig.IsLit("Down"));
    rig.Wait(1);
    EXPECT_FALSE(rig.IsLit("Down"));
}

}  // namespace
}  // namespace Fennic::Solvane::Elevator
