// The lab, the entry, the info panel and the crank.
#include "TestGame.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/state/StorylineController.h"
#include "game/investigation/trial/TrialRig.h"
#include "game/investigation/trial/props/ExpansionLabProp.h"
#include "game/investigation/trial/props/TrialEntrySystem.h"
#include "game/investigation/trial/props/TrialSceneProps.h"

namespace Fennic::Velin::Props::Inspection {
namespace {

using Host::Hand;

// Works the objects of a trial with hands and pointer, and checks what they report and how they
// look afterwards. The lab goes through touching, gripping and pulling, where each stage needs the
// one before it, and it answers to a sequence through Codes(). The entry has to fail in an orderly
// way without its sequence, and the panel and the crank are judged by how often their own
// sequences end.
class LabRig : public TrialRig {
public:
    // Has to agree with the position in the object's JSON below, as both the pull and the check of
    // the lab's return measure from it.
    static constexpr glm::vec3 Home{0, 1.25f, 0.55f};

    explicit LabRig(std::vector<Edit> edits = {})
        : TrialRig(R"({"$template": "Showroom/Hearing/Lab", "$id": "prop", "$position": [0, 1.25, 0.55]})",
                   OnProp("CommandEntitySpawn"), std::move(edits)) {}

    void TouchPanel(double seconds) {
        PutHand(Named("LabPanel").Position());
        Wait(seconds);
        PutHand(Away);
        Wait(1.5);
    }

    void Grip() { Play("reach: left LeftHandle\nreach: right RightHandle\ngrip: both"); }

    // Places the hands evenly on both sides of the lab, so 0.82 puts them at x = -0.41 and 0.41.
    void Pull(float distance) {
        PutHand(Home - glm::vec3(distance / 2, 0, 0), Hand::Left, 0);
        PutHand(Home + glm::vec3(distance / 2, 0, 0));
        Wait(1);
    }

