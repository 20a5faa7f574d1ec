/*
 * Checks regions and sources placed in scenes: what they start when the listener comes or they are
 * enabled, and what goes on after they leave. Most tests build a scene from JSON text with At,
 * load it next to the others and move the listener or unload scenes. Time has to run after each
 * such change before the result is read, because the placed components react while frames pass.
 * The sound managers then tell which cues are playing.
 */
#include "sound/library/SoundWorld.h"
#include "sound/placed/FNSRegion.h"
#include "sound/placed/FNSSource.h"

#include <gtest/gtest.h>

namespace FNSound {
namespace {

/// The listener walks along x, where regions and sources have triggers of four metres.
struct PlacedSoundTest : testing::Test {
    // Begins outside the triggers, so that loading a place does not count as entering it.
    PlacedSoundTest() { Walk(-10); }

    void Walk(float x) {
        sound.listener->Place()->SetPosition({x, 0, 0});
        sound.Run(0.1);
    }

    static std::string At(int x, const std::string& component) {
        // The doubled braces are literal ones for fmt. The trigger reaches two metres to each
        // side, so a place at 3 covers x from 1 to 5. The result has no enclosing brackets, and
        // several places are joined with commas.
        return fmt::format(R"({{"$name": "Place", "$position": [{}, 0, 0], "$components": [
            {{"$type": "Collider", "m_isTrigger": true, "m_size": [4, 4, 4]}}, {{ {} }}]}})",
                           x, component);
    }

    std::string Around() {
        const auto player = SoundManager::Music()->GetFirstPlayingFNSound3d("");
        // A piece that is fading out counts as silence, because the music of a region just left
        // may still be audible.
        const std::string music = player && !player->FnSoundFade().IsFadingOut() ? player->GetCueName() : "silence";
        return music + " " + sound.manager->SnapShotName() + " " + sound.manager->CurrentGlobalLabel("FootStepsFloor");
    }

    SoundWorld sound;
};

