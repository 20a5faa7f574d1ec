/*
 * Drives an NPC's talk through the whole program and checks which stages ran, in which order, and
 * what the talk took from the player meanwhile. TalkRig puts a person with sequences of known
 * length into the scene and records their ends together with the processor's m_onTalk. The tests
 * let time pass, then compare that record, read through Steps, and the held things, read through
 * Taken. Reading the record empties it, so a check covers what happened since the one before. The
 * drone test needs no sequences and uses a plain TownRig.
 */
#include "engine/characters/SubQuestManager.h"
#include "engine/commands/CommandStumble.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/text/interface/VelinInterface.h"
#include "engine/text/windows/UITextController.h"
#include "game/stealth_npc/npc/NPCDataAssigner.h"
#include "game/stealth_npc/npc/TownRig.h"

namespace Fennic::Solvane::NPC {
namespace {

using Velin::VelinManager;

/// Anna talks by the sequences with these ids, or without one for "null". All sequences tell of their end by name.
struct TalkRig : TownRig {
    // The arguments only choose what the processor refers to; all four sequences are in the scene
    // in any case. A test can thus put "Failing" in the place of one stage.
    explicit TalkRig(std::string_view start = "Start", std::string_view line = "Line", std::string_view end = "End")
        : TownRig(Listed(Person("Anna", fmt::format(R"(
              {{"$type": "NPCTalkProcessor", "$part": true, "m_startSequence": {}, "m_talkSequence": {}, "m_endSequence": {}}},
              {{"$type": "NPCFormChange", "$part": true, "RotateLock": 60}},
              {{"$type": "TalkNPCDataAssigner", "$part": true, "IsFunding": true}})",
                                                    Id(start), Id(line), Id(end))),
                         Waiting("Start", 20), Waiting("Line", 40), Waiting("End", 20), Failing())) {
        // "Failing" is not watched, so a stage that uses it leaves no name in Steps.
        for (const char* name : {"Start", "Line", "End"}) {
            Watch<int>(*The<Velin::BaseSequenceComponent>(name), {"m_eventOnEnd"}, name);
        }
        Watch<>(*talk, {"m_onTalk"});
        StandAt(2, 50);
    }

    // A reference needs quotes and a leading #, while a missing sequence has to be the bare JSON
    // word null.
    static std::string Id(std::string_view name) { return name == "null" ? "null" : fmt::format("\"#{}\"", name); }

    /// "Start onTalk Line End" after a whole talk.
    std::string Steps() {
        std::string steps = Heard();
        // An end is recorded as the event's name along with the name given to Watch. Erasing the
        // former leaves the stage, so "Start" here means that Start has ended, not that it began.
        for (std::size_t place; (place = steps.find("eventOnEnd")) != std::string::npos;) {
            steps.erase(place, std::strlen("eventOnEnd"));
        }
        return steps;
    }

    /// What a talk takes from the game: walking, interaction, the place of the talking NPC, the usual text skin.
    static std::string Taken() {
        using Mode = Velin::LocomotionController::ModeReserveType;
        // Reservations are compared by rank: from NoMoveBySequence upwards the player counts as
        // held.
        const bool walks = VelinManager::Locomotion()->ReservesLocomotion().Value() < int(Mode::NoMoveBySequence);
        // The first three words bring their own space, hence the expected "feet hands voice " with
        // a space at its end.
        return fmt::format("{}{}{}{}", walks ? "" : "feet ",
                           VelinManager::Interaction()->GlobalInteractable() ? "" : "hands ",
                           SubQuest::SubQuestManager::Instance()->IsNPCTalking() ? "voice " : "",
                           VelinManager::Interface()->TextWindows()->TextBodySkinIndex() == 0 ? "" : "skin");
    }

    static std::string Failing() {
        // This runs while the base constructor's argument is built, so the command type is
        // registered before the scene that names it is loaded.
        Host::Types().Add<CommandStumble>();
        return R"({"$id": "Failing",
                   "$components": [{"$type": "SequenceComponentEmbed", "m_commands": [{"$type": "CommandStumble"}]}]})";
    }

    const Host::Ref<NPCTalkProcessor> talk = The<NPCTalkProcessor>();
};

