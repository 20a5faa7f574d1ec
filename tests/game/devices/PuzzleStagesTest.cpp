/*
 * Sets switches and variables, or moves the hands, and checks which event or object of a puzzle
 * room answers. The room controllers pick a stage from their switches within two frames of being
 * created, the activators act when called, and the safe's manager lets one button at a time be
 * pushed. Switches and variables live in the shared States(), so they have to be set before a
 * device reads them.
 */
#include "game/devices/DeviceRig.h"
#include "game/devices/puzzle/stages/PuzzleRoomControllers.h"
#include "game/devices/puzzle/stages/StateActivators.h"
#include "game/interaction/controls/PushInteractable.h"

namespace Fennic::Solvane::Puzzle {
namespace {

TEST(PuzzleRoomControllers, RaiseTheEventOfTheStageThatWasReached) {
    struct Case {
        const char* type;
        std::vector<std::string> stages;  // each but the first has a switch
        std::string_view raised;          // the stage for each mix of switches, counted in binary; '-' for none
    };
    // The position in raised is the mix: 5 is 101 in binary, so the first and third switches are
    // on, and "01223333" gives stage 3 there. In "01-2" the second switch alone, mix 2, raises
    // nothing, as the last stage also needs the first.
    const Case cases[] = {
        {"ActivatePuzzleController", {"notSolved", "approachWallPiece", "afterMemoryDive", "solved"}, "01223333"},
        {"CelestialGlobePuzzleController", {"notSolved", "solved"}, "01"},
        {"ChessPuzzleController", {"notSolved", "chess1Solved", "chess2Solved"}, "01-2"},
        {"CrystalHolderPuzzleController",
         {"notSolved", "activated", "crystalHolderSolved", "crystalLaserSolved"},
         "01223333"},
        {"LaserPuzzleController", {"notSolved", "cardKeySolved", "laserSolved"}, "01-2"},
        {"LastChessLaserPuzzleController", {"notSolved", "solved", "puzzle7Solved"}, "0122"},
        {"LastChessPuzzleController", {"notSolved", "solved", "laserSolved"}, "0122"},
        {"LastDistributionBoardController", {"notSolved", "solved"}, "01"},
        {"LilyHintControllerPrivateRoom", {"notActivated", "puzzleActivated", "puzzle7Activated"}, "0122"},
    };
    ControlRig rig("{}");
    for (const auto& [type, stages, raised] : cases) {
        for (std::size_t mix = 0; mix < raised.size(); ++mix) {
            const auto room = Host::SceneObject::Create("Room")->Add(*Host::Types().Find(type));
            for (int stage = 0; stage < std::ssize(stages); ++stage) {
                rig.Watch<>(*room, {"m_" + stages[stage]});
                if (stage > 0) {
                    // The switch field is named after the stage's event field, so a name in the
                    // table must fit both. The loop writes every switch of the room, on or off, so
                    // none keeps its value from the mix before.
                    Field<int>(room, "m_" + stages[stage] + "FileSwitchId") = stage;
                    States().SetFileSwitch(stage, mix >> (stage - 1) & 1);
                }
            }
            rig.Frames(2);
            EXPECT_EQ(rig.Heard(), raised[mix] == '-' ? "" : stages[raised[mix] - '0']) << type << " " << mix;
        }
    }
}

TEST(StateActivators, FollowTheirSwitchAndVariableWhenAsked) {
    ControlRig rig(
        Listed(Object("Shown", R"({"$type": "ActivateWithFileFlag", "m_flagID": 1})"),
               Object("Gate", R"({"$type": "TriggerLocalVariable", "m_variableIndex": 1, "m_variableValue": 4,
                                             "m_isDeactivateOnPlay": true})")));
    const auto shown = rig.The<ConditionalObjects::ActivateWithFileFlag>();
    // The object is off from the start because file switch 1 is off; its component can still be
    // called, and switches it back on.
    EXPECT_FALSE(shown->Self()->IsActiveSelf());
    States().SetFileSwitch(1, true);
    shown->SetActiveByFlag();
    EXPECT_TRUE(shown->Self()->IsActiveSelf());

    const auto gate = rig.The<Trigger::TriggerLocalVariable>();
    rig.Watch<>(*gate, {"m_onValidEvent"});
    // The value 3 has to come first: on 4 the gate plays its event and switches itself off.
    for (const int value : {3, 4}) {
        States().LocalState().SetVariable(1, value);
        gate->TryPlayEvent();
        EXPECT_EQ(rig.Heard(), value == 4 ? "onValid" : "");
        EXPECT_EQ(gate->Self()->IsActiveSelf(), value != 4);
    }
}

TEST(PuzzleSafeInteractionManager, AFingerOnOneKeyLocksTheOthers) {
    const glm::vec3 one{0, 1.3f, 0.5f}, two{0.3f, 1.3f, 0.5f};
    ControlRig rig(
        Listed(R"({"$template": "Controls/PushButton", "$name": "One", "$id": "one", "$position": [0, 1.3, 0.5]})",
               R"({"$template": "Controls/PushButton", "$name": "Two", "$id": "two", "$position": [0.3, 1.3, 0.5]})",
               Object("Pad", R"({"$type": "PuzzleSafeInteractionManager", "m_pushInteractables": ["#one", "#two"]})")));
    for (const std::string name : {"One", "Two"}) {
        rig.Watch<Interaction::PushInteractable::InteractionArgs>(*rig.The<Interaction::PushInteractable>(name),
                                                                  {"m_triggerEvent"}, name + ".");
    }
    const glm::vec3 stroke{0, 0, 0.03f};
    rig.PutHand(one + stroke, Host::Hand::Left, 10);
    rig.PutHand(two + stroke, Host::Hand::Right, 10);
    EXPECT_EQ(rig.Heard(), "One.trigger");
    // The right finger is still on Two when the left hand leaves, so Two triggers without a new
    // push once One is free.
    rig.PutHand(rig.Away, Host::Hand::Left, 10);
    EXPECT_EQ(rig.Heard(), "Two.trigger");
}

}  // namespace
}  // namespace Fennic::Solvane::Puzzle
