// The prologue's case, from the places at which its playthrough in a headset stands.
#include "FindByName.h"
#include "TestGame.h"
#include "engine/player/interaction/EventArgsInteract.h"
#include "engine/state/VelinStateController.h"
#include "game/boot/ChangedStory.h"
#include "game/exploration/dive/MemoryDiveManager.h"
#include "game/interaction/ControlRig.h"
#include "game/interaction/object/InteractableObject.h"
#include "game/minigames/steps/AttacheCase100100.h"
#include "game/minigames/steps/CaseCompanions.h"
#include "host/objects/Destruction.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Solvane::StateSequence {
namespace {

using Interaction::ControlRig;

// The case by itself, without the story around it, for tests that call its methods directly.
constexpr auto LoneCase = R"({"$template": "Prologue/Case", "$position": [0, 0.95, 0.86]})";

// A base class and not a member of Prologue, because bases are built first and in the order
// listed. The folder therefore exists before TestGame's constructor asks for it, and it outlives
// the game at the end.
struct Saves {
    const TestContent saves{};
};

/// Plays the prologue up to the first place at which `until` stands.
struct Prologue : Saves, TestGame {
    explicit Prologue(std::string_view until) : TestGame(saves.Folder(), {.node = 101, .hasHeadset = true}) {
        Play(Shipped("chapters/prologue/in_a_headset.txt", until));
    }
};

TEST(Case, BringsUpAWristsSocketOnlyWhileTheOtherHandHoldsItsBracelet) {
    Prologue game("reach: right RightRest");
    // The right hand takes the bracelet meant for its own wrist, where it could not put it on, so
    // no socket appears. It then lets go and moves away, and the same bracelet in the left hand
    // brings the socket up until that hand lets go.
    game.Play("reach: right RightBracelet\ngrip: right\nholds: RightHand RightBracelet\nwait: 0.5");
    EXPECT_FALSE(IsShown("RightWrist"));
    game.Play("let go: right\nmove: right 0.2 0.3 -0.3\nwait: 1\nreach: left RightBracelet\ngrip: left\nwait: 0.3");
    EXPECT_TRUE(IsShown("RightWrist"));
    game.Play("let go: left\nwait: 0.3");
    EXPECT_FALSE(IsShown("RightWrist"));
}

TEST(Case, AddsUpTheTagsTimeAcrossPauses) {
    Prologue game("press: left");
    // One glance is too short to finish the reading and two are enough, though a second passes
    // between them. A timer that began anew at each press would leave ReadTag showing after the
    // second.
    const auto glance = "press: left\nrelease: left\nwait: 1";
    game.Play(glance);
    EXPECT_TRUE(IsShown("ReadTag"));
    game.Play(glance);
    EXPECT_FALSE(IsShown("ReadTag"));
}

TEST(Case, DrainsItsGaugeWhenOneHandIsLifted) {
    Prologue game(
        "line: The pin knows you now. Press <headset>the trigger</headset><mouse>the left mouse button</mouse> to read "
        "on.");
    // The capture looks the material up once, so later calls read the same fill without searching
    // the scene again.
    const auto fill =
        [material = Find("Activation")->Place()->Child("Gauge/Fill")->Self()->Get<Host::Visual>()->OwnMaterial()] {
            return material->GetFloat("_FillAmount");
        };
    game.Play("move: left -0.1 0 0\nmove: right 0.1 0 0\nwait: 1");
    // The case's file sets an activation time of 3, so one second with both hands in place fills a
    // third, 0.333.
    EXPECT_GT(fill(), 0.33f);
    game.Play("move: left 0 0.3 0\nwait: 0.6");
    // The gauge empties faster than it fills: at the filling rate, 0.6 seconds would take away
    // only 0.2 of the third and leave about 0.13.
    EXPECT_EQ(fill(), 0);
}

TEST(Case, LetsThePlayerReadTheTagOfABraceletThatHeHasLaidDownTooEarly) {
    Prologue game("press: left");
    // The right hand puts the bracelet back on its rest before the tag was read, then takes it up
    // again. Press and release must still bring their two lines, or the story would be stuck at
    // this point.
    game.Play(R"(
        reach: right LeftRest
        let go: right
        holds: LeftRest LeftBracelet
        grip: right
        press: left
        sees line: That is how to look closely at whatever you hold.
        release: left
        sees line: The bracelets are learning who you are. Keep still.
    )");
}

TEST(Case, WithAnActivationTimeOfZeroNeedsNoHandsOnItsPanels) {
    // The third argument replaces a piece of text in a content file, here the activation time of 3
    // by 0.
    ControlRig rig(LoneCase, Interaction::Device::Headset,
                   {{"chapters/prologue/case/case.json", R"("ActivationTime": 3)", R"("ActivationTime": 0)"}});
    // Goes straight to the second opening, so the steps with the bracelets need not be played.
    rig.The<AttacheCase100100>()->ExecuteSecondOpen();
    // The hand is lifted by 0.4 after the pin is set, so that the last line cannot be owed to a
    // hand resting on a panel.
    rig.Play(R"(
        sees line: Set the pin on the blue disc nearest to you. Then lay your hands on both panels, or one hand where they overlap.
        reach: right LoosePin
        grip: right
        finds: PinSocket
        reach: right PinSocket
        wait: 0.3
        let go: right
        move: right 0 0.4 0
        sees line: The pin knows you now. Press <headset>the trigger</headset><mouse>the left mouse button</mouse> to read on.
    )");
}

TEST(Case, KeepsAWindowByTheHandOnlyWhileThatIsNearItsPlace) {
    ControlRig rig(LoneCase);
    const glm::vec3 home{0.58f, 1.17f, 0.86f};
    const auto distanceFromHome = [&](const glm::vec3& hand) {
        rig.PutHand(hand, Host::Hand::Right, 60);
        return glm::distance(rig.Named("PutRight").Position(), home);
    };
    // The window stands at the hand plus (0.1, 0.18, 0.1), so this is where the hand brings it
    // exactly to its home. With the hand 0.2 to the left the window follows and is 0.2 away; at
    // 0.3 it is back home, so the limit lies between the two.
    const glm::vec3 handAtHome = home - glm::vec3(0.1f, 0.18f, 0.1f);
    EXPECT_NEAR(distanceFromHome(handAtHome - Host::Axis::Right * 0.2f), 0.2f, 0.01f);
    EXPECT_NEAR(distanceFromHome(handAtHome - Host::Axis::Right * 0.3f), 0, 0.01f);
}

TEST(Case, OpensAndShutsOnRequestAndConfirmsAPushToItsHand) {
    ControlRig rig(LoneCase);
    const auto lone = rig.The<AttacheCase100100>();
    // The angle between the cover's up direction and the world's: near 0 when shut, over 80 when
    // open.
    const auto coverTilt = [&] { return Host::Angle(rig.Named("CoverJoint").Up(), Host::Axis::Up); };
    const auto pin = Find("DivePin")->Get<InteractableObject::InteractableObject>();
    const float shutHeight = pin->Place()->Position().y;
    lone->TestOpen();
    rig.Wait(8);
    EXPECT_GT(coverTilt(), 80);
    EXPECT_GT(pin->Place()->Position().y, shutHeight + 0.02f) << "the last clip raises the pin";

    // Allowed on purpose, so that the check below shows SetClosed taking it away and not a state
    // that was there before.
    pin->SetAllowInteractable(true);
    lone->SetClosed();
    rig.Wait(2);
    EXPECT_NEAR(coverTilt(), 0, 1);
    EXPECT_FALSE(pin->AllowInteractable());

    lone->DisableMemoryDive();
    EXPECT_FALSE(MemoryDive::MemoryDiveManager::Instance()->CanEmitIndicateEffect());

    Velin::EventArgsInteract push;
    using Platform::VRDefine::HandType;
    // The test writes the hand into the event by the field's name. Casting the const away is
    // allowed by the language because `push` itself is not const.
    const_cast<HandType&>(ContentCheck::FieldOf<HandType>(push, "m_handType")) = HandType::Left;
    lone->PushConfirm(push);
    rig.Frames(2);
    // Only the hand named in the event is shaken, so the right one must read exactly 0.
    EXPECT_FLOAT_EQ(Host::SimulatedHeadset::Current()->VibrationNow(Host::Hand::Left).amplitude, 0.2f);
    EXPECT_EQ(Host::SimulatedHeadset::Current()->VibrationNow(Host::Hand::Right).amplitude, 0);
}

TEST(CasePanel, FeelsOnlyItsOwnHand) {
    ControlRig rig(R"({"$template": "Prologue/Pad", "$position": [0, 1.3, 0.5]})");
    const auto pad = rig.The<ActivationPanelInteractable100100>();
    rig.PutHand(pad->Place()->Position(), Host::Hand::Left);
    rig.PutHand(pad->Place()->Position());
    using enum Platform::VRDefine::HandType;
    // Both hands stay in the pad throughout, so only TargetHandType decides the answer. None comes
    // after Right to show that a hover is dropped again, and Both comes last to show that the two
    // hands are still there.
    for (const auto hands : {Left, Right, None, Both}) {
        pad->TargetHandType = hands;
        rig.Frames(4);
        EXPECT_EQ(Platform::VRPlatformManager::Instance()->CheckInteractorHoverHandType(pad), hands);
    }
}

TEST(CaseWindow, HasItsTextCulledTwoFramesAfterTheCall) {
    ControlRig rig(R"({"$template": "Interface/Line", "$id": "line",
                       "$components": [{"$type": "TutorialTextCulling", "TextMesh1": "#line"}]})");
    const auto culling = rig.The<TutorialTextCulling>();
    culling->Culling1();
    culling->Culling2();  // it has no second text
    rig.Frames(1);
    // The two checks stand on either side of the delay: one frame after the call the text is not
    // yet culled, after three it is.
    EXPECT_FALSE(culling->TextMesh1->IsCulled());
    rig.Frames(2);
    EXPECT_TRUE(culling->TextMesh1->IsCulled());
}

