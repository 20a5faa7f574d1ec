// Each condition of the gate alone, against the three menus and the two silences.
#include "game/menus/MenuStopper.h"

#include "engine/characters/SubQuestManager.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "foundation/data/ColorDefine.h"
#include "game/exploration/dive/MemoryDiveManager.h"
#include "game/exploration/dream/ExtendedDreamSystem.h"
#include "game/memory_room/travel/IMemoryRoomTransitioner.h"
#include "game/menus/DialogFacade.h"
#include "game/menus/MenuGame.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/Interactor.h"
#include "host/objects/Destruction.h"

namespace Fennic::Solvane {
namespace {

using Platform::VRPlatformManager;
using Velin::VelinManager;

struct Travel final : MemoryRoom::IMemoryRoomTransitioner {
    bool IsLoading() const override { return isLoading; }
    Host::Task<bool> LoadCurrentSequenceAsync(glm::vec3) override { co_return false; }
    Host::Task<bool> LoadDezuzadChapterSequenceAsync(int, glm::vec3) override { co_return false; }
    Host::Task<bool> LoadMemoryRoomSceneAsync(glm::vec3) override { co_return false; }
    bool CheckIsTransitionPermitted() const override { return false; }
    bool CheckIsPocketWatchUsable() const override { return false; }

    // It is static because the binding names just the type: the test holds no instance and sets
    // the flag through the class.
    static inline bool isLoading = false;
};

// Gate.json names this component, so the binding arrives with the gate's own scene.
class TravelInstaller final : public Host::InstallerComponent {
    HOST_TYPE(TravelInstaller, Host::InstallerComponent)
    void InstallBindings() override { Bind<MemoryRoom::IMemoryRoomTransitioner>().To<Travel>(); }
};

/// A scene with a gate of its own, things to hold and a sequence that waits, and two empty scenes for its lists.
std::vector<Edit> GateScenes() {
    // The type is registered before the edits are returned, and so before the game that takes them
    // is built and can read "TravelInstaller" in Gate.json.
    Host::Types().Add<TravelInstaller>();
    // The two empty scenes have crossed roles: NoInfo disables the in-game menus and silences the
    // out-game ones, and NoSystem does the reverse. This way a mix-up of two lists shows in the
    // verdict. The gate lists the label "Keys", which is the label of the key's group, while the
    // fact belongs to another group.
    return {{"gate/catalogue.json", "", R"([
                {"address": "Velin/Scenes/Gate", "file": "Gate.json", "type": "Scene"},
                {"address": "Velin/Scenes/NoInfo", "file": "NoInfo.json", "type": "Scene"},
                {"address": "Velin/Scenes/NoSystem", "file": "NoSystem.json", "type": "Scene"},
                {"address": "Gate/Key", "file": "key.json", "type": "AssetItem"},
                {"address": "Gate/Fact", "file": "fact.json", "type": "AssetItem"},
                {"address": "Gate/Keys", "file": "keys.json", "type": "AssetItemGroup"}])"},
            {"gate/NoInfo.json", "", R"({"$objects": []})"},
            {"gate/NoSystem.json", "", R"({"$objects": []})"},
            {"gate/keys.json", "", R"({"m_label": "Keys"})"},
            {"gate/key.json", "", R"({"m_group": "Gate/Keys"})"},
            {"gate/fact.json", "", R"({"m_group": "Inventory/Groups/Fact"})"},
            {"gate/Gate.json", "", R"({"$objects": [
                {"$name": "Gate", "$components": [{"$type": "TravelInstaller"},
                    {"$type": "MenuStopper", "m_enableItemGroupLabels": ["Keys"],
                     "m_inGameMenuDisableScenes": ["NoInfo"], "m_inGameMenuSilentScenes": ["NoSystem"],
                     "m_outGameMenuDisableScenes": ["NoSystem"], "m_outGameMenuSilentScenes": ["NoInfo"],
                     "m_inGameMenuDisableSequences": [7], "m_outGameMenuDisableSequences": [8]},
                    {"$type": "SequenceComponentEmbed", "m_commands": [{"$type": "CommandWaitAwake"}]}]},
                {"$name": "Stone", "$components": [{"$type": "SimpleInteractable"}]},
                {"$name": "Key", "$components": [
                    {"$type": "SimpleInteractable"}, {"$type": "AssetItemHolder", "m_itemInfo": "Gate/Key"}]},
                {"$name": "Fact", "$components": [
                    {"$type": "SimpleInteractable"}, {"$type": "AssetItemHolder", "m_itemInfo": "Gate/Fact"}]}]})"}};
}

