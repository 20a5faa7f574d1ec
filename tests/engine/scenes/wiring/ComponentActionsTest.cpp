/*
 * Checks the components through which scene objects start larger actions: going to another scene,
 * changing the avatar, ending the storyline and speaking lines. The first two happen behind a
 * fade, so their tests follow Darkness() up to 1 and back to 0, also after a cancel, a skip, a
 * second call or a failure. DoorRig supplies a door between two scenes and reads the auto-save
 * back from disk. MessageRig supplies short voices and texts and notes what the windows are asked,
 * with time advanced in small fixed frames.
 */
#include "engine/scenes/wiring/ComponentActions.h"

#include "engine/commands/sound/EngineSound.h"
#include "engine/commands/sound/SoundController.h"
#include "engine/player/InteractionRig.h"
#include "engine/player/avatar/AvatarRig.h"
#include "engine/scenes/SceneRig.h"
#include "engine/state/StateFile.h"
#include "engine/state/StateFileDefine.h"
#include "engine/state/StateLocation.h"
#include "engine/state/StateStoryline.h"
#include "engine/text/TextTables.h"
#include "engine/text/tables/ParamText.h"
#include "engine/text/windows/TextMessageController.h"
#include "host/base/Pack.h"
#include "host/frame/PlayTime.h"
#include "host/objects/Destruction.h"

#include <fstream>

namespace Fennic::Velin {
namespace {

// ---- Another scene ----

/// The player is in the hall. The rows of its door lead to the yard's second spawn point, and to an unknown scene.
struct DoorRig : SceneRig {
    // The save mode is pasted into the door's JSON, so it has to be one of the names that the
    // component knows.
    explicit DoorRig(const std::string& save = "Ignore")
        : SceneRig({.scenes = {{"Hall", Descriptor("SceneDescriptorEvent") + R"(, {"$name": "Door", "$components": [
                        {"$type": "ComponentActionChangeScene", "m_autoSaveBeforeTransition": ")" +
                                            save + R"(",
                         "m_parameters": [{"SceneName": "Yard", "SpawnIndex": 1}, {"SceneName": "Nowhere"}]}]})"},
                               {"Yard", Descriptor("SceneDescriptorEvent", R"("m_playerSpawns": ["#notes", "#gate"])") +
                                            R"(, {"$id": "gate", "$position": [4, 0, 0]})"}}}) {}

    // The alpha of the fade colour: 0 is a clear picture, 1 a fully covered one.
    static float Darkness() { return VelinManager::Screen()->FadeColorSequenceNormal().a; }

    /// The scene and spawn point in the auto-save; empty without that file.
    std::string Saved() const {
        std::ifstream file(SaveFolder() + "/" + StateFileDefine::GetFileName(0));
        // A file that could not be opened yields no characters, so a missing auto-save and an
        // empty one both end in the return below.
        const std::string text(std::istreambuf_iterator<char>(file), {});
        if (text.empty()) {
            return "";
        }
        const auto state = Host::PackReader::Read<std::shared_ptr<StateFile>>(Host::Bytes(text.begin(), text.end()));
        const auto& place = *state->Storyline->CurrentLocation;
        return fmt::format("{} {}", place.VelinSceneName, place.SpawnIndex);
    }

