/*
 * Checks how the cat asks for a pat, receives it and answers. A long gaze or a hand on her head
 * brings her to WaitPatted, where a start sequence plays; from there she goes to BeingPatted or
 * gives up, and she returns to Follow with a reaction that fits the outcome. Most of this is read
 * from the order of words in Told and from the saved pat count, which lives on between the cases
 * of one rig. NadeHand and LilyEarFlatter are also driven directly, without her states.
 */
#include "TestWorld.h"
#include "engine/characters/SubQuestManager.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "engine/text/interface/VelinInterface.h"
#include "game/stealth_npc/companion/CatRig.h"
#include "game/stealth_npc/companion/patting/HandHold.h"
#include "game/stealth_npc/companion/patting/LilyEarBender.h"
#include "game/stealth_npc/companion/patting/LilyNadenadeManager.h"
#include "host/frame/Clock.h"

namespace Fennic::Solvane::Lily {
namespace {

// A gaze lasts until the player looks elsewhere, and she asks once for each, so it has to be ended
// before the next one can count.
void LookAway(CatRig& rig) {
    rig.Play("look at: FloorLamp");
}

void PatFor(CatRig& rig, double seconds) {
    rig.PutHandOnHead();
    // The time runs only from BeingPatted, so waiting for her to ask is not part of it. If she is
    // already in that state, this returns at once.
    rig.RunUntil([&] { return rig.Cat().StateID() == LilyStateID::BeingPatted; });
    for (int frame = 0; frame < seconds / rig.ExactFrame; ++frame) {
        // The hand is placed anew in each frame, because its goal is worked out from where her
        // head is at that moment.
        rig.PutHandOnHead(0, 1);
    }
    rig.TakeHandAway();
}

void GetAsked(CatRig& rig) {
    rig.GazeAtHer();
    rig.RunUntil([&] { return rig.Cat().StateID() == LilyStateID::WaitPatted; });
    LookAway(rig);
}

/// What the scene controller tells when any scene has loaded.
void AnnounceSceneLoad() {
    VelinManager::Scenes()->RequestEventSceneLoadCompleted(nullptr);
}

TEST(Patting, RunsFromAGazeOrAHandToOneOfHerReactions) {
    const auto gaze = [](CatRig& rig) {
        // This is one unbroken gaze of 3.2 s, which is enough. Two glances of 2 s each are not, so
        // their times must not add up.
        rig.GazeAtHer();
        rig.Wait(3.2);
        LookAway(rig);
    };
    const struct {
        const char* what;
        bool isSerious;
        std::function<void(CatRig&)> play;
        const char* told;
        int pats;
    } cases[] = {
        {"two glances", false,
         [](CatRig& rig) {
             for (int glance = 0; glance < 2; ++glance) {
                 rig.GazeAtHer();
                 rig.Wait(2);
                 LookAway(rig);
             }
         },
         "", 0},
        {"a short touch", false, [](CatRig& rig) { rig.PutHandOnHead(0, 3), rig.TakeHandAway(); }, "", 0},
        {"a gaze in serious mode", true, gaze, "", 0},
        {"a gaze past the system menu", false,
         [&](CatRig& rig) {
             VelinManager::SystemMenuController()->Open();
             gaze(rig);
             VelinManager::SystemMenuController()->ForceClose();
         },
         "", 0},
        {"a gaze during a sub quest", false,
         [&](CatRig& rig) {
             SubQuest::SubQuestManager::Instance()->SetSubQuestPlaying(true);
             gaze(rig);
             // These frames let the gaze end while the sub quest still blocks it, so that it can't
             // count once the block is lifted.
             rig.Frames(2);
             SubQuest::SubQuestManager::Instance()->SetSubQuestPlaying(false);
         },
         "", 0},
        {"he waits too long", false, [&](CatRig& rig) { gaze(rig), rig.Wait(5); },
         "WaitPatted Asking Follow Unimpressed", 0},
        {"a gaze and a long pat", false, [&](CatRig& rig) { gaze(rig), PatFor(rig, 1.1); },
         "WaitPatted Asking BeingPatted Follow Pleased", 1},
        {"a gaze after a pat", false, gaze, "", 1},
        {"a brief pat after a pat", false, [](CatRig& rig) { PatFor(rig, 0.5); },
         "WaitPatted Asking BeingPatted Follow Unimpressed", 1},
        {"a pat with a gap, in serious mode", true,
         [](CatRig& rig) { PatFor(rig, 0.5), rig.Wait(0.15), PatFor(rig, 0.8); },
         "WaitPatted Asking BeingPatted Follow Pleased", 2},
        {"a gaze in the next scene, and a long look at the menu", false,
         [&](CatRig& rig) {
             // After a pat a gaze no longer makes her ask, as an earlier case shows. The loading
             // of a scene allows it again.
             AnnounceSceneLoad();
             gaze(rig);
             // With the menu shut she gives up within 6.2 s. Here 6 s under the menu and 1.2 s
             // after it leave her waiting, so time under the menu does not count.
             VelinManager::SystemMenuController()->Open();
             rig.Wait(6);
             VelinManager::SystemMenuController()->ForceClose();
         },
         "WaitPatted Asking", 2},
        {"he walks off", false, [](CatRig& rig) { rig.PutPlayer({0, 0, 3}); }, "Follow Left", 2},
    };
    // One rig serves all the cases, so their order matters: the pats are a running total, and the
    // last case needs her still waiting from the one before. The probability of 0 keeps idle lines
    // out of the record.
    CatRig rig({.settings = R"("m_idleTalkSetting": {"lotteryProbability": 0},)"});
    for (const auto& [what, isSerious, play, told, pats] : cases) {
        rig.SetSwitch(Story::SeriousModeFileSwitch, isSerious);
        play(rig);
        rig.Wait(1.2);
        EXPECT_EQ(rig.Told(), told) << what;
        EXPECT_EQ(rig.Pats(), pats) << what;
    }
}

TEST(Patting, CountsATouchForTheWholeFrameHoweverLongThatIs) {
    using enum NadeNade::NadeState;
    TestWorld world;
    // The frame of 0.15 s is longer than the hand's first limit of 0.1 s. Even so, the first touch
    // only reaches Checking, and it takes a second one to reach Nadenade.
    world.Run(1, 0.15);
    NadeNade::NadeHand hand(0.1f, 0.2f);
    for (const auto state : {Checking, Nadenade, Nadenade}) {
        hand.OnTouch();
        hand.Update();
        EXPECT_EQ(hand.State(), state);
    }
    // An update without a touch before it ends the pat, so OnTouch has to come before Update in
    // each frame.
    hand.Update();
    EXPECT_EQ(hand.State(), None);
}

TEST(Patting, EndsInFollowWhateverHerContentLacks) {
    // This replaces all the lists, so she has neither idle lines nor reactions. The pat still
    // counts, but no word follows Follow, even with an idle probability of 100.
    const char* const onlyAsking = R"("m_pattedStartSequences": ["#Asking"])";
    const struct {
        CatScene scene;
        const char* told;
        int pats;
    } cases[] = {
        {{.hasManager = false}, "", 0},
        {{.lists = R"("m_pattedSuccessSequences": ["#Pleased"])"}, "", 0},
        {{.settings = R"("m_idleTalkSetting": {"coolTime": 0, "lotteryProbability": 100},)", .lists = onlyAsking},
         "WaitPatted Asking BeingPatted Follow",
         1},
        {{.asking = R"({"$type": "CommandWaitFrame", "FrameCount": 130})"},
         "WaitPatted Asking Follow",
         0},  // no switch
    };
    for (const auto& [scene, told, pats] : cases) {
        CatRig rig(scene);
        for (int frame = 0; frame < 120; ++frame) {
            rig.PutHandOnHead(0, 1);
        }
        rig.TakeHandAway();
        rig.Wait(1.2);
        EXPECT_EQ(rig.Told(), told);
        EXPECT_EQ(rig.Pats(), pats) << told;
        // She is forced to wait even where she has no manager or start sequence, and must still
        // find her way back to Follow.
        rig.Cat().ChangeWaitPattedState();
        rig.Wait(5.5);
        EXPECT_EQ(rig.Cat().StateID(), LilyStateID::Follow) << told;
    }
}

TEST(Patting, ARequestThatCannotPlayDoesNotKeepHerFromWalking) {
    using Sequence = Velin::BaseSequenceComponent;
    CatRig rig({.settings = R"("m_idleTalkSetting": {"lotteryProbability": 0},)"});
    const auto asking = rig.The<Sequence>("Asking");
    asking->SetProcessModeOnPlay(Sequence::ProcessModeType::FromCommandOnly);
    rig.PutPlayer({0, 0, 6});
    const auto gazeFor = [&](double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.2) {
            // She walks towards the player meanwhile, so the gaze is aimed anew every 0.2 s, or it
            // would slip off her and count as ended.
            rig.GazeAtHer();
            rig.Wait(0.2);
        }
        EXPECT_TRUE(rig.Cat().IsGazedFromPlayer());
    };
    gazeFor(4);
    EXPECT_LT(rig.Cat().ToPlayerDistance(), 2);

    // The sequence could play from here on, but the gaze has not been broken since the failed
    // request. Only looking away and back lets her ask again.
    asking->SetProcessModeOnPlay(Sequence::ProcessModeType::Default);
    gazeFor(1);
    EXPECT_EQ(rig.Told(), "") << "she asks once for each gaze";
    LookAway(rig);
    rig.Wait(0.5);
    GetAsked(rig);
}

TEST(Patting, AReactionBringsItsOwnPose) {
    CatRig rig({.lists = R"("m_pattedFailureSequences": ["#Asking"])",
                .asking = R"({"$type": "CommandCharacterMotion", "MotionName": "Sit",
                              "TargetEntities": [{"Type": "Character", "PrimaryIndex": 3}]},
                             {"$type": "CommandWaitFrame", "FrameCount": 60})"});
    // No hand touches her, so the pat fails and the failure list is used, which here holds the
    // sequence that makes her sit.
    rig.Cat().ChangeBeingPattedState();
    rig.RunUntil([&] { return rig.Cat().IsSequencePlaying(); });
    // The wait of 0.8 s falls within the 60 frames that the sequence holds after the motion, so
    // she is checked while it is still playing.
    rig.Wait(0.8);
    EXPECT_GT(rig.Named("Crown").Position().y, 0.42f) << "She does not sit.";
}

TEST(Patting, AFailingStartSequenceGivesTheInterfaceBack) {
    CatRig rig({.asking = R"({"$type": "CommandInterfaceTracking", "IsYawAngleFixed": true, "YawAngleOnFix": 20},
        {"$type": "CommandWaitFrame", "FrameCount": 20},
        {"$type": "CommandCharacterExpression", "TargetEntities": [{"Type": "Character", "PrimaryIndex": 3}], "MotionName": "Wink"})"});
    // The flag is already on before she asks, yet a start sequence that fails must lead to Follow
    // and not to BeingPatted.
    VelinManager::States()->EvtState().SetSwitch(Story::NadeNadeModeFlag, true);
    GetAsked(rig);
    EXPECT_TRUE(VelinManager::Interface()->IsYawAngleFixed());
    // The fixed angle was seen during the 20 frames of waiting. Half a second is 30 frames, so by
    // now the Wink command has failed and the sequence must have released the interface.
    rig.Wait(0.5);
    EXPECT_EQ(rig.Told(), "WaitPatted Asking Follow");
    EXPECT_FALSE(VelinManager::Interface()->IsYawAngleFixed() || rig.Cat().IsSequencePlaying());
    EXPECT_NE(std::exchange(rig.errors, "").find("Wink"), std::string::npos);
}

TEST(Patting, AStartSequenceThatOutlastsItsStateChangesNothing) {
    CatRig rig({.objects = R"({"$name": "Point", "$position": [0, 0, 5]})",
                .asking = R"({"$type": "CommandWaitFrame", "FrameCount": 30})"});
    GetAsked(rig);
    // The load ends her waiting while the sequence of 30 frames still runs. It finishes during the
    // guidance, and must not add another state to the record.
    AnnounceSceneLoad();
    rig.Frames(1);
    rig.Cat().StartGuidance(&rig.Named("Point"), "DefaultSmile", "Call", GuidanceMode::CallPlayer);
    rig.Wait(1);
    EXPECT_EQ(rig.Told(), "WaitPatted Asking Follow Guidance");

    rig.Cat().EndGuidance();
    rig.Cat().ChangeWaitPattedState();
    // Now the sequence outlives the cat herself, and its end must not need her.
    rig.Cat().Character()->Dispose();
    rig.Wait(1);
    EXPECT_FALSE(FollowerLily::HasInstance());
}

TEST(Patting, AHandOnHerHeadIsHeldThereDropsAllAndBendsTheEarOnItsSide) {
    CatRig rig({.objects = Interaction::Thing("Cup", {-0.2f, 1.3f, 0.4f}, R"({"$type": "SimpleInteractable"})")});
    rig.Play("reach: left Cup\ngrip: left\nholds: LeftHand Cup");
    // Her switch keeps her from walking off while the hand is held in place.
    rig.SetSwitch(Story::AIStopperFileSwitch, true);
    const auto bend = [&](std::string_view ear) {
        return Host::Angle(rig.Named(ear).LocalRotation(), Host::NoRotation);
    };
    // The second pass moves the hand across without lifting it, so the first ear has to rise while
    // the other bends. The avatar's hand is drawn towards the middle: 0.1 m to the right becomes
    // 0.035 m.
    for (const auto& [right, bent, upright] : {std::tuple(0.1f, "EarR", "EarL"), {-0.1f, "EarL", "EarR"}}) {
        for (int frame = 0; frame < 40; ++frame) {
            rig.PutHandOnHead(right, 1);
        }
        EXPECT_GT(bend(bent), 50);
        EXPECT_LT(bend(upright), 0.1f);
        EXPECT_NEAR(rig.Named("Crown").PointToLocal(FindAvatarHand(HandType::Right)->Position()).x, 0.35f * right,
                    0.005f);
    }
    rig.Play("not holds: LeftHand Cup");

    rig.TakeHandAway();
    rig.Wait(0.55);
    EXPECT_LT(bend("EarL"), 0.1f);
    EXPECT_LT(glm::distance(FindAvatarHand(HandType::Right)->Position(), rig.Away), 0.01f);
}

TEST(Patting, AHandUnderWhichSheVanishedIsFreeWhenSheReturns) {
    CatRig rig;
    rig.SetSwitch(Story::AIStopperFileSwitch, true);
    for (int frame = 0; frame < 40; ++frame) {
        rig.PutHandOnHead(0, 1);
    }
    // She vanishes before the hand leaves, so the hold has to be given up although she was not
    // there to see it go.
    rig.Cat().Self()->SetActive(false);
    rig.TakeHandAway();
    rig.Cat().Self()->SetActive(true);
    rig.Frames(2);
    EXPECT_LT(glm::distance(FindAvatarHand(HandType::Right)->Position(), rig.Away), 0.01f);
}

TEST(EarFlatter, FlattensEachSideFromItsRestPoseAndLetsGo) {
    CatRig rig;
    const auto ear = Host::SceneObject::Create("Ear")->Place();
    ear->SetLocalEulerAngles({0, 0, 10});
    LilyEarFlatter flatter;
    flatter.earR = {{ear, Host::EulerRotation({0, 0, 40})}};
    flatter.Setup();
    flatter.SetWeightL(1);
    flatter.SetWeightR(0.5f);
    // The smaller weight must not replace the larger one set in the same frame. Half of 40 degrees
    // is added to the rest angle of 10, which gives 30.
    flatter.SetWeightR(0.2f);
    flatter.LateUpdate();
    EXPECT_NEAR(ear->LocalEulerAngles().z, 30, 0.1f);
    // The weight sinks by 2 a second, and only after it has been applied: the ear still shows the
    // full 0.5.
    EXPECT_FLOAT_EQ(flatter.WeightR(), 0.5f - 2 * Host::Clock::FrameTime());
}

}  // namespace
}  // namespace Fennic::Solvane::Lily
