/*
 * Measures when foot steps are heard, by subscribing to the step observable and counting its calls
 * while simulated frames pass. DelayOf calls one method of the sound manager and counts frames of
 * a millisecond until a step comes; Walk moves the player's rig in frames of 0.02 seconds and
 * collects the times of the steps. The derived fixtures use the same helpers with other tuning,
 * which is handed to the sound world when the fixture is built.
 */
#include "SoundWorld.h"
#include "host/base/Math.h"
#include "host/content/Scenes.h"
#include "host/frame/Clock.h"
#include "sound/library/SoundTracking.h"

#include <gtest/gtest.h>

namespace FNSound {
namespace {

struct StepTest : testing::Test {
    // The tuning is a run of JSON members with a trailing comma, not a whole object; a replacement
    // has to keep that form.
    explicit StepTest(
        const std::string& tuning = R"("SasMoveWaitTime": 13.5, "SasMoveForceBias": 1, "m_sasSkipDuration": 0.016,)")
        : sound(true, tuning) {}

    void Play(const char* music) { SoundManager::Music()->StartFade(music, {}, {}, 0, FadeType::Volume, 1, true, 0); }

    /// Milliseconds until something is heard; -1 for never.
    int DelayOf(void (SoundManager::*play)()) {
        int steps = 0;
        // Subscribed before the call, so that a step raised inside it is counted and gives 0.
        const auto listening = SoundManager::Tracking()->FootStepAsObservable().Subscribe([&] { ++steps; });
        ((*sound.manager).*play)();
        for (int passed = 0; passed < 1000; ++passed) {
            if (steps > 0) {
                return passed;
            }
            sound.world.Run(1, 0.001);
        }
        return -1;
    }

    /// Moves the player's room for so many seconds, and tells when steps were heard.
    std::vector<double> Walk(double seconds, float speed) {
        std::vector<double> times;
        const double begin = Host::Clock::Time();
        const auto listening = SoundManager::Tracking()->FootStepAsObservable().Subscribe(
            [&] { times.push_back(Host::Clock::Time() - begin); });
        const auto room = sound.manager->Self()->Place()->Child("Rig");
        // Rounding keeps a quotient just below a whole number from losing a frame: 1.9 seconds are
        // 95 frames. At speed 3 each of them moves the rig by 0.06.
        for (int i = 0; i < std::lround(seconds / 0.02); ++i) {
            room->Translate({0, 0, 0.02f * speed});
            sound.Run(0.02);
        }
        return times;
    }

