/*
 * Checks what a sound project adds to plain cues: categories that pause together, labels that
 * choose tracks, controls that bend volumes, and buses with snapshots. Most tests load the project
 * below into a studio, start cues that refer to it by name and measure what comes out. Settings
 * made on the system reach running sounds with the next frames, except for global labels, which
 * are read at the start of a playback; those made on a player wait for UpdateAll. Names that the
 * project lacks do not throw but end up in the list of errors.
 */
#include "CountAllocations.h"
#include "SoundStudio.h"

#include "host/sound/banks/LittleEndian.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

// Curves are lists of points, from the control's value to a factor on the volume. "Side" passes
// half of its sound on to "MasterOut", so a cue sent there is heard at 0.125 instead of 0.25.
// "Opening" names no bus and so leads each back to its own volume.
constexpr const char* Project = R"({
    "categories": [ { "name": "SE" }, { "name": "SEVolume", "controls": [ "CategoryVolume" ] }, { "name": "System" } ],
    "selectors": { "FootStepsFloor": [ "Stone", "Light" ] },
    "controls": {
        "CategoryVolume": { "acts": [ { "on": "volume", "curve": [ [ 0, 0 ], [ 1, 1 ] ] } ] },
        "Occlusion": { "default": 0, "acts": [ { "on": "volume", "curve": [ [ 0, 1 ], [ 1, 0.2 ] ] } ] },
        "Dream": { "default": 0, "acts": [ { "bus": "MasterOut", "on": "volume", "curve": [ [ 0, 1 ], [ 1, 0.5 ] ] } ] }
    },
    "busSettings": { "Main": {
        "buses": [ { "name": "Side", "to": { "MasterOut": 0.5 } }, { "name": "MasterOut" } ],
        "snapshots": { "Quiet": { "MasterOut": { "volume": 0.2 } }, "Opening": {} } } }
})";

TEST(SoundProject, HoldsACueWhileAnyOfItsCategoriesIsPaused) {
    SoundStudio studio;
    studio.Project(Project);
    const auto sheet = studio.Sheet("se", {R"({ "name": "Game", "categories": [ "SE", "SEVolume" ],
                                                 "tracks": [ { "wave": "400:2000" } ] })",
                                           R"({ "name": "Menu", "categories": [ "System" ],
                                                "tracks": [ { "wave": "900:2000" } ] })"});
    SoundPlayer game;
    SoundPlayer menu;
    SoundPlayer late;
    game.SetCue(sheet, "Game");
    menu.SetCue(sheet, "Menu");
    late.SetCue(sheet, "Game");
    game.Start();
    menu.Start();
    studio.RunFrames(5);
    studio.system.PauseCategory("SE", true);
    studio.system.PauseCategory("SEVolume", true);
    // Starts while its categories are paused, so it counts as started but stays at 0 until both
    // are released.
    late.Start();
    SoundCapture heard;
    studio.RunFrames(10);
    EXPECT_NEAR(heard.Rms(0, 10, 200), 0.25, 0.0025) << "the menu alone";
    EXPECT_EQ(game.TimeMs(), 100);
    // The menu belongs to neither paused category and has run through all 15 frames. The game
    // stands at the 100 ms it had before the pause.
    EXPECT_EQ(menu.TimeMs(), 300);
    EXPECT_EQ(game.Status(), PlayerStatus::Playing);

    studio.system.PauseCategory("SE", false);
    studio.RunFrames(5);
    // "SEVolume" is still paused, and one paused category is enough to hold the cue.
    EXPECT_EQ(game.TimeMs(), 100);
    studio.system.PauseCategory("SEVolume", false);
    studio.RunFrames(5);
    // Both go on from where they stood, five frames further: the game from 100, the late one from
    // 0.
    EXPECT_EQ(game.TimeMs(), 200);
    EXPECT_EQ(late.TimeMs(), 100);
}

