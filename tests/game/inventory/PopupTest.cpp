// The panel that describes the item in the player's hand, and the notice that follows it into the box.
#include "engine/characters/AvatarController.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "game/inventory/InventoryRig.h"
#include "game/menus/pause/PauseSystem.h"

namespace Fennic::Solvane::Inventory {
namespace {

using Velin::VelinManager;

// Can be held like an item but carries no item data.
const std::string Pebble = Interaction::Thing("Pebble", {-0.3f, 1.3f, 0.3f}, R"({"$type": "GrabInteractable"})");

Velin::AvatarController& Avatars() {
    return *VelinManager::Objects()->Avatars();
}

// `prepare` runs when the thing is already in the hand and before the button is pressed. `isShown`
// defaults to false, so a case names it only when the panel is expected.
struct PopupCase {
    std::string name, thing;
    std::function<void()> prepare;
    bool isShown = false;
};

// GoogleTest builds the name of each test from this output, so a case's name may hold only
// letters, digits and underscores.
void PrintTo(const PopupCase& popup, std::ostream* out) {
    *out << popup.name;
}

// The first case is the one that works; each of the others changes a single condition of it, so a
// failure points to that condition.
const PopupCase PopupCases[] = {
    {"ANewItem", "LampRoomKey", [] {}, true},
    {"AnOwnedItem", "LampRoomKey", [] { VelinManager::States()->SetFileSwitch(Key, true); }},
    {"NoItem", "Pebble", [] {}},
    {"Paused", "LampRoomKey", [] { Pause::PauseSystem::Instance()->ChangePauseState(Pause::PauseType::Fade, true); }},
    {"NoAvatar", "LampRoomKey", [] { Avatars().ChangeAvatar(-1); }},
    {"AGlovedHand", "LampRoomKey",
     [] { Avatars().CurrentAvatar()->HandRight()->SwitchAdditionalMesh(Velin::HandMeshMode::Additional); }},
};

class Asking : public testing::TestWithParam<PopupCase> {};

TEST_P(Asking, ShowsThePanelOnlyWhenAllowed) {
    InventoryRig rig({}, Pebble);
    rig.Take(GetParam().thing);
    GetParam().prepare();
    rig.Play("press: left\nwait: 0.1");
    EXPECT_EQ(static_cast<bool>(FindNamed("Card/Plate")), GetParam().isShown);
    // The next button is locked exactly when the panel is shown, so a refused request must not
    // lock it either.
    EXPECT_EQ(VelinManager::Sequence()->IsNextButtonLocked(), GetParam().isShown);
}

INSTANTIATE_TEST_SUITE_P(Popup, Asking, testing::ValuesIn(PopupCases), testing::PrintToStringParamName());

TEST(Popup, KeepsTheNextButtonLockedForAFrameAfterItHides) {
    InventoryRig rig;
    rig.Take("LampRoomKey");
    rig.Play("press: left\nfinds: Card/Plate");

    // Sets the device directly, so that RunUntil can stop as soon as the panel is gone. The lock
    // must still hold at that moment and be free one frame later.
    Host::SimulatedHeadset::Current()->right.trigger = 0;
    rig.RunUntil([] { return !FindNamed("Card/Plate"); });
    EXPECT_TRUE(VelinManager::Sequence()->IsNextButtonLocked());
    rig.Frames(1);
    EXPECT_FALSE(VelinManager::Sequence()->IsNextButtonLocked());

    // Letting go of the item also hides the panel, without the button being released.
    rig.Play("press: left\nfinds: Card/Plate\nlet go: right\nnot finds: Card/Plate");
}

TEST(Popup, SaysNothingAboutTheNextThingUntilHeAsksAgain) {
    // With separate actions for asking and ending, the panel stays after the button is released.
    // What removes it here is letting go of the key, and the glass must then wait for a request of
    // its own.
    InventoryRig rig({{"inventory/popup/ask_input.json", "TriggerAction", "Decide"},
                      {"inventory/popup/end_asking_input.json", "TriggerAction", "Cancel"}});
    rig.Take("LampRoomKey");
    rig.Play("hold decide: 0.1\nrelease decide:\nfinds: Card/Plate\nlet go: right\nwait: 1");
    rig.Take("SpareGlass");
    rig.Play("wait: 0.5\nnot finds: Card/Plate\nhold decide: 0.1\nrelease decide:\nfinds: Card/Plate");
}

TEST(Popup, ShowsTheOtherCardInTheMemoryRoomWhateverTheHandWears) {
    // Enters "Test" as the scene of the memory room by adding a field right after the file's
    // opening brace.
    InventoryRig rig({{"memory_room/services/installer.json", "{", R"({"m_pocketWatchSceneName": "Test",)"}});
    rig.Take("LampRoomKey");
    // This is what keeps the ordinary card away in the AGlovedHand case; the memory card must
    // appear all the same.
    Avatars().CurrentAvatar()->HandRight()->SwitchAdditionalMesh(Velin::HandMeshMode::Additional);
    rig.Play("press: left\nfinds: MemoryCard/Plate\nnot finds: Card/Plate\nrelease: left\nnot finds: MemoryCard/Plate");
}

TEST(Popup, HangsOnTheLeftHandWhileTheRightOneHoldsAFixedThingWithAMemory) {
    // The thing is its own attach point, through "#post".
    InventoryRig rig({}, R"({"$template": "Reading/Readable", "$id": "post", "$position": [-0.3, 1.5, 0.3],
        "$components": [{"$type": "PsychometryObject", "$part": true, "m_attachTransform": "#post"}]})");
    const Host::Transform& anchor = rig.Named("ItemPopup/Anchor");
    rig.Take("Readable");
    // The anchor is the same transform throughout: it has to be within a millimetre of the left
    // hand while the right one holds the thing, and back at its parent's origin afterwards.
    EXPECT_LT(glm::distance(anchor.Position(), Avatars().CurrentAvatar()->HandLeft()->Place()->Position()), 0.001f);
    rig.LetGo();
    EXPECT_EQ(anchor.LocalPosition(), glm::vec3(0));
}

}  // namespace
}  // namespace Fennic::Solvane::Inventory
