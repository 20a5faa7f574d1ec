/*
 * Presses debug keys and compares what the engine then announces with what each key should do.
 * Effects is the shared probe: it subscribes when it is made, so a test creates it after its
 * set-up and right before the keys that it measures. Tests of the whole game mostly press keys
 * through scripts, while those that need a bare world or a key that stays down send raw events and
 * then run frames. The last test leaves the keys aside and follows how an interaction player keeps
 * its target and parameter.
 */
#include "debug/DebugGame.h"
#include "debug/input/BaseVelinDebugInteractionPlayer.h"
#include "debug/input/DebugInputResolver.h"
#include "debug/input/VelinDebugInput.h"
#include "debug/input/VelinDebugProcessor.h"
#include "debug/menu/DebugScreenManager.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "engine/player/interaction/InteractionTrigger.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "host/base/TypeText.h"
#include "host/input/InputDevices.h"
#include "host/objects/Destruction.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane {
namespace {

using namespace Velin;
using namespace Velin::VelinDebug;

constexpr std::uint16_t KeyC = 6, KeyQ = 20, Key0 = 39, KeySpace = 44, KeyF4 = 61;

// Sends one edge only. The key stays down until a second call releases it, which some tests leave
// out on purpose.
void Send(std::uint16_t key, bool isDown) {
    Host::InputDevices::Running().Receive(Host::KeyEvent{.key = key, .isDown = isDown});
}

/// Notes all that a debug key can do, in order.
struct Effects {
    Effects() {
        // Builds a handler for a fixed word. The handler keeps the address of this object, so an
        // Effects must stay where it was constructed.
        const auto note = [this](std::string effect) { return [this, effect] { seen.push_back(effect); }; };
        const auto& sequences = VelinManager::Sequence();
        sequences->ForceCancelWaitAsObservable().Subscribe(note("skip")).AddTo(listening);
        // The mode is noted by its enumerator's name, which is where "FastForward", "Normal" and
        // "HardSkip" in the expectations come from.
        sequences->ForwardModeChangedAsObservable()
            .Subscribe([this](PlayerForwardType mode) { seen.push_back(Host::EnumText(mode)); })
            .AddTo(listening);
        Platform::VRPlatformManager::Instance()
            ->PositionRecenteredObservable()
            .Subscribe(note("recentre"))
            .AddTo(listening);
        // The screen exists only with the debug tools, and the test without them uses this probe
        // too.
        if (DebugScreenManager::HasInstance()) {
            // This stream begins with the current state. Unless that is skipped, each probe would
            // start with a "screen" that no key caused.
            DebugScreenManager::Instance()
                ->OpenStatusChangedAsObservable()
                .SkipCurrent()
                .Subscribe(note("screen"))
                .AddTo(listening);
        }
    }