/// The menus that are refused, then the kinds of refusal that are silent.
std::string Verdict(const MenuStopper& gate) {
    // The words come in a fixed order, each with a space after it, so expected strings need the
    // same order and the trailing space. An empty string means that nothing is refused or silent.
    return fmt::format("{}{}{}{}{}", gate.CheckIsSystemMenuNotAvailable() ? "system " : "",
                       gate.CheckIsMainMenuNotAvailable() ? "info " : "",
                       gate.CheckIsInventoryMenuNotAvailable() ? "inventory " : "",
                       gate.CheckIsInGameMenuSilentScenes() ? "silent-in " : "",
                       gate.CheckIsOutGameMenuSilentScenes() ? "silent-out " : "");
}

using Condition = std::function<void(bool isOn)>;

// The thing is looked up when the condition is turned on, not when it is built, so its scene must
// be loaded by then. Turning it off empties the hand, whatever it holds.
Condition Holding(const Host::Ref<Host::Interactor>& hand, const char* thing) {
    return [hand, thing](bool isOn) {
        const auto& manager = VRPlatformManager::Instance()->XRInteractionManager();
        isOn ? manager->Select(hand, FindNamed(thing)->Self()->Get<Host::Interactable>())
             : manager->CancelSelection(hand);
    };
}

// Off means node 1, which is in neither list of the gate, and not the node that was current
// before.
Condition InNode(int index) {
    return [index](bool isOn) { VelinManager::States()->SetCurrentSequenceIndex(isOn ? index : 1); };
}

// The two are captured by value, as the parameters are gone when the result is called.
Condition Both(Condition one, Condition other) {
    return [=](bool isOn) { one(isOn), other(isOn); };
}