    // Declared before the door, because fields are initialised in order and the door is found in
    // this scene.
    Host::Ref<BaseSceneDescriptor> hall = Enter("Hall");
    Host::Ref<ComponentActionChangeScene> door = Find("Door")->Get<ComponentActionChangeScene>();
};

// A save mode, and what Saved() must return at two moments: when the hall has just been unloaded,
// and when the picture is clear again.
struct SaveCase {
    const char* save;
    const char* whenHallGoes;
    const char* atTheEnd;
};

// GoogleTest names the cases after this text, so a mode may hold only letters, digits and
// underscores and must not occur twice.
void PrintTo(const SaveCase& test, std::ostream* out) {
    *out << test.save;
}

class SceneChangeAction : public testing::TestWithParam<SaveCase> {};

TEST_P(SceneChangeAction, SavesAndTakesThePlayerThereInTheDark) {
    DoorRig rig(GetParam().save);
    rig.door->DoAction();
    // The door goes with its scene, so an empty reference marks the moment of the change. The
    // picture must be fully dark just then.
    EXPECT_TRUE(rig.WaitFor([&] { return !rig.door; }));
    EXPECT_EQ(rig.Darkness(), 1);
    // "Yard 1" is already saved here when saving comes before the load: the file names the
    // destination and not the hall that the player is leaving.
    EXPECT_EQ(rig.Saved(), GetParam().whenHallGoes);

    EXPECT_TRUE(rig.WaitFor([&] { return rig.Darkness() == 0; }));
    EXPECT_EQ(rig.Saved(), GetParam().atTheEnd);
    EXPECT_EQ(rig.Loaded(), "Blank Yard*");
    // Spawn index 1 of the yard is "#gate" at x = 4.
    EXPECT_EQ(rig.PlayerPosition().x, 4);
}

INSTANTIATE_TEST_SUITE_P(, SceneChangeAction,
                         testing::Values(SaveCase{"Ignore", "", ""}, SaveCase{"SaveBeforeLoad", "Yard 1", "Yard 1"},
                                         SaveCase{"SaveAfterLoad", "", "Yard 1"}),
                         testing::PrintToStringParamName());

TEST(ComponentActionChangeScene, NeitherSavesNorLeavesForAnUnknownRowOrScene) {
    DoorRig rig("SaveBeforeLoad");
    // The rows -1 and 2 lie outside the door's two parameters and are passed over without naming a
    // scene. Row 1 exists but leads to an unknown scene, which must be logged.
    for (const int row : {-1, 2, 1}) {
        rig.door->DoAction(row);
        // Eight frames of a quarter second give a change two seconds to begin, so the checks below
        // do not pass merely because it was too early.
        rig.world.Run(8, 0.25);
        EXPECT_EQ(rig.HasLogged("Nowhere"), row == 1);
        EXPECT_EQ(rig.Darkness(), 0);
    }
    // The mode is to save before loading, so the destination must have been checked before the
    // save.
    EXPECT_EQ(rig.Saved(), "");
    EXPECT_EQ(rig.Loaded(), "Blank Hall*");
}

TEST(ComponentActionChangeScene, BringsThePictureBackWhenItIsCancelled) {
    DoorRig rig;
    Host::CancellationSource stop;
    const auto change = rig.door->SceneTransitionAsync("Yard", 0, stop.Token());
    EXPECT_TRUE(rig.WaitFor([&] { return rig.Darkness() == 1; }));
    // Cancelled at full darkness, the worst moment: the fade back in has not begun, and the task
    // must clear the picture before it ends with the exception.
    stop.Cancel();
    EXPECT_THROW(rig.Finish(change), Host::CancelledException);
    EXPECT_EQ(rig.Darkness(), 0);
}

TEST(ComponentActionChangeScene, BringsThePictureBackAfterASkipBetweenTheFades) {
    DoorRig rig;
    const auto change = rig.door->SceneTransitionAsync("Yard", 0);
    EXPECT_TRUE(rig.WaitFor([&] { return rig.Darkness() == 1; }));
    // The skip begins after the fade-out has finished, so it affects the fade back in, which must
    // still end with a clear picture.
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::HardSkip);
    rig.Finish(change);
    EXPECT_EQ(rig.Darkness(), 0);
}

