/*
 * Tests the sequence controller in three parts: loading sequences with what they nest, playing
 * them, and the modes that skip or hurry them, followed by the helpers that cut waits short.
 * Sequences come either from JSON handed to a SequenceRig and loaded by index, or from short
 * scripts played directly. Image commands count loads and can be told to fail. Tests often hold
 * several unfinished tasks at once and check which of them a frame, a cancellation or a button
 * press completes.
 */
#include "engine/core/sequences/SequenceController.h"

#include "BeforeEachTest.h"
#include "engine/core/SequenceRig.h"
#include "engine/core/TestLocomotion.h"
#include "engine/core/contracts/ITextMessageController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/contracts/PreloadSet.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/state/StorylineController.h"
#include "host/content/Assets.h"

#include <gtest/gtest.h>

#include <ranges>

namespace Fennic::Velin {
namespace {

const Host::Ref<SequenceController>& Controller() {
    return VelinManager::Sequence();
}

/// Wants its name to be preloaded, and refuses while it is told to.
class Image final : public Scripts::Step {
    HOST_TYPE(Image, Step)
public:
    // Static because the commands are created while a sequence is loaded, so a test has no
    // instance to set up beforehand.
    static inline bool s_isRefusing = false;
    static inline int s_loaded = 0;

private:
    void InternalOnSequenceLoaded(SequenceReader& reader) override {
        // Counted before the refusal, so a failed load counts as well.
        ++s_loaded;
        if (s_isRefusing) {
            throw CommandException("Not now.");
        }
        reader.PreloadSet()->AddPreload(PreloadDefine::StringType::Sprite, {Name, ReferenceFlag::Referenced});
    }
};
const bool hasNewImages = BeforeEachTest([] { Image::s_loaded = 0, Image::s_isRefusing = false; });

Platform::RigOptions WithImage() {
    Platform::RigOptions options;
    // The type must be registered for "$type": "Image" in the texts below to be resolved.
    options.types.push_back([](Host::TypeRegistry& types) { types.Add<Image>(); });
    return options;
}

// Writes the inside of a sequence's JSON without the outer braces. Whatever is passed as `more`
// must end with a comma, since the command list follows it directly. Text(2, "", "1") gives a list
// of an Image named "2" and a Nest whose SourceIndex is 1.
std::string Text(int index, const std::string& more, const std::string& nested = "") {
    std::string commands = fmt::format(R"({{"$type": "Image", "Name": "{}"}})", index);
    if (!nested.empty()) {
        commands += R"(, {"$type": "Nest", "Sequence": {"SourceIndex": )" + nested + "}}";
    }
    return fmt::format(R"({} "m_commandList": [{}])", more, commands);
}

// ---- Loading ----

TEST(SequenceController, LoadsWhatASequenceRequires) {
    // 1 may be followed by 2, in which 3 is nested, in which 2 is nested.
    SequenceRig engine(
        {{1, Text(1, R"("SceneNamesToLoad": ["A", "B"], "NextIndexOptions": [{"NextPreload": "Reserve"}],)")},
         {2, Text(2, R"("SceneNamesToLoad": ["C", "B", "C"],)", "3")},
         {3, Text(3, R"("SceneNamesToLoad": ["D"],)", "2")}},
        R"({"SequenceIndex": 1, "NextTarget": [2]})", WithImage());
    using Names = std::vector<std::string>;
    const auto sprites = [] {
        return Controller()->GetRequirePreloadSet()->GetPreloads(PreloadDefine::StringType::Sprite);
    };
    engine.Finish(Controller()->LoadPrimarySequenceAsync(1));
    // Sequence 1 gives A and B, and its possible follower 2 adds only C, as B is already there. D
    // is missing because scenes of a nested sequence are not gathered, though its sprites are.
    EXPECT_EQ(Controller()->GetRequireScenes(), (Names{"A", "B", "C"}));
    EXPECT_EQ(sprites(), (Names{"1", "2", "3"}));
    // Sequences 2 and 3 nest each other, yet each is loaded once and the loading ends.
    EXPECT_EQ(Image::s_loaded, 3);

    const auto second = Controller()->GetReader(2);
    engine.Finish(Controller()->LoadPrimarySequenceAsync(2));
    // Making 2 the primary sequence keeps its reader and that of the nested 3, so nothing is
    // loaded again, while 1 is dropped.
    EXPECT_EQ(Controller()->GetReader(2), second);
    EXPECT_EQ(Controller()->GetReader(1), nullptr);
    EXPECT_EQ(Image::s_loaded, 3);
    // The primary sequence's own list is returned as written, with C twice; duplicates are left
    // out only when a follower's names are added.
    EXPECT_EQ(Controller()->GetRequireScenes(), (Names{"C", "B", "C"}));
    EXPECT_EQ(sprites(), (Names{"2", "3"}));

    engine.Finish(Controller()->RequestAdditionalSequenceAsync(1));
    // An additional sequence brings its sprites, added after the existing ones, but not its
    // scenes.
    EXPECT_EQ(Controller()->GetRequireScenes(), (Names{"C", "B", "C"}));
    EXPECT_EQ(sprites(), (Names{"2", "3", "1"}));
}

TEST(SequenceController, SharesALoadAndForgetsAFailedOne) {
    SequenceRig engine({{1, Text(1, "")}, {2, Text(2, "", "1")}}, "", WithImage());
    const auto one = Controller()->RequestAdditionalSequenceAsync(1);
    const auto other = Controller()->RequestAdditionalSequenceAsync(1);
    EXPECT_FALSE(other.IsDone());
    const auto reader = engine.Finish(other);
    // Both requests were open together and end with the same reader, so they shared one load.
    EXPECT_EQ(reader, one.Result());
    EXPECT_EQ(reader->Commands().size(), 1u);

    // The other one only loses its patience: whoever waits for the same loads it himself.
    Host::CancellationSource source;
    const auto impatient = Controller()->RequestAdditionalSequenceAsync(2, source.Token());
    const auto patient = Controller()->RequestAdditionalSequenceAsync(2);
    source.Cancel();
    EXPECT_EQ(engine.Finish(patient)->Status(), SequenceReader::StatusType::Ready);
    EXPECT_THROW(impatient.Result(), Host::CancelledException);

    // Both calls are needed to make the controller forget 2. Otherwise the next requests would get
    // the finished reader and never reach the refusal.
    Controller()->ResetLoadRequests();
    Controller()->UnloadUnnessarySequence();
    Image::s_isRefusing = true;
    const auto failing = Controller()->RequestAdditionalSequenceAsync(2);
    const auto waiting = Controller()->RequestAdditionalSequenceAsync(2);
    EXPECT_THROW(engine.Finish(failing), CommandException);
    // Everyone waiting for a shared load receives its failure, not only the one who began it.
    EXPECT_THROW(engine.Finish(waiting), CommandException);
    EXPECT_EQ(Controller()->GetReader(2), nullptr);
    Image::s_isRefusing = false;
    // The failed load left no reader behind, so a new request starts afresh and succeeds, bringing
    // the nested 1 with it.
    EXPECT_NE(engine.Finish(Controller()->RequestAdditionalSequenceAsync(2)), nullptr);
    EXPECT_NE(Controller()->GetReader(1), nullptr);
}

TEST(SequenceController, GivesEachRequestAllThatIsNestedInIt) {
    SequenceRig engine({{1, Text(1, "", "3")}, {2, Text(2, "", "3")}, {3, Text(3, "")}}, "", WithImage());
    // The second request is either for the same sequence or for another one that also nests 3, so
    // the two share a load in both cases.
    for (const int other : {1, 2}) {
        for (int frames = 0; frames < 8; ++frames) {  // before the first request is given up
            SCOPED_TRACE(fmt::format("{} after {} frames", other, frames));
            Host::CancellationSource source;
            const auto first = Controller()->RequestAdditionalSequenceAsync(1, source.Token());
            const auto second = Controller()->RequestAdditionalSequenceAsync(other);
            // Waits for the chosen number of frames unless the second request ends sooner. With
            // frames = 0 the first call already gives -1 and the wait ends at once; with 2 it
            // takes three calls.
            engine.WaitFor([&, left = frames]() mutable { return --left < 0 || second.IsDone(); });
            source.Cancel();
            engine.Finish(second);
            // Unloading before the checks proves that the second request itself holds the nested
            // 3, not that it merely lingers from the cancelled one.
            Controller()->UnloadUnnessarySequence();
            EXPECT_NE(Controller()->GetReader(other), nullptr);
            EXPECT_NE(Controller()->GetReader(3), nullptr);

            // The first request may have finished or been cancelled, depending on the round, so
            // only its end is checked. It must be over before the reset, or it could reach into
            // the next round.
            EXPECT_TRUE(engine.WaitFor([&] { return first.IsDone(); }));
            Controller()->ResetLoadRequests();
            Controller()->UnloadUnnessarySequence();
        }
    }
}

TEST(SequenceController, ReleasesTheAssetOfACancelledLoad) {
    SequenceRig engine({{1, Text(1, "")}}, "", WithImage());
    for (const bool isCancelledBefore : {false, true}) {
        const auto handle = Host::Assets::LoadAsync<DataSequence>("Velin/Sequences/1");
        // A weak reference watches the asset without keeping it alive. The test's own handle holds
        // it until the request has ended.
        const std::weak_ptr asset = Host::PinOf(*engine.Finish(handle.Async()));
        Host::CancellationSource source;
        if (isCancelledBefore) {
            source.Cancel();
        }
        const auto request = Controller()->RequestAdditionalSequenceAsync(1, source.Token());
        // In the first round this cancels a load already under way; in the second the token was
        // cancelled before the request was made.
        source.Cancel();
        EXPECT_THROW(engine.Finish(request), Host::CancelledException);
        handle.Release();
        engine.world.Run(2);
        Host::Assets::CleanUp();
        engine.world.Run(2);
        // The handle is released and unused assets are cleaned up, so the asset could survive only
        // if the cancelled request still held it.
        EXPECT_TRUE(asset.expired()) << isCancelledBefore;
    }
}

// ---- Playing ----

TEST(SequenceController, LetsThosePlayWhoseTurnItIs) {
    SequenceRig engine({});
    const auto processor = Script("hang").Load(engine);
    const auto next = Script("a").Load(engine);
    Host::CancellationSource playing;
    Host::CancellationSource waiting;
    // With nothing playing there is no queue, and the wait is over at once.
    EXPECT_TRUE(Controller()->WaitQueueAsync(next).IsDone());
    const auto play = Controller()->PlaySequenceAsync(processor, playing.Token());
    // A processor that is already playing cannot be played a second time.
    EXPECT_THROW(Controller()->PlaySequenceAsync(processor).Result(), Host::InvalidOperationException);

    const auto first = Controller()->WaitQueueAsync(next, waiting.Token());
    const auto second = Controller()->WaitQueueAsync(next);
    const auto third = Controller()->WaitQueueAsync(next);
    processor->SetName("On stage");
    next->SetName("Behind it");
    EXPECT_EQ(Controller()->DumpPlayingProcessorName(), processor->ToString());
    waiting.Cancel();
    // The cancelled waiter has left the queue, so the dump shows the one playing and the two still
    // waiting.
    EXPECT_EQ(Controller()->DumpPlayingProcessorDetailed(" | "),
              fmt::format("{0} | {1} | {1}", processor->ToString(), next->ToString()));
    EXPECT_TRUE(first.IsDone());
    playing.Cancel();
    EXPECT_TRUE(play.IsDone());
    // The end of a sequence, even by cancellation, lets exactly one waiter through, the oldest
    // one. The third gets its turn only after another sequence has played.
    EXPECT_TRUE(second.IsDone());
    EXPECT_FALSE(third.IsDone());
    engine.Finish(Controller()->PlaySequenceAsync(next));
    EXPECT_TRUE(third.IsDone());
    EXPECT_THROW(play.Result(), Host::CancelledException);
}

TEST(SequenceController, KeepsThePlayerStillWhileANormalSequencePlays) {
    SequenceRig engine({});
    const auto locomotion = std::make_shared<TestLocomotion>();
    Neighbours::Enter<ILocomotionController>(locomotion);
    std::string log;
    const auto starting = Controller()->OnFirstProcessStartedAsObservable().Subscribe([&] { log += "first "; });
    const auto ending = Controller()->OnLastProcessEndedAsObservable().Subscribe([&] { log += "last "; });
    struct Case {
        const char* script;
        // How the playing is brought to its end: left to run, stopped through the controller, or
        // cancelled by the caller's token.
        enum { ByItself, ByStop, ByCaller } end;
        const char* failure;
    };
    // StopAll ends a hanging sequence without an exception, whereas the caller's own cancellation
    // comes back as one.
    const Case cases[] = {{"wait", Case::ByItself, ""},
                          {"wait, fail", Case::ByItself, "CommandException"},
                          {"hang", Case::ByStop, ""},
                          {"hang", Case::ByCaller, "CancelledException"}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.failure);
        Host::CancellationSource caller;
        const auto playing = Controller()->PlaySequenceAsync(Script(c.script).Load(engine), caller.Token());
        const auto beside = Controller()->PlaySequenceAsync(Script("a").Load(engine));
        EXPECT_TRUE(beside.IsDone());
        // The short sequence beside it has come and gone, and the locomotion is still reserved
        // exactly once for the one that plays on.
        EXPECT_EQ(locomotion->reservations.Count(), 1);
        EXPECT_EQ(locomotion->lastType, ILocomotionController::ModeReserveType::NoMoveBySequence);
        EXPECT_TRUE(Controller()->IsNormalPlaying());
        if (c.end == Case::ByStop) {
            Controller()->StopAll();
        } else if (c.end == Case::ByCaller) {
            caller.Cancel();
        }
        // Two frames let the "wait" scripts finish by themselves.
        engine.world.Run(2);
        std::string failure;
        try {
            playing.Result();
        } catch (const Host::Exception& e) {
            failure = e.TypeName();
        }
        EXPECT_EQ(failure, c.failure);
        EXPECT_TRUE(locomotion->reservations.IsEmpty());
        EXPECT_FALSE(Controller()->IsAnyPlaying());
        // "first" and "last" are told once per round although two sequences played, because the
        // second ran wholly within the first.
        EXPECT_EQ(std::exchange(log, {}), "first last ");
    }
}

TEST(SequenceController, GivesTheStrongerParallelSequenceItsRight) {
    SequenceRig engine({});
    // The lowest possible integer stands for "nothing is playing", so any priority given here is
    // higher.
    EXPECT_EQ(Controller()->GetCurrentPararellPriority(), std::numeric_limits<int>::min());
    const auto low = Controller()->CreatePararellToken(nullptr, 1);
    const auto high = Controller()->CreatePararellToken(nullptr, 3);
    // A stronger token cancels the weaker one that was there before it.
    EXPECT_TRUE(low->CancellationToken().IsCancelled());
    Controller()->CreatePararellToken(nullptr, 2)->Dispose();
    // A weaker newcomer does not disturb the stronger token, and its disposal leaves the priority
    // at 3.
    EXPECT_FALSE(high->CancellationToken().IsCancelled());
    EXPECT_EQ(Controller()->GetCurrentPararellPriority(), 3);
    high->Dispose();
    // A cancelled token still counts until it is disposed, so the priority falls back to 1.
    EXPECT_EQ(Controller()->GetCurrentPararellPriority(), 1);

    const auto playing = Controller()->PlayPararellSequenceAsync(Script("hang").Load(engine));
    EXPECT_TRUE(Controller()->IsPararellPlaying());
    EXPECT_FALSE(Controller()->IsNormalPlaying());
    Controller()->StopAll();
    // A parallel sequence cut off by StopAll returns -1 instead of throwing.
    EXPECT_EQ(engine.Finish(playing), -1);
}

TEST(SequenceController, PlaysSequencesByTheirIndex) {
    SequenceRig engine({{1, R"("m_inputValueOnPlay": {"Index": 6}, "m_commandList": [)" + Steps("a, wait, b") + "]"}});
    // The script returns nothing of its own, and the result is the index 6 given as the input
    // value.
    EXPECT_EQ(engine.Finish(Controller()->PlaySequenceAsync(1)), 6);
    EXPECT_EQ(TakeTrace(), "a wait b");
    EXPECT_THROW(engine.Finish(Controller()->PlaySequenceAsync(2)), FailedToLoadSequenceException);
}

// ---- Modes ----

TEST(SequenceController, AsksTheStoryWhatThePlayerMayDo) {
    const std::string commands = R"("m_commandList": [)" + Steps("wait, wait") + "]";
    SequenceRig engine({{1, commands + R"(, "GeneralOption": {"IsSaveProhibited": true, "IsSkipable": false,
                                                               "IsAutoForwardAllowed": false})"},
                        {2, commands + R"(, "GeneralOption": {"IsIgnoreAutoSave": true})"}});
    // Lists the permissions as words in a fixed order. All but the last carry a trailing space, so
    // a text without "autosave" ends in one.
    const auto allowed = [] {
        std::string text;
        text += Controller()->IsSaveAllowed() ? "save " : "";
        text += Controller()->IsAutoForwardAllowed() ? "auto " : "";
        text += Controller()->IsFastforwardAllowed() ? "fast " : "";
        text += Controller()->IsHardSkipAllowed() ? "skip " : "";
        text += Controller()->IsAutoSaveAfterSequence() ? "autosave" : "";
        return text;
    };
    // The sequence is made primary before it plays. The task is handed back unfinished, since the
    // permissions are to be read while it is playing.
    const auto play = [&](int index) {
        engine.Finish(Controller()->LoadPrimarySequenceAsync(index));
        return Controller()->PlayStorylineSequenceAsync(ParamStoryline::CreateEmpty(index));
    };
    const auto& button = VelinManager::Inputs()->ButtonStatus(UInput::ButtonType::SoftSkip);
    const auto press = [](bool isPressed) {
        VelinManager::Inputs()->SetButtonActive(UInput::TargetHandType::Any, UInput::ButtonType::SoftSkip, isPressed);
    };
    EXPECT_EQ(allowed(), "save auto fast skip autosave");