// Walks through the reasons for refusal one at a time, then through the pairs in which a second
// condition changes the answer of the first.
TEST(MenuStopper, RefusesEachMenuForItsOwnReasons) {
    MenuGame game(GateScenes(), "start: headset\nstart: scene ShowroomFloor\nscene: ShowroomFloor\nwait: 1");
    // The name is copied into the returned function, which outlives this call, but the game is
    // held by reference. Frames run until the change is done, so the verdict is not read halfway
    // through a load.
    const auto loaded = [&](std::string name) -> Condition {
        return [&game, name](bool isOn) {
            const auto& scenes = VelinManager::Scenes();
            const auto change = isOn ? scenes->LoadSceneAsync(name, false) : scenes->UnloadSceneAsync(name);
            game.RunUntil([&] { return change.IsDone(); });
        };
    };
    loaded("Gate")(true);
    const auto gate = FindNamed("Gate")->Self()->Get<MenuStopper>();
    // Until it is told that the pre-title is initialized, the gate refuses everything, and both
    // silences hold as well.
    EXPECT_EQ(Verdict(*gate), "system info inventory silent-in silent-out ");
    gate->SetInitializedPreTitle();

    // The token is declared outside the condition because it is made when the condition goes on
    // and disposed when it goes off.
    Velin::BusyLocker::Token lock;
    // The cast to void gives both branches of the conditional the same type, as an assignment and
    // a call would otherwise not fit together.
    const Condition busy = [&](bool isOn) {
        isOn ? void(lock = VelinManager::Busy()->CreateToken(Velin::BusyPriorityType::NoBlackout, gate))
             : lock->Dispose();
    };
    // A tenth of full black is used, to show that a slight fade already refuses the menus.
    const Condition faded = [](bool isOn) {
        VelinManager::Screen()->SetFadeColorSequenceNormal(ColorDefine::Black.WithAlpha(isOn ? 0.1f : 0));
    };
    const Condition diveEffect = [](bool isOn) {
        Pause::PauseSystem::Instance()->ChangePauseState(Pause::PauseType::MemoryDiveEffect, isOn);
    };
    // The gate's list holds a command that waits, so the sequence is still playing when the
    // verdict is read and ends by StopPlaying.
    const Condition sequence = [&](bool isOn) {
        const auto list = gate->Self()->Get<Velin::SequenceComponentEmbed>();
        isOn ? list->Play() : list->StopPlaying();
        game.Play("wait: 0.2");
    };
    // The wait is long enough for the menu to have finished opening or closing when the verdict is
    // read.
    const Condition systemMenu = [&](bool isOn) {
        isOn ? VelinManager::SystemMenuController()->Open() : VelinManager::SystemMenuController()->Close();
        game.Play("wait: 1.5");
    };
    const Condition dive = [&](bool isOn) {
        using enum MemoryDive::MemoryDiveState;
        MemoryDive::MemoryDiveManager::Instance()->RequestState(isOn ? MemoryDivePlaying : NoMemoryDive);
        game.Play("wait: 0.1");
    };
    // Turning the dream off means cancelling this token, so the source is shared by both calls. It
    // serves for a single run of the dream.
    const Host::CancellationSource waking;
    const Condition dream = [&](bool isOn) {
        isOn ? Visor::ExtendedDreamSystem::Find()->TryExtendedDreamAsync(waking.Token()).Forget() : waking.Cancel();
        game.Play("wait: 0.1");
    };
    const Condition question = [&](bool isOn) {
        using namespace UI::Dialog;
        isOn ? DialogFacade::Instance()->Open(DialogType::Dialog, 0, {}, true)
             : DialogFacade::Instance()->Cancel(DialogType::Dialog);
        game.Play("wait: 0.1");
    };
    const Condition quest = [](bool isOn) { SubQuest::SubQuestManager::Instance()->SetSubQuestPlaying(isOn); };
    // This is a flag on the gate itself. It matters together with a sequence or a sub quest, so
    // the table uses it in pairs.
    const Condition tutorial = [&](bool isOn) { gate->SetIsOpenMainMenuInSequence(isOn); };
    const auto left = VRPlatformManager::Instance()->LeftHandGrabInteractor();
    const auto right = VRPlatformManager::Instance()->RightHandGrabInteractor();

    // In a sequence or sub quest the tutorial flag swaps two answers: "info inventory " becomes
    // "system inventory ", so the info menu opens and the system menu does not. For held things, a
    // stone without item data refuses, a key of a listed group does not, and a fact in the other
    // hand refuses again despite the key.
    const std::tuple<const char*, Condition, const char*> cases[] = {
        {"busy", busy, "system info inventory silent-in silent-out "},
        {"memory room", [](bool isOn) { Travel::isLoading = isOn; }, "system info inventory "},
        {"faded", faded, "system info inventory "},
        {"dream", dream, "system info inventory "},
        {"question", question, "system info inventory "},
        {"dive", dive, "info inventory "},
        {"dive effect", diveEffect, "system "},
        {"sequence", sequence, "info inventory "},
        {"tutorial in a sequence", Both(sequence, tutorial), "system inventory "},
        {"sub quest", quest, "info inventory "},
        {"tutorial in a sub quest", Both(quest, tutorial), "system inventory "},
        {"system menu", systemMenu, "info inventory "},
        {"no item", Holding(right, "Stone"), "info inventory "},
        {"listed item", Holding(right, "Key"), ""},
        {"unlisted item beside it", Both(Holding(right, "Key"), Holding(left, "Fact")), "info inventory "},
        {"in-game scenes", loaded("NoInfo"), "info inventory silent-out "},
        {"out-game scenes", loaded("NoSystem"), "system silent-in "},
        {"in-game nodes", InNode(7), "info inventory "},
        {"out-game nodes", InNode(8), "system "},
    };
    for (const auto& [name, set, verdict] : cases) {
        set(true);
        EXPECT_EQ(Verdict(*gate), verdict) << name;
        set(false);
        // A condition that leaves something behind would falsify the cases after it, so the test
        // stops here instead of going on.
        ASSERT_EQ(Verdict(*gate), "") << "after " << name;
    }

    // The flag is set while the scene is loaded and is not taken back by the test, so the
    // unloading alone must have cleared it.
    loaded("NoInfo")(true);
    tutorial(true);
    loaded("NoInfo")(false);
    EXPECT_FALSE(gate->IsOpenMainMenuInSequence());
}

// Removes the sub quests, dives, dreams and system menu, and expects the gate to take their
// absence as no reason to refuse.
TEST(MenuStopper, RefusesNothingForFeaturesThatAreAbsent) {
    MenuGame game;
    Host::Destroy(SubQuest::SubQuestManager::Instance());
    Host::Destroy(MemoryDive::MemoryDiveManager::Instance());
    Host::Destroy(Visor::ExtendedDreamSystem::Find());
    Host::Destroy(VelinManager::SystemMenuController());
    // A frame passes before the gate is created, so it meets a game in which those objects are
    // already gone.
    game.RunFrame();
    // This gate is added from code, without the lists that Gate.json fills in.
    const auto gate = Host::SceneObject::Create("Gate")->Add<MenuStopper>();
    gate->SetInitializedPreTitle();
    EXPECT_EQ(Verdict(*gate), "");
}

}  // namespace
}  // namespace Fennic::Solvane