// Two hands that enter a doorway call its action twice.
TEST(ComponentActionChangeScene, ASecondCallDuringTheFirstStillLeavesInTheDarkAndArrives) {
    // With 0 the second call comes before a frame has passed; with 10 it comes about 0.16 seconds
    // later, while the first change is under way.
    for (const int frames : {0, 10}) {
        SCOPED_TRACE(frames);
        DoorRig rig;
        // Messages from the start of the rig are dropped, so the empty log at the end speaks for
        // the two calls alone.
        rig.log.clear();
        rig.door->DoAction();
        rig.world.Run(frames, 1.0 / 64);
        rig.door->DoAction();
        EXPECT_TRUE(rig.WaitFor([&] { return !rig.door; }));
        EXPECT_EQ(rig.Darkness(), 1);
        // Sixty-four frames of 1/16 second make four seconds, in which both calls can run out.
        // Stopping at the first clear frame could miss a second fade or a second load.
        for (int frame = 0; frame < 64; ++frame) {
            Host::FinishWork();
            rig.world.Run(1, 1.0 / 16);
        }
        EXPECT_EQ(rig.Darkness(), 0);
        EXPECT_EQ(rig.Loaded(), "Blank Yard*");
        EXPECT_EQ(rig.PlayerPosition().x, 4);
        EXPECT_EQ(rig.log, std::vector<std::string>());
    }
}

TEST(ComponentActionChangeScene, LeadsNowhereOnceThePlayerReturnsToTheTitle) {
    DoorRig rig;
    rig.door->DoAction();
    // Four short frames bring the fade to a point where the picture is darkening but the hall is
    // still there.
    rig.world.Run(4, 1.0 / 64);
    EXPECT_GT(rig.Darkness(), 0);
    // The return to the title has to win: neither the yard nor the darkness of the abandoned
    // change may follow later.
    VelinManager::Instance()->ForceTitle();
    for (int frame = 0; frame < 64; ++frame) {
        Host::FinishWork();
        rig.world.Run(1, 1.0 / 16);
    }
    EXPECT_EQ(rig.Darkness(), 0);
    EXPECT_EQ(rig.Loaded(), "Blank Title*");
}

TEST(ComponentActionChangeScene, GoesOnWhenTheSaveFails) {
    DoorRig rig("SaveBeforeLoad");
    // A directory with something in it takes the place of the auto-save file, so the file cannot
    // be written there.
    std::filesystem::create_directories(rig.SaveFolder() + "/" + StateFileDefine::GetFileName(0) + "/full");
    rig.Finish(rig.door->SceneTransitionAsync("Yard", 0));
    EXPECT_EQ(rig.Loaded(), "Blank Yard*");
}

// ---- Another avatar, and the storyline ----

TEST(ComponentActionChangeAvatar, ChangesInTheDarkAndBringsThePictureBackAlsoAfterAFailure) {
    AvatarRig rig({.rig = {.objects = R"(, {"$components": [{"$type": "ComponentActionChangeAvatar",
        "m_parameters": [{"AvatarIndex": 2}, {"AvatarIndex": 4}]}]})"}});
    // Starts with another avatar, so that row 0, which asks for avatar 2, is a real change.
    rig.Wear(1);
    for (const int row : {0, 1}) {
        rig.The<ComponentActionChangeAvatar>()->ForceAction(row);
        EXPECT_TRUE(rig.WaitFor([&] { return rig.Darkness() == 1; })) << row;
        EXPECT_TRUE(rig.WaitFor([&] { return rig.Darkness() == 0; })) << row;
        // Row 1 asks for avatar 4 and fails; the avatar from row 0 stays on, and the picture still
        // goes dark and comes back.
        EXPECT_EQ(rig.Avatars().ReactiveCurrentIndex().Value(), 2);
    }
}

