// The player follows a chapter up to a seeded line, and then does anything for a minute, or for STORY_MINUTES.
#include "game/story/StoryRig.h"
#include "game/story/Whims.h"

namespace Fennic::Solvane {
namespace {

void PlayAtRandom(const Chapter& chapter, bool hasHeadset) {
    constexpr int FramesOfAMinute = 3600;
    const int frames = NumberFromEnvironment("STORY_MINUTES", 1) * FramesOfAMinute;
    for (const int seed : Seeds()) {
        SCOPED_TRACE(fmt::format("seed {}", seed));
        StoryRig rig(chapter, hasHeadset);
        ASSERT_NO_THROW(rig.PlayUpTo(rig.SeededLine(seed)));
        Whims whims(seed);
        for (int frame = 0; frame < frames && Host::Application::IsRunning(); ++frame) {
            whims.Follow();
            rig.RunFrame();
        }
    }
}

class RandomPlay : public testing::TestWithParam<Chapter> {};

TEST_P(RandomPlay, WithMouseAndKeyboardLogsNoError) {
    PlayAtRandom(GetParam(), false);
}

TEST_P(RandomPlay, InAHeadsetLogsNoError) {
    PlayAtRandom(GetParam(), true);
}

INSTANTIATE_TEST_SUITE_P(Story, RandomPlay, testing::ValuesIn(Chapters), testing::PrintToStringParamName());

}  // namespace

}  // namespace Fennic::Solvane
