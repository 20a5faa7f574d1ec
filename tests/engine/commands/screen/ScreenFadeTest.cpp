/*
 * Plays the fade command and the fade helpers of the command processor, and reads the colours of
 * the screen's two stacks, normal and blink. Start puts both stacks back to red, begins a fade and
 * leaves it halfway, perhaps skipped or cancelled; the test then asks for the task's state and
 * runs the frames that are left. The engine, the screen and the player's forward mode live on from
 * one case of a table to the next, so a case that bypassed Start would inherit what the last one
 * left behind.
 */
#include "engine/commands/screen/CommandProcessorFade.h"
#include "engine/commands/screen/CommandScreenFade.h"
#include "engine/core/Script.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/SequenceController.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

using ColorDefine::Black;
using ColorDefine::Red;
using ColorDefine::White;
using Mode = CommandScreenFade::FadeModeType;

/// What comes between a fade and its end.
enum class Upset { None, SkippingBefore, SkipDuring, CancelledBefore, CancelledDuring };

/// Both stacks are red before each fade, and a fade takes four frames.
class ScreenFade : public testing::Test {
protected:
    ScreenFade() { m_engine.Start(); }

    /// Starts a fade and lets it run for two frames, with the upset before or after them.
    Host::Task<> Start(Upset upset, const std::function<Host::Task<>(Host::CancellationToken)>& fade) {
        // The source ends with this call, so both chances to cancel lie in here. The fade goes on
        // with its token alone.
        const Host::CancellationSource source;
        // An upset acts at one of the two calls at most, because it is compared with that call's
        // own pair. None matches neither.
        const auto strike = [&](Upset skip, Upset cancel) {
            if (upset == skip) {
                VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::HardSkip);
            } else if (upset == cancel) {
                source.Cancel();
            }
        };
        // An earlier case may have left HardSkip behind, which would end this fade at once.
        VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::Normal);
        m_screen.SetFadeColorSequenceNormal(Red);
        m_screen.SetFadeColorSequenceBlink(Red);
        strike(Upset::SkippingBefore, Upset::CancelledBefore);
        const auto task = fade(source.Token());
        m_engine.world.Run(2);
        strike(Upset::SkipDuring, Upset::CancelledDuring);
        return task;
    }

    /// "waits", "done" or "cancelled"
    static std::string StateOf(const Host::Task<>& task) {
        // Asked first, so that Result is only taken from a task that has ended.
        if (!task.IsDone()) {
            return "waits";
        }
        try {
            task.Result();
            return "done";
        } catch (const Host::CancelledException&) {
            return "cancelled";
        }
    }

    /// Takes the command through its life up to its first play.
    Host::Task<> Play(CommandScreenFade& command, int version, const Host::CancellationToken& token) {
        // The version has a say in what the mode means: with version 0, Normal fades the blink
        // stack, with version 1 the normal one. So it is set before the command is checked and
        // played.
        command.SetSerializeVersion(version);
        command.CheckParameters();
        command.OnAfterPreload(*m_processor);
        return command.PlayAsync(*m_processor, token);
    }

    EngineRig m_engine;
    // Members are built in this order, so the rig is there before the screen is asked for.
    VelinScreenController& m_screen = *VelinManager::Screen();
    std::shared_ptr<SequenceProcessor> m_processor = std::make_shared<SequenceProcessor>();
};

TEST_F(ScreenFade, TheCommandDrivesTheStacksOfItsMode) {
    const auto clear = ParamFadeColor::DefaultTransparent;
    const auto white = ParamFadeColor::DefaultWhite;
    const Host::Color to = white.GetColor();
    // The state is taken after two frames, the colours after three more, one beyond the fade's
    // four. A mode outside the enum is done at once and leaves both stacks red. The transparent
    // end keeps the red, takes only its alpha to 0, and does so on both stacks although the mode
    // is Blink. A skipped or cancelled fade still lands on its end colour.
    const struct {
        Mode mode;
        int version;
        ParamFadeColor end;
        Upset upset;
        std::string halfway;
        Host::Color normal;
        Host::Color blink;
    } cases[] = {
        {Mode::Normal, 1, white, Upset::None, "waits", to, Red},
        {Mode::Blink, 1, white, Upset::None, "waits", Red, to},
        {Mode::Everything, 1, white, Upset::None, "waits", to, to},
        {Mode{7}, 1, white, Upset::None, "done", Red, Red},
        {Mode::Normal, 0, white, Upset::None, "waits", Red, to},
        {Mode::Blink, 1, clear, Upset::None, "waits", Red.WithAlpha(0), Red.WithAlpha(0)},
        {Mode::Normal, 1, white, Upset::SkippingBefore, "done", to, Red},
        {Mode::Everything, 1, white, Upset::SkipDuring, "done", to, to},
        {Mode::Everything, 1, white, Upset::CancelledDuring, "cancelled", to, to},
        {Mode::Blink, 1, white, Upset::CancelledBefore, "cancelled", Red, to},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        // Declared outside the lambda, so that the command lives until its fade has ended.
        CommandScreenFade command;
        command.FadeMode = each.mode;
        command.FadeEndColor = each.end;
        const auto fade = Start(each.upset, [&](const auto& token) { return Play(command, each.version, token); });
        EXPECT_EQ(StateOf(fade), each.halfway);
        m_engine.world.Run(3);
        EXPECT_TRUE(fade.IsDone());
        EXPECT_EQ(m_screen.FadeColorSequenceNormal(), each.normal);
        EXPECT_EQ(m_screen.FadeColorSequenceBlink(), each.blink);
    }
}

