// Holding a find against a subject.
#include "engine/core/hub/VelinEvents.h"
#include "game/investigation/probe_log/ProbeLogRig.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

// File switches, one for each find, that are on once it has been combined with its subject. Tests
// read them as the outcome, or turn them on beforehand for a find that is already used.
constexpr int FurFits = 120380;
constexpr int WickFits = 120381;
constexpr int ShardFits = 120382;
constexpr int DustFits = 120383;

TEST(Facts, TheRightFindIsCombinedGoesHomeAndIsAnsweredOnce) {
    ProbeLogRig rig;
    rig.OpenAt("moon", "lamp");
    rig.Take(Shard);
    // Taking a find moves the selection from the lamp to the root.
    EXPECT_EQ(rig.Selected(), "moon");
    // A second is too short. The 0.6 that follow bring the hold to 1.6 without a break, and that
    // is enough.
    rig.HoldAt("lamp", 1);
    EXPECT_EQ(rig.Find(Shard), "in hand, hidden");
    EXPECT_FALSE(rig.IsOn(ShardFits));

    rig.HoldAt("lamp", 0.6);  // his hand stays closed
    EXPECT_TRUE(rig.IsOn(ShardFits));
    EXPECT_EQ(rig.Find(Shard), "in slot");
    rig.LetGo();
    rig.Play("line: The shard fits the lighthouse lamp. The boats had no light to steer by.");
    rig.Wait(1);
    EXPECT_EQ(rig.Dispatcher().FactCount(), 1);
    EXPECT_FALSE(rig.Dispatcher().IsInFactCombinationSequence());
}

TEST(Facts, ASecondFindForTheSameSubjectHasToBeHeldAsLong) {
    // Without the fur's message the menu stays open.
    std::vector<Edit> edits = CatBelowTheWindow;
    edits.push_back({"probe_log/messages/messages.json", "110281", "none"});
    ProbeLogRig rig(edits);
    rig.OpenAt("moon", "moon");
    rig.Combine(Fur, "window");
    ASSERT_TRUE(rig.IsOn(FurFits));

    rig.Take(Wick);
    // The window already has the fur, but the time begins anew for the wick: 1 second does not do,
    // 1.6 do.
    rig.HoldAt("window", 1);
    EXPECT_FALSE(rig.IsOn(WickFits));
    rig.HoldAt("window", 0.6);
    EXPECT_TRUE(rig.IsOn(WickFits));
    EXPECT_EQ(rig.Find(Fur) + ", " + rig.Find(Wick), "in slot, in slot");
}

TEST(Facts, ALaterFactBringsTheEarlierAndIsAnsweredAlsoWhenThePlayerLeavesAtOnce) {
    ProbeLogRig rig(CatBelowTheWindow);
    rig.OpenAt("moon", "moon");
    rig.Take(Wick);
    // The wick has priority 1 in these rows, so combining it turns on the fur's switch as well,
    // though the fur was not held at the window.
    rig.HoldAt("window", 1.4);
    EXPECT_TRUE(rig.IsOn(FurFits) && rig.IsOn(WickFits));
    ASSERT_EQ(rig.Dispatcher().FactCount(), 0);

    rig.Menu().Close();
    rig.Window().SetOpenTarget("lamplighter", "lamplighter");
    // The menu is opened directly, without the 1.5 seconds that OpenMenu waits, since the line may
    // come soon.
    rig.Menu().Open();
    rig.Play("line: The wick lay under the window. Somebody who trims lamps stood there.");
    rig.Wait(1.5);
    EXPECT_EQ(rig.Dispatcher().FactCount(), 1);
}

TEST(Facts, AnAnswerThatIsStillToComeIsNotGivenInAnotherGame) {
    ProbeLogRig rig;
    rig.OpenAt("moon", "moon");
    rig.Take(Wick);
    rig.HoldAt("window", 1.4);
    ASSERT_TRUE(rig.IsOn(WickFits));
    rig.Menu().Close();
    // Ends the game while the answer is still due. The wait that follows would be long enough for
    // it to come.
    Velin::VelinManager::Events()->EndGameLifetime();
    rig.Wait(1.5);
    rig.OpenAt("lamplighter", "lamplighter");
    EXPECT_EQ(rig.Dispatcher().FactCount(), 0);
}

