#include "Bench.h"
#include "CountAllocations.h"
#include "TestVisit.h"

#include <algorithm>
#include <chrono>

namespace {

constexpr int Frames = 2000;

/// Notes how long each frame takes.
struct TimedVisit : TestVisit {
    using TestVisit::TestVisit;

    void RunFrame() override {
        const auto begin = std::chrono::steady_clock::now();
        TestVisit::RunFrame();
        seconds.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
    }

    std::vector<double> seconds;
};

/// What frames cost without drawing, in rising order: the first visit with all that he does, then its quiet end.
std::vector<double> FrameSeconds() {
    const TestContent saves{};
    TimedVisit visit(saves.Folder());
    visit.Play(TestVisit::Shipped("chapters/evening/first_visit.txt", "click: GoodNight") + "wait: 20");
    std::ranges::sort(visit.seconds);
    return visit.seconds;
}

/// The frame at that place among all, as a share of the time that a headset allows for one.
double ShareOfAHeadsetFrame(double place) {
    constexpr double HeadsetFrame = 0.0139;
    static const std::vector<double> seconds = FrameSeconds();
    return seconds[static_cast<std::size_t>(place * static_cast<double>(seconds.size() - 1))] / HeadsetFrame;
}

MEASURE(VisitFrameMedianOfAHeadsetFrame, "aim 0.1") {
    return ShareOfAHeadsetFrame(0.5);
}

MEASURE(VisitFrame99thPercentileOfAHeadsetFrame, "aim 0.25") {
    return ShareOfAHeadsetFrame(0.99);
}

/// The one in which the music begins: without a sound device, the frame itself decodes it.
MEASURE(VisitLongestFrameOfAHeadsetFrame, "no aim") {
    return ShareOfAHeadsetFrame(1);
}

/// He stands in the room and listens to the music.
MEASURE(VisitAllocationsOfAQuietFrame, "aim 0") {
    const TestContent saves{};
    TestVisit visit(saves.Folder());
    visit.Play(TestVisit::Shipped("chapters/evening/first_visit.txt", "click: GoodNight") + "wait: 10");
    return AllocationsOf([&] { visit.Wait(Frames * TestVisit::ExactFrame); }) / double{Frames};
}

}  // namespace
