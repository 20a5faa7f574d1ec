#include "Bench.h"
#include "CountAllocations.h"
#include "game/visit/Visitor.h"

#include <algorithm>
#include <chrono>

namespace {

using Fennic::Solvane::Visit::Visitor;

/// What the frames of a visit cost without drawing: two thousand of them, after the first minute has settled.
struct VisitCost {
    std::vector<double> seconds;  // of each frame, in rising order
    double allocations = 0;       // of a quiet frame

    /// As a share of the time that a headset allows for a frame.
    double Share(double place) const {
        constexpr double HeadsetFrame = 0.0139;
        return seconds[static_cast<std::size_t>(place * static_cast<double>(seconds.size() - 1))] / HeadsetFrame;
    }
};

VisitCost MeasureVisit() {
    const TestContent saves{};
    Visitor visitor(saves.Folder());
    for (int frame = 0; frame < 600; ++frame) {
        visitor.Wait(Visitor::FrameSeconds);
    }
    VisitCost cost;
    cost.seconds.reserve(2000);
    allocations = 0;
    for (int frame = 0; frame < 2000; ++frame) {
        const auto begin = std::chrono::steady_clock::now();
        visitor.Wait(Visitor::FrameSeconds);
        cost.seconds.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
    }
    cost.allocations = allocations / 2000.0;
    std::ranges::sort(cost.seconds);
    return cost;
}

const VisitCost& Cost() {
    static const VisitCost cost = MeasureVisit();
    return cost;
}

MEASURE(VisitFrameMedianOfAHeadsetFrame, "aim 0.1") {
    return Cost().Share(0.5);
}

MEASURE(VisitFrame99thPercentileOfAHeadsetFrame, "aim 0.25") {
    return Cost().Share(0.99);
}

MEASURE(VisitAllocationsOfAQuietFrame, "aim 0") {
    return Cost().allocations;
}

}  // namespace