    static float ModelScale() { return Named("Pavilion").WorldScale().x; }
    static float HandCap() { return Solvane::Interaction::PlayerHands::CurrentAvatar()->HandRight()->MaxAlpha(); }
};

TEST(ExpansionLab, GoesBackWhenLetGoAndOpensRoundThePlayerWhenPulledFarEnough) {
    LabRig rig;
    const auto lab = rig.The<ExpansionLabProp>();
    // The second spawn shows that the first leaves nothing behind: the model is back at 0.05, and
    // the panel has to be held again.
    for (int spawn = 0; spawn < 2; ++spawn) {
        rig.StartStory();
        EXPECT_NEAR(rig.ModelScale(), 0.05, 0.001);
        // The panel asks for a hold of one second. The 0.6 seconds here fall short and are not
        // added to the next touch.
        rig.TouchPanel(0.6);
        EXPECT_EQ(rig.Codes(), std::vector<int>{});
        rig.TouchPanel(1.1);
        EXPECT_EQ(rig.Codes(), std::vector{0});

        rig.Grip();
        rig.Pull(0.65f);
        EXPECT_GT(rig.ModelScale(), 0.2);
        EXPECT_EQ(rig.HandCap(), 0);
        rig.Play("let go: both\nwait: 1.5");
        // After the touch the model rests at 0.08 instead of 0.05, and a pull that stops short
        // returns it to that size.
        EXPECT_NEAR(rig.ModelScale(), 0.08, 0.001);
        EXPECT_LT(glm::distance(lab->Place()->Position(), rig.Home), 0.001);
        EXPECT_FALSE(rig.HasStoryEnded());

        rig.Grip();
        rig.Pull(0.82f);
        const glm::vec3 head = Platform::VRPlatformManager::Instance()->HeadObject()->Place()->Position();
        // The opened model stands below the head at a fixed height of 0.1, so just x and z follow
        // the player.
        EXPECT_LT(glm::distance(rig.Named("Pavilion").Position(), {head.x, 0.1f, head.z}), 0.001);
        EXPECT_NEAR(rig.ModelScale(), 1, 0.001);
        EXPECT_TRUE(rig.HasStoryEnded());

        lab->Despawn();  // with the hands still closed
        rig.Wait(1);
        // Gripping hides the hands, and the despawn has to show them again, because no release
        // comes before it.
        EXPECT_EQ(rig.HandCap(), 1);
        rig.Play("let go: both");
    }
}

// A hold time of zero is reached at once, but must not count until a hand is there.
TEST(ExpansionLab, WithoutAHoldTimeWaitsForTheFirstTouch) {
    LabRig rig({{"showroom/hearing/lab.json", R"("m_touchHoldDuration": 1)", R"("m_touchHoldDuration": 0)"}});
    rig.StartStory();
    rig.Wait(1);
    EXPECT_EQ(rig.Codes(), std::vector<int>{});
    rig.TouchPanel(0);
    EXPECT_EQ(rig.Codes(), std::vector{0});
}

TEST(TrialEntry, LeadsToTheTitleWhenItsSequenceDoesNotExist) {
    // The entry is not "#prop": the rig's sequence would destroy it when their scene unloads.
    TrialRig rig(R"({"$id": "prop"},
                    {"$name": "Entry", "$components": [{"$type": "TrialEntrySystem", "m_sequenceIndex": 987}]})",
                 "");
    // Keeps the game busy for five frames just as the main process is about to start, so the way
    // to the title has to cope with that. The subscription lasts as long as this variable.
    const auto slowStart = VelinManager::Storyline()->OnBeforeStartMainProcessAsObservable().Subscribe(
        [] { VelinManager::Busy()->ProcessBusyForget(Host::Frames(5), BusyPriorityType::MinorRoutine, {}); });
    rig.The<TrialEntrySystem>()->SetCanExtendedDream(true);
    rig.Wait(0.2);
    rig.Play(
        "view is: faded\nerror: 987\nnot finds: Entry\nnot view is: faded\n"
        "reads: Something has gone wrong, and the story cannot go on. You return to the title.");
    // Play checks the error but leaves it in the log, which ExpectError would otherwise empty.
    rig.errors.clear();
}

TEST(TrialProps, InfoPanelAndCrankCompleteOnceUnlessTheCrankIsRetryable) {
    // Declared before the game, so that the folder outlives it.
    const TestContent saves{};
    TestGame game(saves.Folder(), {.scene = "ShowroomHearing"});
    int plays = 0;
    Host::SubscriptionGroup counting;
    for (const char* name : {"JarInfo", "Gramophone"}) {
        counting.Add(
            FindNamed(name)->Self()->Get<BaseSequenceComponent>()->OnEndAsObservable().Subscribe([&] { ++plays; }));
    }
    const auto hold = [&](double seconds) {
        game.Play(fmt::format("point at: Jar\npress: right\nwait: {}\nrelease: right", seconds));
    };
    const auto crank = [&](int degrees) {
        game.Play(fmt::format("point at: Crank/Shaft/Handle\npress: right\ncircle: Crank {}\nrelease: right", degrees));
    };
    hold(1);
    // Two holds of one second do not add up, although a single one of 1.6 is enough.
    hold(1);
    crank(-400);
    EXPECT_EQ(plays, 0);
    for (int round = 0; round < 2; ++round) {
        hold(1.6);
        crank(-600);
        // One end each for the panel and the crank. The second round adds none, since both are
        // complete.
        EXPECT_EQ(plays, 2);
    }

    const auto gramophone = FindNamed("Gramophone")->Self()->Get<TrialGramophoneChecker>();
    gramophone->IsRetryable = true;
    gramophone->SetEnabled(false);
    // Switching the checker off and on makes the crank turn back and lets it count again.
    gramophone->SetEnabled(true);
    game.Play("wait: 0.1");  // the crank turns back
    crank(-1200);
    // The panel is not touched here, so both new ends come from the crank: 1200 degrees complete
    // it twice.
    EXPECT_EQ(plays, 4);
}

}  // namespace
}  // namespace Fennic::Velin::Props::Inspection
