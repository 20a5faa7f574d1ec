/*
 * Starts music and effects through the manager's region and source calls and through its channels,
 * then checks them by what is heard and by what the players report. Several tests make their calls
 * before loading is done, to show that requests wait, are dropped or do no harm. Heard and
 * Loudness let 0.12 s pass themselves, so a check also moves the sounds on. The expected loudness
 * and pitches follow from the plain tones in SoundWorld.
 */
#include "SoundWorld.h"

#include <gtest/gtest.h>

namespace FNSound {
namespace {

// `stem` goes to the first stem, which drives the 700 Hz voice of A: at 0 just the 300 Hz voice is
// heard, at 1 both.
void PlayRegion(const char* cue, float stem = 0, float startTime = 0) {
    FnsRegionData region;
    region.StemVolumeDatas[0].StemVol = stem;
    SoundManager::Instance()->FnsRegionMusicStart({.CueName = cue, .Stems = region, .StartTime = startTime});
}

TEST(RegionMusic, WaitsForTheSoundsToLoad) {
    // Nothing is loaded yet, so the music request has to be kept until Load and then start at its
    // own time.
    SoundWorld sound(false);
    PlayRegion("A", 1, 300);
    // No snapshot has this name; asking for it must not keep the music from starting.
    sound.manager->FnsRegionSnapShot("Unknown");
    sound.Load();
    sound.Run(0.02);
    const auto music = SoundManager::Music();
    EXPECT_TRUE(music->IsPlaying("A"));
    // Times are in milliseconds. The tolerance leaves room for one frame of 20 ms after the start.
    EXPECT_NEAR(music->GetTime("A"), 300, 21);
    // One voice has a loudness of 0.25; two of different pitch add up as the root of the squares,
    // 0.25 times the root of 2, or 0.354.
    EXPECT_NEAR(sound.Loudness(), 0.354, 0.004) << "both voices";
    // The cue already plays, so this changes its stem and leaves one voice.
    PlayRegion("A", 0);
    sound.Run(0.04);
    EXPECT_NEAR(sound.Loudness(), 0.25, 0.0025);
    // An empty cue name does not stop the music.
    PlayRegion("");
    EXPECT_TRUE(music->IsPlaying("A"));
}

TEST(RegionMusic, BeginsAnewWithItsStemsAndBlock) {
    SoundWorld sound;
    // Plays a cue, stops it and asks for it again 0.1 s later with a stem and a block. The second
    // start must use these new values and not what the first one left on the player.
    const auto beginAnew = [&](const char* cue, int block) {
        PlayRegion(cue);
        sound.Run(1.1);
        SoundManager::Music()->Stop(1, FadeType::Volume);
        sound.Run(0.1);
        FnsRegionData region;
        region.StemVolumeDatas[0].StemVol = 1;
        sound.manager->FnsRegionMusicStart(
            {.CueName = cue, .Stems = region, .StartBlockIndex = block, .FadeTimeSec = -1});
    };
    beginAnew("A", -1);
    EXPECT_NEAR(sound.Loudness(), 0.354, 0.004) << "both voices";
    // Block 1 begins at 500 ms, where the 600 Hz wave starts, and it is followed by itself.
    // Starting in block 0 would give 500 Hz.
    beginAnew("Blocks", 1);
    EXPECT_NEAR(sound.Heard(), 600, 6);
}

struct SourceTest : testing::Test {
    void Play(std::uint32_t source, int playerId = -1, const char* cue = "Loop") {
        sound.manager->FnsSourcePlaySe3D(
            {.FnsSourceUniqId = source, .CueName = cue, .FnsTransform = thing->Place(), .PlayerId = playerId});
    }

    // Joins the numbers of the playing players in the order of the list. Without a separator this
    // is readable because the tests use single digits.
    std::string Playing() {
        std::string players;
        for (const auto& player : SoundManager::SE()->FNSound3DList()) {
            players += player->IsPlaying() ? std::to_string(player->PlayerId()) : "";
        }
        return players;
    }

    void Stop(std::uint32_t source) {
        sound.manager->FnsSourceStopSe3D(source);
        sound.Run(0.1);  // its release
    }