TEST(Facts, AFindThatIsNotCombinedIsSeenAndCanBeTakenAgain) {
    // `after` is what happens 0.4 seconds into the hold. `failures` holds the ids of the refused
    // finds run together, so a second refusal would show as a longer text. `place` is where the
    // model is right afterwards.
    struct Case {
        std::string name;
        int item;
        std::function<void(ProbeLogRig&)> after;
        std::string failures;
        std::string place = "in hand";
    };
    const auto holdOn = [](ProbeLogRig& rig) { rig.HoldAt("window", 2); };
    const std::vector<Case> cases{
        {"a wrong find", Shard, holdOn, "110380"},
        {"an earlier find", Fur, holdOn, "110281"},
        {"pulled away", Wick, [](ProbeLogRig& rig) { rig.PutHand(rig.Away); }, ""},
        {"the menu is closed", Wick, [](ProbeLogRig& rig) { rig.Menu().Close(); }, "", "loose"},  // on its way back
    };
    ProbeLogRig rig(CatBelowTheWindow);
    // With the fur already combined it is refused as an earlier find, while the wick would fit if
    // it were held long enough.
    rig.Switch({FurFits});
    for (const auto& [name, item, after, failures, place] : cases) {
        SCOPED_TRACE(name);
        rig.OpenAt("moon", "moon");
        std::string failed;
        const Host::Subscription listening =
            rig.Popup("window").FactUpdateFailed().Subscribe([&](const std::string& id) { failed += id; });
        const auto slot = rig.Named("Subject-window").Self()->GetBelow<FactItemInfo>();
        // Noted before the hold, as the slot has to show this same picture once the attempt has
        // ended.
        const auto ownPicture = slot->Texture();

        rig.Take(item);
        rig.HoldAt("window", 0.4);
        EXPECT_EQ(rig.Find(item), "in hand, hidden");
        after(rig);
        EXPECT_EQ(rig.Find(item), place);
        EXPECT_EQ(slot->Texture(), ownPicture);
        EXPECT_EQ(failed, failures);
        EXPECT_FALSE(rig.IsOn(WickFits));

        rig.LetGo();
        // Opening the menu again brings the find back to its slot from wherever the case left it.
        // Taken from there, it has to be drawn again.
        rig.Menu().Close();
        rig.OpenMenu();
        EXPECT_EQ(rig.Find(item), "in slot");
        rig.Take(item);
        EXPECT_EQ(rig.Find(item), "in hand");
        rig.LetGo();
        rig.Menu().Close();
    }
}

TEST(Facts, AdviceComesOnlyWhileItCanBeFollowed) {
    struct Case {
        std::string diagram;
        std::initializer_list<int> combined;
        bool canCombine, canCombineShard;
    };
    const std::string hint = "reads: Take a find, and lay it on its subject.";
    const std::string advice = "reads: Keep a find on a bright subject until the ring is full.";
    ProbeLogRig rig;
    for (const auto& [diagram, combined, canCombine, canCombineShard] :
         {Case{"moon", {}, true, true},
          {"lamplighter", {}, false, false},
          {"moon", {ShardFits}, true, false},
          {"moon", {ShardFits, FurFits, WickFits, DustFits}, false, false}}) {
        // The loop turns switches on and none off, so the cases go from fewer combined finds to
        // more. With the shard alone used, the hint still comes for the other finds, but the
        // advice does not come for the shard.
        rig.Switch(combined);
        rig.OpenAt(diagram, diagram);
        rig.Play((canCombine ? "" : "not ") + hint);
        rig.Take(Shard);
        rig.LetGo();
        rig.Play((canCombineShard ? "" : "not ") + advice);
        rig.Menu().Close();
        rig.Wait(5);
    }
}

