// Frames in which entities with renderer addons fade, or stand still.
#include "Bench.h"
#include "CountAllocations.h"
#include "engine/entities/LookRig.h"
#include "host/frame/Stopwatch.h"
#include "host/picture/Camera.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <limits>

namespace {

using Fennic::Velin::BaseEntity;
using Fennic::Velin::LookRig;

/// 200 props that begin to fade in. All renderers of one share a material.
struct Crates : LookRig {
    explicit Crates(int renderers) : LookRig({Crate(renderers)}) {
        for (int i = 0; i < 200; ++i) {
            Make<BaseEntity>("Crate");
        }
    }

    static Asset Crate(int renderers) {
        std::vector<std::string> ids;
        std::vector<std::string> parts;
        for (int i = 0; i < renderers; ++i) {
            ids.push_back(fmt::format(R"("#part{}")", i));
            parts.push_back(Box(fmt::format("part{}", i), R"("Red")"));
        }
        return {"Crate", "SceneObject",
                fmt::format(R"({{"$components": [{{"$type": "EntityProp", "m_spawnOnStart": true}},
                                 {{"$type": "EntityAddonRendererGeneral", "_targetRederers": [{}]}}], "$children": [{}]}})",
                            fmt::join(ids, ", "), fmt::join(parts, ", "))};
    }
};

/// The milliseconds of the quickest of some frames, all within one fade. The camera is off: drawing ten times as many
/// renderers costs the same whether they fade or not, and would hide the cost of the fade.
double FadingFrame(int renderers) {
    Crates crates(renderers);
    Host::SceneObject::FindFirst<Host::Camera>()->SetEnabled(false);
    double best = std::numeric_limits<double>::max();
    for (int frame = 0; frame < 100; ++frame) {
        const Host::Stopwatch watch;
        crates.world.Run(1, 0.004);
        best = std::min(best, watch.Milliseconds());
    }
    return best;
}

}  // namespace

MEASURE(FadingEntitiesOfTenRenderersByThoseOfOne, "at most 4") {
    return FadingFrame(10) / FadingFrame(1);
}

MEASURE(AllocationsOfAQuietFrameWithRendererAddons, "aim 0") {
    constexpr int Frames = 100;
    Crates crates(10);
    crates.Run(10);
    return AllocationsOf([&] { crates.Run(Frames); }) / double{Frames};
}
