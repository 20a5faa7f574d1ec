/*
 * Checks the player: when its settings take hold, how time passes, what happens when too many
 * playbacks sound, and what the band filter lets through. A player holds settings and starts
 * playbacks from them; the mixer moves these on as the studio runs its frames of 20 ms. Changed
 * settings reach running playbacks only through UpdateAll. Positions are exact and can be worked
 * out by counting frames, while levels and frequencies are measured from a capture with some
 * tolerance.
 */
#include "SoundStudio.h"

#include "host/sound/mixer/SoundMixer.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

constexpr const char* Tone = R"({ "name": "Tone", "tracks": [ { "wave": "440:2000" } ] })";

TEST(SoundPlayer, AppliesSettingsToRunningPlaybacksOnlyOnUpdate) {
    SoundStudio studio;
    SoundPlayer player;
    EXPECT_EQ(player.Status(), PlayerStatus::Stop);
    player.SetCue(studio.Sheet("se", {Tone}), "Tone");
    const Playback first = player.Start();
    EXPECT_EQ(player.Status(), PlayerStatus::Playing);

    SoundCapture heard;
    studio.RunFrames(5);
    // Set at 100 ms but applied at 200, so the second stretch still has the old level. The last
    // one begins at 210 to leave out the change itself.
    player.SetVolume(0.5f);
    studio.RunFrames(5);
    player.UpdateAll();
    studio.RunFrames(5);
    EXPECT_NEAR(heard.Rms(0, 0, 100), 0.25, 0.0025);
    EXPECT_NEAR(heard.Rms(1, 100, 200), 0.25, 0.0025);
    EXPECT_NEAR(heard.Rms(0, 210, 300), 0.125, 0.00125);

    const Playback second = player.Start();
    EXPECT_NE(second.Id(), first.Id());
    studio.RunFrames(1);
    // Fifteen frames and one more make 320 ms for the first playback. The player's own time
    // follows the newest one, and a playback that has ended reports -1.
    EXPECT_EQ(first.PositionMs(), 320);
    EXPECT_EQ(second.PositionMs(), 20);
    EXPECT_EQ(player.TimeMs(), 20);

    player.StopNow();
    EXPECT_EQ(player.Status(), PlayerStatus::Stop);
    EXPECT_EQ(second.PositionMs(), -1);
}

TEST(SoundPlayer, MovesToneAndTimeTogether) {
    SoundStudio studio;
    SoundPlayer player;
    player.SetCue(studio.Sheet("se", {Tone}), "Tone");
    // 1200 cents are an octave, from 440 to 880 Hz. With both settings the cue also runs at double
    // pace: 25 frames last 500 ms but cover 1000, so 50 frames use up all 2000.
    player.SetPitch(1200);
    player.SetRatio(2);
    SoundCapture heard;
    player.Start();
    studio.RunFrames(25);
    EXPECT_DOUBLE_EQ(player.TimeMs(), 1000);
    EXPECT_NEAR(heard.Frequency(0, 0, 500), 880, 0.5);
    EXPECT_EQ(player.Status(), PlayerStatus::Playing);
    studio.RunFrames(25);
    EXPECT_EQ(player.Status(), PlayerStatus::PlayEnd);
    EXPECT_EQ(player.TimeMs(), 0);
}

TEST(SoundPlayer, GoesOnWhenTheDeviceStandsStillOrIsLost) {
    SoundStudio studio;
    SoundPlayer player;
    player.SetCue(studio.Sheet("se", {Tone}), "Tone");
    player.Start();
    // From here on the mixing is left to whoever calls Mix. When nobody does, frames take over
    // after half a second, so 1000 ms of frames move the cue by only 500.
    studio.system.SetPulled(true);
    studio.RunFrames(50);  // the first half second passes in waiting for the device
    EXPECT_NEAR(player.TimeMs(), 500, 20);

    SoundCapture mixedByTheFrame;
    std::array<float, 2 * BlockFrames> pairs;
    for (int frame = 0; frame < 20; ++frame) {
        studio.system.Mixer().Mix(BlockFrames, pairs.data());  // it asks again
        studio.RunFrames(1);
    }
    // Now that blocks are asked for again, the frames mix nothing. Only the 20 blocks move the
    // time, by about 107 ms.
    EXPECT_EQ(mixedByTheFrame.Milliseconds(), 0);
    studio.system.SetPulled(false);  // it is unplugged after 607 of the 2000 ms
    // Adds 1200 ms to the 607, which makes 1807. Eleven more frames reach 2027 and pass the end.
    studio.RunFrames(60);
    EXPECT_EQ(player.Status(), PlayerStatus::Playing);
    studio.RunFrames(11);
    EXPECT_EQ(player.Status(), PlayerStatus::PlayEnd);
}

