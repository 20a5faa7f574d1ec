/*
 * Plays a voice line at a speaker on the listener's left and compares the two captured channels.
 */
#include "SoundWorld.h"

#include <gtest/gtest.h>

namespace FNSound {
namespace {

TEST(VoiceManager, IsHeardFromWhereTheSpeakerStands) {
    SoundWorld sound;
    sound.Load();
    EXPECT_EQ(sound.log, std::vector<std::string>());
    const auto speaker = Host::SceneObject::Create("Speaker");
    speaker->Place()->SetPosition({-3, 0, 1});
    EXPECT_TRUE(SoundManager::Voice()->Play3D("Hello_ja", speaker->Place(), 7));
    Host::SoundCapture heard;
    sound.Run(0.2);
    // Channel 0 is the left one, as the speaker stands at a negative x; the window leaves out the
    // start of the capture.
    EXPECT_GT(heard.Rms(0, 40, 200), 0.2f);
    EXPECT_GT(heard.Rms(0, 40, 200), 2 * heard.Rms(1, 40, 200));
    EXPECT_NEAR(heard.Frequency(0, 40, 200), 1000, 10);
}

}  // namespace
}  // namespace FNSound
