/*
 * Checks the commands that make a sequence wait: for time, frames, input, an entity's action, the
 * closing of a menu or a request to awake. WaitRig hands the scripts a chest with two actions as
 * object 0 and moves time in steps of an eighth of a second. The first test shows what must not
 * end a wait and what must; the second interrupts waits by skips, a forced cancel and the
 * cancellation of their run. The others cover the clearing of text and targets that are missing or
 * lack actions.
 */
#include "engine/commands/flow/FlowRig.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/entities/BaseEntityProp.h"
#include "engine/entities/addons/EntityAddonActions.h"
#include "engine/text/windows/TextMessageController.h"

namespace Fennic::Velin {
namespace {

using UInput::ButtonType;
using UInput::TargetHandType;

// "action" gives a name beside the fixed index 1. With the name Open, which is action 0, the two
// disagree, and the name wins: action 1 does not end that wait, action 0 does.
const CommandWords Words = {
    {"seconds", R"("CommandWaitTime", "Duration": {"Preset": "Custom", "Custom": @})"},
    {"frames", R"("CommandWaitFrame", "FrameCount": @)"},
    {"awake", R"("CommandWaitAwake")"},
    {"input", R"("CommandWaitInput", "InputAutoMode": "@", "TargetHand": "Left")"},
    {"action", R"("CommandWaitEntityAction", "TargetEntity": {"Type": "Processor"}, "TargetActionIndex": 1,
                  "TargetActionName": @)"},
    {"menu", R"("CommandWaitMenuClose")"},
};

struct WaitRig : FlowRig {
    explicit WaitRig(const std::vector<std::string>& scripts) : FlowRig(scripts, Words, "", WithChest()) {}

    Playing Play(int index, Host::CancellationToken token = {}) {
        return Load(index, {chest->Self()})->PlayAsync(token);
    }
    void Run(int frames) { world.Run(frames, 0.125); }

    // Presses and releases without a frame in between, so a wait has to notice the press itself
    // and cannot rely on the button still being down in the next frame.
    void Press(TargetHandType hand, ButtonType button) {
        VelinManager::Inputs()->SetButtonActive(hand, button, true);
        VelinManager::Inputs()->SetButtonActive(hand, button, false);
    }
    void SetIsMenuOpen(bool isOpen) {
        VelinManager::Screen()->ReserveSystemSceneLayer(
            isOpen ? SystemSceneLayerType::InMenu : SystemSceneLayerType::InGame, chest);
        // The layer is only reserved, so frames have to pass before the menu counts as open or
        // closed. These two seconds also go by for the wait under test.
        Run(16);
    }

    static Platform::RigOptions WithChest() {
        return {.objects = R"(, {"$name": "Chest", "$components": [{"$type": "EntityProp", "m_spawnOnStart": true},
                                 {"$type": "EntityAddonActions", "_actionNames": ["Open", "Close"]}]})"};
    }

    // Looks up an object that the base class was told to make, so it has to be initialised after
    // it.
    Host::Ref<EntityAddonActions> chest = Host::SceneObject::FindAll<EntityAddonActions>().front();
    SequenceController& sequences = *VelinManager::Sequence();
};

TEST(WaitCommands, LastUntilWhatTheyWaitFor) {
    // "miss" comes right after the start and must not end the wait, not even once the given frames
    // have passed. "hit" has to end it within one more frame; where it is left out, that frame
    // alone does. So "seconds 0.5" still waits after 3 frames, at 0.375 s, and ends with the
    // fourth, at 0.5 s. A wait for 0 seconds or 0 frames still takes one frame.
    const struct {
        const char* script;
        int frames;  // after so many it still waits
        std::function<void(WaitRig&)> miss = [](WaitRig&) {};
        std::function<void(WaitRig&)> hit = [](WaitRig&) {};
    } cases[] = {
        {"seconds 0.5", 3},
        {"seconds 0", 0},
        {"frames 3", 2},
        {"frames 0", 0},
        {.script = "awake", .frames = 9, .hit = [](WaitRig& rig) { rig.sequences.RequestAwakeWait(); }},
        {"input Timer", 9, [](WaitRig& rig) { rig.Press(TargetHandType::Right, ButtonType::Trigger); },
         [](WaitRig& rig) { rig.Press(TargetHandType::Left, ButtonType::Trigger); }},
        {"input Timer", 1,
         [](WaitRig& rig) {
             // A press while the menu is open belongs to the menu: it does not end the wait, also
             // not after the menu has closed.
             rig.SetIsMenuOpen(true);
             rig.Press(TargetHandType::Any, ButtonType::Decide);
             rig.SetIsMenuOpen(false);
         },
         [](WaitRig& rig) { rig.Press(TargetHandType::Any, ButtonType::Decide); }},
        {"input Timer", 3, [](WaitRig& rig) { rig.sequences.SetPlayerForwardMode(PlayerForwardType::Auto); }},
        {"input Ignore", 9, [](WaitRig& rig) { rig.sequences.SetPlayerForwardMode(PlayerForwardType::Auto); },
         [](WaitRig& rig) { rig.Press(TargetHandType::Any, ButtonType::Decide); }},
        {R"(action "")", 1, [](WaitRig& rig) { rig.chest->PlayCustomAction("Open"); },
         [](WaitRig& rig) { rig.chest->PlayCustomAction("Close"); }},
        {R"(action "Open")", 1, [](WaitRig& rig) { rig.chest->PlayCustomAction(1); },
         [](WaitRig& rig) { rig.chest->PlayCustomAction(0); }},
        {"menu", 1, [](WaitRig& rig) { rig.SetIsMenuOpen(true); }, [](WaitRig& rig) { rig.SetIsMenuOpen(false); }},
    };
    WaitRig rig(FlowRig::ScriptsOf(cases));
    for (int index = 1; const auto& [script, frames, miss, hit] : cases) {
        SCOPED_TRACE(fmt::format("case {}: {}", index, script));
        // Some cases switch to Auto, in which an input wait with Timer ends by itself; that must
        // not carry over to the next case.
        rig.sequences.SetPlayerForwardMode(PlayerForwardType::Normal);
        const auto playing = rig.Play(index++);
        miss(rig);
        rig.Run(frames);
        EXPECT_FALSE(playing.IsDone());
        hit(rig);
        rig.Run(1);
        ASSERT_TRUE(playing.IsDone());
        // A failed run is done as well, but its result throws.
        EXPECT_NO_THROW(playing.Result());
    }
}