TEST(SoundProject, LabelsChooseTheTracks) {
    SoundStudio studio;
    studio.Project(Project);
    const auto sheet = studio.Sheet("se", {R"({ "name": "Step", "tracks": [
        { "wave": "300:3000", "when": { "FootStepsFloor": "Stone" } },
        { "wave": "600:3000", "when": { "FootStepsFloor": "Light" } } ] })"});
    SoundPlayer player;
    player.SetCue(sheet, "Step");
    // Each call plays 200 ms and rounds the measured frequency, so the result names the track that
    // is sounding.
    const auto tone = [&] {
        SoundCapture heard;
        studio.RunFrames(10);
        return std::lround(heard.Frequency(0, 20, 200));
    };
    player.Start();
    EXPECT_EQ(tone(), 300);
    // A running playback keeps the label it began with, even after UpdateAll. Only the start below
    // takes up "Light".
    studio.system.SetGlobalLabel("FootStepsFloor", "Light");
    player.UpdateAll();
    EXPECT_EQ(tone(), 300) << "the global label is taken at the start";
    player.StopNow();
    player.Start();
    EXPECT_EQ(tone(), 600);
    // The player's own label outranks the global one and, once updated, switches the track of a
    // running playback.
    player.SetLabel("FootStepsFloor", "Stone");
    EXPECT_EQ(tone(), 600);
    player.UpdateAll();
    EXPECT_EQ(tone(), 300);
}

TEST(SoundProject, AStemThatComesInLaterIsInStep) {
    SoundStudio studio;
    const auto sheet = studio.Sheet("bgm", {R"({ "name": "Stems",
        "tracks": [ { "wave": "440:3000", "volumeBy": "Stem1Vol" }, { "wave": "440:3000", "volumeBy": "Stem2Vol" } ],
        "controls": [ { "name": "Stem1Vol" }, { "name": "Stem2Vol", "default": 0 } ] })"});
    SoundPlayer player;
    player.SetCue(sheet, "Stems");
    player.Start();
    SoundCapture heard;
    studio.RunFrames(50);
    // The second stem has been running silently since the start. Two equal tones in step add up to
    // 0.5, twice the level of one; out of step they would give less.
    player.SetControl("Stem2Vol", 1);
    player.UpdateAll();
    studio.RunFrames(10);
    EXPECT_NEAR(heard.Rms(0, 800, 1000), 0.25, 0.0025);
    EXPECT_NEAR(heard.Rms(0, 1010, 1200), 0.5, 0.005);
}

TEST(SoundProject, ControlsActWhereTheyStand) {
    SoundStudio studio;
    studio.Project(Project);
    studio.system.AttachBusSetting("Main");
    const auto sheet = studio.Sheet("se", {R"({ "name": "Tone", "categories": [ "SEVolume" ], "buses": { "Side": 1 },
                                                 "tracks": [ { "wave": "440:5000" } ] })"});
    SoundPlayer player;
    // Attached before the start, so that later values of the control find their curve in this
    // playback.
    player.AttachControl("Occlusion");
    player.SetCue(sheet, "Tone");
    player.Start();
    const auto level = [&] {
        SoundCapture heard;
        studio.RunFrames(10);
        // Dividing by the level to be expected with all controls at rest makes each result the
        // plain product of the factors.
        return heard.Rms(0, 20, 200) / 0.125f;  // the side bus passes on one half
    };
    EXPECT_NEAR(level(), 1, 0.01);
    player.SetControl("Occlusion", 0.5f);
    player.UpdateAll();
    // Halfway along a curve from 1 to 0.2 lies 1 - 0.5 × 0.8, which is 0.6.
    EXPECT_NEAR(level(), 0.6, 0.01);
    studio.system.SetCategoryControl("SEVolume", "CategoryVolume", 0.5f);
    // The control of the category gives another half, 0.6 × 0.5, and needs no UpdateAll, as it
    // belongs to the system and not to the player.
    EXPECT_NEAR(level(), 0.3, 0.01);
    studio.system.SetMixerControl("Dream", 1);
    // "Dream" at 1 halves the master bus and thereby all that passes through it.
    EXPECT_NEAR(level(), 0.15, 0.01);
    studio.system.SetCategoryVolume("SEVolume", 2);
    // A category volume may be above 1: doubling takes 0.15 back to 0.3.
    EXPECT_NEAR(level(), 0.3, 0.01);
    EXPECT_TRUE(studio.TakeErrors().empty());
}

TEST(SoundProject, ControlsThatMoveInEveryFrameAllocateNothing) {
    SoundStudio studio;
    studio.Project(Project);
    studio.system.AttachBusSetting("Main");
    SoundPlayer player;
    player.SetCue(studio.Sheet("se", {R"({ "name": "Game", "loop": true, "categories": [ "SEVolume" ],
                                           "tracks": [ { "wave": "400:1000", "when": { "FootStepsFloor": "Stone" } } ] })"}),
                  "Game");
    player.AttachControl("Occlusion");
    player.Start();
    float value = 0;
    const auto move = [&] {
        for (int frame = 0; frame < 100; ++frame) {
            // Wraps round below 1, so each frame brings new values that really have to be worked
            // out.
            value = std::fmod(value + 0.1f, 1.0f);
            studio.system.SetMixerControl("Dream", value);
            studio.system.SetCategoryControl("SEVolume", "CategoryVolume", value);
            player.SetControl("Occlusion", value);
            player.UpdateAll();
            studio.RunFrames(1);
        }
    };
    // The first round may allocate while buffers grow to their size; only the second is counted.
    // Its 100 frames last 2000 ms and so cross the end of the looping wave as well.
    move();
    EXPECT_EQ(AllocationsOf(move), 0);
}

