// Opening and closing the inventory box, its tabs and its places.
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/player/teleport/TeleportColliders.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/text/tables/ParamText.h"
#include "engine/text/windows/TextMessageController.h"
#include "engine/text/windows/UITextWindow.h"
#include "game/inventory/InventoryRig.h"
#include "game/inventory/inventory_menu/InventoryMenuTabPanelSwitcher.h"
#include "game/inventory/inventory_menu/InventoryMenuUIAnimController.h"
#include "game/inventory/items/InventoryItemChecker.h"

namespace Fennic::Solvane::Inventory {
namespace {

using CurrentTab = InventoryMenuTabPanelSwitcher::CurrentTab;

// Looks the switcher up afresh at each call, so it belongs to the rig that is alive now. The
// result is dereferenced unchecked, so a rig must exist.
InventoryMenuTabPanelSwitcher& Tabs() {
    return *InventoryRig::Box().Self()->Get<InventoryMenuTabPanelSwitcher>();
}

// From the event tab this asks for the main tab, and from there for the event tab. The task is
// forgotten, so the call returns before the change is done, and a caller has to let time pass
// before it looks at the tab.
void AskForOtherTab() {
    (Tabs().GetCurrentTab() == CurrentTab::Event ? Tabs().OpenMainTab() : Tabs().OpenEventTab()).Forget();
}

/// The marked button, the current group and the models in the slots all tell of the same tab, which is fully shown.
void ExpectOneTabShown() {
    // The label of the current group is the measure that the rest is held against. Whatever is not
    // "Key" counts as the event tab.
    const bool isKeyTab = InventoryRig::Box().CurrentItemGroup()->Label() == "Key";
    EXPECT_EQ(Tabs().GetCurrentTab(), isKeyTab ? CurrentTab::Key : CurrentTab::Event);
    // One of the two models has to be in a slot, so the check only holds while both the key and
    // the glass are owned.
    EXPECT_EQ(InventoryRig::ModelOf(Key), isKeyTab ? "in slot" : "off");
    EXPECT_EQ(InventoryRig::ModelOf(Glass), isKeyTab ? "off" : "in slot");
    EXPECT_TRUE(FindNamed(isKeyTab ? "Mount/LampRoomKey" : "Mount/SpareGlass"));
    EXPECT_EQ(InventoryRig::Named("Box/Frame/Slots").WorldScale(), glm::vec3(1));
}

struct Request {
    const char* name;
    std::function<void()> make;
};

// GoogleTest finds this by its argument type and builds the test names from it, so each name has
// to be unique and made of letters, digits or underscores.
void PrintTo(const Request& request, std::ostream* out) {
    *out << request.name;
}

// The order matters: the moments in the test below name their first request by its index here, 0
// for Open, 1 for Close, 2 for ForceClose and 3 for Tab. A new request belongs at the end.
// TakeByTheStory gives the key back at once, so both things stay owned.
const Request Requests[] = {
    {"Open", [] { InventoryRig::Menu().Open(); }},
    {"Close", [] { InventoryRig::Menu().Close(); }},
    {"ForceClose", [] { InventoryRig::Menu().ForceClose(); }},
    {"Tab", AskForOtherTab},
    {"TakeByTheStory",
     [] { InventoryRig::Collector().RemoveItemFromCommand(0), InventoryRig::Collector().SetItemFromCommand(0); }},
};

class EveryMoment : public testing::TestWithParam<Request> {};

// Each of the five requests is tried at all ten moments with one and the same rig, so every round
// has to end with a closed box. {3, 9} with Close, for example, opens the box, asks for the other
// tab, runs nine frames and then closes.
TEST_P(EveryMoment, LeavesABoxThatClosesAndOpensAgain) {
    InventoryRig rig;
    rig.Collector().SetItemFromCommand(0);
    rig.Collector().SetItemFromCommand(1);
    bool isOpen = false;
    // The notices have to alternate. The exchange stores the new state and returns the one before,
    // so a second "open" in a row compares true with true and fails. As isOpen starts as false,
    // the first notice has to be an opening.
    const Host::Subscription watching = rig.Box().OnChangeOpenCloseInventory().Subscribe(
        [&](bool isOpenNow) { EXPECT_NE(std::exchange(isOpen, isOpenNow), isOpenNow); });

    // The request comes so many frames into an opening, a tab change or a closing.
    const std::pair<int, int> moments[] = {{0, 0},  {0, 1},  {0, 6}, {3, 0}, {3, 9},
                                           {3, 14}, {3, 17}, {1, 0}, {1, 4}, {2, 0}};
    for (const auto& [first, frames] : moments) {
        SCOPED_TRACE(fmt::format("{} frames into {}", frames, Requests[first].name));
        // A tab change or a closing needs an open box to begin with, while an opening has to start
        // from the closed one.
        if (first != 0) {
            rig.OpenBox();
        }
        Requests[first].make();
        rig.Frames(frames);
        GetParam().make();
        rig.Wait(0.6);
        // Whether the box is open now depends on the request and the moment. What must hold either
        // way is that the frame is there exactly when the menu counts as open, and that he can
        // move exactly when it does not.
        EXPECT_EQ(rig.Menu().IsOpen(), static_cast<bool>(FindNamed("Box/Frame")));
        EXPECT_EQ(rig.Menu().IsOpen(), !rig.CanMove());

        rig.OpenBox();
        // This has to stop the test, as the check of the tab below needs an open box.
        ASSERT_TRUE(rig.Menu().IsOpen());
        ExpectOneTabShown();
        rig.Menu().Close();
        rig.Wait(0.25);
        ASSERT_TRUE(rig.CanMove());
    }
}

INSTANTIATE_TEST_SUITE_P(Box, EveryMoment, testing::ValuesIn(Requests), testing::PrintToStringParamName());

TEST(Box, RefusesATabWhileAHandIsInASlotAndHighlightsTheNewestSlot) {
    // The edit moves the key into the event group, so both things share one tab, the key in Slot1
    // and the glass in Slot2.
    InventoryRig rig({{"case/finds/items/lamp_room_key.json", "Groups/Key", "Groups/Event"}});
    rig.Collector().SetItemFromCommand(0);
    rig.OpenBox();
    rig.Collector().SetItemFromCommand(1);  // shows at once in the open box
    const glm::vec3 apart{0.03f, 0, 0};

    // The left hand stays at the key until it is sent away further down. While it is there, the
    // request for the other tab is dropped and not kept for later.
    rig.PutHand(rig.Named("Mount/LampRoomKey").Position() - apart, Host::Hand::Left);
    AskForOtherTab();
    rig.Wait(0.5);
    EXPECT_EQ(Tabs().GetCurrentTab(), CurrentTab::Event);
    EXPECT_TRUE(FindNamed("Slot1/Lit"));

    // With a hand in each slot only the one entered last is lit. When the right hand leaves, the
    // light goes back to Slot1, where the left hand still is.
    rig.PutHand(rig.Named("Mount/SpareGlass").Position() + apart);
    EXPECT_TRUE(FindNamed("Slot2/Lit") && !FindNamed("Slot1/Lit"));
    rig.PutHand(rig.Away);
    EXPECT_TRUE(FindNamed("Slot1/Lit") && !FindNamed("Slot2/Lit"));

    rig.PutHand(rig.Away, Host::Hand::Left);
    // With both hands away the same change goes through, although neither of the two things
    // belongs to the key group here.
    rig.Play("push: KeyTab\nwait: 0.5");
    EXPECT_EQ(rig.Box().CurrentItemGroup()->Label(), "Key");
}

TEST(Box, ChangesItsTabWhenTheHandWasThereBeforeTheThing) {
    InventoryRig rig;
    rig.Collector().SetItemFromCommand(1);
    rig.OpenBox();
    // The hand is put here once and not moved again. At the second opening the glass therefore
    // comes to the hand and not the hand to the glass, and such a hand must not block the change
    // of tab.
    rig.PutHand(rig.Named("Mount/SpareGlass").Position());
    rig.Menu().Close();
    rig.Wait(0.5);
    rig.OpenBox();
    AskForOtherTab();
    rig.Wait(0.5);
    EXPECT_EQ(Tabs().GetCurrentTab(), CurrentTab::Key);
}

TEST(Box, MakesWayForAThingThatIsTakenOutAndKept) {
    InventoryRig rig;
    rig.Collector().SetItemFromCommand(1);
    rig.OpenBox();
    rig.PutHand(rig.Named("Mount/SpareGlass").Position());
    for (const int frames : {6, 10, 12, 60}) {
        float& grip = Host::SimulatedHeadset::Current()->right.gripValue;
        // Each pass flips the grip between 0 and 1. Four passes make two presses, held for 6 and
        // 12 frames, and leave the grip as it was. Neither press may count as taking the glass out
        // for good.
        grip = 1 - grip;
        rig.Frames(frames);
    }
    EXPECT_TRUE(rig.Menu().IsOpen()) << "he has only clicked, twice";

    // Now the glass is held on to, and the box closes without being asked while the model stays in
    // the hand.
    rig.Take("Mount/SpareGlass");
    rig.Wait(0.8);
    EXPECT_FALSE(FindNamed("Box/Frame"));
    EXPECT_TRUE(rig.CanMove());
    EXPECT_EQ(rig.ModelOf(Glass), "in hand");
    rig.Menu().Open();
    rig.Wait(1);
    EXPECT_TRUE(rig.Menu().IsOpen()) << "he may open it again with the thing in his hand";
}

TEST(Box, OpensOnATabThatHasSomething) {
    // The key comes either from its switch and a rebuild of the inventory or straight from the
    // collector. It is the only thing owned both times, so finding it in a slot shows that the box
    // chose the key's tab.
    for (const bool isLoaded : {true, false}) {
        InventoryRig rig;
        if (isLoaded) {
            Velin::VelinManager::States()->SetFileSwitch(Key, true);
            rig.Manager().InitInventoryAsync().Forget();
        } else {
            rig.Collector().SetItemFromCommand(0);
        }
        rig.Wait(0.5);
        rig.OpenBox();
        EXPECT_EQ(rig.ModelOf(Key), "in slot") << isLoaded;
    }
}

TEST(Box, FinishesClosingWhenItsAnimatorIsOffOrGoesOff) {
    InventoryRig rig;
    const Host::Ref<Host::SceneObject> box = rig.Box().Self();
    for (const bool isOffFirst : {true, false}) {
        rig.OpenBox();
        ASSERT_TRUE(FindNamed("Box/Frame"));
        // In the first round the box is off before the closing begins, in the second it goes off
        // right after. Both times the closing has to end within two frames, or he could not move
        // again.
        box->SetActive(!isOffFirst);
        rig.Menu().Close();
        box->SetActive(false);
        rig.Frames(2);
        EXPECT_TRUE(rig.CanMove());
        // The next round opens the same box, so it has to be active again.
        box->SetActive(true);
        rig.Frames(2);
    }
}

TEST(Box, OpensBeforeAWallOrOnlySounds) {
    // One wall stands close before him, the other leaves room behind him. The talk is a sequence
    // that lasts one second.
    InventoryRig rig({}, R"({"$name": "Wall", "$layer": "Environment", "$position": [0, 1.6, 0.35],
                             "$components": [{"$type": "Collider", "m_size": [2, 0.8, 0.1]}]},
                            {"$name": "WallBehind", "$layer": "Environment", "$position": [0, 1.6, -2],
                             "$components": [{"$type": "Collider", "m_size": [2, 0.8, 0.1]}]},
                            {"$name": "Talk", "$components": [{"$type": "SequenceComponentEmbed",
                             "m_commands": [{"$type": "CommandWaitTime", "Duration": {"Preset": "Custom", "Custom": 1}}]}]})");
    // The talk is what refuses this opening, not the wall: the box opens before the same wall once
    // the second is over.
    rig.The<Velin::BaseSequenceComponent>("Talk")->Play();
    rig.Menu().Open();
    rig.Play("hears: SE_cmn_inventory_ng\nwait: 1\nnot hears: SE_cmn_inventory_ng");
    EXPECT_FALSE(rig.Menu().IsOpen());