TEST(SoundPlayer, EndsTheOldestThatDoesNotLoopWhenTooManySound) {
    SoundStudio studio;
    const auto sheet = studio.Sheet(
        "se", {R"({ "name": "Loop", "lengthMs": 9000, "loop": true })", R"({ "name": "Once", "lengthMs": 9000 })"});
    SoundPlayer loops;
    SoundPlayer others;
    loops.SetCue(sheet, "Loop");
    others.SetCue(sheet, "Once");
    const Playback loop = loops.Start();
    const Playback oldest = others.Start();
    const Playback second = others.Start();
    // Brings the number of playbacks to 128: the loop, the oldest, the second and these 125. The
    // next start ends the oldest that does not loop, although the loop itself is older. No frame
    // runs, so those alive stay at position 0.
    for (int i = 3; i < 128; ++i) {
        others.Start();
    }
    EXPECT_EQ(oldest.PositionMs(), 0);
    others.Start();
    EXPECT_EQ(oldest.PositionMs(), -1);
    EXPECT_EQ(second.PositionMs(), 0);
    EXPECT_EQ(loop.PositionMs(), 0);
}

TEST(SoundPlayer, SurvivesSettingsThatAreNoNumbers) {
    SoundStudio studio;
    const auto sheet = studio.Sheet("se", {Tone});
    // Both players share one mixer, where a single sample that is no number would spoil the sum.
    // The level expected below is that of the good player alone.
    const float none = std::numeric_limits<float>::quiet_NaN();
    SoundPlayer broken;
    broken.SetCue(sheet, "Tone");
    broken.SetVolume(none);
    broken.SetBandPass(none, none);
    broken.SetRatio(none);
    broken.SetControl("Any", none);
    broken.Start();
    SoundPlayer good;
    good.SetCue(sheet, "Tone");
    good.SetBandPass(0, 0.9f);
    good.Start();
    SoundCapture heard;
    studio.RunFrames(10);
    EXPECT_NEAR(heard.Rms(0, 20, 200), 0.25, 0.0025);
}

TEST(SoundPlayer, CutsWhatLiesOutsideTheBand) {
    SoundStudio studio;
    const auto sheet = studio.Sheet("se", {R"({ "name": "Low", "tracks": [ { "wave": "200:1000" } ] })",
                                           R"({ "name": "High", "tracks": [ { "wave": "5000:1000" } ] })"});
    const auto rms = [&](const char* cue, float low, float high) {
        SoundPlayer player;
        player.SetCue(sheet, cue);
        player.SetBandPass(low, high);
        SoundCapture heard;
        player.Start();
        studio.RunFrames(10);
        player.StopNow();
        // Lets the stopped sound die away, so that nothing of it gets into the next capture.
        studio.RunFrames(2);
        // In decibels against the unfiltered tone: -30 means a level below 0.008, and -1 one above
        // 0.22.
        return 20 * std::log10(heard.Rms(0, 50, 200) / 0.25f);
    };
    EXPECT_LT(rms("High", 0, 0.5f), -30);
    EXPECT_GT(rms("Low", 0, 0.5f), -1);
    EXPECT_LT(rms("Low", 0.75f, 1), -30);
    EXPECT_GT(rms("High", 0.5f, 1), -1);

    const auto samples = [&](bool hasFilter) {
        SoundPlayer player;
        player.SetCue(sheet, "Low");
        if (hasFilter) {
            player.SetBandPass(0, 1);
        }
        SoundCapture heard;
        player.Start();
        studio.RunFrames(10);
        player.StopNow();
        studio.RunFrames(2);
        return heard.Samples();
    };
    // The full band must give the very same samples, not just similar ones, as no filter.
    EXPECT_EQ(samples(true), samples(false));
}

}  // namespace
}  // namespace Host
