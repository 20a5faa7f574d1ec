/*
 * Takes the player between the showroom and its dream twin, and checks that each change is either
 * complete or taken back entirely. A test begins a change with Hold, which presses the button as a
 * player would, or with Toggle and TryExtendedDreamAsync, which act as a command does. It then
 * disturbs the change by moving, teleporting, cancelling or leaving the scene. Expect compares the
 * signs of the two worlds afterwards, so a half-finished change fails there. Edits of the content
 * files supply the variants: further areas, other skies, and twins that cannot come up.
 */
#include "game/exploration/VisorRig.h"

#include "app/playthrough/SimulatedPlayer.h"
#include "engine/characters/SubQuestManager.h"
#include "engine/commands/PlayCommand.h"
#include "engine/commands/screen/CommandAreaFade.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/teleport/TeleportColliders.h"
#include "engine/rendering/ShaderGlobalProperty.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/state/VelinStateController.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "game/devices/scene/gauges/IndicatorBase.h"
#include "game/exploration/dive/MemoryDiveManager.h"
#include "game/exploration/dream/ExtendedDreamArea.h"
#include "game/exploration/dream/ExtendedDreamSystem.h"
#include "game/exploration/dream/ExtendedDreamTable.h"
#include "game/memory_room/travel/MemoryRoomTransitioner.h"
#include "host/picture/Camera.h"
#include "host/picture/materials/ShaderValues.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::Visor {
namespace {

// The file switch that is on during a dream. It is separate from the manager's flag:
// ChangeToDreamAsync sets the switch and leaves the flag alone.
constexpr int InDreamSwitch = 999910;
// A hold at Inside can begin a dream. Outside lies beyond the border, where a hold shows another
// pin and leads to nothing.
constexpr glm::vec3 Inside{1, 0, -1};
constexpr glm::vec3 Outside{0, 0, -7};

/// The showroom, whose twin is an office over the street's dream.
struct DreamRig : VisorRig {
    // An edit names a content file, a text in it and what replaces that text, so it depends on the
    // exact spelling in the file, down to the blanks.
    explicit DreamRig(const std::vector<Edit>& edits = {}, const std::string& scene = "ShowroomVisor")
        : VisorRig(scene, edits) {}

    static ExtendedDreamSystem& Dream() { return *ExtendedDreamSystem::Instance(); }
    static AreaStatus Status() {
        // Looks the entry up under the fixed name ShowroomVisor, whatever scene the rig was made
        // with.
        return The<ExtendedDreamTable>()->GetFromBaseEvtSceneName("ShowroomVisor")->GetAreaStatus();
    }
    static void SetDecide(bool isDown) { SetButton(HandType::Right, ButtonType::Decide, isDown); }

    // Goes either way, into the dream when awake and out of it when dreaming, without the button.
    // A failure of the change is thrown on to the test.
    void Toggle() { Finish(Dream().TryExtendedDreamAsync({})); }

    /// Holds the button, does something after a second, and waits until all that follows is over.
    void Hold(double seconds, const std::function<void()>& meanwhile = [] {}) {
        // The time is how long the button stays down and has to be at least 1, since one second
        // passes before the callback. Time that the callback itself lets pass comes on top:
        // Hold(1.2) with 0.1 in the callback makes 1.3.
        SetDecide(true);
        Wait(1);
        meanwhile();
        Wait(seconds - 1);
        SetDecide(false);
        // A completed hold starts a swap that goes on after the button is up, so the release alone
        // is not the end.
        RunUntil([] { return !Dream().IsBusy(); });
        Wait(0.2);
    }