TEST(Case, NamesTheReferencesThatItLacksAndDoesNothing) {
    constexpr auto File = "chapters/prologue/case/case.json";
    // Each removed text takes its trailing comma along, so that the file stays valid JSON. Two
    // references are removed to show that one message names them all.
    ChangedStory game({{File, R"("LeftJoint": "#leftJoint", )", ""}, {File, R"("TUT_InfoTag": "#readTag", )", ""}});
    game.Open({.node = 101});
    game.RunUntil([&] { return !game.errors.empty(); });
    EXPECT_TRUE(game.errors.contains("lacks these references: LeftJoint, TUT_InfoTag.")) << game.errors;
    const auto broken = Find("Case")->Get<AttacheCase100100>();
    EXPECT_FALSE(broken->IsEnabled());
    EXPECT_THROW(broken->FirstOpen().Result(), Host::InvalidOperationException);
}

// A place in the prologue's script, and how long to wait there so that the case is in the middle
// of something. `name` becomes part of the test's name, so it must be unique and made of letters,
// digits or underscores.
struct Moment {
    const char* name;
    const char* until;
    double secondsLater = 0;
};

// GoogleTest finds this by argument lookup, which needs it in Moment's own namespace.
// PrintToStringParamName uses it to name the tests.
void PrintTo(const Moment& moment, std::ostream* out) {
    *out << moment.name;
}

class CaseThatIsDestroyed : public testing::TestWithParam<Moment> {};

TEST_P(CaseThatIsDestroyed, LeavesNothingBehind) {
    Prologue game(GetParam().until);
    game.Wait(GetParam().secondsLater);
    const int progress = Velin::VelinManager::States()->GetFileVariable(140100);
    // The dive must be blocked beforehand, otherwise finding it allowed after the destruction
    // would prove nothing.
    ASSERT_FALSE(MemoryDive::MemoryDiveManager::Instance()->CanEmitIndicateEffect());
    Host::DestroyNow(Find("Case"));
    game.Wait(6);  // a task that went on would fail at its next reference, and so fail the test
    EXPECT_FALSE(Find("LeftWrist") || Find("RightWrist"));
    EXPECT_TRUE(MemoryDive::MemoryDiveManager::Instance()->CanEmitIndicateEffect());
    // The story's progress must stay where it was, so no step may count as done because the case
    // went away.
    EXPECT_EQ(Velin::VelinManager::States()->GetFileVariable(140100), progress);
}

// The moments cover a running sequence, a clip and the waits for the player, since each is a
// different place at which the case's work can be cut off.
INSTANTIATE_TEST_SUITE_P(
    Case, CaseThatIsDestroyed,
    testing::Values(Moment{"InASequence", "sees line: Look down", 2}, Moment{"AtTheLock", "reach: right Lock", 0.5},
                    Moment{"InAClip", "sees line: Two bracelets", 1.8},
                    Moment{"AtTheRightBracelet", "reach: left RightWrist"}, Moment{"AtTheTag", "press: left"},
                    Moment{"AtTheLeftBracelet", "reach: right LeftWrist"}, Moment{"InTheSeal", "variable: 140100 = 1"},
                    Moment{"AtThePinsSocket", "reach: right PinSocket"}, Moment{"AtTheGauge", "line: The pin knows"},
                    Moment{"AtTheLastPin", "reach: right ChargedPin"}),
    testing::PrintToStringParamName());

}  // namespace
}  // namespace Fennic::Solvane::StateSequence