    rig.OpenBox();
    EXPECT_EQ(rig.Box().Place()->WorldScale(), glm::vec3(1)) << "he steps back";
    const float feet = Velin::VelinManager::Objects()->Player()->Place()->Position().z;
    EXPECT_LT(feet, -0.2f);
    rig.Menu().Close();
    rig.RunUntil([&] { return !rig.Menu().IsOpen(); });

    // Both walls now follow his feet. Half the depth of 0.1 comes off each distance, which leaves
    // 0.3 m before him and 0.25 m behind, so he cannot step back. The box has to shrink instead
    // and stand nearer than the wall.
    rig.Named("Wall").SetPosition({0, 1.6f, feet + 0.35f});
    rig.Named("WallBehind").SetPosition({0, 1.6f, feet - 0.3f});
    rig.OpenBox();
    EXPECT_TRUE(rig.Menu().IsOpen());
    EXPECT_LT(rig.Box().Place()->WorldScale().x, 0.6f) << "he cannot";
    EXPECT_LT(rig.Box().Place()->Position().z, feet + 0.28f);
}

TEST(Box, OpensBeforeHisEyesAlsoWhereHisBodyStaysBehind) {
    InventoryRig rig;
    // The token has to stay in a variable, as it reserves the mode for as long as it is held.
    const auto still = Velin::VelinManager::Locomotion()->CreateReserveTokenLocomotionMode(
        Velin::LocomotionController::ModeReserveType::NoMoveBySequence);
    rig.Play("wait: 0.1\nbody: aside 0.8\nbody: turned 90\nwait: 0.1");
    rig.OpenBox();
    const Host::Transform& head = Velin::TrackingSpace::Head();
    // Measured from the head, the box has to be straight ahead at 0.58 m. A place worked out from
    // the body would be off by the step aside and the turn.
    const glm::vec3 fromEyes = head.PointToLocal(rig.Box().Place()->Position());
    EXPECT_NEAR(fromEyes.x, 0, 0.01);
    EXPECT_NEAR(fromEyes.z, 0.58, 0.01);
}

TEST(Box, OpensWhereALeapTakesHim) {
    InventoryRig rig;
    const auto floor = Host::SceneObject::Create("Floor")->Add<Velin::TeleportableCollider>();
    Host::RayHit spot;
    spot.point = {2, 0, -2};
    // No frame passes between the leap and the opening. The spot is about 2.8 m from the origin,
    // so a box placed by where he stood before would miss the limit of 1 m.
    Velin::VelinManager::Locomotion()->TeleportToTarget(floor, Host::NoRotation, spot);
    rig.OpenBox();
    EXPECT_LT(glm::distance(rig.Box().Place()->Position(), Velin::TrackingSpace::Head().Position()), 1);
}

TEST(Box, ClosesAtTheCheckersCallAndStaysClosedWithoutPlaces) {
    InventoryRig rig;
    rig.OpenBox();
    rig.The<Item::InventoryItemChecker>()->CloseInventory();
    rig.RunUntil([&] { return !rig.Menu().IsOpen(); });

    using Places = std::vector<InventoryMenuController::AttachInfo>;
    // The field is only readable from here, hence the cast. It empties the list in this rig's own
    // menu, and the opening then has to report the error and leave him free to move.
    const_cast<Places&>(ContentCheck::FieldOf<Places>(rig.Menu(), "m_attachList")).clear();
    rig.OpenBox();
    EXPECT_FALSE(rig.Menu().IsOpen());
    EXPECT_TRUE(rig.CanMove());
    EXPECT_TRUE(std::exchange(rig.errors, "").contains("no places"));
}

TEST(Box, WithBadContentSaysWhatIsMissingAndHoldsNobodyUp) {
    // The first edit names a closing state that the animator does not have, the second leaves the
    // box without groups. Each has to be reported, and neither may keep him from moving after the
    // box is closed.
    const std::pair<Edit, std::string> cases[] = {
        {{"inventory/box/box.json", R"("m_menuAnimator")", R"("m_inventoryCloseStateName": "Gone", "m_menuAnimator")"},
         "\"Gone\""},
        {{"inventory/box/box.json", R"("Inventory/Groups/Event", "Inventory/Groups/Key")", ""}, "no item groups"},
    };
    for (const auto& [edit, error] : cases) {
        InventoryRig rig({edit});
        rig.OpenBox();
        rig.Menu().Close();
        rig.Frames(2);
        EXPECT_TRUE(rig.CanMove());
        EXPECT_TRUE(std::exchange(rig.errors, "").contains(error)) << error;
    }
}

// The line is below his eyes at first, and the opening of the box has to lift it above them.
TEST(Box, IsNotHiddenByALineThatIsLeftStanding) {
    InventoryRig rig;
    Velin::VelinManager::TextMessage()->RequestTextByData({nullptr, std::make_shared<Velin::ParamTextScenario>()});
    rig.Wait(1);
    const auto line = Host::SceneObject::FindFirst<Velin::UITextWindow>();
    const float eyes = Platform::VRPlatformManager::Instance()->HeadObject()->Place()->Position().y;
    EXPECT_LT(line->Place()->Position().y, eyes);
    rig.OpenBox();
    EXPECT_GT(line->Place()->Position().y, eyes);
}

}  // namespace
}  // namespace Fennic::Solvane::Inventory
