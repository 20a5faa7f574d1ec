// A running stealth clock must not pay for what it has gathered.
#include "Bench.h"
#include "TestWorld.h"
#include "game/GameTypes.h"
#include "host/content/Scenes.h"

#include <fmt/ranges.h>

namespace {

/// The best time of a hundred frames, in a scene with a clock and so many animators that are switched off.
double SecondsOfFramesWith(std::size_t animators) {
    const std::vector<std::string> things(animators,
                                          R"({"$active": false, "$components": [{"$type": "StateAnimator"}]})");
    const TestContent content{
        {"project.json", R"({"scenes": ["Yard"]})"},
        {"scenes/Yard.json", fmt::format(R"({{"$objects": [{{"$components": [{{"$type": "StealthTimeManager",
                                             "m_pauseAnimator": true}}]}}, {}]}})",
                                         fmt::join(things, ", "))}};
    TestWorld world(
        {.application = {.contentFolder = content.Folder()}, .types = {Fennic::Solvane::RegisterGameTypes}});
    const auto loading = Host::Scenes::LoadAsync("Yard");
    while (!loading.IsDone()) {
        world.Run();
    }
    return Bench::BestSeconds([&] { world.Run(100); });
}

}  // namespace

MEASURE(StealthClockWithTenThousandThingsByTen, "at most 1.5") {
    const double many = SecondsOfFramesWith(10'000);
    return many / SecondsOfFramesWith(10);
}
