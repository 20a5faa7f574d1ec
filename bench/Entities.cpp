// Frames in which many entities stand still.
#include "Bench.h"
#include "CountAllocations.h"
#include "engine/entities/EntityRig.h"
#include "host/frame/Stopwatch.h"

#include <algorithm>
#include <limits>

namespace {

using Fennic::Velin::EntityRig;

// The constructor runs ten frames after the props are made, so that their start is over before
// anyone measures.
struct Crowd : EntityRig {
    explicit Crowd(int count) {
        for (int i = 0; i < count; ++i) {
            ShownProp("Crate");
        }
        Run(10);
    }
};

/// The milliseconds of the quickest of some frames.
double QuietFrame(int entities) {
    Crowd crowd(entities);
    double best = std::numeric_limits<double>::max();
    for (int frame = 0; frame < 100; ++frame) {
        const Host::Stopwatch watch;
        crowd.Run();
        best = std::min(best, watch.Milliseconds());
    }
    return best;
}

}  // namespace

MEASURE(QuietEntityOfTenThousandByOneOfAThousand, "at most 2") {
    const double without = QuietFrame(0);
    // The time of an empty world is taken off both sides. With 1 millisecond for none, 3 for a
    // thousand and 21 for ten thousand, this is 20 / 10 / 2 = 1, an even cost per entity.
    return (QuietFrame(10'000) - without) / 10 / (QuietFrame(1000) - without);
}

MEASURE(AllocationsOfAQuietFrameWithAThousandEntities, "aim 0") {
    constexpr int Frames = 100;
    Crowd crowd(1000);
    return AllocationsOf([&] { crowd.Run(Frames); }) / double{Frames};
}