TEST_F(PlacedSoundTest, RegionsHandTheListenerOn) {
    sound.LoadScene("Here", At(0, R"("$type": "FNSRegion", "PlayCue": "A", "SnapshotName": "Room",
                                     "FootStepsFloor": "Stone", "FadeoutTimeSec": 0, "FadeinTimeSec": 0)"));
    sound.LoadScene("There", At(3, R"("$type": "FNSRegion", "PlayCue": "B", "SnapshotName": "Lounge",
                                      "FootStepsFloor": "Light", "FadeoutTimeSec": 0, "FadeinTimeSec": 0)"));
    EXPECT_EQ(Around(), "silence _NoDSP ");
    Walk(0);
    EXPECT_EQ(Around(), "A Room Stone");
    // Here reaches to 2 and There begins at 1, so the listener crosses an overlap on the way. The
    // region entered last decides.
    Walk(2);
    // Gives the replaced piece time to fade out before the listener turns back.
    sound.Run(1.1);
    EXPECT_EQ(Around(), "B Lounge Light");
    Walk(0);
    EXPECT_EQ(Around(), "A Room Stone");
    Walk(2);
    sound.Run(1.1);
    Host::Scenes::UnloadAsync(Host::Scenes::Find("Here")).Forget();
    sound.Run(0.1);
    Walk(0);
    // Here is unloaded and 0 is outside There. Leaving stops the region's music, but the snapshot
    // and the floor label stay until another region sets them.
    EXPECT_EQ(Around(), "silence Lounge Light");
    EXPECT_EQ(sound.log, std::vector<std::string>());
}

TEST_F(PlacedSoundTest, APlaceMayBeSilencedAndIsHeardAgainWhenTheListenerReturns) {
    sound.LoadScene("Here", At(0, R"("$type": "FNSRegion", "PlayCue": "A", "FadeoutTimeSec": 0, "FadeinTimeSec": 0)") +
                                "," + At(0, R"("$type": "FNSSource", "PlayCue": "Loop", "PlayerId": 3,
                                               "DisablePlayAndStopDueToColliderReaction": false)"));
    const auto heard = [&] {
        return std::pair(SoundManager::Music()->IsPlaying("A"), bool(SoundManager::SE()->FindPlaying("Loop")));
    };
    Walk(0);
    EXPECT_EQ(heard(), std::pair(true, true));
    // The listener is still inside both triggers afterwards, and nothing restarts by itself; going
    // out and in again is what starts the sounds.
    sound.manager->AllReleaseSoundByScene();
    sound.Run(0.1);
    EXPECT_EQ(heard(), std::pair(false, false));
    Walk(-10);
    Walk(0);
    EXPECT_EQ(heard(), std::pair(true, true));
}

TEST_F(PlacedSoundTest, ARegionGoesOnWhereItStopped) {
    sound.LoadScene("Here", At(0, R"("$type": "FNSRegion", "PlayCue": "A", "ResumePlay": true, "FadeoutTimeSec": 0)"));
    Walk(0);
    sound.Run(0.4);
    Walk(-10);
    sound.Run(1);
    Walk(0);
    // A played for about 500 milliseconds before the listener left and for 100 after the return.
    // The second outside does not count; from the beginning it would be about 100.
    EXPECT_NEAR(SoundManager::Music()->GetTime("A"), 600, 60);
}

TEST_F(PlacedSoundTest, ARegionCountsAgainWhenItsSceneIsSwitchedOnAgain) {
    // The listener already stands there when the scenes load, so regions that appear around it
    // must count as entered.
    Walk(0);
    sound.LoadScene("Here", At(0, R"("$type": "FNSRegion", "SnapshotName": "Room")"));
    sound.Run(0.1);
    // Looked up before the second scene is loaded, while there is just one region to find.
    const auto here = Host::SceneObject::FindFirst<FNSRegion>()->Self();
    here->SetActive(false);
    sound.LoadScene("There", At(0, R"("$type": "FNSRegion", "SnapshotName": "Lounge")"));
    sound.Run(0.1);
    EXPECT_EQ(Around(), "silence Lounge ");
    // There still surrounds the listener, but the region switched on last counts as the newest and
    // takes over.
    here->SetActive(true);
    sound.Run(0.1);
    EXPECT_EQ(Around(), "silence Room ");
}

TEST_F(PlacedSoundTest, ASourceNoticesTheListener) {
    sound.LoadScene("Here", At(0, R"("$type": "FNSSource", "PlayCue": "Loop", "PlayerId": 3,
                                     "DisablePlayAndStopDueToColliderReaction": false)") +
                                "," + At(1, R"("$type": "FNSSource", "PlayCue": "Menu", "PlayerId": 3,
                                         "DisablePlayAndStopDueToColliderReaction": false)") +
                                "," + At(0, R"("$type": "FNSSource", "PlayCue": "Short")"));
    const auto playing = [] { return SoundManager::SE()->GetPlayingFnSound3D("", 3, false); };
    // At -1.8 the listener is inside the first trigger, from -2 to 2, but not yet in the second,
    // from -1 to 3.
    Walk(-1.8f);
    ASSERT_TRUE(playing());
    EXPECT_EQ(playing()->GetCueName(), "Loop");
    Walk(0);
    EXPECT_EQ(playing()->GetCueName(), "Menu") << "the same player can do only one";
    Walk(-10);
    EXPECT_FALSE(playing());
    EXPECT_FALSE(SoundManager::SE()->FindPlaying("Short")) << "this one takes no notice";
}

TEST_F(PlacedSoundTest, ASourcePlaysWhenItIsSwung) {
    const auto source = Host::SceneObject::Create("Sword")->Add<FNSSource>();
    // Disabled while its fields are set, so that it starts with the complete settings when it is
    // enabled.
    source->SetEnabled(false);
    source->PlayCue = "Short";
    source->PlayOnMove = true;
    source->SetEnabled(true);
    const auto swing = [&] {
        source->Place()->SetPosition({0, 0, 0});
        // Steps of 0.09 in 0.02 seconds make 4.5 metres a second, there and back.
        for (const float x : {0.09f, 0.18f, 0.09f, 0.0f}) {
            source->Place()->SetPosition({x, 0, 0});
            sound.Run(0.02);
        }
        return static_cast<bool>(SoundManager::SE()->FindPlaying("Short"));
    };
    EXPECT_FALSE(swing()) << "the scene settles";
    // Waits out the quiet time after the start, in which the same movement was ignored.
    sound.Run(6);
    EXPECT_TRUE(swing());
    // The source derives its volume from the speed and writes it into its own field.
    EXPECT_LT(source->EndFadeValue, 0.3f) << "it was slow";
}

TEST_F(PlacedSoundTest, ASourceSpeaksTheLanguageAndStopsWithItsCaller) {
    const auto source = Host::SceneObject::Create("Radio")->Add<FNSSource>();
    source->PlayCue = "Call_en";
    source->ChangeLanguageFromSuffix = true;
    source->PlaySound();
    // The language here is Japanese, so the suffix of the authored cue is exchanged before
    // playing.
    EXPECT_TRUE(SoundManager::SE()->FindPlaying("Call_ja"));
    source->StopSound();
    sound.Run(0.1);
    EXPECT_FALSE(SoundManager::SE()->FindPlaying("Call_ja"));
}

TEST_F(PlacedSoundTest, ALoopEndsWithItsObjectAndOtherSoundsRingOut) {
    sound.LoadScene("Here", At(0, R"("$type": "FNSSource", "PlayCue": "Loop", "PlayOnEnable": true)") + "," +
                                At(0, R"("$type": "FNSSource", "PlayCue": "Short", "PlayOnEnable": true)"));
    const auto isHeard = [](const char* cue) { return static_cast<bool>(SoundManager::SE()->FindPlaying(cue)); };
    ASSERT_TRUE(isHeard("Loop") && isHeard("Short"));
    // Both sources vanish with their scene. A loop would go on for ever without its owner, whereas
    // a short sound ends by itself and may finish.
    Host::Scenes::UnloadAsync(Host::Scenes::Find("Here")).Forget();
    sound.Run(0.1);
    EXPECT_FALSE(isHeard("Loop"));
    EXPECT_TRUE(isHeard("Short"));
}

TEST_F(PlacedSoundTest, ALoopThatTwoPlacesShareGoesOnInTheNextOne) {
    const auto place = [](int x) { return At(x, R"("$type": "FNSSource", "PlayCue": "Loop", "PlayOnEnable": true)"); };
    sound.LoadScene("Here", place(0));
    const auto player = SoundManager::SE()->FindPlaying("Loop");
    ASSERT_TRUE(player);
    sound.LoadScene("Title", place(9));
    // The last one found belongs to Title, since There is not loaded yet. Having been stopped, it
    // must not take the loop over later.
    Host::SceneObject::FindAll<FNSSource>().back()->StopSound();  // it stays silent, whoever goes
    sound.LoadScene("There", place(5));
    // When Here goes, the same player continues for There, at x 5. When There goes as well, the
    // loop ends and is not moved to Title at 9.
    for (const auto& [left, isHeard] : {std::pair("Here", true), {"There", false}}) {
        Host::Scenes::UnloadAsync(Host::Scenes::Find(left)).Forget();
        sound.Run(0.1);
        EXPECT_EQ(player->IsPlaying("Loop"), isHeard) << left;
        EXPECT_EQ(player->Place()->Position().x, 5);
    }
}

TEST_F(PlacedSoundTest, ALoopBeginsAnewInAPlaceThatComesWhileItFadesOutWithTheLast) {
    const std::string place =
        At(0, R"("$type": "FNSSource", "PlayCue": "Loop", "PlayOnEnable": true, "FadeoutTimeSec": 0.5)");
    sound.LoadScene("Here", place);
    Host::Scenes::UnloadAsync(Host::Scenes::Find("Here")).Forget();
    sound.Run(0.1);
    // The old loop has 0.4 seconds of its fade-out left. Running 1 second afterwards shows that
    // the new place got a loop that does not end with it.
    sound.LoadScene("There", place);
    sound.Run(1);
    EXPECT_TRUE(SoundManager::SE()->FindPlaying("Loop"));
}

TEST_F(PlacedSoundTest, ASourceBeginsAnewWhileItsLastSoundFadesOut) {
    const auto source = sound.listener->Add<FNSSource>();
    source->PlayCue = "Loop";
    source->Monophonic = true;
    source->PlaySound();
    sound.Run(0.1);
    source->StopSound();
    // A monophonic request merely fades a cue that already plays. The one just stopped is still
    // being released and must not be taken for that, or nothing would be heard afterwards.
    source->PlaySound();
    sound.Run(0.2);
    EXPECT_NEAR(sound.Heard(), 440, 1);
}

TEST(PlacedSound, SpeaksTheLanguageAlsoWhenItPlaysBeforeTheSoundIsLoaded) {
    // The world starts without its sound data, so PlaySound has to keep the request until Load;
    // the cue is then played in the language set before.
    SoundWorld sound(false);
    sound.manager->SetLanguage(EnumLanguage::_en);
    const auto source = Host::SceneObject::Create("Radio")->Add<FNSSource>();
    source->PlayCue = "Call_ja";
    source->ChangeLanguageFromSuffix = true;
    source->PlaySound();
    sound.Load();
    sound.Run(0.02);
    EXPECT_TRUE(SoundManager::SE()->FindPlaying("Call_en"));
}

}  // namespace
}  // namespace FNSound