    auto playing = play(1);
    // The three options switch off saving, auto-forward and hard skip; fast-forward stays allowed
    // even though the sequence is not skippable.
    EXPECT_EQ(allowed(), "fast autosave");
    Controller()->SetSequenceOverrideSaveAllowed(true);
    Controller()->SetSequenceOverrideFastforwardAllowed(false);
    // Overrides win over the sequence's options in both directions: saving is allowed against
    // them, fast-forward is taken away.
    EXPECT_EQ(allowed(), "save autosave");
    Controller()->UnsetSequenceOverrideFastforwardAllowed();
    press(true);
    EXPECT_TRUE(button.IsActive());
    engine.Finish(playing);
    // Skipping ends with the sequence although the button is still down.
    EXPECT_FALSE(Controller()->IsAnySkip());

    // The button is still held, and the override stays until the node has ended.
    playing = play(2);
    EXPECT_TRUE(Controller()->IsFastForward());
    EXPECT_EQ(allowed(), "save auto fast skip ");
    press(false);
    EXPECT_FALSE(Controller()->IsFastForward());
    engine.Finish(playing);
}

TEST(SequenceController, ChangesItsPaceWithTheButtons) {
    using enum PlayerForwardType;
    using UInput::ButtonType;
    SequenceRig engine({});
    std::string changes;
    const auto following = Controller()->ForwardModeChangedAsObservable().Subscribe(
        [&](PlayerForwardType mode) { changes += Host::EnumText(mode) + " "; });
    // Holds a button for about the given time in quarter-second frames and returns the mode
    // changes it caused. With 0 seconds the loop is skipped, so press and release fall within one
    // frame; 1 second takes four frames.
    const auto push = [&](ButtonType button, double seconds = 0) {
        VelinManager::Inputs()->SetButtonActive(UInput::TargetHandType::Any, button, true);
        for (double passed = 0; passed < seconds; passed += 0.25) {
            engine.world.Run();
        }
        VelinManager::Inputs()->SetButtonActive(UInput::TargetHandType::Any, button, false);
        engine.world.Run();
        return std::exchange(changes, {});
    };
    EXPECT_EQ(push(ButtonType::OpenInGameMenu), "");
    // Without a sequence playing, the buttons change no mode, however long they are held.
    EXPECT_EQ(push(ButtonType::SoftSkip, 1), "");

    const auto playing = Controller()->PlaySequenceAsync(Script("hang").Load(engine));
    EXPECT_EQ(push(ButtonType::OpenInGameMenu), "Auto ");
    EXPECT_EQ(push(ButtonType::Trigger), "Normal ");
    EXPECT_EQ(push(ButtonType::Trigger), "");
    // One frame is too short a hold to start fast-forwarding. A full second starts it, and letting
    // go returns to normal.
    EXPECT_EQ(push(ButtonType::SoftSkip, 0.25), "");
    EXPECT_EQ(push(ButtonType::SoftSkip, 1), "FastForward Normal ");

    push(ButtonType::OpenInGameMenu);
    Controller()->SetSequenceOverrideAutoForwardAllowed(false);
    // Forbidding auto-forward while it is on ends it at once, without a button or a frame, and the
    // button has no effect afterwards.
    EXPECT_EQ(std::exchange(changes, {}), "Normal ");
    EXPECT_EQ(push(ButtonType::OpenInGameMenu), "");

    Controller()->SetPlayerForwardMode(HardSkip);
    Controller()->SetPlayerForwardMode(HardSkip);
    // Setting the mode it already has is not announced a second time.
    EXPECT_EQ(std::exchange(changes, {}), "HardSkip ");
    engine.Finish(Controller()->PlaySequenceAsync(Script("a, if no, else, return 2, end").Load(engine)));
    EXPECT_EQ(TakeTrace(), "hang");  // the step is skipped, the flow is not
}

