/*
 * Checks what fades and controls do to a playing loop, and that the White and Black callbacks
 * enclose a Tobashi fade. The fixture starts the loop and keeps its unfaded loudness, so that
 * later measurements can be given as ratios. Fades advance while the sound world runs, and the
 * callbacks are read either through observables or as the last callback name kept by the sound
 * manager.
 */
#include "sound/library/ADXEventHandler.h"
#include "sound/library/SoundWorld.h"

#include <gtest/gtest.h>

namespace FNSound {
namespace {

struct FadeTest : testing::Test {
    FadeTest() {
        SoundManager::SE()->Play2D("Loop");
        player = SoundManager::SE()->CurrentFNSound3D();
        // Has to be measured before a test starts a fade, because the ratios below divide by it.
        full = sound.Loudness();
    }

    SoundWorld sound;
    Host::Ref<FNSound3D> player;
    float full = 0;
};

TEST_F(FadeTest, EachTypeChangesSomethingElse) {
    struct Case {
        FadeType type;
        float value;
        float loudness;
        float pitch;
    };
    // The cases run on one player without a reset, so each fade must also undo the one before:
    // TapeStop expects full loudness again after four quieter cases, and half the pitch, 220
    // instead of 440.
    for (const Case& each :
         {Case{FadeType::Volume, 0.5f, 0.5f, 440}, Case{FadeType::LoCutFilter, 0.5f, 0.43f, 440},
          Case{FadeType::HiCutFilter, 0.25f, 0.065f, 440}, Case{FadeType::LoAndHiCutFilter, 0.2f, 0.88f, 440},
          Case{FadeType::TapeStop, 0.5f, 1, 220}, Case{FadeType::Tobashi, 0.3f, 0.3f, 440}}) {
        player->FnSoundFade().FadeStart(each.value, 0, each.type);
        sound.Run(0.1);
        EXPECT_NEAR(sound.Loudness() / full, each.loudness, 0.02) << Host::EnumText(each.type);
        EXPECT_NEAR(sound.Heard(), each.pitch, 4) << Host::EnumText(each.type);
    }
}

TEST_F(FadeTest, StopsWhatReachesSilence) {
    player->FnSoundFade().FadeStart(0, 1, FadeType::Volume);
    sound.Run(0.5);
    EXPECT_NEAR(player->FnSoundFade().CurrentFadeVolume(), 0.5, 1e-3);
    // At 0.98 of the 1 second the sound is almost silent but still playing; the next 0.02 seconds
    // complete the fade, and that stops the player.
    sound.Run(0.48);
    EXPECT_TRUE(player->IsPlaying());
    sound.Run(0.02);
    EXPECT_FALSE(player->IsPlaying());
}

TEST_F(FadeTest, HasNoTimeLeftOnceItIsOver) {
    FNSoundFade& fade = player->FnSoundFade();
    fade.FadeStart(0.5f, 10, FadeType::Volume);
    sound.Run(1);
    EXPECT_NEAR(fade.RemainingTime(), 9, 0.1);
    // Completing the fade drops the 9 seconds that were left.
    fade.Complete();
    EXPECT_EQ(fade.RemainingTime(), 0);
}

TEST_F(FadeTest, TheWhiteOutBeginsAndEndsWithItsFade) {
    std::string told;
    const auto white = SoundManager::Events()->GetObservable("White").Subscribe([&] { told += "on "; });
    const auto black = SoundManager::Events()->GetObservable("Black").Subscribe([&] { told += "off "; });
    player->FnSoundFade().FadeStart(0, 0.5f, FadeType::Tobashi);
    sound.Run(0.4);
    EXPECT_EQ(told, "on ");
    sound.Run(0.2);
    EXPECT_EQ(told, "on off ");
    EXPECT_EQ(sound.manager->LastCallbackStringName(), "Black");
    // Asking for a name that is not known throws instead of returning an observable that stays
    // quiet.
    EXPECT_THROW(SoundManager::Events()->GetObservable("Grey"), Host::MissingKeyException);
}

TEST_F(FadeTest, AStartDuringAWhiteOutFadesItsOwnPlayer) {
    const auto effects = SoundManager::SE();
    effects->Stop(player->PlayerId(), 1, FadeType::Tobashi);
    sound.Run(0.2);
    // The request comes 0.2 seconds into a fade-out of 1 second on the same player. A quarter of
    // the full loudness means that the new value applies to the new sound and the old one no
    // longer adds to it.
    effects->Start2D("Loop", player->PlayerId(), 0, FadeType::Volume, 0.25f, true, 0, false);
    EXPECT_NEAR(sound.Loudness() / full, 0.25, 0.01);
}

TEST_F(FadeTest, NoWhiteOutOutlastsItsFade) {
    const struct {
        int playerId;
        FadeType second;
        bool isMonophonic;
    } cases[] = {
        {3, FadeType::Tobashi, false},
        {SEManager::PLAYER_ID_SYSTEM, FadeType::Tobashi, false},
        {3, FadeType::Volume, true},
    };
    // The second start comes at 0.2 seconds, and the checks follow at 0.4 and 0.9. A second
    // Tobashi fade lasts until 0.7, so White must still hold at 0.4; a Volume fade instead ends
    // the white-out at once. Each case leaves Black behind, which makes the next check for White
    // meaningful.
    for (const auto& [playerId, second, isMonophonic] : cases) {
        SoundManager::SE()->Start2D("Loop", playerId, 0.5f, FadeType::Tobashi, 1, true, 0, false);
        sound.Run(0.2);
        EXPECT_EQ(sound.manager->LastCallbackStringName(), "White") << playerId;
        SoundManager::SE()->Start2D("Loop", playerId, 0.5f, second, 1, true, 0, isMonophonic);
        sound.Run(0.2);
        EXPECT_EQ(sound.manager->LastCallbackStringName(), second == FadeType::Tobashi ? "White" : "Black") << playerId;
        sound.Run(0.5);
        EXPECT_EQ(sound.manager->LastCallbackStringName(), "Black") << playerId;
    }
}

TEST_F(FadeTest, TheWhiteOutEndsHoweverItsSoundIsStopped) {
    void (*const stops[])() = {[] { SoundManager::SE()->Stop(); },
                               [] { SoundManager::SE()->StopWithoutReleaseTime(); }};
    for (const float goal : {0, 1}) {
        for (const auto stop : stops) {
            SoundManager::SE()->Play2D("Loop");
            // Runs from the opposite value to the goal, so both a fade-out and a fade-in are
            // covered. Five seconds are far longer than the test runs, so Black can come from the
            // stop alone.
            SoundManager::SE()->CurrentFNSound3D()->FnSoundFade().FadeStart(goal, 5, FadeType::Tobashi, 1 - goal);
            sound.Run(0.2);
            EXPECT_EQ(sound.manager->LastCallbackStringName(), "White") << goal;
            stop();
            sound.Run(0.2);
            EXPECT_EQ(sound.manager->LastCallbackStringName(), "Black") << goal;
        }
    }
}

TEST(AisacFadeValues, MoveOverTime) {
    struct Case {
        AisacModulationType type;
        std::vector<float> values;  // at every quarter of a second
    };
    for (const Case& each :
         {Case{AisacModulationType::Fade, {0, 0.5f, 1, 1, 1, 1, 1, 1, 1}},
          Case{AisacModulationType::SawUp, {0.2f, 0.3f, 0.4f, 0.5f, 0.6f, 0.3f, 0.4f, 0.5f, 0.6f}},
          Case{AisacModulationType::SawDown, {0.6f, 0.5f, 0.4f, 0.3f, 0.2f, 0.5f, 0.4f, 0.3f, 0.2f}},
          Case{AisacModulationType::Triangle, {0.6f, 0.5f, 0.4f, 0.3f, 0.2f, 0.3f, 0.4f, 0.5f, 0.6f}},
          Case{AisacModulationType::Square, {0.2f, 0.2f, 0.6f, 0.6f, 0.6f, 0.6f, 0.2f, 0.2f, 0.2f}}}) {
        // With these settings the waves move between 0.2 and 0.2 + 0.4 = 0.6, and one sweep takes
        // a second. SawUp at 1.25 seconds is a quarter into its second sweep: 0.2 + 0.4 * 0.25 =
        // 0.3. At exactly 1 second it still has its end value, 0.6.
        AisacFadeValues control{{each.type, 1, 0.4f, 0.2f, 0}, 0, 1, 0, 0, 0.5};
        for (std::size_t i = 0; i < each.values.size(); ++i) {
            // Takes the time since the beginning, not the length of a frame.
            control.ProcessAisacFade(0.25 * static_cast<double>(i));
            EXPECT_NEAR(control.CurrentFadeValue, each.values[i], 1e-5) << Host::EnumText(each.type) << " " << i;
        }
    }
}

TEST_F(FadeTest, ControlsReachTheirEnd) {
    player->FNSoundFadeAisac().AISAC("Occlusion", 0.5f, 0);
    sound.Run(0.02);
    EXPECT_NEAR(sound.Loudness() / full, 0.5, 0.01);
    player->FNSoundFadeAisac().AISAC("Occlusion", 0, 0.07f);
    sound.world.Run(1, 0.05);
    // The control has 0.02 seconds left when this frame of 0.3 begins; it must land on its goal
    // and not overshoot or stay short.
    sound.world.Run(1, 0.3);
    EXPECT_NEAR(sound.Loudness() / full, 1, 0.01) << "also when a frame takes long";
    SoundManager::MixerAisac()->AISAC("Dream", 1, 0);
    sound.Run(0.1);
    EXPECT_NEAR(sound.Loudness() / full, 0.56, 0.03) << "it takes a moment";
    // Nothing runs between the two measurements, so measuring itself lets the sound go on long
    // enough to settle at 0.5.
    EXPECT_NEAR(sound.Loudness() / full, 0.5, 0.01);
}

}  // namespace
}  // namespace FNSound
