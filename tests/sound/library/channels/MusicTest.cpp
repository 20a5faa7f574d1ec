/*
 * Checks how pieces of music replace one another, and how fades, blocks and start times carry over
 * between requests. Starting a piece fades out the one before, so the tests let time pass and then
 * look at which cues still play and at the pitch and loudness that remain. A sounds at 300 hertz
 * and B at 400, both with a loudness of 0.25 when unfaded.
 */
#include "host/content/Scenes.h"
#include "host/frame/Clock.h"
#include "sound/library/SoundWorld.h"

#include <gtest/gtest.h>

namespace FNSound {
namespace {

struct MusicTest : testing::Test {
    void Play(const char* cue, float fadeTime) {
        music->StartFade(cue, {}, {}, fadeTime, FadeType::Volume, 1, true, 0);
    }

    SoundWorld sound;
    Host::Ref<MusicManager> music = SoundManager::Music();
};

TEST_F(MusicTest, OnlyTheNewestPieceKeepsSounding) {
    Play("A", 0);
    sound.Run(0.3);
    Play("B", 2);
    sound.Run(0.3);
    // A returns while B is still fading in, so B has to turn into a fade-out. B's fade was 2
    // seconds long and 0.3 have passed.
    Play("A", 0.5f);
    EXPECT_TRUE(music->IsPlaying("B"));
    sound.Run(1.8);
    EXPECT_FALSE(music->IsPlaying("B")) << "it had 1.7 seconds left";
    EXPECT_NEAR(sound.Heard(), 300, 3);
    EXPECT_NEAR(sound.Loudness(), 0.25, 0.0025);
}

TEST_F(MusicTest, APieceThatComesBackIsTheOneToStop) {
    for (const char* const cue : {"A", "B", "A"}) {
        Play(cue, 0.5f);
        // Longer than the fade, so each change is complete before the next piece starts.
        sound.Run(0.6);
    }
    music->Stop(0.1f, FadeType::Volume);
    sound.Run(1);
    EXPECT_EQ(sound.Heard(), 0);
}

TEST_F(MusicTest, WithoutANameTheNewestPieceIsMeant) {
    // Both orders are tried, so that the result cannot depend on which of the two pieces came
    // first. The loudness expected is half of 0.25.
    for (const auto& [older, newer, hertz] : {std::tuple("A", "B", 400), {"B", "A", 300}}) {
        Play(older, 0);
        sound.Run(0.3);
        Play(newer, 2);
        sound.Run(0.3);
        music->StartFade("", {}, {}, 0.2f, FadeType::Volume, 0.5f, false, 0);
        sound.Run(2);
        EXPECT_FALSE(music->IsPlaying(older));
        EXPECT_NEAR(sound.Heard(), hertz, 4);
        EXPECT_NEAR(sound.Loudness(), 0.125, 0.00125);
    }
}

TEST_F(MusicTest, FadesGoOnAcrossScenes) {
    Play("A", 0);
    // Makes the level time large before the change of scene sets it back. A fade timed by that
    // clock would be thrown off, whereas B's must end 1 second after its start.
    sound.Run(5);
    Play("B", 1);
    sound.Run(0.5);
    const auto loading = Host::Scenes::LoadAsync("Empty", Host::Scenes::Mode::Replace);
    sound.Run(0.04);
    ASSERT_TRUE(loading.IsDone());
    EXPECT_LT(Host::Clock::LevelTime(), 0.1);
    EXPECT_LT(sound.Loudness(), 0.24);
    sound.Run(0.5);
    EXPECT_FALSE(music->IsPlaying("A"));
    EXPECT_NEAR(sound.Loudness(), 0.25, 0.0025);
}

TEST_F(MusicTest, AThirdPieceCutsTheFirst) {
    Play("A", 0);
    Play("B", 0);
    Play("Blocks", 0);
    // At most two pieces sound together: the third one ends the oldest at once and leaves the
    // second to fade out.
    EXPECT_FALSE(music->IsPlaying("A"));
    EXPECT_TRUE(music->IsPlaying("B")) << "fades out";
    sound.Run(1.1);
    EXPECT_FALSE(music->IsPlaying("B"));
    music->Stop(0, FadeType::Volume);
    EXPECT_EQ(sound.Heard(), 0);
}

TEST_F(MusicTest, MovesFromBlockToBlock) {
    music->SetBlockIndex("Blocks", 1);
    Play("Blocks", 0);
    EXPECT_NEAR(sound.Heard(), 600, 6) << "it begins there";
    // Asks for block 0 and then for the present block 1, which cancels the pending move instead of
    // queuing another.
    music->SetBlockIndex("", 0);
    music->SetBlockIndex("Blocks", 1);
    EXPECT_EQ(music->GetNextBlockIndex(), -1) << "the present one takes the request back";
    sound.Run(0.5);
    EXPECT_NEAR(sound.Heard(), 600, 6);
    music->SetBlockIndex("Blocks", 0);
    music->SeqCallback("00-Rise@x-Calm@1-Calm");
    sound.Run(0.5);
    // Two equal tones of different pitch add up in power: 0.25 times the square root of 2 is about
    // 0.354.
    EXPECT_NEAR(sound.Loudness(), 0.354, 0.004) << "a second tone plays with that label";
}

TEST_F(MusicTest, AStartTimeCountsForOneRequest) {
    music->SetStartTime(500);
    Play("A", 0);
    EXPECT_NEAR(music->GetTime("A"), 500, 1);
    // B is given no start time and begins at 0, since A used up the 500.
    Play("B", 0);
    EXPECT_NEAR(music->GetTime("B"), 0, 1);
}

}  // namespace
}  // namespace FNSound