    SoundWorld sound;
};

TEST_F(StepTest, WaitForTheBeat) {
    EXPECT_EQ(DelayOf(&SoundManager::PlaySASFootStep), 0) << "no music";
    Play("A");
    EXPECT_EQ(DelayOf(&SoundManager::PlaySASFootStep), 125);
    SoundManager::Music()->StopWithoutReleaseTime();
    Play("A");
    // The wait depends on the position in the piece: 25 milliseconds in, it is about 25 instead of
    // the 125 from the beginning. Hence the piece is stopped and started anew before each
    // measurement.
    sound.world.Run(25, 0.001);
    EXPECT_NEAR(DelayOf(&SoundManager::PlaySASFootStep), 25, 1);
    SoundManager::Music()->StopWithoutReleaseTime();
    Play("A");
    EXPECT_EQ(DelayOf(&SoundManager::PlaySASDuck), 500);
    SoundManager::Music()->StopWithoutReleaseTime();
    Play("B");
    EXPECT_EQ(DelayOf(&SoundManager::PlaySASFootStep), 62);
}

TEST_F(StepTest, QuickenWithTheSpeed) {
    EXPECT_TRUE(Walk(1.9, 1).empty()) << "it has just begun";
    EXPECT_EQ(Walk(5.4, 0.5f).size(), 2u);
    EXPECT_EQ(Walk(5.6, 3).size(), 8u);
    EXPECT_TRUE(Walk(3, 0).empty());
    // At this speed the room jumps 0.8 in one frame. The result is dropped, so that a step still
    // due from the walking before does not count.
    Walk(0.1, 40);
    EXPECT_TRUE(Walk(3, 40).empty()) << "the room is put somewhere else";
    SoundManager::Tracking()->SetSasMode(Enum_SASMode::OFF);
    EXPECT_TRUE(Walk(3, 3).empty());
    // The mode ends the steps that come from moving, while a direct request is still heard at
    // once.
    EXPECT_EQ(DelayOf(&SoundManager::PlaySASFootStep), 0);
}

TEST_F(StepTest, AreNotHeardWhenHeOnlyTurnsLeansOrCrouches) {
    const auto room = sound.manager->Self()->Place()->Child("Rig");
    room->SetPosition({3.7f, 0, -12.3f});
    const auto eyes = room->Child("TrackingSpace/Eyes");
    eyes->SetLocalPosition({1, 0, 0});
    sound.Run(2.5);
    int steps = 0;
    const auto listening = SoundManager::Tracking()->FootStepAsObservable().Subscribe([&] { ++steps; });
    for (int frame = 0; frame < 100; ++frame) {
        // The eyes are off the room's centre, so turning about them moves the room although the
        // eyes stay where they are.
        room->TurnAbout(eyes->Position(), Host::Axis::Up, 10);
        sound.Run(0.02);
    }
    for (int frame = 0; frame < 100; ++frame) {
        eyes->Translate({0.02f, 0, 0});
        sound.Run(0.02);
    }
    for (int frame = 0; frame < 100; ++frame) {
        room->Translate({0, 0.02f, 0});
        eyes->Translate({0.001f, -0.001f, 0});
        sound.Run(0.02);
    }
    EXPECT_EQ(steps, 0);
}

TEST_F(StepTest, GoOnInTheNextScene) {
    Walk(10, 3);
    Host::Scenes::LoadAsync("Empty", Host::Scenes::Mode::Replace).Forget();
    sound.Run(0.04);
    ASSERT_LT(Host::Clock::LevelTime(), 0.1);
    // The old scene was replaced together with its head, so the new one needs a listener of its
    // own.
    sound.listener = Host::SceneObject::Create("Head");
    sound.listener->Add<FNSoundListener>();
    // At 0.7 seconds a step, as in 8 steps in 5.6 seconds, this makes 3: the quiet beginning is
    // not repeated after a change of scene.
    EXPECT_EQ(Walk(2.1, 3).size(), 3u);
    EXPECT_TRUE(SoundManager::SE()->FNSound3DList()[9]->IsPlaying());
}

struct TunedStepTest : StepTest {
    TunedStepTest()
        : StepTest(R"("m_sasPRENotProcess": 0.1, "m_sasSkipDuration": 0.016, "SasMoveWaitTime": 2.45,
                      "SasMoveForceBias": 0, "m_sasMoveCueName": "Short", "MovePlayUseFaderEndVaue": false,
                      "EndFadeValue": 0.5,)") {}
};

TEST_F(TunedStepTest, FollowWhatIsAuthored) {
    EXPECT_EQ(Walk(1.8, 3).size(), 3u) << "one in half a second, whatever the speed";
    const auto player = SoundManager::SE()->FindPlaying("Short");
    ASSERT_TRUE(player);
    EXPECT_EQ(player->FnSoundFade().CurrentFadeVolume(), 0.5f);
}

/// With the story's own tuning.
struct StoryStepTest : StepTest {
    StoryStepTest() : StepTest(R"("m_sasPRENotProcess": 0.1,)") {}
};

TEST_F(StoryStepTest, AreNeverHeardTwiceAtOnce) {
    EXPECT_NEAR(Walk(6, 2).size(), 10, 1) << "one in 0.6 seconds";
    sound.Run(1);
    sound.manager->Self()->Place()->Child("Rig")->Translate({1, 0, -0.1f});
    EXPECT_TRUE(Walk(0.28, 0).empty()) << "a teleport asks for its own step";
}

}  // namespace
}  // namespace FNSound
