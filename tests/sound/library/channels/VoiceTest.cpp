/*
 * Checks where voice lines are heard from, which language they use and how characters share the
 * voice players. The lines are started through the voice manager under a character number, and the
 * results are read from captured sound or from whether that character is still speaking.
 */
#include "sound/library/SoundWorld.h"

#include <gtest/gtest.h>

namespace FNSound {
namespace {

TEST(VoiceManager, IsHeardFromWhereTheSpeakerStands) {
    SoundWorld sound;
    const auto speaker = Host::SceneObject::Create("Speaker");
    speaker->Place()->SetPosition({-3, 0, 1});
    EXPECT_TRUE(SoundManager::Voice()->Play3D("Hello_ja", speaker->Place(), 7));
    Host::SoundCapture heard;
    sound.Run(0.2);
    EXPECT_GT(heard.Rms(0, 40, 200), 0.2f);
    // The speaker is to the left, so channel 0 must be at least twice as loud as channel 1.
    EXPECT_GT(heard.Rms(0, 40, 200), 2 * heard.Rms(1, 40, 200));
    EXPECT_NEAR(heard.Frequency(0, 40, 200), 1000, 10);
}

TEST(VoiceManager, SpeaksTheChosenLanguage) {
    SoundWorld sound;
    struct Case {
        EnumLanguage language;
        const char* cue;
        const char* spoken;
        float pitch;
    };
    // The cue name stays the same in both languages and the pitch tells them apart. A cue that the
    // chosen language lacks is replaced by a dummy at 200 hertz.
    for (const Case& each :
         {Case{EnumLanguage::_ja, "Hello_ja", "Hello_ja", 1000}, Case{EnumLanguage::_en, "Hello_ja", "Hello_ja", 1100},
          Case{EnumLanguage::_ja, "Cry", "Cry", 1000}, Case{EnumLanguage::_en, "Cry", "dummy", 200},
          Case{EnumLanguage::_ja, "Unknown", "dummy", 200}}) {
        sound.manager->SetLanguage(each.language);
        SoundManager::Voice()->Play2D(each.cue, 1);
        EXPECT_NEAR(sound.Heard(), each.pitch, 10) << each.cue;
        // Cuts the line without a release, so it cannot mix into the next case's pitch.
        SoundManager::Voice()->StopWithoutReleaseTime(true);
    }
}

TEST(VoiceManager, FourCharactersShareThreePlayers) {
    SoundWorld sound;
    const auto voice = SoundManager::Voice();
    const auto speak = [&](int character) { voice->Play2D("Hello_ja", character); };
    const auto speaking = [&] {
        std::string who;
        // Goes by number, so the text does not show who began first.
        for (const int character : {1, 2, 3, 4}) {
            who += voice->IsPlaying(character) ? std::to_string(character) : "";
        }
        return who;
    };
    speak(1);
    sound.Run(0.5);
    speak(2);
    speak(3);
    EXPECT_EQ(speaking(), "123");
    // The first line is now 1.1 seconds old and over, while the other two are 0.6 seconds old and
    // still go on.
    sound.Run(0.6);
    EXPECT_EQ(speaking(), "23") << "the first line is over";
    speak(4);
    EXPECT_EQ(speaking(), "234") << "its player is free for another";
    voice->Stop(3);
    sound.Run(0.1);  // its release
    EXPECT_EQ(speaking(), "24");
    speak(3);
    // Characters 2, 4 and 3 hold the three players at this moment. One more speaker silences them
    // all and is heard alone.
    speak(1);
    EXPECT_EQ(speaking(), "1") << "nobody was silent";
    // Character 0 stands for anybody: true while someone speaks, false once the last one is
    // stopped.
    EXPECT_TRUE(voice->IsPlaying(0));
    voice->StopWithoutReleaseTime(1);
    EXPECT_FALSE(voice->IsPlaying(0));
}

}  // namespace
}  // namespace FNSound