TEST(ComponentActionEndStoryline, PassesItsValueIfItsConditionsHoldOrItIsForced) {
    SceneRig rig({.scenes = {{"Hall", Descriptor("SceneDescriptorEvent") + R"(, {"$name": "Exit", "$components": [
        {"$type": "ComponentActionEndStoryline", "m_defaultValue": {"Index": 4}, "m_conditionsToAction": )" +
                                          IfSwitch(2) + "}]}"}}});
    rig.Enter("Hall");
    const auto exit = Find("Exit")->Get<BaseComponentAction>();
    const Host::Subscription results =
        VelinManager::Storyline()->OnEndCurrentStorylineRequestedAsObservable().Subscribe(
            [](int result) { trace += fmt::format("{} ", result); });
    // With the switch off, both DoAction calls are held back and the forced ones give "4 6". With
    // it on, all four pass: "4 5 4 6". A call without a value passes the default 4.
    for (const bool isOn : {false, true}) {
        VelinManager::States()->SetFileSwitch(2, isOn);
        exit->DoAction();
        exit->DoAction(5);
        exit->ForceAction();
        exit->ForceAction(6);
    }
    EXPECT_EQ(TakeTrace(), "4 6 4 5 4 6");
}

// ---- Lines ----

/// The rows 71 and 72 of table 7 read "one" and "two", and are spoken for a second each; nobody speaks "three" and
/// "four". Windows leave notes.
struct MessageRig : EngineRig {
    MessageRig() : EngineRig(WithLines()) {
        Start();
        StartSound(*this);
        // The texts are supplied for English, so that language has to be chosen before a line is
        // asked for.
        PlayerOptions().LanguageText = Language::English;
        Wait(0.25);
        const auto& windows = VelinManager::TextMessage();
        windows->OnShowTextRequestedAsObservable()
            .Subscribe(
                [](const TextMessageController::ParamTextRequest& each) { trace += each.ScenarioText->Text() + " "; })
            .AddTo(notes);
        // Only requests from this action count. Its identity is copied into the filter beforehand,
        // so the filter still works once the component has been destroyed.
        windows->OnClearTextRequestedAsObservable()
            .Where([source = Host::Identity(&*action)](const Host::Identity& each) { return each == source; })
            .Subscribe([] { trace += "closed "; })
            .AddTo(notes);
        log.clear();
    }

    // Static because it runs to build the argument of the base class, before the rig itself
    // exists. The rows 73 and 74 get a text but no cue, which makes them lines without a voice.
    static Platform::RigOptions WithLines() {
        Platform::RigOptions options = WithSound({{"voice_test.json", R"({"groups": [{"name": "Lines", "cues": [
            {"name": "71", "tracks": [{"wave": "hum"}]}, {"name": "72", "tracks": [{"wave": "hum"}]}]}],
            "waves": {"hum": {"ja": {"tone": {"hz": [200], "ms": 1000}}, "en": {"tone": {"hz": [200], "ms": 1000}}}}})"}});
        AddTable(options, "Scenario/7/English", "DataScenarioText",
                 R"({"m_index": 71, "m_text": "one"}, {"m_index": 72, "m_text": "two"},
                     {"m_index": 73, "m_text": "three"}, {"m_index": 74, "m_text": "four"})");
        return options;
    }

    // The line is added as a new row, and the returned row number is what DoAction plays.
    void Say(ParamActionTextMessageLine line) { action->DoAction(action->AddMessageLine(std::move(line))); }

    /// Returns what the windows were asked meanwhile.
    std::string Wait(double seconds) {
        // Sixty-four frames make a second, so 0.75 seconds are 48 frames. Pending work is finished
        // before each frame.
        for (int frame = 0; frame < seconds * 64; ++frame) {
            Host::FinishWork();
            world.Run(1, 1.0 / 64);
        }
        return TakeTrace();
    }

    Host::Ref<ComponentActionTextMessage> action =
        Host::SceneObject::Create("Shell")->Add<ComponentActionTextMessage>();
    Host::SubscriptionGroup notes;
};

