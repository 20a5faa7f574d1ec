/*
 * Runs timelines written as JSON through a TimelinePlayer and checks what the music, effect and
 * voice managers then play. Each test hands its tracks to Make, which writes the timeline, loads a
 * scene and finds the player; the test then steps time with Run and compares the result. Expected
 * values depend on the summed Run times set against clip starts and durations, so changing one
 * step moves every later check in that test.
 */
#include "host/animation/timelines/TimelinePlayer.h"
#include "sound/library/SoundWorld.h"

#include <gtest/gtest.h>

namespace FNSound {
namespace {

struct SoundTrackTest : testing::Test {
    /// A player of these tracks, bound to an object to the right.
    void Make(const std::string& tracks) {
        // The tracks are pasted inside the JSON array, so several are passed comma-separated
        // without outer brackets. The timeline is written before the scene whose player names it
        // is loaded.
        sound.Write("timeline.json", R"({"length": 5, "tracks": [)" + tracks + "]}");
        sound.LoadScene("Here", R"({"$name": "Stage", "$components": [{"$type": "TimelinePlayer",
            "m_timeline": "Timeline", "m_bindings": [{"track": "Bound", "to": "#thing"}]}]},
            {"$name": "Thing", "$id": "thing", "$position": [2, 0, 0]})");
        player = Host::SceneObject::FindFirst<Host::TimelinePlayer>();
    }

    // Lists music first, then the three named effects in fixed order, then voice 3. Each name
    // carries a trailing space, but "voice" does not, so expected strings must match that. Other
    // effects and voices go unreported and need their own check.
    static std::string Playing() {
        std::string cues;
        if (const auto music = SoundManager::Music()->GetFirstPlayingFNSound3d("")) {
            cues += music->GetCueName() + " ";
        }
        for (const char* const cue : {"Loop", "Menu", "TwoTones"}) {
            cues += SoundManager::SE()->FindPlaying(cue) ? std::string(cue) + " " : "";
        }
        return cues + (SoundManager::Voice()->IsPlaying(3) ? "voice" : "");
    }

    SoundWorld sound;
    // Empty until Make has run. Declared after the sound world, so it is released before that
    // world is destroyed.
    Host::Ref<Host::TimelinePlayer> player;
};

TEST_F(SoundTrackTest, PauseStopsAllButTheMusic) {
    Make(R"({"$type": "FNSMusicTrack", "clips": [
                {"start": 0, "duration": 3, "content": {"Behaviour": {"CueName": "A"}}}]},
            {"$type": "FNSSeTrack", "name": "Bound", "clips": [
                {"start": 0.5, "duration": 2, "content": {"Behaviour": {"CueName": "Loop", "PlayerId": 9}}},
                {"start": 1, "duration": 2, "content": {"Behaviour": {"CueName": "Menu"}}}]},
            {"$type": "FNSVoiceTrack", "clips": [
                {"start": 0.5, "content": {"Behaviour": {"CueName": "Hello_ja", "CharacterId": 3}}}]})");
    player->Play();
    sound.Run(0.1);
    EXPECT_EQ(Playing(), "A ");
    sound.Run(1.2);
    // At 1.3 s Menu's start at 1 has passed, but Loop's clip runs until 2.5 and still holds the
    // track.
    EXPECT_EQ(Playing(), "A Loop voice") << "one clip of a track at a time";
    const auto effect = SoundManager::SE()->FindPlaying("Loop");
    EXPECT_EQ(effect->PlayerId(), 2) << "fixed ones are counted round";
    // The 2 is the x position of Thing, reached through the track's "Bound" binding.
    EXPECT_EQ(effect->Place()->Position().x, 2);
    player->Pause();
    sound.Run(0.1);
    EXPECT_EQ(Playing(), "A ");
    player->Resume();
    sound.Run(0.1);
    EXPECT_EQ(Playing(), "A Loop voice");
    sound.Run(1.4);
    // At about 2.8 s Loop's clip is over and Menu's has begun, yet Loop is still heard: the end of
    // a clip does not cut its effect.
    EXPECT_EQ(Playing(), "A Loop Menu ") << "an effect lasts as long as it is";
}

TEST_F(SoundTrackTest, PauseLeavesWhatOthersPlayOnTheSamePlayers) {
    Make(R"({"$type": "FNSSeTrack", "clips": [
                {"duration": 5, "content": {"Behaviour": {"CueName": "Loop", "PlayerId": 2}}}]},
            {"$type": "FNSVoiceTrack", "clips": [{"content": {"Behaviour": {"CueName": "Hello_ja", "CharacterId": 3}}}]})");
    player->Play();
    sound.Run(0.1);
    // Menu goes to effect player 2, the one the clip asked for, so a pause that silenced players
    // by number would stop it too.
    SoundManager::SE()->PlayCore({}, "Menu", {}, {}, 2);
    SoundManager::Voice()->PlayCore({}, "Cry", {}, {}, 4);
    player->Pause();
    sound.Run(0.1);
    EXPECT_EQ(Playing(), "Menu ");
    EXPECT_TRUE(SoundManager::Voice()->IsPlaying(4));
}

