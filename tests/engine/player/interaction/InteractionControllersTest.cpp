/*
 * Tests the general interaction, where the player clicks registered things, and the selection
 * controller, where an answer is picked from a numbered set. The fixtures build on InteractionRig,
 * so the tests drive shared engine state through VelinManager and read it back as a mode and a
 * last index. For the general interaction, things are registered first and Continue then opens
 * them to clicks. For selections, a start request must succeed before an answer can be moved,
 * completed and stored. The last test checks that a scene can bind its own factory for the
 * selection controller.
 */
#include "engine/commands/flow/BaseCommandSelection.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/entities/BaseEntityProp.h"
#include "engine/player/InteractionRig.h"
#include "engine/player/interaction/InteractionSelectionController.h"
#include "foundation/core/IFactory.h"
#include "host/injection/Binder.h"
#include "host/injection/Installer.h"
#include "host/objects/Destruction.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Velin {
namespace {

using enum InteractionProcessMode;

// Reads the reservation indirectly, from the tracking permission it changes. The permission is Any
// while the interaction waits for a click, and something else once it pauses or ends.
bool AreLasersReserved() {
    return Platform::VRPlatformManager::Trackers()->GetTrackingPermission() ==
           Platform::VRDefine::HandDeviceTrackingPermission::Any;
}

// ---- The general interaction ----

struct GeneralInteraction : testing::Test, InteractionRig {
    // Pairs the mode with the last index so that one comparison catches a change in either.
    static std::pair<InteractionProcessMode, int> State() {
        return {General().Mode(), General().LastInteractedIndex()};
    }

    // The two answers differ in the flag. A click on tea (1, true) pauses for a block and can be
    // continued, while a click on door (2) ends the interaction.
    void Offer() {
        General().RegisterEntity(tea, Answer(1, true));
        General().RegisterEntity(door, Answer(2));
        General().Continue();
    }

    const Trigger tea = Thing(-1);
    const Trigger door = Thing(1);
};

TEST_F(GeneralInteraction, LoopsOverBlocksUntilAnAnswerWithoutOne) {
    Offer();
    EXPECT_TRUE(AreLasersReserved());
    ClickWithLaser(tea);
    EXPECT_EQ(State(), std::pair(PausedForSequence, 1));
    EXPECT_FALSE(AreLasersReserved());
    ClickWithLaser(door);
    EXPECT_EQ(State(), std::pair(PausedForSequence, 1)) << "nothing is heard while the block plays";

    // Continue reopens the wait after the block, and the same click that was ignored above now
    // counts. It ends the interaction because door was registered without the flag.
    General().Continue();
    ClickWithLaser(door);
    EXPECT_EQ(State(), std::pair(Disabled, 2));
}

TEST_F(GeneralInteraction, AHardSkipEndsTheWaitButNotABlock) {
    Offer();
    // Pauses with index 5 without a click. The hard skip that follows must leave this pause alone,
    // and only the next Continue, which would otherwise wait again, goes straight to Disabled.
    General().ForcePausedForSequence(5);
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::HardSkip);
    EXPECT_EQ(State(), std::pair(PausedForSequence, 5));
    General().Continue();
    EXPECT_EQ(State(), std::pair(Disabled, 5));

    // The second half turns the order round: the interaction is already waiting when the hard skip
    // arrives, and that ends it at once. Nothing was clicked, so the index stays 5.
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::Normal);
    General().Continue();
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::HardSkip);
    EXPECT_EQ(State(), std::pair(Disabled, 5));
}

TEST_F(GeneralInteraction, TheEndOfANodeLeavesNothingBehind) {
    // Leaves 7 as the last index, so that the -1 read after StartNode proves a reset and not
    // merely an untouched default.
    General().ForceEnd(7);
    StartNode();
    EXPECT_EQ(General().LastInteractedIndex(), -1);
    // This trigger has no collider, so it stays not interactable even after Continue. Registering
    // it must still work, and must not prevent the lasers from being reserved.
    const auto thing = Host::SceneObject::Create("Without a collider")->Add<InteractionTrigger>();
    const Trigger doomed = Thing(0);
    General().RegisterEntity(thing, Answer(1));
    General().RegisterEntity(doomed, Answer(2));
    General().SetStyleIndex(3);
    General().Continue();
    // Destroys a thing that is still registered, so EndNode has to clean up with a dead entry in
    // its list.
    Host::DestroyNow(doomed->Self());
    EXPECT_FALSE(thing->IsInteractable());
    EXPECT_TRUE(AreLasersReserved());

    EndNode();
    EXPECT_EQ(General().Mode(), Disabled);
    EXPECT_EQ(General().StyleIndex(), 0);
    EXPECT_TRUE(General().InteractTriggers().empty());
    EXPECT_FALSE(AreLasersReserved());
}

