/*
 * Checks where a cue stands after a number of 20 ms frames, and what it tells or plays on the way.
 * Cues are written as JSON, started by a SoundPlayer and moved on by RunFrames, so the expected
 * times are exact and do not depend on a clock. Tags and beats arrive during RunFrames; sound is
 * judged by a SoundCapture made before the frames it should hear.
 */
#include "SoundStudio.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

TEST(TimeLine, TellsTagsAndBeatsInTheFrameThatPassesThem) {
    SoundStudio studio;
    const auto sheet = studio.Sheet("bgm", {R"({ "name": "Song", "tracks": [ { "wave": "440:2000" } ],
        "tags": [ { "atMs": 100, "tag": "b" }, { "tag": "a" }, { "atMs": 2000, "tag": "end" } ],
        "beat": { "bpm": 120 } })"});
    std::vector<std::string> heard;
    int frame = 0;
    const auto log = [&](const std::string& text) { heard.push_back(fmt::format("{}:{}", text, frame)); };
    const auto tags = studio.system.TagsAsObservable().Subscribe([&](const SequencerTag& tag) { log(tag.tag); });
    const auto beats = studio.system.BeatsAsObservable().Subscribe(
        [&](const BeatPosition& beat) { log(fmt::format("{}.{}", beat.bar, beat.beat)); });
    SoundPlayer player;
    player.SetCue(sheet, "Song");
    const Playback playback = player.Start();
    for (frame = 1; frame <= 110; ++frame) {
        studio.RunFrames(1);
        if (frame == 30) {
            // 600 ms have passed, and a beat at 120 bpm lasts 500 ms: that is 1.2 beats.
            EXPECT_NEAR(playback.Beat().value().progress, 0.2, 1e-5);
            player.Pause(true);
        } else if (frame == 40) {
            player.Pause(false);
        }
    }
    // Frame n covers the 20 ms from (n - 1) * 20, so b at 100 ms falls into frame 6 and the beat
    // at 500 ms into frame 26. The pause lasts ten frames, which moves the beat at 1000 ms from
    // frame 51 to 61. The tag at 2000 ms, the very end, still belongs to the last frame of the
    // cue, 110.
    EXPECT_EQ(heard, (std::vector<std::string>{"a:1", "0.0:1", "b:6", "0.1:26", "0.2:61", "0.3:86", "end:110"}));
}

TEST(TimeLine, TellsATagEveryRoundAtAnySpeed) {
    SoundStudio studio;
    const auto sheet =
        studio.Sheet("se", {R"({ "name": "Loop", "lengthMs": 10, "loop": true, "tags": [ { "tag": "x" } ] })"});
    int rounds = 0;
    const auto tags = studio.system.TagsAsObservable().Subscribe([&] { ++rounds; });
    for (const float speed : {0.37f, 1.1f, 7.3f}) {
        SoundPlayer player;
        player.SetCue(sheet, "Loop");
        player.SetRatio(speed);
        player.Start();
        rounds = 0;
        studio.RunFrames(50);
        // 50 frames are 1000 ms, so at speed 1.1 the 10 ms loop begins 110 rounds. At 7.3 one
        // frame spans 146 ms and has to tell the tag of 14 or 15 rounds.
        EXPECT_EQ(rounds, std::ceil(100 * speed));
        player.StopNow();
        studio.RunFrames(1);
    }
}

TEST(TimeLine, AListenerMayDestroyThePlayerAndStartAnotherCue) {
    SoundStudio studio;
    const auto sheet =
        studio.Sheet("se", {R"({ "name": "One", "tags": [ { "tag": "go" } ] })",
                            R"({ "name": "Two", "lengthMs": 30, "loop": true, "tags": [ { "tag": "on" } ] })"});
    auto one = std::make_unique<SoundPlayer>();
    SoundPlayer two;
    one->SetCue(sheet, "One");
    one->Start();
    int rounds = 0;
    const auto tags = studio.system.TagsAsObservable().Subscribe([&](const SequencerTag& tag) {
        if (tag.tag == "go") {
            // Destroys the very player whose tag is being told, so the delivery may not need it
            // after this call.
            one.reset();
            two.SetCue(sheet, "Two");
            two.Start();
        } else {
            ++rounds;
        }
    });
    studio.RunFrames(1);
    // Two was started during the frame and begins with the next one. Its 30 ms loop then tells 10
    // tags in 300 ms.
    EXPECT_EQ(rounds, 0);
    studio.RunFrames(15);  // 300 ms
    EXPECT_EQ(rounds, 10);
    two.Stop();
    studio.RunFrames(15);
    EXPECT_EQ(rounds, 10);
}

TEST(TimeLine, ATrackCanSoundSeveralTimes) {
    SoundStudio studio;
    const auto sheet = studio.Sheet("bgm", {R"({ "name": "Bells", "lengthMs": 600,
        "tracks": [ { "wave": "440:100", "atMs": [ 100, 400 ] } ] })"});
    SoundPlayer player;
    player.SetCue(sheet, "Bells");
    player.Start();
    SoundCapture heard;
    studio.RunFrames(30);
    for (const int silent : {0, 200, 300, 500}) {
        EXPECT_EQ(heard.Rms(0, silent, silent + 100), 0) << silent;
    }
    EXPECT_GT(heard.Rms(0, 100, 200), 0.1);
    // The second sounding plays the wave from its beginning again, so both are equally loud.
    EXPECT_FLOAT_EQ(heard.Rms(0, 100, 200), heard.Rms(0, 400, 500));
}