TEST(ComponentActionTextMessage, WaitsForOtherVoicesUnlessItsTimeIsOut) {
    MessageRig rig;
    // The other voice lasts a second. A limit of 0.5 runs out first and the line is dropped; 2 is
    // long enough, and 0 means no limit. A pause of 0.75 seconds stops the count but not the
    // voice, which has about 0.25 left afterwards, so that even 0.5 suffices.
    const struct {
        float timeOut;
        bool isPaused;
        std::string spoken;
    } cases[] = {{0.5f, false, ""}, {0.5f, true, "one closed"}, {2, false, "one closed"}, {0, false, "one closed"}};
    for (const auto& [timeOut, isPaused, spoken] : cases) {
        SCOPED_TRACE(fmt::format("{}{}", timeOut, isPaused ? " with a pause" : ""));
        VelinManager::Sound()->PlayVoice({7, 72}, {}, 2, true, true);
        rig.Say({timeOut, {{.Key = {7, 71}}}});
        // Without a pause this is an empty subscription, and ending it below does nothing.
        Host::Subscription pause = isPaused ? Host::HoldPlayTime() : Host::Subscription();
        EXPECT_EQ(rig.Wait(0.75), "");
        pause.End();
        EXPECT_EQ(rig.Wait(3), spoken);
    }
}

TEST(ComponentActionTextMessage, CountsItsTimeAlsoWhileTheStoryIsToSpeakOn) {
    MessageRig rig;
    // The voice is over after one second, but the story's text holds the line back beyond 1.5
    // seconds. That stretch counts too: a limit of 1.5 runs out in it, one of 3 does not.
    for (const auto& [timeOut, spoken] : {std::pair(1.5f, ""), {3.0f, "one closed"}}) {
        VelinManager::Sound()->PlayVoice({7, 72}, {}, 2, true, true);
        VelinManager::TextMessage()->RequestTextByData(
            {VelinManager::Instance(), std::make_shared<ParamTextScenario>()});
        rig.Say({timeOut, {{.Key = {7, 71}}}});
        EXPECT_EQ(rig.Wait(1.5), "") << timeOut;
        EXPECT_EQ(rig.Wait(4), spoken) << timeOut;
    }
}

TEST(ComponentActionTextMessage, LeavesTimeToReadALineWithoutAVoiceThatHasWaited) {
    MessageRig rig;
    VelinManager::Sound()->PlayVoice({7, 72}, {}, 2, true, true);
    VelinManager::TextMessage()->RequestTextByData({VelinManager::Instance(), std::make_shared<ParamTextScenario>()});
    rig.Say({0, {{.Key = {7, 73}}}});
    // Called while the first line is still waiting; both are to be shown, one after the other.
    rig.Say({0, {{.Key = {7, 74}}}});
    EXPECT_EQ(rig.Wait(1), "");
    // "three" stands alone here: a line without a voice gets time to be read before "four" takes
    // its place. The window closes once, after the last line.
    EXPECT_EQ(rig.Wait(1.25), "three");
    EXPECT_EQ(rig.Wait(2), "four closed");
}

TEST(ComponentActionTextMessage, OutlivesItsComponentAndEndsAtAMissingRow) {
    MessageRig rig;
    rig.Say({0, {{.Key = {7, 71}}, {.Key = {7, 72}, .DelaySecond = 1}, {.Key = {7, 99}}, {.Key = {7, 71}}}});
    // The whole object goes, and the lines already begun must go on without it.
    Host::DestroyNow(rig.action->Self());
    // The first voice lasts a second. The second line has a delay of one second, during which the
    // window closes, hence "closed" before "two".
    EXPECT_EQ(rig.Wait(1.5), "one");
    EXPECT_EQ(rig.Wait(1), "closed");
    // Row 99 does not exist and ends the message, so the line after it is not spoken, though its
    // row is a valid one.
    EXPECT_EQ(rig.Wait(4), "two closed");
    // An assertion, because the next line reads the first entry and must not run on an empty log.
    ASSERT_EQ(rig.log.size(), 1u);
    EXPECT_TRUE(rig.log[0].contains("99"));
}

}  // namespace
}  // namespace Fennic::Velin
