/*
 * Feeds tags straight into the sound manager's sequencer callback and checks what they change: the
 * targets of fading controls, the channels that go on playing, the SAS mode, the snapshot and the
 * music that comes back later. Every test has its own loaded SoundWorld, so nothing carries over
 * between tests. Within a test the order of tags matters, since a tag acts on the state that the
 * ones before it left behind. Time passes here only through Run, so a fade can be checked by its
 * target at once or by its value after enough frames.
 */
#include "host/frame/Clock.h"
#include "host/sound/banks/SoundRecords.h"
#include "sound/library/SoundTracking.h"
#include "sound/library/SoundWorld.h"

#include <gtest/gtest.h>

namespace FNSound {
namespace {

struct TagTest : testing::Test {
    // Calling the callback directly means that no cue has to play to deliver the tag.
    void Tell(const std::string& tag) { sound.manager->SequencerEventCallback({tag}); }

    SoundWorld sound;
};

TEST_F(TagTest, SwitchControls) {
    using Controls = Host::Ref<BaseAisacFade>;
    const Controls mixer = SoundManager::MixerAisac();
    const Controls effects = SoundManager::SeCategoryAisac();
    const Controls music = SoundManager::MusicCategoryAisac();
    const Controls voices = SoundManager::VoiceCategoryAisac();
    const Controls ambience = SoundManager::AmbientCategoryAisac();
    struct Case {
        const char* tag;
        Controls controls;
        const char* control;
        float value;
        double seconds;
    };
    // The rows share the controls and build on each other: every Off row follows an On for the
    // same control or starts from its resting value, so the expected target is a real change. That
    // is why CUE_AMBIENT_On comes back between the Off variants.
    for (const Case& each : {Case{"CUE_Dream_On", mixer, "Dream", 1, 4},
                             Case{"CUE_Dream_Off", mixer, "Dream", 0, 0.5},
                             Case{"CUE_MemoryDive_On", mixer, "MemoryDive", 1, 2},
                             Case{"CUE_MemoryDive_Off", mixer, "MemoryDive", 0, 2.5},
                             Case{"CUE_Tobashi_On", mixer, "CUE_WhiteOut", 1, 0.5},
                             Case{"CUE_Tobashi_Off", mixer, "CUE_WhiteOut", 0, 1.5},
                             Case{"CUE_Tobashi_On", mixer, "CUE_WhiteOut", 1, 0.5},
                             Case{"CUE_Tobashi_Off0", mixer, "CUE_WhiteOut", 0, 0.2},
                             Case{"CUE_SE_Off", effects, "CategoryVolume", 0, 0.5},
                             Case{"CUE_SE_On", effects, "CategoryVolume", 1, 0.5},
                             Case{"CUE_BGM_Off", music, "CategoryVolume", 0, 0.5},
                             Case{"CUE_BGM_On", music, "CategoryVolume", 1, 0.5},
                             Case{"CUE_VOICE_Off", voices, "CategoryVolume", 0, 0.5},
                             Case{"CUE_VOICE_On", voices, "CategoryVolume", 1, 0.5},
                             Case{"CUE_AMBIENT_Off", ambience, "CategoryVolume", 0, 0.5},
                             Case{"CUE_AMBIENT_On", ambience, "CategoryVolume", 1, 0.5},
                             Case{"CUE_AMBIENT_Off0", ambience, "CategoryVolume", 0, 0.2},
                             Case{"CUE_AMBIENT_On", ambience, "CategoryVolume", 1, 0.5},
                             Case{"CUE_AMBIENT_Off2", ambience, "CategoryVolume", 0, 2},
                             Case{"CUE_AMBIENT_On", ambience, "CategoryVolume", 1, 0.5},
                             Case{"CUE_AMBIENT_Off5", ambience, "CategoryVolume", 0, 5}}) {
        // Taken once for both passes, because a repeated tag must not restart a running fade.
        // CUE_Dream_On has to end at begin + 4 on the second pass too, though that comes 0.1 s
        // later; a restart would give begin + 4.1.
        const double begin = Host::Clock::Time();
        for (int i = 0; i < 2; ++i) {
            Tell(each.tag);
            const AisacFadeValues& control = each.controls->FadeValueDict().at(each.control);
            EXPECT_EQ(control.EndFadeValue, each.value) << each.tag;
            EXPECT_NEAR(control.EndFadeTimeSec, begin + each.seconds, 1e-6) << each.tag << " " << i;
            sound.Run(0.1);
        }
    }
}

TEST_F(TagTest, SwitchNothingBeyondTheGame) {
    // Reads the end values afresh on every call, in the order Dream, CUE_WhiteOut, music volume.
    // Being targets, they can be compared without letting a fade run out.
    const auto values = [] {
        std::vector<float> ends;
        for (const auto& [controls, control] : std::vector<std::pair<Host::Ref<BaseAisacFade>, const char*>>{
                 {SoundManager::MixerAisac(), "Dream"},
                 {SoundManager::MixerAisac(), "CUE_WhiteOut"},
                 {SoundManager::MusicCategoryAisac(), "CategoryVolume"}}) {
            ends.push_back(controls->FadeValueDict().at(control).EndFadeValue);
        }
        return ends;
    };
    for (const char* const tag : {"CUE_Dream_On", "CUE_Tobashi_On", "CUE_BGM_Off", "CUE_SAS_OFF"}) {
        Tell(tag);
    }
    // Proves that the tags took hold; otherwise the checks after ResetModes could pass without
    // anything having been reset.
    ASSERT_EQ(values(), (std::vector<float>{1, 1, 0}));
    sound.manager->ResetModes();
    // Resting values differ: the two mixer controls go back to 0, the music volume to 1.
    EXPECT_EQ(values(), (std::vector<float>{0, 0, 1}));
    EXPECT_EQ(SoundManager::Tracking()->SasMode(), Enum_SASMode::ON);
}

TEST_F(TagTest, StopChannels) {
    // Gives one letter per channel that still plays: A for the music, L for the effect, H for the
    // voice.
    const auto playing = [] {
        std::string names;
        names += SoundManager::Music()->IsPlaying("A") ? "A" : "";
        names += SoundManager::SE()->FindPlaying("Loop") ? "L" : "";
        names += SoundManager::Voice()->IsPlaying(0) ? "H" : "";
        return names;
    };
    // The second string lists what must be left. CUE_Else is a tag that stops nothing, so all
    // three letters stay.
    for (const auto& [tag, left] : std::map<std::string, std::string>{{"CUE_SEStop", "AH"},
                                                                      {"CUE_BGMStop", "LH"},
                                                                      {"CUE_VOICEStop", "AL"},
                                                                      {"CUE_ALLStop", ""},
                                                                      {"CUE_Else", "ALH"}}) {
        // Clears what the round before left, so the rounds don't depend on the sorted order of the
        // map.
        sound.manager->StopAll();
        SoundManager::Music()->StartFade("A", {}, {}, 0, FadeType::Volume, 1, true, 0);
        SoundManager::SE()->Play2D("Loop");
        SoundManager::Voice()->Play2D("Hello_ja", 1);
        Tell(tag);
        sound.Run(0.1);
        EXPECT_EQ(playing(), left) << tag;
    }
    Tell("CUE_SAS_OFF");
    EXPECT_EQ(SoundManager::Tracking()->SasMode(), Enum_SASMode::OFF);
    Tell("CUE_SAS_ON");
    EXPECT_EQ(SoundManager::Tracking()->SasMode(), Enum_SASMode::ON);
    // Starting from Room makes sure that Opening can come only from the tag, whose end names the
    // snapshot.
    sound.manager->SnapShot("Room", 0);
    Tell("CUE_FX_Opening");
    EXPECT_EQ(sound.manager->SnapShotName(), "Opening");
}

TEST_F(TagTest, TheDreamPutsTheVoicesOfTheMusicBack) {
    const auto music = SoundManager::Music();
    const auto play = [&](const char* cue) { music->StartFade(cue, {}, {}, 0, FadeType::Volume, 1, true, 0); };
    const auto value = [&](const char* voice) {
        return music->GetPlayingOrNextFNSound3D("A")->FNSoundFadeAisac().FadeValueDict().at(voice).CurrentFadeValue;
    };
    // The player is asked for before A starts, so the levels 0.7 and 0 are already on it when the
    // music begins.
    music->GetPlayingOrNextFNSound3D("A")->FNSoundFadeAisac().AISAC("Stem1Vol", 0.7f, 0);
    music->GetPlayingOrNextFNSound3D("A")->FNSoundFadeAisac().AISAC("Stem2Vol", 0, 0);
    play("A");
    Tell("CUE_Dream_On");
    // Just over the 4 s that CUE_Dream_On takes for its mixer control; the exact comparisons below
    // need voices that have arrived.
    sound.Run(4.1);
    EXPECT_EQ(value("Stem1Vol"), 0);
    EXPECT_EQ(value("Stem2Vol"), 1) << "the one marked for the dream";
    Tell("CUE_Dream_Off");
    sound.Run(1);
    // The dream begins again one second after it ended. What comes back at the very end must still
    // be 0.7, not whatever level the voice had at this moment.
    Tell("CUE_Dream_On");
    sound.Run(4.1);
    EXPECT_EQ(value("Stem2Vol"), 1) << "he went straight back";
    Tell("CUE_Dream_Off");
    sound.Run(4.1);
    EXPECT_FLOAT_EQ(value("Stem1Vol"), 0.7f);
    EXPECT_EQ(value("Stem2Vol"), 0);

    Tell("CUE_Dream_On");
    sound.Run(4.1);
    // B takes over during the dream. When the dream ends, the voices of A are left as they are,
    // because A is no longer the current music.
    play("B");
    sound.Run(1.1);
    Tell("CUE_Dream_Off");
    sound.Run(4.1);
    EXPECT_EQ(value("Stem2Vol"), 1) << "another piece plays by now";
}

TEST_F(TagTest, ASubQuestBringsTheMusicBack) {
    const auto music = SoundManager::Music();
    music->StartFade("A", {}, {}, 0, FadeType::Volume, 1, true, 0);
    // Notes the music that plays now, so that CUE_Subquest_Off can start A again after B has
    // replaced it.
    Tell("CUE_Subquest_On");
    music->StartFade("B", {}, {}, 0, FadeType::Volume, 1, true, 0);
    sound.Run(1.1);
    Tell("CUE_Subquest_Off");
    EXPECT_TRUE(music->IsPlaying("A"));
    music->StartFade("B", {}, {}, 0, FadeType::Volume, 1, true, 0);
    // Long enough for A to fade away, so that the last check speaks of the tags and not of a dying
    // tail.
    sound.Run(3);
    Tell("CUE_Subquest_On");
    // After an abort, Off has nothing to bring back, and A from the first round must not return
    // either.
    Tell("CUE_Subquest_Abort");
    Tell("CUE_Subquest_Off");
    EXPECT_FALSE(music->IsPlaying("A"));
}

}  // namespace
}  // namespace FNSound