TEST(Facts, AdviceComesAlsoAfterARefusedFindWasLetGoOnTheMap) {
    ProbeLogRig rig;
    rig.OpenAt("moon", "moon");
    rig.Take(Shard, Host::Hand::Left);
    // Two seconds are enough for a refusal. The find is then let go on the map, away from the
    // subjects, and the next one taken has to bring the advice all the same.
    rig.HoldAt("window", 2, Host::Hand::Left);
    rig.Play("push: BackToMap\nwait: 0.5\nlet go: left");
    rig.PutHand(rig.Away, Host::Hand::Left);
    rig.Wait(6);
    rig.Play("push: MoonIcon\nfinds: Subject-lamp\nwait: 1");
    rig.Take(Shard);
    rig.LetGo();
    rig.Play("reads: Keep a find on a bright subject until the ring is full.");
}

TEST(Facts, NoSubjectIsOpenedWhileEitherHandHoldsAFind) {
    // Without the shard's message the menu stays open.
    ProbeLogRig rig({{"probe_log/messages/messages.json", "110380", "none"}});
    rig.OpenAt("moon", "moon");
    rig.Take(Fur, Host::Hand::Left);
    // HoldAt runs no frame for 0 seconds, so the shard is let go untried. The left hand keeps the
    // fur through both turns.
    for (const double seconds : {0.0, 2.5}) {  // he lets the shard go, and then combines it
        rig.Take(Shard);
        rig.HoldAt("lamp", seconds);
        rig.LetGo();
        EXPECT_EQ(rig.IsOn(ShardFits), seconds > 0);
        rig.PutHand(rig.Named("Subject-lamp").Position(), Host::Hand::Left);
        EXPECT_EQ(rig.Selected(), "moon") << seconds;
        rig.PutHand(rig.Away, Host::Hand::Left);
    }

    rig.Play("let go: left");
    rig.PutHand(rig.Away, Host::Hand::Left);
    rig.Touch("lamp");
    EXPECT_EQ(rig.Selected(), "lamp");
}

TEST(Facts, ASubjectKeepsStillForAFindThatWasTakenBeforeItsDiagramOpened) {
    ProbeLogRig rig;
    rig.OpenAt("moon", "moon");
    rig.Take(Shard, Host::Hand::Left);
    rig.Play("push: BackToMap\n wait: 0.5\n push: MoonIcon\n finds: Subject-lamp");
    rig.Wait(1);
    // The hand is put down once and stays, while HoldAt would follow the subject. The shard is
    // combined only if the lamp does not drift away.
    rig.PutHand(rig.Popup("lamp").NodeTransform()->Position(), Host::Hand::Left);
    rig.Wait(1.5);
    EXPECT_TRUE(rig.IsOn(ShardFits));
}

TEST(Facts, AFindIsTriedAsSoonAsTheOneInTheOtherHandMakesWay) {
    ProbeLogRig rig;
    rig.OpenAt("moon", "moon");
    rig.Take(Fur, Host::Hand::Left);
    rig.Take(Shard);
    // The fur comes first and is tried, so the shard waits in the other hand and stays drawn.
    rig.HoldAt("lamp", 0.2, Host::Hand::Left);
    rig.HoldAt("lamp", 0.2);
    EXPECT_EQ(rig.Find(Fur) + ", " + rig.Find(Shard), "in hand, hidden, in hand");
    rig.HoldAt("lamp", 2);  // the fur is refused, and stays there
    EXPECT_EQ(rig.Find(Fur), "in hand");
    EXPECT_TRUE(rig.IsOn(ShardFits));
}

TEST(Facts, APopupThatWasLeftInFactModeAnswersInTheNextDiagram) {
    ProbeLogRig rig;
    rig.OpenAt("moon", "moon");
    rig.Take(Dust);
    // The dust has not been let go when the menu closes. The lamplighter is selected on opening,
    // so a touch has to open it as usual.
    rig.Menu().Close();
    rig.OpenAt("lamplighter", "lamplighter");
    rig.PutHand(rig.Named("Subject-lamplighter").Position(), Host::Hand::Left);
    EXPECT_EQ(rig.Opened(), "lamplighter");
}

}  // namespace
}  // namespace Fennic::Solvane::UI::CorrelationDiagram