TEST(WaitCommands, EndEarlyForSkipsAndCancellations) {
    const std::vector<std::string> scripts = {"seconds 9",    "frames 99",    "awake",
                                              "input Ignore", R"(action "")", "menu"};
    WaitRig rig(scripts);
    for (int index = 1; index <= std::ssize(scripts); ++index) {
        SCOPED_TRACE(scripts[index - 1]);
        // Tells how a wait reacts. If it is over before the interruption, it never waited.
        // Otherwise the cancellation decides: these scripts write no words, so an empty trace
        // means that the run had ended before Cancel, and a text means that it was still waiting.
        const auto outcomeOf = [&](PlayerForwardType before, const std::function<void()>& interrupt) -> std::string {
            const Host::CancellationSource source;
            rig.sequences.SetPlayerForwardMode(before);
            const auto playing = rig.Play(index, source.Token());
            if (playing.IsDone()) {
                return "never waits";
            }
            interrupt();
            rig.Run(1);
            source.Cancel();
            return rig.Trace(playing).empty() ? "ends" : "waits until cancelled";
        };
        using enum PlayerForwardType;
        // The wait for the menu holds out against a fast forward and a forced cancel; a hard skip
        // passes even this one.
        const bool isSkippable = scripts[index - 1] != "menu";
        const std::string interrupted = isSkippable ? "ends" : "waits until cancelled";
        // No menu is opened here, and still "menu" waits: it needs one to close, not merely to be
        // closed.
        EXPECT_EQ(outcomeOf(Normal, [] {}), "waits until cancelled");
        EXPECT_EQ(outcomeOf(Normal, [&] { rig.sequences.SetPlayerForwardMode(FastForward); }), interrupted);
        EXPECT_EQ(outcomeOf(Normal, [&] { rig.sequences.RequestForceCancelWait(); }), interrupted);
        EXPECT_EQ(outcomeOf(FastForward, [] {}), isSkippable ? "never waits" : "waits until cancelled");
        EXPECT_EQ(outcomeOf(HardSkip, [] {}), "never waits");
    }
}

TEST(WaitCommands, ClearTheirTextAlsoWhenTheyAreSkipped) {
    WaitRig rig({"awake, a, input Timer, b"});
    const auto listening =
        VelinManager::TextMessage()->OnClearTextRequestedAsObservable().Subscribe([] { trace += "cleared "; });
    rig.sequences.SetPlayerForwardMode(PlayerForwardType::FastForward);
    // The one clearing comes before a, so it belongs to "awake"; "input" adds none of its own.
    EXPECT_EQ(rig.Trace(1), "cleared a b");
}

TEST(WaitCommands, FailWithoutAnEntityOrItsActions) {
    WaitRig rig({R"(action "")"});
    // The script gets no objects here, so the target itself is missing. Rock below is an entity
    // without actions, which is reported differently.
    EXPECT_EQ(rig.Trace(1), "!Entity Target[Processor.0.-1] is not existed.");
    const auto rock = Host::SceneObject::Create("Rock");
    rock->Add<EntityProp>();
    EXPECT_EQ(rig.Trace(rig.Load(1, {rock})->PlayAsync()), "!Entity 'Rock' doesn't have Addon 'EntityAddonActions'.");
}

}  // namespace
}  // namespace Fennic::Velin
