/*
 * Checks how long a line of text stands, what ends it, and how the lines of parallel sequences,
 * the asides, give way to those of the story. TextRig plays lists of commands and tells which text
 * stands. Voices takes the place of the sound controller, so a test can choose how long a voice
 * lasts and see whether it was cut off; it is entered before the lines are played and replaced by
 * null afterwards. Time is counted in the frames that a test runs, and modes and options remain
 * until they are set again.
 */
#include "engine/text/TextRig.h"

#include "engine/commands/text/TextWindowCommands.h"
#include "engine/core/contracts/ISoundController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/contracts/PreloadSet.h"
#include "engine/text/tables/ParamText.h"
#include "host/frame/Clock.h"
#include "host/frame/PlayTime.h"

namespace Fennic::Velin {
namespace {

using enum PlayerForwardType;

/// Every voice lasts two seconds, unless the player confirms its line.
struct Voices final : ISoundController {
    // Nothing sounds: a voice is only the time at which it would end. It counts as "played" from
    // its start, until something stops it.
    void PlayVoiceByCommand(const CommandText&, const ParamTextScenario&) override {
        end = Host::Clock::Time() + seconds;
        fate = "played";
    }
    bool IsAnyVoicePlaying() const override { return Host::Clock::Time() < end; }
    void StopAllVoice() override {
        // A stop after the end leaves "played", and one without any voice leaves "none".
        fate = IsAnyVoicePlaying() ? "stopped" : fate;
        end = 0;
    }

