// A hand reads a thing, with the hand's effect and the thing's at work.
#include "Bench.h"
#include "CountAllocations.h"
#include "game/interaction/ControlRig.h"

namespace {

using Fennic::Solvane::Interaction::ControlRig;

/// The allocations of one frame, while the hand rests or while its trigger reads the thing.
double AllocationsOfAFrame(bool isReading) {
    constexpr int Frames = 600;
    ControlRig rig(R"({"$template": "Reading/Readable", "$position": [0, 1.3, 0.5],
                       "$components": [{"$type": "PsychometryIndicator", "$part": true, "m_duration": 60}]})",
                   Fennic::Solvane::Interaction::Device::Headset);
    if (isReading) {
        rig.Play("reach: right Readable\ngrip: right\nhold trigger: right");
    }
    rig.Wait(5);
    return AllocationsOf([&] { rig.Frames(Frames); }) / double{Frames};
}

MEASURE(ReadingAllocationsOfAFrameAtRest, "no aim") {
    return AllocationsOfAFrame(false);
}

MEASURE(ReadingAllocationsOfAFrameOfReading, "as at rest") {
    return AllocationsOfAFrame(true);
}

}  // namespace
