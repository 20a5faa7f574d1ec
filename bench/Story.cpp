// What the frames of each chapter cost without drawing, while its playthrough runs.
#include "Bench.h"
#include "CountAllocations.h"
#include "engine/core/hub/BusyLocker.h"
#include "game/story/StoryRig.h"

#include <chrono>

namespace Fennic::Solvane {
namespace {

constexpr double HeadsetFrame = 0.0139;  // seconds

/// Notes the seconds of each frame, unless the engine is busy, as it is behind a loading screen.
class TimedStory : public StoryRig {
public:
    using StoryRig::StoryRig;

    void RunFrame() override {
        const bool wasBusy = IsBusy();
        const auto begin = std::chrono::steady_clock::now();
        StoryRig::RunFrame();
        if (!wasBusy && !IsBusy()) {
            seconds.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
        }
    }

    std::vector<double> seconds;

private:
    static bool IsBusy() {
        return !Velin::VelinManager::IsExistAndInitialized() || Velin::VelinManager::Busy()->IsAnyBusy();
    }
};

/// In rising order. Each chapter is played once.
const std::vector<double>& FramesOf(const Chapter& chapter) {
    static std::map<int, std::vector<double>> played;
    std::vector<double>& frames = played[chapter.node];
    if (frames.empty()) {
        TimedStory story(chapter);
        story.PlayFrom(0);
        frames = std::move(story.seconds);
        std::ranges::sort(frames);
    }
    return frames;
}

/// The frame at that place among all, from 0 to 1, as a share of the time that a headset allows for one.
double ShareAt(const Chapter& chapter, double place) {
    const std::vector<double>& frames = FramesOf(chapter);
    return frames[static_cast<std::size_t>(place * static_cast<double>(frames.size() - 1))] / HeadsetFrame;
}

/// He stops halfway through the playthrough, and does nothing.
double AllocationsOfAQuietFrame(const Chapter& chapter) {
    constexpr int Frames = 600;
    StoryRig story(chapter);
    story.PlayUpTo(story.LineCount() / 2);
    story.Play("wait: 15");
    int allocations = 0;
    for (int frame = 0; frame < Frames; ++frame) {
        allocations += AllocationsOf([&] { story.RunFrame(); });
    }
    return allocations / double{Frames};
}

#define MEASURE_CHAPTER(name, index)                          \
    MEASURE(Story##name##MedianFrame, "aim 0.03") {           \
        return ShareAt(Chapters[index], 0.5);                 \
    }                                                         \
    MEASURE(Story##name##99thPercentile, "aim 0.1") {         \
        return ShareAt(Chapters[index], 0.99);                \
    }                                                         \
    MEASURE(Story##name##LongestFrame, "aim 1") {             \
        return ShareAt(Chapters[index], 1);                   \
    }                                                         \
    MEASURE(Story##name##AllocationsOfAQuietFrame, "aim 0") { \
        return AllocationsOfAQuietFrame(Chapters[index]);     \
    }

MEASURE_CHAPTER(Prologue, 0)
MEASURE_CHAPTER(Evening, 1)
MEASURE_CHAPTER(Street, 2)
MEASURE_CHAPTER(Lighthouse, 3)
MEASURE_CHAPTER(Dream, 4)
MEASURE_CHAPTER(Yard, 5)
MEASURE_CHAPTER(Hearing, 6)

}  // namespace
}  // namespace Fennic::Solvane
