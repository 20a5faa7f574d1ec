/*
 * Checks that sounds follow conditions written into a scene, that an invoker plays the source
 * beside it, and that the level of a bus can be read. Each test has its own SoundWorld, and scenes
 * are given as JSON text, so conditions are picked by type name.
 */
#include "sound/game/SceneBasedChangers.h"
#include "sound/game/VoiceVfx.h"
#include "sound/library/SoundWorld.h"
#include "sound/placed/FNSSource.h"

#include <gtest/gtest.h>

namespace Fennic::Solvane::Sound {
namespace {

class Answer : public Module::Generic::IValidator<> {
    HOST_TYPE(Answer, void, HOST_FIELD(isYes))

public:
    bool Validate() override { return isYes; }

private:
    // No is the default, so a scene that leaves the field out gets a condition that fails.
    bool isYes = false;
};

std::string Music(const char* cue, const std::string& condition) {
    // Doubled braces are literal ones for fmt. The condition is pasted in as bare JSON members, so
    // several can be joined with commas.
    return fmt::format(R"({{"$name": "Music", "$components": [
        {{"$type": "FNSMusicSource", "PlayCue": "{}", "FadeinTimeSec": 0}},
        {{"$type": "SceneBasedBgmCondition", {} }}]}})",
                       cue, condition);
}

TEST(SceneBasedChangers, ApplyTheFirstConditionThatHolds) {
    FNSound::SoundWorld sound;
    sound.world.Know<Answer>();
    const auto change = [&](const std::string& conditions) {
        sound.LoadScene("Here", R"({"$name": "Changer", "$components": [{"$type": "SceneBasedBgmChanger"}],
                                    "$children": [)" +
                                    conditions + "]}");
        Host::SceneObject::FindFirst<SceneBasedBgmChanger>()->ChangeBgmFromConditions();
        // The scene goes away before the music is read, so what was started must outlast its
        // source.
        Host::Scenes::UnloadAsync(Host::Scenes::Find("Here")).Forget();
        sound.Run(0.04);
        return FNSound::SoundManager::Music()->CurrentFNSound3D()->GetCueName();
    };
    const std::string yes = R"("m_condition": {"$type": "Answer", "isYes": true})";
    const std::string no = R"("m_condition": {"$type": "Answer"})";
    const std::string always = R"("isForceTrueCondition": true)";
    const std::string open = R"("m_playMode": "Play")";
    // A fails and B has a play mode but no condition, which does not count as fulfilled, so no
    // music starts.
    EXPECT_EQ(change(Music("A", no) + "," + Music("B", open)), "");
    // B is the first that holds. The last entry would hold too but is not reached.
    EXPECT_EQ(change(Music("A", no) + "," + Music("B", yes) + "," + Music("A", always)), "B");
    EXPECT_EQ(change(Music("A", always)), "A");
    EXPECT_TRUE(FNSound::SoundManager::Music()->IsPlaying("A"));
    // The entry names B, yet stopping ends A, the music that is playing. The check waits 1.1 s
    // because the end need not be immediate.
    change(Music("B", always + R"(, "m_playMode": "Stop")"));
    sound.Run(1.1);
    EXPECT_FALSE(FNSound::SoundManager::Music()->IsPlaying("A"));
}

TEST(SceneBasedChangers, DriveWhateverCanBeHeard) {
    FNSound::SoundWorld sound;
    // Here the condition sits on the changer's own object and not on a child as above.
    sound.LoadScene("Here", R"({"$name": "Changer", "$components": [{"$type": "SceneBasedFnsPlayableChanger"},
        {"$type": "SceneBasedFnsPlayableCondition", "isForceTrueCondition": true,
         "m_fnsPlayable": {"$type": "FNSSePlayableBehaviour", "CueName": "Loop"}}]})");
    Host::SceneObject::FindFirst<SceneBasedFnsPlayableChanger>()->ChangeFnsPlayableFromConditions();
    EXPECT_TRUE(FNSound::SoundManager::SE()->FindPlaying("Loop"));

    const auto radio = Host::SceneObject::Create("Radio");
    const auto source = radio->Add<FNSound::FNSSource>();
    // The given cue replaces the one in the source on the same object, and is then played.
    radio->Add<SeInvoker>()->PlayFNSSourceWithPlayQue("Short");
    EXPECT_EQ(source->PlayCue, "Short");
    EXPECT_TRUE(FNSound::SoundManager::SE()->FindPlaying("Short"));
}

TEST(VoiceVfx, TellsHowLoudABusIs) {
    FNSound::SoundWorld sound;
    EXPECT_EQ(FNSound::VoiceVfx::GetBusLevel("Out"), 0);
    FNSound::SoundManager::SE()->Play2D("Loop");
    sound.Run(0.2);
    EXPECT_NEAR(FNSound::VoiceVfx::GetBusLevel("Out"), 0.354, 0.004);
    // Without a manager the level is 0 again, and asking for it does no harm.
    Host::DestroyNow(sound.manager->Self());
    EXPECT_EQ(FNSound::VoiceVfx::GetBusLevel("Out"), 0);
}

}  // namespace
}  // namespace Fennic::Solvane::Sound