TEST(SoundProject, SnapshotsMoveTheBuses) {
    SoundStudio studio;
    studio.Project(Project);
    studio.system.AttachBusSetting("Main");
    SoundPlayer player;
    player.SetCue(studio.Sheet("se", {R"({ "name": "Tone", "tracks": [ { "wave": "440:9000" } ] })"}), "Tone");
    player.Start();
    studio.RunFrames(60);
    std::array<std::byte, 100> record{};
    studio.system.ReadBusLevels("MasterOut", record);
    // The record begins with the number of channels. The level of the first channel follows at
    // byte 4 and its peak at byte 36; for a pure tone the peak is the level times the square root
    // of two, 0.25 × 1.414 = 0.3536.
    EXPECT_EQ(LoadLittle<std::uint32_t>(std::span(record).first<4>()), 2u);
    EXPECT_NEAR(std::bit_cast<float>(LoadLittle<std::uint32_t>(std::span(record).subspan<4, 4>())), 0.25, 0.0025);
    EXPECT_NEAR(std::bit_cast<float>(LoadLittle<std::uint32_t>(std::span(record).subspan<36, 4>())), 0.3536, 0.001);

    SoundCapture heard;
    studio.system.ApplySnapshot("Quiet", 1000);
    studio.RunFrames(25);
    // After half of the 1000 ms the bus is halfway from 1 to 0.2, at 0.6.
    EXPECT_NEAR(heard.Rms(0, 480, 500) / 0.25, 0.6, 0.015);
    studio.system.ApplySnapshot("Opening", 500);  // from where it is
    studio.RunFrames(50);
    // The second snapshot takes over at 0.6 and needs 500 ms to get to 1. Its middle, at 750 ms,
    // is therefore 0.8; a jump to 0.2 or 1 first would show here.
    EXPECT_NEAR(heard.Rms(0, 740, 760) / 0.25, 0.8, 0.015);
    EXPECT_NEAR(heard.Rms(0, 1100, 1500) / 0.25, 1, 0.01);
}

TEST(SoundProject, PublishesWhatItDoesNotKnow) {
    SoundStudio studio;
    studio.Project(Project);
    SoundSystem& system = studio.system;
    // Begins with a byte that is not zero, which proves that an unknown bus clears the record
    // instead of leaving it alone.
    std::array<std::byte, 100> record{std::byte{1}};
    system.AttachBusSetting("x1");
    system.ApplySnapshot("x2", 0);
    system.SetMixerControl("x3", 1);
    system.SetCategoryVolume("x4", 1);
    system.PauseCategory("x5", true);
    system.SetCategoryControl("SE", "x6", 1);
    system.SetGlobalLabel("FootStepsFloor", "x7");
    system.ReadBusLevels("x8", record);
    EXPECT_EQ(record, (std::array<std::byte, 100>()));
    EXPECT_EQ(system.CategoryVolume("x9"), 0);
    SoundPlayer().SetLabel("x10", "Stone");
    const auto errors = studio.TakeErrors();
    ASSERT_EQ(errors.size(), 10u);
    // The errors come in the order of the calls, each naming what was not found, so the numbers in
    // the names can be counted along.
    for (std::size_t i = 0; i < errors.size(); ++i) {
        EXPECT_NE(errors[i].find(fmt::format("x{}", i + 1)), std::string::npos) << errors[i];
    }
    EXPECT_EQ(system.RegisterSheet("none", "none.acb", "none.awb"), nullptr);
    EXPECT_EQ(studio.TakeErrors().size(), 1u);

    // The error about "x9" was already published above. Sixty frames are 1200 ms, so the repeats
    // stay quiet for the first second and get through once after it.
    for (int i = 0; i < 60; ++i) {
        system.CategoryVolume("x9");
        studio.RunFrames(1);
    }
    EXPECT_EQ(studio.TakeErrors().size(), 1u) << "once a second";
}

}  // namespace
}  // namespace Host