TEST(SequenceController, ConfirmsTextsThatCanBeRead) {
    struct Text final : ITextMessageController, IScenarioTextWindows {
        bool IsProhibitPlayerInput() const override { return isProhibited; }
        void RequestReleaseWaitingForInput() override { ++confirmed; }
        // The first call answers that the text is still appearing and completes it; later calls
        // answer that it may go on.
        bool CheckContinue() override { return std::exchange(isShownCompletely, true); }
        bool isProhibited = false;
        bool isShownCompletely = false;
        int confirmed = 0;
    };
    SequenceRig engine({});
    const auto text = std::make_shared<Text>();
    Neighbours::Enter<ITextMessageController>(text);
    Neighbours::Enter<IScenarioTextWindows>(text);
    const auto release = [] {  // the right controller's A, which is both buttons
        // Both buttons go down before either goes up, as with a single key that means both.
        for (const bool isDown : {true, false}) {
            for (const auto button : {UInput::ButtonType::Trigger, UInput::ButtonType::Decide}) {
                VelinManager::Inputs()->SetButtonActive(UInput::TargetHandType::Right, button, isDown);
            }
        }
    };
    const auto playing = Controller()->PlaySequenceAsync(Script("hang").Load(engine));
    release();
    EXPECT_EQ(text->confirmed, 0);  // it was still appearing
    release();
    EXPECT_EQ(text->confirmed, 1);
    Controller()->SetPlayerForwardMode(PlayerForwardType::Auto);
    release();
    EXPECT_EQ(text->confirmed, 1);  // it has only left the auto mode
    // Two separate locks are tried in turn: the text's own prohibition, then the controller's
    // lock. Neither press may raise the count.
    text->isProhibited = true;
    release();
    text->isProhibited = false;
    Controller()->SetIsNextButtonLocked(true);
    release();
    EXPECT_EQ(text->confirmed, 1);
    Controller()->StopAll();
    // Unlocked again, so that the missing sequence is the only reason the last press confirms
    // nothing.
    Controller()->SetIsNextButtonLocked(false);
    release();
    EXPECT_EQ(text->confirmed, 1);
    EXPECT_TRUE(playing.IsDone());
}