TEST(TimeLine, MovesFromBlockToBlock) {
    SoundStudio studio;
    const auto sheet = studio.Sheet("bgm", {R"({ "name": "Blocks",
        "tracks": [ { "wave": "300:500" }, { "wave": "600:500", "atMs": 500 }, { "wave": "900:500", "atMs": 1000 } ],
        "blocks": [ { "endMs": 500, "next": 0 }, { "endMs": 1000, "next": 2 }, { "endMs": 1500 } ] })"});
    const auto hear = [&](bool takesBack) {
        SoundPlayer player;
        player.SetCue(sheet, "Blocks");
        const Playback playback = player.Start();
        SoundCapture heard;
        studio.RunFrames(12);
        // After 240 ms block 0 is still playing, and by itself it would repeat. Now block 1
        // follows at 500 ms, then block 2, which has no next and ends the cue at 1500 ms, after
        // all 75 frames. The -1 withdraws the choice, so block 0 sounds three times at 300 Hz.
        playback.SetNextBlock(1);
        if (takesBack) {
            playback.SetNextBlock(-1);
        }
        studio.RunFrames(63);
        EXPECT_EQ(player.Status(), takesBack ? PlayerStatus::Playing : PlayerStatus::PlayEnd);
        return std::vector<long>{std::lround(heard.Frequency(0, 0, 500)), std::lround(heard.Frequency(0, 500, 1000)),
                                 std::lround(heard.Frequency(0, 1000, 1500))};
    };
    EXPECT_EQ(hear(false), (std::vector<long>{300, 600, 900}));
    EXPECT_EQ(hear(true), (std::vector<long>{300, 300, 300}));
}

TEST(TimeLine, StartsWhereATimeLeadsAlongTheBlocks) {
    SoundStudio studio;
    const auto sheet = studio.Sheet(
        "bgm", {R"({ "name": "Blocks", "blocks": [
            { "endMs": 500, "next": 2 }, { "endMs": 700, "next": 2 }, { "endMs": 1000, "next": 1 } ] })",
                R"({ "name": "Loop", "lengthMs": 300, "loop": true })", R"({ "name": "Once", "lengthMs": 300 })"});
    struct Case {
        const char* cue;
        int block;
        int startMs;
        double positionMs;
    };
    // The start time is followed along the blocks. From block 0, 900 ms use up its 500 and the 300
    // of block 2, and the last 100 lead into block 1, to 600. Blocks 1 and 2 form a circle of 500
    // ms, so a million rounds drop out and 10 ms remain: 710. Once is over at 300 ms, so a start
    // there has no position and gives -1.
    for (const Case& each : {Case{"Blocks", 0, 600, 800}, Case{"Blocks", 0, 900, 600}, Case{"Blocks", 1, 250, 750},
                             Case{"Blocks", 0, 500 + 500 * 1'000'000 + 10, 710}, Case{"Loop", 0, 1000, 100},
                             Case{"Once", 0, 200, 200}, Case{"Once", 0, 300, -1}}) {
        SoundPlayer player;
        player.SetCue(sheet, each.cue);
        player.SetFirstBlock(each.block);
        player.SetStartTime(each.startMs);
        const Playback playback = player.Start();
        EXPECT_NEAR(playback.PositionMs(), each.positionMs, 1e-6) << each.cue << " " << each.startMs;
        EXPECT_EQ(player.Status(), each.positionMs < 0 ? PlayerStatus::PlayEnd : PlayerStatus::Playing);
        EXPECT_EQ(player.Start().PositionMs(), 0) << "both count for the next start only";
    }
}

TEST(TimeLine, StopsOtherCues) {
    SoundStudio studio;
    studio.Project(R"({ "categories": [ { "name": "AMBIENTVolume" } ] })");
    const auto sheet = studio.Sheet(
        "se",
        {R"({ "name": "X_LP", "loop": true, "releaseMs": 40, "tracks": [ { "wave": "440:1000" } ] })",
         R"({ "name": "X_LPE", "stops": { "cues": [ "X_LP" ] } })",
         R"({ "name": "Wind", "loop": true, "categories": [ "AMBIENTVolume" ], "tracks": [ { "wave": "300:1000" } ] })",
         R"({ "name": "AMBIENTStop", "stops": { "categories": [ "AMBIENTVolume" ] } })"});
    for (const auto& [loop, end] : {std::pair("X_LP", "X_LPE"), std::pair("Wind", "AMBIENTStop")}) {
        SoundPlayer looping;
        SoundPlayer ending;
        looping.SetCue(sheet, loop);
        ending.SetCue(sheet, end);
        looping.Start();
        // 100 frames are 2000 ms, twice the length of the wave, so the loop must be what keeps it
        // playing.
        studio.RunFrames(100);
        EXPECT_EQ(looping.Status(), PlayerStatus::Playing);
        ending.Start();
        studio.RunFrames(1);
        EXPECT_EQ(looping.Status(), PlayerStatus::Playing) << "it is being released";
        // The 40 ms release of X_LP takes two frames: it still plays one frame after the other
        // cue's start, and has stopped two frames later. Wind names no release, yet has to pass
        // the same checks.
        studio.RunFrames(2);
        EXPECT_EQ(looping.Status(), PlayerStatus::Stop);
    }
}

}  // namespace
}  // namespace Host