    Names seen;
    // Declared after the list, so it is destroyed first, and the subscriptions end before the list
    // they write to is gone.
    Host::SubscriptionGroup listening;
};

TEST(DebugKeys, AreNotThereWithoutTheOption) {
    DebugGame game({.node = TestGame::Evening});
    // Inactive objects are searched as well, and the full type text includes the namespace, so a
    // class in VelinDebug is found even if its own name lacks the word.
    for (const auto& component : Host::SceneObject::FindAll<Host::Component>(Host::Inactive::Include)) {
        const Host::Component& each = *component;
        EXPECT_FALSE(Host::FullTypeText(typeid(each)).contains("Debug")) << each.ObjectName();
    }
    game.Play("sees line: Good evening. How kind of you to come.");
    const Effects effects;
    game.Play(R"(
        key: F4
        key: Space
        keep key: Q 1.2
        line: Good evening. How kind of you to come.
        sees line: Tea or cocoa? Point at a pot on the table, and click.
        wait: 1
        key: 1
    )");
    EXPECT_EQ(effects.seen, Names());
    // The question still waits for its answer, so the key 1 did not choose a pot either.
    EXPECT_TRUE(VelinDebugProcessor::IsAnyInteractionStopSequence());
}

TEST(DebugKeys, ActAtThePressOrOnceHeldLongEnough) {
    DebugGame game({.scene = "ShowroomFloor", .hasDebugTools = true});
    const struct {
        std::string key;
        float seconds;
        Names effects;
    } cases[] = {
        {"Space", 0, {"skip"}},
        {"V", 2, {"skip"}},
        {"Z", 0, {}},
        {"C", 0.5f, {"FastForward", "Normal"}},
        {"Q", 0.6f, {}},
        {"Q", 1.1f, {"HardSkip"}},
        {"Enter", 0, {"FastForward", "Normal"}},
        {"R", 0.6f, {}},
        {"R", 1.1f, {"recentre"}},
        {"7", 0, {}},
        {"F4", 0, {"screen"}},
        {"Escape", 2.5f, {}},
    };
    // All cases share one game, but each gets a new probe. The pairs enclose the hold times: Q and
    // R do nothing after 0.6 s and act after 1.1 s, and V held for 2 s still skips just once.
    for (const auto& [key, seconds, wanted] : cases) {
        const Effects effects;
        game.Play(fmt::format("keep key: {} {}", key, seconds));
        EXPECT_EQ(effects.seen, wanted) << key << " for " << seconds;
    }
    // Escape did nothing after 2.5 s in the table, and 3.1 s has to be enough. It comes last
    // because it leaves the scene that the other cases need.
    game.Play("wait: 1\nscene: ShowroomFloor\nkeep key: Escape 3.1\ntitle:");
}

TEST(DebugKeys, ADigitAnswersTheWaitingInteractionWithOrWithoutItsTrigger) {
    for (const auto& [key, answer] : {std::pair{"1", 1}, {"Numpad1", 1}, {"8", 8}}) {
        DebugGame game({.node = TestGame::Evening, .hasDebugTools = true});
        game.Play(R"(
            sees line: Good evening. How kind of you to come.
            key: Space
            sees line: Tea or cocoa? Point at a pot on the table, and click.
            key: V
            wait: 1
        )");
        const auto general = VelinManager::Interaction()->General();
        // Without a waiting interaction the digit would have nothing to answer, so the test stops
        // here.
        ASSERT_TRUE(general->IsStopSequence());
        game.Play(fmt::format("key: {}", key));
        EXPECT_EQ(general->LastInteractedIndex(), answer);
        EXPECT_FALSE(general->IsStopSequence());
    }
}

TEST(DebugProcessor, HoldsTheRightTriggerAndNamesInteractionTriggers) {
    DebugGame game;
    for (const bool isOn : {true, false}) {
        VelinDebugProcessor::SetMainActionActive(isOn);
        // The simulated trigger shows in the button status only after a frame has run.
        game.RunFrame();
        EXPECT_EQ(
            VelinManager::Inputs()->ButtonStatus(UInput::TargetHandType::Right, UInput::ButtonType::Trigger).IsActive(),
            isOn);
    }

    const auto trigger = Host::SceneObject::Create("Doorbell")->Add<InteractionTrigger>();
    // With no parent entity the trigger goes by the name of its own object. Once a parent is set,
    // the entity's name takes over.
    EXPECT_EQ(VelinDebugProcessor::GetTriggerName(*trigger), "Doorbell");
    trigger->SetParentEntity(VelinManager::Objects()->Player());
    EXPECT_EQ(VelinDebugProcessor::GetTriggerName(*trigger), VelinManager::Objects()->Player()->ObjectName());
}

TEST(DebugKeys, AFastForwardEndsWithTheResolver) {
    DebugGame game({.scene = "ShowroomFloor", .hasDebugTools = true});
    const Effects effects;
    Send(KeyC, true);
    game.RunFrame();
    // The key was not released, so the "Normal" that follows can come only from the destruction of
    // the resolver.
    Host::DestroyNow(Host::SceneObject::FindFirst<DebugInputResolver>());
    EXPECT_EQ(effects.seen, (Names{"FastForward", "Normal"}));
}

TEST(DebugKeys, DoNothingBeforeTheEngineIsReady) {
    TestWorld world;
    world.Know<DebugInputResolver>();
    int messages = 0;
    // Counting starts before the resolver exists, so a message from its creation would be noticed
    // as well as one caused by a key.
    const auto counting = Host::Log::MessagesAsObservable().Subscribe([&] { ++messages; });
    Host::SceneObject::Create("Keys")->Add<DebugInputResolver>();
    world.Run(2);
    for (const std::uint16_t key : {KeyC, KeyQ, Key0, KeySpace, KeyF4}) {
        Send(key, true);
    }
    world.Run(8);
    EXPECT_EQ(messages, 0);
}

// Records the phases of the one action that F4 belongs to. A call of either other method fails the
// test, because the key must not reach them.
struct MainListener final : IDebugMainActions {
    void OnDebugScreen(const Host::ActionEvent& context) override { phases.push_back(context.phase); }
    void OnRecenter(const Host::ActionEvent&) override { ADD_FAILURE(); }
    void OnForceTitle(const Host::ActionEvent&) override { ADD_FAILURE(); }
    std::vector<Host::ActionPhase> phases;
};

TEST(DebugKeys, OnlyTheLatestListenerOfAMapHearsItsPhases) {
    using enum Host::ActionPhase;
    TestWorld world;
    VelinDebugInput input;
    input.Asset().Enable();
    const auto replaced = std::make_shared<MainListener>();
    const auto latest = std::make_shared<MainListener>();
    input.DebugMain.SetCallbacks(replaced);
    input.DebugMain.SetCallbacks(latest);
    world.Run();
    Send(KeyF4, true);
    // Press and release arrive without a frame between them, and the listener must still get all
    // three phases in their order.
    Send(KeyF4, false);
    world.Run();
    EXPECT_TRUE(replaced->phases.empty());
    EXPECT_EQ(latest->phases, (std::vector{Started, Performed, Cancelled}));
}

// Adds no behaviour. It gives the base a registered type that can be added to an object.
struct InteractionPlayer final : BaseVelinDebugInteractionPlayer {
    HOST_TYPE(InteractionPlayer, BaseVelinDebugInteractionPlayer)
};

TEST(DebugInteractionPlayer, TakesEachTargetOnceAndKeepsOnlyItsParameterOverAReset) {
    TestWorld world;
    world.Know<InteractionPlayer>();
    const auto door = Host::SceneObject::Create("Door");
    const auto player = door->Add<InteractionPlayer>();
    // Without a type the registration leaves the parameter unready, and its 1 does not survive:
    // the next call sets 2.
    player->RegisterInteractionObject(door, std::nullopt, true, 1);
    EXPECT_FALSE(player->Param().IsReady());
    player->RegisterInteractionObject(door, typeid(Host::SceneObject), true, 2);
    // The same object with the same type is already registered, so this call changes nothing. The
    // parameter stays 2 instead of becoming 3, as the last expectation shows.
    player->RegisterInteractionObject(door, typeid(Host::SceneObject), true, 3);
    EXPECT_EQ(player->Param().First(), door);

    player->UnRigister();
    EXPECT_THROW(player->Param().First(), Host::NoElementsException);
    EXPECT_EQ(player->Param().Param, 2);
}

}  // namespace
}  // namespace Fennic::Solvane