TEST_F(SoundTrackTest, AnEffectLeavesALoopWhereItIs) {
    SoundManager::SE()->PlayCore({}, "Loop", glm::vec3(0, 0, 9), {}, 5);
    Make(R"({"$type": "FNSSeTrack", "name": "Bound", "clips": [{"content": {"Behaviour": {"CueName": "TwoTones"}}}]})");
    player->Play();
    sound.Run(0.1);
    EXPECT_EQ(SoundManager::SE()->FNSound3DList()[5]->Place()->Position().z, 9);
    EXPECT_EQ(SoundManager::SE()->CurrentFNSound3D()->Place()->Position().x, 2);
}

TEST_F(SoundTrackTest, AClipThatIsEnteredLateStartsInsideItsCue) {
    Make(R"({"$type": "FNSMusicTrack", "clips": [
                {"start": 0, "duration": 5, "content": {"Behaviour": {"CueName": "A", "StartTime": 100}}}]},
            {"$type": "FNSSeTrack", "clips": [
                {"start": 0, "duration": 5, "content": {"Behaviour": {"CueName": "Loop"}}}]})");
    player->SetTime(1.5);
    player->Play();
    sound.Run(0.02);
    // 1.5 s into the clip plus its StartTime of 100 ms gives 1600 ms.
    EXPECT_NEAR(SoundManager::Music()->GetTime("A"), 1600, 1);
    // 1500 ms becomes 1000, so the offset is cut down, not rounded.
    EXPECT_NEAR(SoundManager::SE()->FindPlaying("Loop")->GetTime(), 1000, 1) << "in whole seconds";
}

TEST_F(SoundTrackTest, AMusicClipAcceptsAnOcclusionAndPlaysWithout) {
    Make(R"({"$type": "FNSMusicTrack", "clips": [{"content": {"Behaviour": {"CueName": "B", "Occlusion": 1}}}]})");
    player->Play();
    sound.Run(0.1);
    EXPECT_NEAR(sound.Heard(), 400, 4);
    EXPECT_EQ(sound.log, std::vector<std::string>());
}

TEST_F(SoundTrackTest, AClipThatSteersTheMusicNeedsNoDuration) {
    Make(R"({"$type": "FNSMusicTrack", "clips": [
                {"start": 0, "duration": 0.5, "content": {"Behaviour": {"CueName": "A"}}},
                {"start": 1, "content": {"$type": "FNSMusicStopPlayableAsset"}}]})");
    player->Play();
    sound.Run(0.9);
    // The music clip ended at 0.5 s, but its cue plays on until the stop clip at 1 s.
    EXPECT_EQ(Playing(), "A ");
    sound.Run(0.3);
    EXPECT_EQ(Playing(), "");
}

TEST_F(SoundTrackTest, ClipsSteerTheMusic) {
    Make(R"({"$type": "FNSMusicTrack", "clips": [
                {"start": 0, "duration": 0.5, "content": {"Behaviour": {"CueName": "A", "Stem1Vol": 0}}},
                {"start": 1, "duration": 0.5,
                 "content": {"$type": "FNSMusicAisacPlayableAsset", "Behaviour": {"Stem1Vol": 1}}},
                {"start": 2, "duration": 0.5,
                 "content": {"$type": "FNSMusicFadePlayableAsset", "Behaviour": {"EndFadeValue": 0.5}}},
                {"start": 3, "duration": 0.5,
                 "content": {"$type": "FNSMusicBlockPlayableAsset", "Behaviour": {"BlockIndex": 1}}},
                {"start": 4, "duration": 0.5,
                 "content": {"$type": "FNSMusicStopPlayableAsset", "Behaviour": {"FadeoutTime": 0}}}]})");
    player->Play();
    std::vector<float> loudness;
    for (int second = 0; second < 5; ++second) {
        sound.Run(0.88);
        // Samples fall at 0.88, 1.76, 2.64, 3.52 and 4.4 s, one after each clip's start. Rounding
        // to two decimals makes the exact comparison below possible.
        loudness.push_back(std::round(sound.Loudness() * 100) / 100);
    }
    // Raising the stem lifts 0.25 to 0.35, the fade to 0.5 halves that to about 0.18, the block
    // change leaves it alone, and the stop gives 0.
    EXPECT_EQ(loudness, (std::vector{0.25f, 0.35f, 0.18f, 0.18f, 0.0f}));
    EXPECT_EQ(SoundManager::Music()->GetNextBlockIndex(), 1);
}

}  // namespace
}  // namespace FNSound