    SoundWorld sound;
    Host::Ref<Host::SceneObject> thing = Host::SceneObject::Create("Thing");
};

TEST_F(SourceTest, EachStopsItsOwnSound) {
    // Without a player number every sound gets a free player: source 7 gets player 1 and source 8
    // gets 2 and 3. Stopping source 8 then has to stop both of its sounds.
    Play(7);
    Play(8);
    Play(8);
    EXPECT_EQ(Playing(), "123");
    Stop(8);
    EXPECT_EQ(Playing(), "1");
    SoundManager::SE()->StopWithoutReleaseTime();
    // Player 1, which source 7 used before, now plays a cue that belongs to no source. Stop(7)
    // must notice this and leave it alone.
    SoundManager::SE()->PlayCore({}, "Short", {}, {}, 1);
    Stop(7);
    EXPECT_EQ(Playing(), "1") << "its player plays something else by now";
}

TEST_F(SourceTest, StopsItsLoopOnAPlayerThatItShares) {
    // Without a fade the loop ends during the 0.1 s that Stop waits; with 0.3 s it must still be
    // playing then.
    for (const float fadeOutTime : {0.0f, 0.3f}) {
        sound.manager->FnsSourcePlaySe3D(
            {.FnsSourceUniqId = 7, .CueName = "Loop", .PlayerId = 3, .FadeoutTimeSec = fadeOutTime});
        // Goes to player 3 as well, so that player has two cues at once and a stop must pick out
        // the right one.
        Play(8, 3, "Menu");
        sound.Run(0.1);
        EXPECT_EQ(sound.manager->PlayingCues(), (std::multiset<std::string>{"Loop", "Menu"}));
        Stop(7);
        EXPECT_EQ(sound.manager->PlayingCues().contains("Loop"), fadeOutTime > 0);
        // With the 0.1 s from Stop this makes 0.4 s, past the end of the longer fade.
        sound.Run(0.3);
        EXPECT_NEAR(sound.Heard(), 900, 9);
        EXPECT_NEAR(sound.Loudness(), 0.25, 0.0025) << "the other one alone, and untouched";
        Stop(8);
        EXPECT_EQ(Playing(), "");
    }
}

TEST_F(SourceTest, ReservedPlayersStopToo) {
    Play(7, SEManager::PLAYER_ID_SASFootSteps);
    Play(8, SEManager::PLAYER_ID_SYSTEM);
    // The digits are players, not sources: stopping source 8 leaves 9, so the system player is
    // number 8 and the one for footsteps number 9.
    EXPECT_EQ(Playing(), "89");
    Stop(8);
    EXPECT_EQ(Playing(), "9");
    Stop(7);
    EXPECT_EQ(Playing(), "");
}

TEST_F(SourceTest, AStopWhileAllIsLoadingCounts) {
    const auto loading = sound.manager->LoadAndInit();
    Play(7);
    // Whether or not the play had to wait for loading, the stop that follows it must win.
    Stop(7);
    EXPECT_EQ(Playing(), "");
}

TEST(SoundManager, DoesNotPlayASourceThatWasDestroyedWhileItLoaded) {
    SoundWorld sound(false);
    const auto thing = Host::SceneObject::Create("Thing");
    sound.manager->FnsSourcePlaySe3D({.FnsSourceUniqId = 7, .CueName = "Loop", .FnsTransform = thing->Place()});
    // The waiting request now points to a place that is gone. It has to be dropped after loading,
    // not played without a place.
    Host::DestroyNow(thing);
    sound.Load();
    sound.Run(0.1);
    EXPECT_TRUE(sound.manager->PlayingCues().empty());
}

TEST(SoundManager, MayBeCalledWithoutSoundsAndBeforeTheyAreLoaded) {
    for (const bool hasSounds : {false, true}) {
        SoundWorld sound(false, hasSounds ? "" : R"("LoadFNSound": false, )");
        // Pausing is followed by resuming, so nothing stays paused for the check of the pitch.
        // PlayingCues can be expected empty without running a frame because the second stop allows
        // no release.
        const auto callAll = [&] {
            sound.manager->StopAll();
            sound.manager->StopAllWithoutReleaseTime();
            sound.manager->SetSpeedMultiplier(2);
            sound.manager->AllPause();
            sound.manager->ALLResume();
            sound.manager->SnapShot("Room", 0);
            EXPECT_TRUE(sound.manager->PlayingCues().empty());
        };
        callAll();
        sound.Load();
        if (hasSounds) {
            SoundManager::SE()->Play2D("Loop");
            // The multiplier of 2 was set before there were any players and must reach them later:
            // 440 Hz becomes 880.
            EXPECT_NEAR(sound.Heard(), 880, 9) << "the speed that was set before";
        }
        callAll();
    }
}

TEST(SoundManager, ChangesAllPlayers) {
    SoundWorld sound;
    sound.manager->SetSpeedMultiplier(10);
    // Values above the limit are cut to 5.
    EXPECT_EQ(sound.manager->SpeedMultiplier(), 5);
    sound.manager->SetSpeedMultiplier(2);
    SoundManager::SE()->Play2D("Loop");
    EXPECT_NEAR(sound.Heard(), 880, 9);
    sound.manager->StopAllWithoutReleaseTime();
    EXPECT_EQ(sound.Heard(), 0);
}

TEST(SoundManager, SetsHowFarEverythingIsHeard) {
    SoundWorld sound;
    const auto effects = SoundManager::SE();
    effects->PlayCore({}, "Loop", glm::vec3(0, 0, 1), {}, 0);
    const float full = sound.Loudness();
    // Moves the sound from a distance of 1 to 20. With a minimum distance of 30 that is near
    // enough for full loudness again, and the reset brings the faint level back.
    effects->SetPos({0, 0, 20}, 0);
    const float faint = sound.Loudness();
    EXPECT_LT(faint, full / 3);
    sound.manager->SetMinMaxDistance(30, 60);
    EXPECT_NEAR(sound.Loudness(), full, 0.001f);
    sound.manager->Reset3DParametersAllPlayers();
    EXPECT_NEAR(sound.Loudness(), faint, 0.001f);

    effects->Pause(0, true);
    sound.Run(0.1);
    EXPECT_EQ(sound.Loudness(), 0);
    effects->Pause(0, false);
    EXPECT_NEAR(sound.Loudness(), faint, 0.001f);
}

/// Which of A, Loop and Menu go on, in the categories BGM, SE and System.
TEST(SoundManager, PausesCategoriesInOrder) {
    SoundWorld sound;
    const auto music = SoundManager::Music();
    const auto effects = SoundManager::SE();
    music->StartFade("A", {}, {}, 0, FadeType::Volume, 1, true, 0);
    effects->PlayCore({}, "Loop", {}, {}, 0);
    effects->PlayCore({}, "Menu", {}, {}, 1);
    // Tells which players advance: it notes their times, lets 100 ms pass and adds the first
    // letter of every cue that moved on by more than 50 ms.
    const auto moving = [&] {
        const std::vector players{music->CurrentFNSound3D(), effects->FNSound3DList()[0], effects->FNSound3DList()[1]};
        std::vector<float> before;
        std::ranges::transform(players, std::back_inserter(before), [](const auto& each) { return each->GetTime(); });
        sound.Run(0.1);
        std::string names;
        for (std::size_t i = 0; i < players.size(); ++i) {
            names += players[i]->GetTime() > before[i] + 50 ? std::string(1, players[i]->GetCueName()[0]) : "";
        }
        return names;
    };
    SoundManager& manager = *sound.manager;
    // `moving` holds the letters that go on during the pause, `isFlagged` what the matching query
    // must answer meanwhile.
    struct Case {
        std::vector<std::string> order;
        void (SoundManager::*pause)();
        void (SoundManager::*resume)();
        bool (SoundManager::*flag)() const;
        const char* moving;
        bool isFlagged;
    };
    const std::vector<std::string> usual{"BGM", "SE", "System"};
    for (const Case& each :
         {Case{usual, &SoundManager::AllPause, &SoundManager::ALLResume, &SoundManager::IsAllPause, "", true},
          Case{usual, &SoundManager::AllExceptSePause, &SoundManager::AllExceptSeResume,
               &SoundManager::IsAllExceptSePause, "LM", true},
          Case{usual, &SoundManager::AllExceptSystemSePause, &SoundManager::AllExceptSystemSeResume,
               &SoundManager::IsAllExceptSystemSePause, "M", true},
          Case{{"System", "BGM", "SE"},
               &SoundManager::AllExceptSystemSePause,
               &SoundManager::AllExceptSystemSeResume,
               &SoundManager::IsAllExceptSystemSePause,
               "ALM",
               false}}) {
        // The outcome depends on the order of the categories. In the usual order
        // AllExceptSystemSePause leaves just Menu going; with System in front the same call pauses
        // nothing and its flag stays false. The list is changed in place, so every case sets its
        // own.
        SoundManager::Data()->AdxAcfData()->CategoryNames = each.order;
        (manager.*each.pause)();
        EXPECT_EQ(moving(), each.moving);
        EXPECT_EQ((manager.*each.flag)(), each.isFlagged);
        (manager.*each.resume)();
        EXPECT_EQ(moving(), "ALM");
        EXPECT_FALSE((manager.*each.flag)());
    }

    int beats = 0;
    const auto listening = SoundManager::BeatAsObservable().Subscribe([&] { ++beats; });
    SoundManager::BGMPause();
    EXPECT_EQ(moving(), "LM");
    // At 120 beats a minute this second would bring two beats, but paused music must not report
    // them.
    sound.Run(1);
    EXPECT_EQ(beats, 0);
    SoundManager::BGMResume();
    sound.Run(1);
    EXPECT_EQ(beats, 2) << "120 in a minute";
}

}  // namespace
}  // namespace FNSound