    /// Everything that tells the two worlds apart, and that nothing of a transition is left.
    void Expect(bool isDreaming) {
        RunUntil(CanMove);  // the loading screen of a first game lingers a little
        Wait(0.05);
        // The flag, the scenes, auto-save and the switch have to agree with each other and with
        // what is visible: the quay and the way out belong to the dream, the floor and the office
        // to the waking world.
        EXPECT_EQ(Dream().IsExtendedDream(), isDreaming);
        EXPECT_EQ(VelinManager::Scenes()->IsExtendDream().Value(), isDreaming);
        EXPECT_EQ(VelinManager::States()->IsAutoSaveDisabled(), isDreaming);
        EXPECT_EQ(VelinManager::States()->GetFileSwitch(InDreamSwitch), isDreaming);
        EXPECT_EQ(IsShown("DreamQuay"), isDreaming);
        EXPECT_EQ(IsShown("LeaveOffice"), isDreaming);
        EXPECT_EQ(IsShown("Floor"), !isDreaming);
        EXPECT_EQ(IsShown("Office"), !isDreaming);
        EXPECT_EQ(Darkness(), 0);
        EXPECT_FALSE(IsShown("DreamSeed"));
        EXPECT_EQ(Host::ShaderGlobals().GetFloat(ShaderGlobalProperty::TRANSITION_ENABLED), 0);
    }
};

// ---- The hold ----

TEST(DreamHold, SwapsOnlyWhenItCompletesInsideTheArea) {
    DreamRig rig;
    // Together with the 2.1 at the end of this test this brackets the time a hold needs: 1.9
    // seconds are too short, 2.1 are enough.
    rig.Hold(1.9, [] { EXPECT_TRUE(IsShown("Gauge") && DreamRig::Dream().IsBusy()); });
    EXPECT_FALSE(IsShown("PinDevice"));
    rig.Expect(false);

    // Stepping out after one second stops the hold at once, and the button stays down for another
    // 1.5 seconds without effect.
    rig.Hold(2.5, [&] {
        rig.MoveTo(Outside);
        EXPECT_FALSE(rig.Dream().IsBusy()) << "the button that is still down begins no second hold";
    });
    rig.Expect(false);
    EXPECT_EQ(rig.Status(), AreaStatus::PossibleToAROfficeOutsideZone);

    // The player still stands outside here. The hold is answered with the sepia pin and without a
    // gauge, and even its full length changes nothing.
    rig.Hold(2.5, [] { EXPECT_TRUE(IsShown("SepiaPin") && !IsShown("Gauge")); });
    rig.Expect(false);

    // A hold that was begun outside does not become a valid one by stepping inside while the
    // button is down.
    rig.Hold(2.5, [&] { rig.MoveTo(Inside); });
    rig.Expect(false);

    rig.Hold(2.1);
    rig.Expect(true);
}

TEST(DreamHold, IsRefusedAndStoppedByEachBlocker) {
    // The gauge is put in front of "Hands" by replacing the opening of that object with itself and
    // a new neighbour. The edits further down that insert something work alike.
    DreamRig rig(
        {{"showroom/visor/ShowroomVisor.json", R"({ "$name": "Hands")",
          R"({"$name": "TestGauge", "$components": [{"$type": "TweenFillableIndicator"}]}, {"$name": "Hands")"}});
    const auto quests = SubQuest::SubQuestManager::Instance();
    const auto sequence = Find("Custom")->Get<Velin::BaseSequenceComponent>();
    const auto gauge = Find("TestGauge")->Get<Indicator::IndicatorBase>();
    // Each blocker comes with one function that turns it on and off, so the loop can put all of
    // them through the same two checks.
    const std::pair<const char*, std::function<void(bool)>> blockers[] = {
        {"a sequence", [&](bool isOn) { isOn ? sequence->Play() : sequence->StopPlaying(); }},
        {"a gauge", [&](bool isOn) { isOn ? gauge->Play() : gauge->ForceCancel(); }},
        {"a sub quest", [&](bool isOn) { quests->SetSubQuestPlaying(isOn); }},
        {"a talk", [&](bool isOn) { quests->SetNPCTalking(isOn ? Find("Floor") : nullptr); }},
        {"the dive device", [](bool isOn) { MemoryDive::MemoryDiveManager::Instance()->SetMemoryDiveBusyState(isOn); }},
    };
    for (const auto& [name, block] : blockers) {
        SCOPED_TRACE(name);
        // First half: the blocker is there before the button goes down, and no hold may begin.
        block(true);
        rig.Wait(0.1);
        rig.SetDecide(true);
        rig.Wait(0.1);
        EXPECT_FALSE(rig.Dream().IsBusy());
        rig.SetDecide(false);
        block(false);
        rig.Wait(0.2);

        // Second half: the hold is under way when the blocker appears. The pause of 0.2 seconds
        // above keeps the two presses apart.
        rig.SetDecide(true);
        rig.Wait(0.1);
        EXPECT_TRUE(rig.Dream().IsBusy());
        block(true);
        rig.Wait(0.1);
        // A gauge is the one that gives way: it cannot start during a hold.
        EXPECT_EQ(rig.Dream().IsBusy(), name == std::string_view("a gauge"));
        // The button comes up before the blocker goes, so that its end cannot find a button still
        // pressed, and the next round starts clean.
        rig.SetDecide(false);
        block(false);
        rig.Wait(0.2);
    }
}

TEST(DreamHold, IsStoppedByTheSystemMenuAndByTheWayIntoTheMemoryRoom) {
    DreamRig rig({{"showroom/visor/ShowroomVisor.json", R"({ "$name": "Hands")",
                   R"({"$template": "MemoryRoom/WatchStand", "$position": [-2, 0, 0]}, {"$name": "Hands")"}});
    const auto expectStoppedBy = [&](const std::function<void()>& blocker) {
        // The hold is too short to complete in any case. What counts is that the dream system is
        // no longer busy 0.1 seconds after the blocker, while the button is still down.
        rig.Hold(1.2, [&] {
            EXPECT_TRUE(rig.Dream().IsBusy());
            blocker();
            rig.Wait(0.1);
            EXPECT_FALSE(rig.Dream().IsBusy());
        });
    };
    expectStoppedBy([] { VelinManager::SystemMenuController()->Open(); });
    // Gives the menu time to open fully, and below to close again, before the next hold begins.
    rig.Wait(1);
    VelinManager::SystemMenuController()->Close();
    rig.Wait(1.5);

    constexpr int PocketWatchOpened = 1000;
    VelinManager::States()->SetGlobalSwitch(PocketWatchOpened, true);
    // The load is not waited for, so the callback returns at once and the check for an interrupted
    // hold runs while the load is going on.
    expectStoppedBy([] { The<MemoryRoom::MemoryRoomTransitioner>()->LoadMemoryRoomSceneAsync({}).Forget(); });
}

TEST(DreamHold, WorksWithoutTheOtherManagersButNotWhileLocked) {
    DreamRig rig;
    // Two of the blockers are asked of these managers, so a hold has to cope with either being
    // gone.
    Host::DestroyNow(SubQuest::SubQuestManager::Instance());
    Host::DestroyNow(MemoryDive::MemoryDiveManager::Instance());
    // Under the lock not even the pin appears. After Unlock the very same hold succeeds, which
    // shows that the lock alone stood in the way.
    rig.Dream().Lock();
    rig.Hold(2.1, [] { EXPECT_FALSE(IsShown("PinDevice")); });
    rig.Dream().Unlock();
    rig.Hold(2.1);
    rig.Expect(true);
}

TEST(DreamHold, InASceneWithoutAnEntryNeitherItNorTheCommandBeginsADream) {
    DreamRig rig({}, "ShowroomFlow");
    rig.Hold(2.1, [] { EXPECT_FALSE(IsShown("PinDevice")); });
    // The command has to end quietly here: an exception would come out of Toggle and fail the
    // test.
    rig.Toggle();
    EXPECT_FALSE(rig.Dream().IsExtendedDream());
    EXPECT_FALSE(VelinManager::States()->GetFileSwitch(InDreamSwitch));
}

// ---- The swap ----

TEST(Dream, GoesInAndOutTwiceWithOneLoadAndKeepsThePlayersPlace) {
    DreamRig rig;
    rig.MoveTo(Inside);
    // Turns the player away from the starting direction, so that a swap which resets the view
    // would be noticed.
    rig.Finish(SimulatedPlayer::TurnAsync(70, 0.2f));
    const glm::vec3 view = Velin::TrackingSpace::Head().Forward();
    rig.Hold(2.1);
    rig.Expect(true);
    EXPECT_EQ(rig.Status(), AreaStatus::AROffice);
    EXPECT_LT(glm::distance(rig.Feet(), Inside), 0.1f);
    EXPECT_LT(glm::distance(Velin::TrackingSpace::Head().Forward(), view), 0.01f);
    // The point (0, 0, 8) is barred to the player in the waking world and free in the dream, so
    // the restriction has to change with every swap.
    EXPECT_FALSE(VelinManager::Locomotion()->IsInRestriction({0, 0, 8}));
    // Kept for comparison with the second visit: the same object there means that the twin was
    // hidden in between and not loaded again.
    const auto quay = Find("DreamQuay");

    rig.Toggle();
    rig.Expect(false);
    EXPECT_EQ(rig.Status(), AreaStatus::PossibleToAROffice);
    EXPECT_TRUE(VelinManager::Locomotion()->IsInRestriction({0, 0, 8}));

    rig.Toggle();
    rig.Expect(true);
    EXPECT_EQ(Find("DreamQuay"), quay);
    // The ways are mixed on purpose of coverage: in by hold, out by command, in by command and out
    // by hold.
    rig.Hold(2.1);
    rig.Expect(false);
    EXPECT_LT(glm::distance(rig.Feet(), Inside), 0.1f);
    EXPECT_EQ(rig.errors, "");
}

TEST(Dream, EachWorldHasItsOwnSkyAtEveryVisit) {
    const std::string scenes = R"("m_scenesToAdd")";
    // Ends in the middle of the JSON object. Each edit adds its colour and the closing brace, then
    // the text it has replaced: red for the showroom, green for the twin.
    const std::string sky = R"("m_camereViewParameter": {"m_isOverrideCameraClearColor": true, "m_cameraClearColor": )";
    DreamRig rig({{"showroom/visor/ShowroomVisor.json", scenes, sky + R"("#FF0000"}, )" + scenes},
                  {"showroom/visor/ShowroomOffice.json", scenes, sky + R"("#00FF00"}, )" + scenes}});
    // The colour is compared before each toggle, so the four rounds see the waking world, the
    // dream, and both once more.
    for (const char* const colour : {"#FF0000", "#00FF00", "#FF0000", "#00FF00"}) {
        EXPECT_EQ(Platform::VRPlatformManager::Instance()->EyeCamera()->ClearColor(), Host::Color::FromText(colour));
        rig.Toggle();
    }
}

TEST(Dream, SharesItsSphereWithTheStoryAndTheLaterOfTheTwoCounts) {
    DreamRig rig;
    // Starts the story's own fade around the player and does not wait for it, so that it overlaps
    // with a swap.
    const auto closeWorld = [](float seconds) {
        Velin::Play<Velin::CommandAreaFade>([=](auto& fade) {
            fade.TargetEntity = {Velin::EntityTargetType::Player};
            fade.Duration = seconds;
        }).Forget();
    };
    const auto isClosed = [] { return Host::ShaderGlobals().GetFloat(ShaderGlobalProperty::TRANSITION_ENABLED) > 0; };
    // The story's long fade comes first and the swap second, so the swap decides: the sphere is
    // open afterwards, and the old fade does not close it again.
    closeWorld(9);
    rig.Toggle();
    rig.Wait(5);
    EXPECT_FALSE(isClosed());

    const auto waking = DreamRig::Dream().TryExtendedDreamAsync({});
    rig.Wait(1);
    // Now the order is reversed: the story's fade begins one second into the waking, and the
    // sphere has to stay closed when the waking ends.
    closeWorld(0.25f);
    rig.Finish(waking);
    EXPECT_TRUE(isClosed());
}

TEST(Dream, WarnsOfANearWallButNotOfAFarOneOrOfAFloor) {
    DreamRig rig;
    rig.Toggle();
    rig.MoveTo({0, 0, 2});
    EXPECT_FALSE(IsShown("BorderWarning"));
    // The warning appears on the wall at 5. From 3.5 the wall is 1.5 away and gives a warning,
    // from 2 it is 3 away and gives none.
    rig.MoveTo({0, 0, 3.5f});
    ASSERT_TRUE(IsShown("BorderWarning"));
    EXPECT_NEAR(Find("BorderWarning")->Place()->Position().z, 5, 0.01f);

    // The area rises until its floor is just below the eyes, and the player looks down at that.
    Host::SceneObject::FindFirst<ExtendedDreamArea>()->Place()->SetPosition({0, 2, 0});
    rig.Finish(SimulatedPlayer::LookAtAsync({0, 0, 3.8f}));
    rig.Wait(0.5);
    // Without this check the missing warning could also come from a player who has woken up.
    EXPECT_TRUE(rig.Dream().IsExtendedDream());
    EXPECT_FALSE(IsShown("BorderWarning"));
}

TEST(Dream, ThrowsThePlayerBackOnlyWhenHeLeavesTheLastTriggerAndItIsNotLocked) {
    // Adds a second area around z = 8. With the wall at 5 from an area's centre, the two reach to
    // 5 and from 3 to 13, so they overlap.
    DreamRig rig({{"showroom/visor/ShowroomOffice.json", R"({ "$template": "Visor/DreamArea" })",
                   R"({"$template": "Visor/DreamArea"}, {"$template": "Visor/DreamArea", "$position": [0, 0, 8]})"}});
    rig.Toggle();
    // The point at 4 lies in both areas and 8 in the second alone, so the player leaves the first
    // trigger without ever being outside.
    rig.MoveTo({0, 0, 4});
    rig.MoveTo({0, 0, 8});
    rig.Wait(1.2);
    rig.Expect(true);

    // At 15 he is outside both triggers, but the lock keeps him dreaming. He is led back to 12,
    // inside the second one, before it is lifted.
    rig.Dream().Lock();
    rig.MoveTo({0, 0, 15});
    rig.Wait(1.2);
    rig.MoveTo({0, 0, 12});
    rig.Expect(true);
    EXPECT_EQ(rig.Status(), AreaStatus::AROffice);

    // The unlocking itself wakes nobody, as he is inside. The step to 14 does, and as that is
    // outside the showroom's area too, the status says so.
    rig.Dream().Unlock();
    rig.MoveTo({0, 0, 14});
    rig.Wait(1.2);
    rig.Expect(false);
    EXPECT_EQ(rig.Status(), AreaStatus::PossibleToAROfficeOutsideZone);
}

TEST(Dream, ATeleportLeavesTheAreaOnlyWhenItEndsOutsideOfEveryTrigger) {
    // Here the second area is centred on 12 and so begins at 7, which leaves a gap between 5 and
    // 7.
    DreamRig rig({{"showroom/visor/ShowroomOffice.json", R"({ "$template": "Visor/DreamArea" })",
                   R"({"$template": "Visor/DreamArea"}, {"$template": "Visor/DreamArea", "$position": [0, 0, 12]})"}});
    const auto floor = The<Velin::TeleportableCollider>();
    const auto teleportTo = [&](const glm::vec3& place) {
        Host::RayHit hit;
        // Of the hit just the point is filled in; everything else keeps its default.
        hit.point = place;
        VelinManager::Locomotion()->TeleportToTarget(floor, Host::NoRotation, hit);
        rig.RunUntil([] { return !VelinManager::Locomotion()->IsTeleportInProgress(); });
        // Leaves time for a forced return, which starts after the arrival and not with it.
        rig.Wait(1.2);
    };
    teleportTo(Outside);
    EXPECT_EQ(rig.Status(), AreaStatus::PossibleToAROfficeOutsideZone);
    rig.Hold(2.1, [] { EXPECT_TRUE(IsShown("SepiaPin")); });
    rig.Expect(false);

    teleportTo(Inside);
    rig.Hold(2.1);
    rig.Expect(true);
    teleportTo({0, 0, 12});  // over the gap between the twin's two triggers
    rig.Expect(true);
    teleportTo({0, 0, 25});
    rig.Expect(false);
}

TEST(Dream, WhoeverStepsOverTheBorderDuringATransitionWakesOnceThatIsOver) {
    DreamRig rig;
    for (const double seconds : {0.6, 0.2, 2.0}) {  // while the twin loads, before the swap, and after it
        SCOPED_TRACE(seconds);
        const auto entry = rig.Dream().TryExtendedDreamAsync({});
        rig.Wait(seconds);
        rig.MoveTo(Outside);
        // The entry runs to its end although the player has already left. The return follows
        // afterwards, within the 1.2 seconds below.
        rig.Finish(entry);
        rig.Wait(1.2);
        rig.Expect(false);
        rig.MoveTo(Inside);
    }
    // He crosses the border while awake and then dreams by command, so no border is crossed during
    // the dream and nothing wakes him.
    rig.MoveTo(Outside);
    rig.Toggle();
    rig.Wait(1.2);
    rig.Expect(true);  // a command lets him dream wherever he is
}

TEST(Dream, ACommandDuringAForcedReturnWaitsForIt) {
    DreamRig rig;
    rig.Toggle();
    std::string changes;
    // The current value is skipped, so the text holds just the changes that follow: the forced
    // return and then the command's new entry.
    const auto watching = rig.Dream().ReactiveIsExtendedDream().SkipCurrent().Subscribe(
        [&](bool isDreaming) { changes += isDreaming ? "in " : "out "; });
    rig.MoveTo({0, 0, 7});
    // Given while the step to 7 is already waking him. Acting after that return, the command leads
    // back into the dream, hence "out in".
    rig.Toggle();
    EXPECT_EQ(changes, "out in ");
    rig.Expect(true);
}

TEST(Dream, APersonWhomBothWorldsPlaceIsThereFromTheFirstVisitOn) {
    const std::string area = R"({ "$template": "Visor/DreamArea" })";
    // The same spot goes into both scenes, so that each world has its own claim on one person, who
    // has to be visible after every swap.
    const std::string person = R"({"$name": "Spot", "$position": [2, 0, 2], "$components": [
        {"$type": "LoadCharacterComponent", "m_targetIndex": 2, "m_isChangeActiveOnDream": true}]}, )";
    DreamRig rig({{"showroom/visor/ShowroomVisor.json", R"({ "$name": "Hands")", person + R"({ "$name": "Hands")"},
                  {"showroom/visor/ShowroomOffice.json", area, person + area}});
    for (int change = 0; change < 4; ++change) {
        EXPECT_TRUE(IsShown("Lamplighter")) << change;
        rig.Toggle();
        rig.Wait(0.2);
    }
}

TEST(Dream, AReturnToTheTitleEndsItAndTheNextVisitNamesTheAreaRightly) {
    DreamRig rig;
    rig.Toggle();
    // No scene is named, so this stays at the title. The second call names the showroom and goes
    // on into it.
    rig.Finish(VelinManager::Instance()->ForceTitleAsync({}, {}));
    EXPECT_FALSE(rig.Dream().IsExtendedDream());
    rig.Finish(VelinManager::Instance()->ForceTitleAsync("ShowroomVisor", {}));
    rig.WaitUntilReady("ShowroomVisor");
    // The stay before ended in a dream, and nothing of that may be left in the area's status: it
    // has to be the waking one, and change with the next swap.
    EXPECT_EQ(rig.Status(), AreaStatus::PossibleToAROffice);
    rig.Toggle();
    EXPECT_EQ(rig.Status(), AreaStatus::AROffice);
}

TEST(Dream, AReturnToTheTitleDuringTheEntryLeavesNoDreamBehind) {
    DreamRig rig;
    // The return falls into the entry at different moments; each round begins awake in a newly
    // entered showroom.
    for (const double seconds : {0.55, 0.7, 2.0}) {
        SCOPED_TRACE(seconds);
        const auto entry = rig.Dream().TryExtendedDreamAsync({});
        rig.Wait(seconds);
        rig.Finish(VelinManager::Instance()->ForceTitleAsync("ShowroomVisor", {}));
        // Waits for the end of the entry whatever its outcome, since Finish would throw if the
        // change of scene has cut it short.
        rig.RunUntil([&] { return entry.IsDone(); });
        rig.WaitUntilReady("ShowroomVisor");
        VelinManager::States()->SetFileSwitch(InDreamSwitch, false);  // a change of scene leaves it alone
        rig.Expect(false);
    }
}

TEST(Dream, AnEntryAroundACallersOwnChangeSetsTheSwitchButNotTheFlag) {
    DreamRig rig;
    // A change that fails hands its exception to the caller, and the darkness, the switch and the
    // visible world have to be back as they were.
    const auto failing = []() -> Host::Task<> { throw Host::Exception("no way"); };
    EXPECT_THROW(rig.Finish(rig.Dream().ChangeToDreamAsync(failing, {})), Host::Exception);
    rig.Expect(false);

    const auto change = [] {
        // The caller's change runs when the picture is fully dark, so the player does not see it
        // happen.
        EXPECT_EQ(DreamRig::Darkness(), 1);
        return Host::Delay(0.2);
    };
    rig.Finish(rig.Dream().ChangeToDreamAsync(change, {}));
    EXPECT_TRUE(VelinManager::States()->GetFileSwitch(InDreamSwitch));
    EXPECT_FALSE(rig.Dream().IsExtendedDream());
    EXPECT_EQ(rig.Darkness(), 0);
}

// ---- Twins that do not come up ----

struct BadTwin {
    const char* name;
    Edit edit;
    const char* named;  // in the failure's text
};

// The test names are made from this text, so each name has to be unique and consist of letters,
// digits and underscores.
void PrintTo(const BadTwin& twin, std::ostream* out) {
    *out << twin.name;
}

// Holds no state of its own: each case builds its rig from the edit in its parameter.
class BadTwins : public testing::TestWithParam<BadTwin> {};

TEST_P(BadTwins, FailTheSwapAndLeaveThePlayerAwake) {
    DreamRig rig({GetParam().edit});
    rig.MoveTo(Inside);
    // The second attempt shows that the first has left nothing that would let the bad twin through
    // or change the failure.
    for (int attempt = 0; attempt < 2; ++attempt) {
        try {
            rig.Toggle();
            ADD_FAILURE() << "The swap has succeeded.";
        } catch (const Host::Exception& failure) {
            EXPECT_TRUE(std::string_view(failure.what()).contains(GetParam().named)) << failure.what();
        }
        rig.Expect(false);
        EXPECT_EQ(rig.Status(), AreaStatus::PossibleToAROffice);
        EXPECT_LT(glm::distance(rig.Feet(), Inside), 0.1f);
        // A place reserved for the arrival in the twin would otherwise move the player at some
        // later load.
        EXPECT_FALSE(VelinManager::Scenes()->ReservedSpawnLocation());
    }
}

constexpr const char* Office = "showroom/visor/ShowroomOffice.json";

// In turn: the table names a scene that does not exist, the twin lists no background, it lists a
// different one, and it lists one that cannot be found. The message names the background that was
// expected, but in the last case the twin itself.
INSTANTIATE_TEST_SUITE_P(
    Dream, BadTwins,
    testing::Values(BadTwin{"NoEventScene", {"visor/areas.json", "ShowroomOffice", "Nowhere"}, "Nowhere"},
                    BadTwin{"NoBackground", {Office, R"(["AdvPortAreaDream"])", "[]"}, "AdvPortAreaDream"},
                    BadTwin{"AnotherBackground", {Office, "AdvPortAreaDream", "AdvPortArea"}, "AdvPortAreaDream"},
                    BadTwin{"FailingDescriptor", {Office, "AdvPortAreaDream", "Nowhere"}, "ShowroomOffice"}),
    testing::PrintToStringParamName());

TEST(Dream, AnEntryThatIsCancelledBeforeTheTwinIsUpIsTakenBack) {
    DreamRig rig;
    // Cancels a little later in each round, at 28, 31, 34 frames and so on, until an entry comes
    // through. A failed check ends the search early instead of repeating itself in every round.
    for (int frames = 28; frames < 200 && !HasFailure(); frames += 3) {
        SCOPED_TRACE(frames);
        const Host::CancellationSource cancelling;
        const auto entry = rig.Dream().TryExtendedDreamAsync(cancelling.Token());
        rig.Wait(frames * rig.ExactFrame);
        cancelling.Cancel();
        try {
            rig.Finish(entry);
            // So the rounds with 28, 31 and 34 frames must all have been taken back; without this
            // a swap that ignores the cancelling would pass.
            EXPECT_GT(frames, 36);  // from here on the swap is over, and only the effects are cut short
            rig.Expect(true);
            return;
        } catch (const Host::CancelledException&) {
            rig.Expect(false);
            // Unlike after a normal return, the twin is gone altogether and not just hidden.
            EXPECT_FALSE(Find("DreamQuay"));
        }
    }
    // Reached after 199 frames without success, or after a failed check has ended the loop.
    FAIL() << "No entry has come through.";
}

}  // namespace
}  // namespace Fennic::Solvane::Visor