TEST(Talk, GoesThroughItsStagesWhileThePlayerIsHeld) {
    TalkRig rig;
    EXPECT_EQ(rig.Taken(), "");
    rig.talk->RequestTalk();
    rig.Wait(0.7);
    EXPECT_EQ(rig.Steps(), "Start");
    EXPECT_EQ(rig.Taken(), "feet hands voice ");
    // A second request during a talk must not begin it anew: the next check finds no further
    // "Start".
    rig.talk->RequestTalk();
    rig.Wait(0.7);
    EXPECT_EQ(rig.Steps(), "onTalk");
    EXPECT_EQ(rig.Taken(), "feet hands voice skin");
    EXPECT_EQ(rig.Shown("Anna"), "Talking");
    // The player stands 50 degrees round, which would be 230 for a figure facing him fully. It is
    // expected at 210, so the turn stops short of him.
    EXPECT_NEAR(rig.Named("BakerFigure (Talking)").EulerAngles().y, 180 + 30, 0.1);

    rig.RunUntil([&] { return !rig.talk->Talking(); });
    EXPECT_EQ(rig.Shown("Anna"), "Idle");
    rig.Wait(1.1);
    EXPECT_EQ(rig.Steps(), "Line End");
    EXPECT_EQ(rig.Taken(), "");
    // The talk is over but he can't be addressed yet; that returns between about 1.1 and 1.3 s
    // after Talking() became false.
    EXPECT_FALSE(rig.talk->Talkable());
    rig.Wait(0.2);
    EXPECT_TRUE(rig.talk->Talkable());
}

TEST(Talk, LeavesNothingTakenOnAnyWayOut) {
    enum Way { ByItself, EndRequested, Destroyed };
    // A failing Start skips onTalk and Line but still plays End, while a failing Line goes on to
    // End. An end requested at 0.1 or 0.7 s lets Start finish and skips to End; at 1.4 s Line has
    // begun and still tells of its end. Without a talk sequence the talk stays open, here for 4 s,
    // until its end is requested.
    const struct {
        const char *start, *line, *end;
        Way way;
        double seconds;  // from the talk's beginning
        std::string steps;
        bool fails = false;
    } cases[] = {
        {"Start", "Failing", "End", ByItself, 0, "Start onTalk End", true},
        {"Failing", "Line", "End", ByItself, 0, "End", true},
        {"Start", "Line", "Failing", ByItself, 0, "Start onTalk Line", true},
        {"null", "null", "End", EndRequested, 4, "onTalk End"},
        {"Start", "Line", "End", EndRequested, 0.1, "Start End"},
        {"Start", "Line", "End", EndRequested, 0.7, "Start End"},
        {"Start", "Line", "End", EndRequested, 1.4, "Start onTalk Line End"},
        {"Start", "Line", "End", EndRequested, 2.1, "Start onTalk Line End"},
        {"Start", "Line", "End", Destroyed, 0.7, "Start"},
        {"Start", "Line", "End", Destroyed, 1.4, "Start onTalk"},
        {"Start", "Line", "End", Destroyed, 2.5, "Start onTalk Line End"},
    };
    for (const auto& [start, line, end, way, seconds, steps, fails] : cases) {
        SCOPED_TRACE(fmt::format("{} {} {}, way {} after {} s", start, line, end, int(way), seconds));
        TalkRig rig(start, line, end);
        rig.talk->RequestTalk();
        rig.Wait(seconds);
        EXPECT_TRUE(rig.talk->Talking());
        if (way == Destroyed) {
            Host::DestroyNow(rig.talk->Self());
        } else if (way == EndRequested) {
            // The end is requested twice, two frames apart, and the repeat must not add or drop a
            // stage.
            rig.talk->RequestEndTalk();
            rig.Frames(2);
            rig.talk->RequestEndTalk();
        }
        // After a destruction the reference itself turns false, so it has to be tested before
        // Talking() is called.
        rig.RunUntil([&] { return !rig.talk || !rig.talk->Talking(); });
        EXPECT_TRUE(!rig.talk || rig.Shown("Anna") == "Idle");
        rig.Wait(1);
        EXPECT_EQ(rig.Steps(), steps);
        EXPECT_EQ(rig.Taken(), "");
        EXPECT_EQ(std::exchange(rig.errors, "").contains("Stumbled"), fails);
    }
}

TEST(Talk, ADroneTurnsToThePlayerAlsoWhileItIsStillTurningBack) {
    TownRig rig(R"({"$template": "Townspeople/Drone", "$position": [0, 0, 6], "$rotation": [0, 180, 0],
                    "$components": [{"$type": "NPCTalkProcessor", "$part": true, "m_talkSequence": null}]})");
    const auto talk = rig.The<NPCTalkProcessor>();
    const Host::Transform& drone = rig.Named("PostDrone (Body)");
    rig.Watch<>(*talk, {"m_onTalk"});
    rig.StandAt(2, 90);
    // The second round begins 0.5 s after the first one's end, with the drone still on its way
    // back from 270 to 180. It must reach 270 again.
    for (int round = 0; round < 2; ++round) {
        talk->RequestTalk();
        rig.RunUntil([&] { return rig.Heard() == "onTalk"; });
        EXPECT_NEAR(drone.EulerAngles().y, 270, 1);
        talk->RequestEndTalk();
        rig.Wait(0.5);
    }
    rig.Wait(2);
    EXPECT_NEAR(drone.EulerAngles().y, 180, 1);
}

}  // namespace
}  // namespace Fennic::Solvane::NPC
