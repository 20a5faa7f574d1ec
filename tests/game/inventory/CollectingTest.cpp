// The way of a thing into the inventory and out of it, and what is left of it after a rebuild.
#include "engine/core/hub/ParamStartGame.h"
#include "engine/scenes/VelinSceneController.h"
#include "game/inventory/InventoryRig.h"
#include "game/inventory/items/InventoryItemChecker.h"

namespace Fennic::Solvane::Inventory {
namespace {

using Velin::VelinManager;

// How long the tests wait for a flight into the inventory. It has to outlast the flight, or they
// would compare objects that are still on their way.
constexpr double EffectSeconds = 1.6;

Host::Ref<IInventoryItemGetEffectController> Effect() {
    return FindOnInventoryMenu<IInventoryItemGetEffectController>();
}

TEST(Collecting, AfterSavingAndLoadingAFindIsInTheBoxAndNotInTheScene) {
    ChangedStory game;
    Playthrough player(game);
    game.Open({.node = 1102});
    player.Play(R"(
        play: chapters/street/arrival.txt
        walk to: BeforeTheWindow
        point at: Wick
        press: right
        release: right
        switch: 110280
    )");
    // The save has to be finished before the game starts anew, as the first start below continues
    // from it.
    const Host::Task<> saving = VelinManager::States()->AutoSaveAsync();
    game.RunUntil([&] { return saving.IsDone(); });
    const auto start = [&](Velin::ParamStartGame param) {
        const auto oldCollector = Host::SceneObject::FindFirst<Velin::InventoryItemCollector>();
        VelinManager::Instance()->StartVelinGame(param);
        // The reference turns false once the old collector is destroyed. Without this wait the
        // next lines could still find the place in the old game and pass too early.
        game.RunUntil([&] { return !oldCollector; });
        player.Play("finds: BeforeTheWindow\nwait: 1");
    };

    start({.Type = Velin::ParamStartGame::GameLoadType::Continue});
    EXPECT_EQ(InventoryRig::Listed(), "140101 110280");  // the chapter's preset gives the pin
    // The wick is owned after loading, so its copy in the scene must not lie there a second time.
    EXPECT_EQ(InventoryRig::CopyOf(Wick), "off");

    VelinManager::States()->SetFileSwitchToInitial(false);  // as the choice of a chapter does
    start({.Type = Velin::ParamStartGame::GameLoadType::LoadSequence, .Index = 1102});
    // With the switches back at their start the same chapter offers the wick again: it is in no
    // list and lies loose in the scene.
    EXPECT_EQ(InventoryRig::Listed(), "");
    EXPECT_EQ(InventoryRig::CopyOf(Wick), "loose");
    EXPECT_EQ(game.errors, "");
}

// One way of letting go of the glass and what has to come of it. The copy is the object in the
// scene and the model the one that belongs to the box, and the two are followed separately.
struct LetGoCase {
    std::string name;
    std::function<void(InventoryRig&)> act;
    bool isOwned;
    std::string copy, model;  // where the glass's two objects end
    int announced = 0;
};

void PrintTo(const LetGoCase& letGo, std::ostream* out) {
    *out << letGo.name;
}

// The glass is given by command and not picked up, so its copy stays loose in the scene while the
// hand holds the model.
void TakeFromBox(InventoryRig& rig) {
    rig.Collector().SetItemFromCommand(1);
    rig.OpenBox();
    rig.Take("Mount/SpareGlass");
}

// Each act ends with the glass still held or already placed, and the test then opens the right
// hand. In "New" the copy goes off, the model appears in its slot and one find is announced. In
// "TheBoxsOwnModel" the glass only goes back into the open box, so nothing is announced. In
// "IntoTheOtherHand" the left hand still holds the copy, so the glass is not owned.
const LetGoCase LetGoCases[] = {
    {"New", [](auto& rig) { rig.Take("SpareGlass"); }, true, "off", "in slot", 1},
    {"AlreadyOwned", [](auto& rig) { rig.Collector().SetItemFromCommand(1), rig.Take("Table/SpareGlass"); }, true,
     "off", "in slot", 1},
    {"TheBoxsOwnModel", TakeFromBox, true, "loose", "in slot"},
    {"TheModelAfterTheBoxHasClosed", [](auto& rig) { TakeFromBox(rig), rig.Menu().Close(), rig.Wait(0.5); }, true,
     "loose", "in slot", 1},
    {"TheModelWhileTheOtherTabShows", [](auto& rig) { TakeFromBox(rig), rig.Box().ChangeNextCurrentGroup(); }, true,
     "loose", "off", 1},
    {"IntoTheOtherHand", [](auto& rig) { rig.Take("SpareGlass"), rig.Take("SpareGlass", Host::Hand::Left); }, false,
     "in hand", "off"},
    {"TheCopyIntoASocket", [](auto& rig) { rig.Take("SpareGlass"), rig.PutHand(rig.SocketPlace), rig.Wait(0.3); },
     false, "in socket", "off"},
    {"TheModelIntoASocket", [](auto& rig) { TakeFromBox(rig), rig.PutHand(rig.SocketPlace), rig.Wait(0.3); }, false,
     "loose", "in socket"},
    {"TakenByTheStoryOutOfHisHand", [](auto& rig) { TakeFromBox(rig), rig.Collector().RemoveItemFromCommand(1); },
     false, "loose", "off"},
};

class LettingGo : public testing::TestWithParam<LetGoCase> {};

TEST_P(LettingGo, LeavesSwitchListAndObjectsInStep) {
    InventoryRig rig;
    int announced = 0;
    // Counting starts before the act, so a notice during the act counts too. A gift by command
    // adds none here, as "TheBoxsOwnModel" ends with zero.
    const Host::Subscription counting =
        rig.The<Item::InventoryItemChecker>("RightHand/ItemChecker")->OnItemAddedAsObservable().Subscribe([&] {
            ++announced;
        });
    GetParam().act(rig);
    rig.LetGo();
    rig.Wait(EffectSeconds);

    EXPECT_EQ(rig.Owns(Glass), GetParam().isOwned);
    // The glass is the only thing that can be listed, so the list is either its index or empty.
    EXPECT_EQ(rig.Listed(), GetParam().isOwned ? "110382" : "");
    EXPECT_EQ(rig.CopyOf(Glass), GetParam().copy);
    EXPECT_EQ(rig.ModelOf(Glass), GetParam().model);
    EXPECT_EQ(announced, GetParam().announced);
}

INSTANTIATE_TEST_SUITE_P(Collecting, LettingGo, testing::ValuesIn(LetGoCases), testing::PrintToStringParamName());

TEST(Collecting, TwoThingsInQuickSuccessionFlyOneAfterTheOtherFromTheirOwnPlaces) {
    InventoryRig rig;
    // Fetched before the wick is taken, so that the same object can be followed through its wait
    // and its flight.
    const auto wick = rig.ObjectsOf(Wick, false).at(0);
    rig.Take("LampRoomKey");
    rig.LetGo();
    rig.Take("Wick");
    rig.LetGo();
    const glm::vec3 released = wick->Place()->Position();
    // The wick counts as owned while the effect is still busy with the key. Ownership does not
    // wait for the flight.
    rig.RunUntil([&] { return rig.Owns(Wick); });
    ASSERT_EQ(Effect()->TargetObject(), rig.ObjectsOf(Key, false).at(0));

    rig.RunUntil([&] { return Effect()->TargetObject() == wick; });
    EXPECT_EQ(rig.CopyOf(Key), "off");
    // The wick has to wait where it was let go, to within a centimetre, until its own flight
    // begins.
    EXPECT_LT(glm::distance(wick->Place()->Position(), released), 0.01f);

    rig.Wait(EffectSeconds);
    EXPECT_EQ(rig.Listed(), "110381 110280");
    EXPECT_EQ(rig.CopyOf(Wick), "off");
    // The flight must leave nothing behind on the hidden copy: it has its full scale and its
    // interaction layers, so it could be shown and taken again.
    EXPECT_EQ(wick->Place()->LocalScale(), glm::vec3(1));
    EXPECT_NE(wick->Get<Host::Interactable>()->GetInteractionLayers(), Host::InteractionLayers());
}

TEST(Collecting, ASceneThatUnloadsInMidFlightLeavesTheEffectUsable) {
    InventoryRig rig;
    for (const char* const name : {"LampRoomKey", "Wick"}) {
        rig.Take(name);
        rig.LetGo();
    }
    // At this point the key is in flight and the wick waits for its turn, so the unloading hits
    // both.
    rig.RunUntil([&] { return rig.Owns(Wick); });
    const Host::Task<> unloading = VelinManager::Scenes()->UnloadSceneAsync("Test");
    rig.RunUntil([&] { return unloading.IsDone(); });
    rig.Frames(3);
    EXPECT_FALSE(FindNamed("SmallBox"));
    EXPECT_EQ(rig.Listed(), "110381 110280");
    EXPECT_EQ(rig.ModelOf(Glass), "");

    // Any object will do for this flight. It shows that the effect does not hang on the two that
    // went with the scene.
    const auto pebble = Host::SceneObject::Create("Pebble");
    const Host::Task<> flight = Effect()->AddToInventryEffectAsync(pebble);
    rig.RunUntil([&] { return flight.IsDone(); });
    // That a task is done does not tell how it ended. A failure would come out here.
    EXPECT_NO_THROW(flight.Result());
    EXPECT_FALSE(pebble->IsActiveSelf());
}

TEST(Rebuilding, TwiceAtOnceWithAGiftAndATakeBetweenListsEachOwnedItemOnce) {
    InventoryRig rig;
    // The second rebuild starts zero to five frames after the first, so the gift of the glass
    // falls at a different point of it each round.
    for (int frames = 0; frames < 6; ++frames) {
        SCOPED_TRACE(frames);
        // The switches are put back each round, as the one before has left the glass owned and the
        // key not.
        VelinManager::States()->SetFileSwitch(Wick, true);
        VelinManager::States()->SetFileSwitch(Key, true);
        VelinManager::States()->SetFileSwitch(Glass, false);
        rig.Manager().InitInventoryAsync().Forget();
        rig.Frames(frames);
        rig.Collector().SetItemFromCommand(1);
        rig.Manager().InitInventoryAsync().Forget();
        // The key is taken away right after the second rebuild has begun. That rebuild must not
        // list it from what it may have read before.
        rig.Collector().RemoveItemFromCommand(0);
        rig.Wait(0.3);

        EXPECT_EQ(rig.Listed(), "110382 110280");
        EXPECT_FALSE(rig.Owns(Key));
        EXPECT_EQ(rig.ModelOf(Glass), "in slot");
        EXPECT_EQ(rig.ModelOf(Key), "off");
        EXPECT_EQ(rig.ModelOf(Wick), "in slot");
    }
}

TEST(Rebuilding, ListsAnItemOfAFullGroupOnceThereIsRoom) {
    // The edits put the key into the glass's group and leave that group room for one thing.
    InventoryRig rig({{"case/finds/items/lamp_room_key.json", "Groups/Key", "Groups/Event"},
                      {"inventory/bundle_installer.json", "8", "1"}});
    rig.Collector().SetItemFromCommand(1);
    rig.Collector().SetItemFromCommand(0);
    // The key finds no room but keeps its switch. That is why the rebuild below can list it once
    // the glass is gone.
    EXPECT_TRUE(rig.Owns(Key));
    EXPECT_EQ(rig.Listed(), "110382");

    rig.Collector().RemoveItemFromCommand(1);
    rig.Manager().InitInventoryAsync().Forget();
    rig.Wait(0.2);
    EXPECT_EQ(rig.Listed(), "110381");
}

TEST(Rebuilding, LosesNoSwitchToBadContent) {
    const Edit noLabel{"case/finds/catalogue.json", R"("labels": ["InventoryItems"])", R"("labels": [])"};
    // In each case the wick cannot be listed while the glass can. The wick's switch has to
    // survive, so that the find is not lost with the content.
    const struct {
        std::vector<Edit> edits;
        std::string listed;
        std::string error;
    } cases[] = {
        {{noLabel}, "110382", ""},
        {{{"case/finds/items/wick.json", "ProbeLog/Wick", "Case/Nothing"}}, "110382", "110280"},
        {{{"inventory/bundle_installer.json", "Groups/Fact", "Groups/Key"}}, "110382", ""},
    };
    for (const auto& each : cases) {
        InventoryRig rig(each.edits);
        VelinManager::States()->SetFileSwitch(Wick, true);
        VelinManager::States()->SetFileSwitch(Glass, true);
        const Host::Task<> rebuild = rig.Manager().InitInventoryAsync();
        rig.RunUntil([&] { return rebuild.IsDone(); });

        EXPECT_NO_THROW(rebuild.Result());
        EXPECT_TRUE(rig.Owns(Wick));
        EXPECT_EQ(rig.Listed(), each.listed);
        // Every text contains an empty one, so the next check proves nothing for the cases without
        // an error. This one makes sure that they really have none.
        EXPECT_EQ(rig.errors.empty(), each.error.empty());
        EXPECT_TRUE(std::exchange(rig.errors, "").contains(each.error));
    }
}

TEST(JumpOutInteractable, SinksBackWhenTheLastHandHasLeft) {
    using Interaction::ControlRig;
    const glm::vec3 place{0, 1.2f, 0.4f};
    ControlRig rig(R"({"$position": [0, 1.2, 0.4], "$children": [{"$name": "Cap", "$id": "cap"}], "$components": [
        {"$type": "Collider", "m_isTrigger": true, "m_size": [0.1, 0.1, 0.1]},
        {"$type": "JumpOutInteractable", "m_jumpOutContent": "#cap"}]})");
    rig.PutHand(place, Host::Hand::Left);
    rig.PutHand(place);
    // The right hand leaves first, and the cap has to stay out at 0.05 because the left one is
    // still inside. Only when that leaves too does it sink back to 0.
    for (const auto& [hand, depth] : {std::pair(Host::Hand::Right, 0.05), {Host::Hand::Left, 0.0}}) {
        rig.PutHand(rig.Away, hand);
        rig.Wait(0.5);
        EXPECT_NEAR(rig.Named("Cap").LocalPosition().z, depth, 0.001);
    }
}

}  // namespace
}  // namespace Fennic::Solvane::Inventory