// ---- Waits cut short ----

TEST(CommandUtility, CutsWaitsShort) {
    enum Event { Nothing, ForceCancel, SkipBegins, CallerCancels, BothCancel };
    enum End { GoesOn, IsOver, IsCancelled };
    struct Case {
        bool isSkippable;
        bool isSkipping;
        Event event;
        End end;
    };
    // The rules in this table: a forced cancel ends both kinds of wait, while skipping ends only
    // skippable ones, whether it began before or during the wait. The caller's cancellation
    // throws, and it wins when both come together.
    const Case cases[] = {
        {false, false, Nothing, GoesOn},
        {true, false, Nothing, GoesOn},
        {false, false, ForceCancel, IsOver},
        {true, false, ForceCancel, IsOver},
        {false, false, SkipBegins, GoesOn},
        {true, false, SkipBegins, IsOver},
        {false, true, Nothing, GoesOn},
        {true, true, Nothing, IsOver},
        {false, false, CallerCancels, IsCancelled},
        {true, false, CallerCancels, IsCancelled},
        {true, false, BothCancel, IsCancelled},
    };
    SequenceRig engine({});
    for (const Case& c : cases) {
        SCOPED_TRACE(&c - cases);
        // Set anew for each case, since an earlier one may have left the controller skipping.
        Controller()->SetPlayerForwardMode(c.isSkipping ? PlayerForwardType::HardSkip : PlayerForwardType::Normal);
        Controller()->RequestForceCancelWait();  // too early to count
        Host::CancellationSource caller;
        // Far longer than the single frame run below, so the wait can only end by being cut short.
        const auto work = [](Host::CancellationToken token) { return Host::Delay(100, token); };
        const auto wait = c.isSkippable ? CommandUtility::SkippableTaskAsync(work, caller.Token())
                                        : CommandUtility::CancellableTaskAsync(work, caller.Token());
        if (c.event == CallerCancels || c.event == BothCancel) {
            caller.Cancel();
        }
        if (c.event == ForceCancel || c.event == BothCancel) {
            Controller()->RequestForceCancelWait();
        }
        if (c.event == SkipBegins) {
            Controller()->SetPlayerForwardMode(PlayerForwardType::FastForward);
        }
        engine.world.Run();
        ASSERT_EQ(wait.IsDone(), c.end != GoesOn);
        // The result is asked for only when the wait should be over; an unfinished one is checked
        // by IsDone alone.
        if (c.end == IsCancelled) {
            EXPECT_THROW(wait.Result(), Host::CancelledException);
        } else if (c.end == IsOver) {
            EXPECT_NO_THROW(wait.Result());
        }
    }
}

TEST(CommandUtility, PacksFlags) {
    // The first flag is the lowest bit: true, false, true gives 1 + 4 = 5.
    EXPECT_EQ(CommandUtility::BoolListToInt({true, false, true}), 5);
    // The requested length decides the size, so 5 read as four flags ends with an added false.
    EXPECT_EQ(CommandUtility::IntToBoolList(5, 4), (std::vector{true, false, true, false}));
    const std::vector<bool> many(40, true);
    // An int holds 32 flags, and with all of them set it is -1; the last eight of the forty are
    // dropped.
    EXPECT_EQ(CommandUtility::BoolListToInt(many), -1);
    // Reading forty flags back gives 32 true ones, and those beyond the int's bits are false.
    EXPECT_EQ(std::ranges::count(CommandUtility::IntToBoolList(-1, 40), true), 32);
    EXPECT_THROW(CommandUtility::IntToBoolList(0, -1), Host::ArgumentOutOfRangeException);
}

}  // namespace
}  // namespace Fennic::Velin