TEST_F(GeneralInteraction, LetsThePlayerTouchThingsDuringSequencesToTheEndOfTheGame) {
    Offer();
    // An interaction that has been ended once keeps global interaction allowed, even against the
    // FalseBySequence reservation made next. That lasts until EndGameLifetime, after which the
    // reservation takes effect.
    General().ForceEnd(1);
    VelinManager::Interaction()->ReserveInteractionMode(VelinInteractionController::ModeReserveType::FalseBySequence,
                                                        tea);
    EXPECT_TRUE(VelinManager::Interaction()->GlobalInteractable());
    VelinManager::Events()->EndGameLifetime();
    EXPECT_FALSE(VelinManager::Interaction()->GlobalInteractable());
}

TEST_F(GeneralInteraction, RegisteringFiftyTimesGivesOneAnswer) {
    General().RegisterEntity(door, Answer(1));
    // The index runs through 0, 1, 2 and stops at 49 % 3 = 1. On the second pass tea takes index 1
    // from door, which thereby loses its parameter, and tea's own earlier registration is replaced
    // each time, so one trigger remains.
    for (int i = 0; i < 50; ++i) {
        General().RegisterEntity(tea, Answer(i % 3, true));
    }
    EXPECT_FALSE(door->Parameter()) << "its index was taken";
    EXPECT_EQ(General().InteractTriggers().size(), 1u);

    int answers = 0;
    // Calls Continue from inside the mode notification, so the interaction is waiting again before
    // the click has returned. Subscriptions left over from the fifty registrations would then show
    // up as further answers to the same click.
    const auto looping = General().ModeChangedAsObservable().Subscribe([&](InteractionProcessMode mode) {
        if (mode == PausedForSequence) {
            ++answers;
            General().Continue();
        }
    });
    General().Continue();
    ClickWithLaser(tea);
    EXPECT_EQ(answers, 1);

    // Taking away the last trigger also gives the lasers back. Even a forced interaction no longer
    // reaches the controller.
    General().DeregisterEntityByTrigger(tea);
    tea->ForceInteract();
    EXPECT_EQ(answers, 1);
    EXPECT_FALSE(AreLasersReserved());
}

TEST(GeneralInteractionEnd, ComesFromAnEventOfTheSceneAndTakesThePropAway) {
    // The click event is wired in scene data: the trigger calls CallVelinInteractionEnd on "end",
    // which in turn refers to the prop "cup".
    InteractionRig rig({.rig = {.objects = R"(,
        {"$components": [{"$type": "InteractionTrigger",
                          "m_eventOnClick": [{"to": "#end", "call": "CallVelinInteractionEnd"}]}]},
        {"$id": "end", "$components": [{"$type": "InteractionGeneralLoopEndComponent", "m_entityProp": "#cup"}]},
        {"$id": "cup", "$components": [{"$type": "EntityProp", "m_spawnOnStart": true}]})"}});
    const auto cup = rig.The<EntityProp>();
    rig.General().Continue();
    EXPECT_TRUE(cup->Self()->IsActiveSelf());

    rig.The<InteractionTrigger>()->DebugInteract();
    EXPECT_EQ(rig.General().Mode(), Disabled);
    // The mode is already Disabled when the click returns, but the prop is checked one frame
    // later.
    rig.Frames(1);
    EXPECT_FALSE(cup->Self()->IsActiveSelf());
}

// ---- Selections ----

struct Question final : BaseCommandSelection {
    explicit Question(int set) { SelectionSetIndex = set; }
    int CommandVersion() const override { return 0; }
};

// Index 1 occurs twice and the later entry counts, since the tests can reach its second face.
// Index 4 repeats a FaceIndex, which makes a start fail. For variable 9 the setters give 3, then 3
// + 1 = 4, then 4 squared = 16, and the last two leave it at 16.
WalkingOptions WithSets() {
    WalkingOptions options;
    AddAsset(options.rig, "Velin/Data/SelectionSet", "DataSelectionSet", R"({"m_params": [
        {"Index": 1, "Faces": [{"FaceIndex": 1}]},
        {"Index": 1, "Faces": [{"FaceIndex": 1}, {"FaceIndex": 2, "StateSetters": [
            {"TargetIndex": 2, "FactorValue": 5},
            {"TargetType": "Variable", "TargetIndex": 9, "VariableOperand": "Equal", "FactorValue": 3},
            {"TargetType": "Variable", "TargetIndex": 9, "FactorValue": 1},
            {"TargetType": "Variable", "TargetIndex": 9, "VariableOperand": "Power", "FactorValue": 2},
            {"TargetType": "Variable", "TargetIndex": 9, "VariableOperand": "Modulo", "FactorValue": 0},
            {"TargetType": "Variable", "TargetIndex": 9, "VariableOperand": "BitOr", "FactorValue": 1}]}]},
        {"Index": 4, "Faces": [{"FaceIndex": 1}, {"FaceIndex": 1}]}]})");
    return options;
}

struct Selections : testing::Test, InteractionRig {
    Selections() : InteractionRig(WithSets()) {}