    double seconds = 2;
    double end = 0;
    std::string fate = "none";
    // Subscribes while the object is being built, so a rig with its text controller must exist
    // before it.
    Host::Subscription confirming =
        VelinManager::TextMessage()->OnMessageInputConfirmedAsObservable().Subscribe([this] { StopAllVoice(); });
};

void SetMode(PlayerForwardType mode) {
    VelinManager::Sequence()->SetPlayerForwardMode(mode);
}

// With input prohibited, a line passes by itself, as in auto mode. If that is refused too, the
// line is held until the flag is cleared.
std::shared_ptr<BaseCommand> ForceForward(bool isProhibited, bool isRefused) {
    const auto command = std::make_shared<CommandTextForceForward>();
    command->TargetFlag = isProhibited;
    command->TargetFlagSecond = isRefused;
    return command;
}

TEST(CommandText, EndsItsLineInEveryWay) {
    TextRig rig;
    // Not const, because each case puts a new source in its place.
    Host::CancellationSource stop;
    const auto nothing = [] {};
    const auto click = [] { TextRig::Click(); };
    const auto prohibit = [&](bool isRefused) { rig.Finish(rig.Play({ForceForward(true, isRefused)}, true)); };
    struct Case {
        const char* name;
        std::function<void()> before;
        std::function<void()> act;  // half a second after the line has begun, during its reveal, and again at 1 s
        double seconds;             // until the command has ended
        std::string voice;
        std::string standing{};
        int row = 1;
        bool isParallel = false;
    };
    // The first click completes the reveal and the second ends the line, hence 1 second. A line
    // that passes by itself takes 2.5 seconds with a voice of 2. Clicks do not reach a parallel
    // line, and a bonus row passes even while others are held. A cancelled line leaves its voice
    // running, unlike one that is skipped.
    const Case cases[] = {
        {"two clicks", nothing, click, 1, "stopped"},
        {"auto mode", [] { SetMode(Auto); }, nothing, 2.5, "played"},
        {"hidden subtitles", [] { PlayerOptions().IsHideSubtitle = true; }, nothing, 2.5, "played"},
        {"fast forward", [] { SetMode(FastForward); }, nothing, 0.05, "none"},
        {"fast forward begins", nothing, [] { SetMode(FastForward); }, 0.5, "stopped"},
        {"hard skip", [] { SetMode(HardSkip); }, nothing, 0, "none"},
        {"hard skip begins", nothing, [] { SetMode(HardSkip); }, 0.5, "stopped"},
        {"input prohibited", [&] { prohibit(false); }, click, 2.5, "played"},
        {"held until the flag is cleared", [&] { prohibit(true); },
         [&, isSecond = false]() mutable {
             // The exchange returns the old value, so the first call sets the flag to true again
             // and the second one, at 1 second, clears it.
             TextRig::Click();
             VelinManager::TextMessage()->SetIsRefuseAutoForwardOnProhibitInput(!std::exchange(isSecond, true));
         },
         1, "played", "One."},
        {"parallel", nothing, click, 2.5, "played", "", 1, true},
        {"bonus row", nothing, nothing, 2.5, "played", "", BonusRow},
        {"bonus row, two clicks", nothing, click, 1, "stopped", "", BonusRow},
        {"bonus row while lines are held", [&] { prohibit(true); }, nothing, 2.5, "played", "", BonusRow},
        {"bonus row, lines are held later", nothing, [&] { prohibit(true); }, 2.5, "played", "", BonusRow},
        {"wait cut short", nothing, [] { VelinManager::Sequence()->RequestForceCancelWait(); }, 0.5, "stopped"},
        {"cancelled", nothing, [&] { stop.Cancel(); }, 0.5, "played"},
        {"missing row", nothing, nothing, 0, "none", "", 99},
    };
    // Otherwise the first case would count the loading among its frames.
    rig.Show(2);  // loads the table
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        SetMode(Normal);
        PlayerOptions().IsHideSubtitle = false;
        // Lifts what an earlier case has prohibited or refused. The wait after it gives the
        // earlier text time to go.
        VelinManager::TextMessage()->ResetToInitial();
        rig.Wait(0.6);
        // A new object for each case, so that the fate starts from "none" again.
        const auto voices = std::make_shared<Voices>();
        Neighbours::Enter<ISoundController>(voices);
        // The source of the earlier case may be cancelled, and its token would end this line at
        // once.
        stop = {};
        c.before();

        const auto playing = rig.Play({Line(c.row)}, c.isParallel, stop.Token());
        int frame = 0;
        // The limit turns a line that never ends into a failed check of its time rather than an
        // endless test.
        for (; !playing.IsDone() && frame < 300; ++frame) {
            // 32 frames are half a second and 64 a whole one.
            if (frame == 32 || frame == 64) {
                c.act();
            }
            rig.Frames(1);
        }
        // The number of frames is the measured time, with about three frames of tolerance.
        EXPECT_NEAR(frame * TextRig::FrameSeconds, c.seconds, 0.05);
        EXPECT_EQ(rig.Standing(), c.standing);
        EXPECT_EQ(voices->fate, c.voice);
        EXPECT_FALSE(VelinManager::TextMessage()->WaitingForInput());
    }
    Neighbours::Enter<ISoundController>(nullptr);
}

TEST(CommandText, AnAsideStaysUntilItIsReadOrHeard) {
    TextRig rig;
    const auto voices = std::make_shared<Voices>();
    Neighbours::Enter<ISoundController>(voices);
    for (const bool isSpoken : {false, true}) {
        voices->seconds = isSpoken ? 8 : 0.5;  // the short one is the silence in place of a recording
        const auto playing = rig.Play({Line(LongRow)}, true);
        rig.Wait(0.2);
        // Leaves the loop once the text is fully revealed and the voice is over, whichever comes
        // last.
        while (rig.Windows().HasAnyFadingText() || voices->IsAnyVoicePlaying()) {
            rig.Frames(1);
        }
        rig.Wait(1);
        // The long voice has given enough time to read, so its line is gone a second later. After
        // the short one the text still has to be read.
        EXPECT_EQ(playing.IsDone(), isSpoken);
        rig.Finish(playing);
    }
    Neighbours::Enter<ISoundController>(nullptr);
}

TEST(CommandText, AnAsideStaysAsLongInEveryLanguage) {
    TextRig rig;
    const auto& message = VelinManager::TextMessage();
    // Sixty letters and twenty Japanese characters both come to three seconds, so the pace depends
    // on the script. In the last text neither the tags nor the words meant for the mouse count;
    // with them it would take longer.
    for (const char* const text :
         {"Sixty letters take three seconds, whoever may read them out.",
          "Шестьдесят букв читаются за три секунды на любом языке мира.", "二十文字の日本語は、三秒あれば読めます。",
          "Sixty <b>letters</b> take three seconds, <mouse>with a mouse </mouse>whoever may read them out."}) {
        SCOPED_TRACE(text);
        const auto line = std::make_shared<ParamTextScenario>();
        line->SetText(text);
        message->RequestTextByData({nullptr, line, true});
        // The reading time is measured from the end of the reveal.
        rig.Finish(Host::WaitWhile([] { return TextRig::Windows().HasAnyFadingText(); }));
        const double begin = Host::Clock::Time();
        rig.Finish(message->ProcessAutoWaitAsync(nullptr, {}));
        EXPECT_NEAR(Host::Clock::Time() - begin, 3, 0.1);
    }
}

TEST(CommandText, PassesByItselfOnlyWhileNoMenuIsShown) {
    TextRig rig;
    SetMode(Auto);
    // Stands for an open menu. The line would otherwise have passed within the three seconds
    // below.
    VelinManager::Screen()->ReserveSystemSceneLayer(SystemSceneLayerType::InMenu, VelinManager::Instance());
    const auto playing = rig.Play({Line(1)});
    rig.Wait(3);
    EXPECT_FALSE(playing.IsDone());
    Host::Subscription pause = Host::HoldPlayTime();  // begins before the menu can be seen
    // The pause is already held, so there is no moment between the two in which the line could
    // pass.
    VelinManager::Screen()->DisposeSystemSceneLayer(VelinManager::Instance());
    rig.Wait(3);
    EXPECT_FALSE(playing.IsDone());
    // With neither menu nor pause left, the line can end by itself.
    pause.End();
    rig.Finish(playing);
}

TEST(CommandText, OnlyAReleaseEndsTheWaitsOfOthers) {
    TextRig rig;
    const auto& message = VelinManager::TextMessage();
    const Host::CancellationSource stop;
    const auto older = message->WaitTextAsync(nullptr, {});
    const auto cancelled = message->WaitTextAsync(nullptr, stop.Token());
    // Cancelled between two others, neither of which may end with it.
    stop.Cancel();
    const auto newer = message->WaitTextAsync(nullptr, {});
    rig.Frames(3);
    EXPECT_THROW(cancelled.Result(), Host::CancelledException);
    EXPECT_FALSE(older.IsDone() || newer.IsDone());

    message->RequestReleaseWaitingForInput();
    // Begun after the release but in the same frame. It must not take that release for its own, so
    // the message still waits for input at the end.
    const auto next = message->WaitTextAsync(nullptr, {});  // before the released ones have looked
    rig.Frames(3);
    EXPECT_TRUE(older.IsDone() && newer.IsDone());
    EXPECT_FALSE(next.IsDone());
    EXPECT_TRUE(message->WaitingForInput());
}

TEST(CommandText, AnAsideWaitsForTheStorysLineOrIsDropped) {
    TextRig rig;
    const auto voices = std::make_shared<Voices>();
    Neighbours::Enter<ISoundController>(voices);
    const Host::CancellationSource cause;
    const auto story = rig.Play({Line(1), Line(3)});
    rig.Wait(1);
    // Both asides wait for the story's line. This one is cancelled before its turn and must never
    // be seen.
    const auto dropped = rig.Play({Line(2)}, true, cause.Token());
    const auto aside = rig.Play({Line(2)}, true);
    rig.Wait(4);  // the voice has ended, but the player still reads
    EXPECT_EQ(rig.Standing(), "One.");
    EXPECT_EQ(voices->fate, "played");
    cause.Cancel();
    // One click is enough, as the line was fully revealed long ago.
    rig.Click();
    rig.Wait(0.8);
    EXPECT_EQ(rig.Standing(), "Three.");
    // This line is younger: the first click completes its reveal, the second ends it.
    rig.Click();
    rig.Click();
    rig.Wait(0.8);
    EXPECT_TRUE(story.IsDone() && !aside.IsDone());
    EXPECT_EQ(rig.Standing(), "");
    // The aside leaves a gap after the story: it is not there 0.8 seconds after the last click,
    // but stands by 1.3.
    rig.Wait(0.5);
    EXPECT_EQ(rig.Standing(), "Two.");
    rig.Finish(aside);

    // The story leaves a line open, and waits for the parallel sequence.
    rig.Finish(rig.Play({Line(1, true)}));
    // This would never finish if the aside waited for a line that merely stands open, with nobody
    // waiting for its end.
    rig.Finish(rig.Play({Line(2)}, true));

    // The parallel sequence takes the player's input away, so he cannot end the story's line for it.
    const auto standing = rig.Play({Line(1)});
    rig.Wait(1);
    // With input prohibited the story's line passes by itself, which lets the aside have its turn.
    // The last command gives the input back.
    rig.Finish(rig.Play({ForceForward(true, false), Line(2), ForceForward(false, false)}, true));
    rig.Finish(standing);
    Neighbours::Enter<ISoundController>(nullptr);

    // In auto mode the story's line passes without him, once it can have been read.
    SetMode(Auto);
    // No voice is entered any more, so only the reading time counts from here on.
    const auto passing = rig.Play({Line(LongRow)});
    rig.Wait(1);
    const auto last = rig.Play({ForceForward(true, false), Line(2)}, true);
    rig.Finish(Host::WaitUntil([] { return TextRig::Standing() == "Two."; }));
    // The aside can be seen only after the story's line has ended.
    EXPECT_TRUE(passing.IsDone());
    rig.Finish(last);
}

TEST(CommandText, AsidesThatWaitForTheStoryFollowOneAnother) {
    TextRig rig;
    const auto voices = std::make_shared<Voices>();
    Neighbours::Enter<ISoundController>(voices);
    const auto story = rig.Play({Line(3)});
    rig.Wait(1);
    std::vector<double> begun;
    // Subscribed after the story's line was shown, so only the two asides are noted.
    const auto showing = VelinManager::TextMessage()->OnShowTextRequestedAsObservable().Subscribe(
        [&] { begun.push_back(Host::Clock::Time()); });
    // Both wait for the same line. When it ends they must not appear together.
    const auto one = rig.Play({Line(1)}, true);
    const auto two = rig.Play({Line(2)}, true);
    rig.Wait(2);
    rig.Click();
    rig.Wait(8);
    EXPECT_TRUE(story.IsDone() && one.IsDone() && two.IsDone());
    Neighbours::Enter<ISoundController>(nullptr);
    ASSERT_EQ(begun.size(), 2u);
    // The voice takes 2 seconds and the gap about 0.6, so the second begins some 2.6 seconds after
    // the first.
    EXPECT_NEAR(begun[1] - begun[0], voices->seconds + 0.6, 0.15) << "Each is heard to its end, and can be read.";
}

TEST(CommandTextClear, ClosesOnlyItsOwnWindowWhereasANewLineClosesAll) {
    TextRig rig;
    rig.Show(1);
    // Played by a parallel sequence, which has no window of its own to close, so the story's line
    // stays.
    rig.Finish(rig.Play({std::make_shared<CommandTextClear>()}, true));
    EXPECT_EQ(rig.Standing(), "One.");
    rig.Finish(rig.Play({Line(2, true)}, true));
    EXPECT_EQ(rig.Standing(), "Two.");
    // Here the line and the command that clears it belong to one sequence.
    rig.Finish(rig.Play({Line(1, true), std::make_shared<CommandTextClear>()}));
    EXPECT_EQ(rig.Standing(), "");
}

TEST(CommandText, ChoosesItsTableAndPreloadsIt) {
    TextOptions options;
    // Row 12034 exists in table 12 only, with a different text in each language, so the text that
    // stands shows which table was read.
    AddTable(options.rig, "Scenario/12/English", "DataScenarioText", R"({"m_index": 12034, "m_text": "Twelve."})");
    AddTable(options.rig, "Scenario/12/French", "DataScenarioText", R"({"m_index": 12034, "m_text": "Douze."})");
    TextRig rig(options);
    const auto overriding = Line(12034, true);
    overriding->DataIndexOverride = 12;
    Script script("");
    script.list = {Line(1), overriding};
    const auto preloads = script.Load(rig)->ReaderPreloads();
    // The plain line needs table 7 and the overriding one table 12. Both are known before anything
    // is played.
    EXPECT_EQ(preloads->GetPreloads(PreloadDefine::IntType::ScenarioText), (std::vector{7, 12}));
    EXPECT_EQ(preloads->GetPreloadScenarioTextKey(), (std::vector<ScenarioTextKey>{{7, 1}, {12, 12034}}));
    rig.Finish(rig.Play({overriding}));
    EXPECT_EQ(rig.Standing(), "Twelve.");

    const auto chosen = std::make_shared<CommandTextLocalDataID>();
    chosen->IsSkipInputWait = true;
    chosen->TextLocalVariableID = 5;
    const auto playing = rig.Play({chosen});
    // The row is looked up when the command runs, not when it is loaded. The same holds for the
    // language, which changes on the next line. Table 12 is found without an override here.
    VelinManager::States()->LocalState().SetVariable(5, 12034);  // after the sequence was loaded
    PlayerOptions().LanguageText = Language::French;
    rig.Finish(playing);
    EXPECT_EQ(rig.Standing(), "Douze.");

    overriding->DataIndexOverride = 13;  // there is no such table
    // The line would now wait for a click. That the sequence finishes without one shows that a
    // missing table ends the command early, and the old text stays.
    overriding->IsSkipInputWait = false;
    rig.Finish(rig.Play({overriding}));
    EXPECT_EQ(rig.Standing(), "Douze.");

    overriding->PasteParameters(*chosen);
    EXPECT_TRUE(overriding->IsSkipInputWait);
    // Parameters can be pasted from this command into a plain text command, but not the other way
    // round.
    EXPECT_THROW(chosen->PasteParameters(*overriding), CommandPasteNotSupportedException);
}

}  // namespace
}  // namespace Fennic::Velin