TEST_F(ScreenFade, AFadeThatIsNotWaitedForOutlivesItsCommand) {
    const auto fade = Start(Upset::None, [&](const auto& token) {
        // This command is gone as soon as the lambda returns, before the first frame of the fade
        // has run.
        CommandScreenFade command;
        command.IsFadeWaitUntilEnd = false;
        command.IsOverrideStartColor = true;
        command.FadeStartColor = {VelinPreset::ColorFade::Custom, White};
        return Play(command, 1, token);
    });
    EXPECT_EQ(StateOf(fade), "done");
    // Green tells the two starts apart: from red to black it would stay at 0, from white to black
    // it falls from 1 to 0 and is in between after two frames.
    const float green = m_screen.FadeColorSequenceBlink().g;
    EXPECT_TRUE(green > 0 && green < 1) << "It runs from white, not from red: " << green;
    m_engine.world.Run(3);
    EXPECT_EQ(m_screen.FadeColorSequenceBlink(), Black);
}

TEST_F(ScreenFade, TheActionRunsExactlyOnceAndTheEarlierColourReturns) {
    // The last field is the blink colour that the action sees. Only a skip from the start finds
    // red, as no fade has run by then; a cancelled fade is black when its action runs.
    const struct {
        Upset upset;
        std::string halfway;
        Host::Color atAction;
    } cases[] = {
        {Upset::None, "waits", Black},
        {Upset::SkippingBefore, "done", Red},
        {Upset::SkipDuring, "done", Black},
        {Upset::CancelledBefore, "cancelled", Black},
        {Upset::CancelledDuring, "cancelled", Black},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        // One entry for each run of the action, so a single comparison checks both the count and
        // the colour.
        std::vector<Host::Color> seen;
        const auto action = [&] { seen.push_back(m_screen.FadeColorSequenceBlink()); };
        const auto fade = Start(each.upset, [&](const auto& token) {
            return CommandProcessorFade::FadeActionAsync({}, {}, action, token);
        });
        EXPECT_EQ(StateOf(fade), each.halfway);
        // Four frames lead to black and four lead back. Two have passed, so eight more are enough.
        m_engine.world.Run(8);
        EXPECT_TRUE(fade.IsDone());
        EXPECT_EQ(seen, std::vector{each.atAction});
        EXPECT_EQ(m_screen.FadeColorSequenceBlink(), Red);
    }
}

TEST_F(ScreenFade, ACancellationOnTheWayBackRunsNoSecondAction) {
    const Host::CancellationSource source;
    int actions = 0;
    const auto fade = CommandProcessorFade::FadeActionAsync({}, {}, [&] { ++actions; }, source.Token());
    // Six frames are two into the way back, so the action has already run.
    m_engine.world.Run(6);
    source.Cancel();
    EXPECT_EQ(StateOf(fade), "cancelled");
    EXPECT_EQ(actions, 1);
}

TEST_F(ScreenFade, APlainFadeCanBeSwitchedOff) {
    // No frame runs here: a fade that is switched off is done when the call returns.
    EXPECT_EQ(StateOf(CommandProcessorFade::FadeAsync({.UseFade = false}, {})), "done");
    EXPECT_FALSE(m_screen.HasAnyDefaultElementFade());
    m_engine.Finish(CommandProcessorFade::FadeAsync({.TargetColor = White}, {}));
    EXPECT_EQ(m_screen.FadeColorSequenceBlink(), White);
}

}  // namespace
}  // namespace Fennic::Velin