    // Taking the result at once turns a refused start into an exception at the call, which the
    // test of faulty sets relies on.
    void Ask(int set) { selection.RequestSelectionStartAsync(Question(set)).Result(); }

    BaseInteractionSelectionController& selection = *Interaction().Selection();
    VelinStateController& states = *VelinManager::States();
    std::vector<int> completed;
    // Declared last, so it is destroyed before the vector its callback writes to.
    Host::Subscription listening =
        selection.SelectionCompletedAsObservable().Subscribe([this](int answer) { completed.push_back(answer); });
};

TEST_F(Selections, StoreTheAnswerAndRunItsSettersInOrder) {
    Ask(1);
    // The selection starts on face 1 of two, so stepping down fails, one step up reaches face 2
    // and another finds no further face.
    EXPECT_FALSE(selection.SelectDescend());
    EXPECT_TRUE(selection.SelectAscend());
    EXPECT_FALSE(selection.SelectAscend());
    Ask(1);
    EXPECT_EQ(selection.CurrentSelection(), 2) << "a second start is ignored";

    // A panel may also highlight its own answer, and clear it again.
    auto& panels = dynamic_cast<InteractionSelectionController&>(selection);
    // Clearing answer 2 while 1 is highlighted changes nothing. A highlight goes only when its own
    // number is cleared.
    panels.SetSelectionActive(1);
    panels.SetSelectionDeactive(2);
    EXPECT_TRUE(panels.IsAnySelecting());
    panels.SetSelectionDeactive(1);
    EXPECT_FALSE(panels.IsAnySelecting());
    panels.SetSelectionActive(2);

    selection.RequestSelectionCompleteWithCurrent();
    // Comes after the selection is already complete and is dropped, so the listener hears 2 and
    // never 1.
    selection.RequestSelectionComplete(1);
    EXPECT_EQ(completed, std::vector{2});
    EXPECT_EQ(states.GetFileSelectionResult(1), 2);
    // The first setter names no TargetType and works on a switch, which its factor of 5 turns on.
    EXPECT_TRUE(states.GetFileSwitch(2));
    EXPECT_EQ(states.GetFileVariable(9), 16);
}

TEST_F(Selections, ANegativeResultStoresNothingAndAHardSkipAnswersZero) {
    // A stored 9 makes it visible whether a later completion writes to the set's result.
    states.SetFileSelectionResult(1, 9);
    Ask(1);
    // Listeners hear -1, not the -5 that was passed, and the stored 9 survives.
    selection.RequestSelectionComplete(-5);
    EXPECT_EQ(states.GetFileSelectionResult(1), 9);

    Ask(1);
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::HardSkip);
    EXPECT_EQ(states.GetFileSelectionResult(1), 0);
    EXPECT_EQ(completed, (std::vector{-1, 0}));
}

TEST_F(Selections, AFaultySetIsRefusedBeforeAnythingChanges) {
    selection.SetLastInteractedIndex(3);
    EXPECT_THROW(Ask(8), Host::MissingKeyException);
    EXPECT_THROW(Ask(4), Host::DuplicateKeyException);
    EXPECT_EQ(selection.Mode(), Disabled);
    EXPECT_EQ(selection.SelectionSetIndex(), 0);
    EXPECT_EQ(selection.LastInteractedIndex(), 3);
}

using SelectionFactory = Module::Factory::IFactory<BaseInteractionSelectionController>;

// Keeps the created controller in a static, because the binding names only the factory's type and
// the test holds no instance of it.
struct OwnSelection final : SelectionFactory {
    Host::Ref<BaseInteractionSelectionController> Create() override {
        return made = std::make_shared<InteractionSelectionController>();
    }
    static inline std::shared_ptr<BaseInteractionSelectionController> made;
};

class OwnSelectionInstaller final : public Host::InstallerComponent {
    HOST_TYPE(OwnSelectionInstaller, Host::InstallerComponent)
    void InstallBindings() override { Bind<SelectionFactory>().To<OwnSelection>(); }
};

TEST(SelectionController, ComesFromTheScenesFactoryAndNeedsNoTable) {
    // The installer has to be added to the type registry, since the scene data refers to it by
    // "$type".
    EngineRig engine({.objects = R"(, {"$components": [{"$type": "OwnSelectionInstaller"}]})",
                      .types = {[](Host::TypeRegistry& types) { types.Add<OwnSelectionInstaller>(); }}});
    engine.Start();
    // Empties the static while taking the controller, so it does not live on past this test.
    const auto made = std::exchange(OwnSelection::made, nullptr);
    ASSERT_TRUE(made);
    EXPECT_EQ(VelinManager::Interaction()->Selection().Get(), made.get());
    // Without a table of sets the engine still starts. The lack shows only when a set is asked
    // for.
    EXPECT_THROW(made->RequestSelectionStartAsync(Question(1)).Result(), Host::MissingKeyException);
    EXPECT_EQ(engine.log.size(), 1u) << "only that the engine is ready";
}

}  // namespace
}  // namespace Fennic::Velin
