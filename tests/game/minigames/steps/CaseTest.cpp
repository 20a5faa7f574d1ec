// The prologue's case, from the places at which its playthrough in a headset stands.
#include "FindByName.h"
#include "TestVisit.h"
#include "engine/state/VelinStateController.h"
#include "game/boot/ChangedStory.h"
#include "game/exploration/dive/MemoryDiveManager.h"
#include "game/minigames/steps/AttacheCase100100.h"
#include "host/objects/Destruction.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Solvane::StateSequence {
namespace {

struct Saves {
    const TestContent saves{};
};

/// Plays the prologue up to the first place at which `until` stands.
struct Prologue : Saves, TestVisit {
    explicit Prologue(std::string_view until) : TestVisit(saves.Folder(), {.node = 101, .hasHeadset = true}) {
        Play(Shipped("chapters/prologue/in_a_headset.txt", until));
    }
};

TEST(Case, BringsUpAWristsSocketOnlyWhileTheOtherHandHoldsItsBracelet) {
    Prologue game("reach: right RightRest");
    game.Play("reach: right RightBracelet\ngrip: right\nholds: RightHand RightBracelet\nwait: 0.5");
    EXPECT_FALSE(IsShown("RightWrist"));
    game.Play("let go: right\nmove: right 0.2 0.3 -0.3\nwait: 1\nreach: left RightBracelet\ngrip: left\nwait: 0.3");
    EXPECT_TRUE(IsShown("RightWrist"));
    game.Play("let go: left\nwait: 0.3");
    EXPECT_FALSE(IsShown("RightWrist"));
}

TEST(Case, AddsUpTheTagsTimeAcrossPauses) {
    Prologue game("press: left");
    const auto glance = "press: left\nrelease: left\nwait: 1";
    game.Play(glance);
    EXPECT_TRUE(IsShown("ReadTag"));
    game.Play(glance);
    EXPECT_FALSE(IsShown("ReadTag"));
}

TEST(Case, DrainsItsGaugeWhenOneHandIsLifted) {
    Prologue game("line: The pin knows you now.");
    const auto fill =
        [material = Find("Activation")->Place()->Child("Gauge/Fill")->Self()->Get<Host::Visual>()->OwnMaterial()] {
            return material->GetFloat("_FillAmount");
        };
    game.Play("move: left -0.1 0 0\nmove: right 0.1 0 0\nwait: 1");
    EXPECT_GT(fill(), 0.33f);
    game.Play("move: left 0 0.3 0\nwait: 0.6");
    EXPECT_EQ(fill(), 0);
}

TEST(Case, NamesTheReferencesThatItLacksAndDoesNothing) {
    constexpr auto File = "chapters/prologue/case/case.json";
    ChangedStory game({{File, R"("LeftJoint": "#leftJoint", )", ""}, {File, R"("TUT_InfoTag": "#readTag", )", ""}});
    game.Open({.node = 101});
    game.RunUntil([&] { return !game.errors.empty(); });
    EXPECT_TRUE(game.errors.contains("lacks these references: LeftJoint, TUT_InfoTag.")) << game.errors;
    const auto broken = Find("Case")->Get<AttacheCase100100>();
    EXPECT_FALSE(broken->IsEnabled());
    EXPECT_THROW(broken->FirstOpen().Result(), Host::InvalidOperationException);
}

struct Moment {
    const char* name;
    const char* until;
    double secondsLater = 0;
};

class CaseThatIsDestroyed : public testing::TestWithParam<Moment> {};

TEST_P(CaseThatIsDestroyed, LeavesNothingBehind) {
    Prologue game(GetParam().until);
    game.Wait(GetParam().secondsLater);
    const int progress = Velin::VelinManager::States()->GetFileVariable(140100);
    ASSERT_FALSE(MemoryDive::MemoryDiveManager::Instance()->CanEmitIndicateEffect());
    Host::DestroyNow(Find("Case"));
    game.Wait(6);  // a task that went on would fail at its next reference, and so fail the test
    EXPECT_FALSE(Find("LeftWrist") || Find("RightWrist"));
    EXPECT_TRUE(MemoryDive::MemoryDiveManager::Instance()->CanEmitIndicateEffect());
    EXPECT_EQ(Velin::VelinManager::States()->GetFileVariable(140100), progress);
}

INSTANTIATE_TEST_SUITE_P(
    Case, CaseThatIsDestroyed,
    testing::Values(Moment{"InASequence", "line: On the ferry", 2}, Moment{"AtTheLock", "reach: right Lock", 0.5},
                    Moment{"InAClip", "line: Two bracelets", 1.8},
                    Moment{"AtTheRightBracelet", "reach: left RightWrist"}, Moment{"AtTheTag", "press: left"},
                    Moment{"AtTheLeftBracelet", "reach: right LeftWrist"}, Moment{"InTheSeal", "variable: 140100 = 1"},
                    Moment{"AtThePinsSocket", "reach: right PinSocket"}, Moment{"AtTheGauge", "line: The pin knows"},
                    Moment{"AtTheLastPin", "reach: right ChargedPin"}),
    [](const auto& each) { return each.param.name; });

}  // namespace
}  // namespace Fennic::Solvane::StateSequence
