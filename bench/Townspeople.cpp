#include "Bench.h"
#include "CountAllocations.h"
#include "TestContent.h"
#include "app/program/Program.h"

#include <algorithm>
#include <chrono>

namespace {

struct Cost {
    double seconds = 0;
    double allocations = 0;
};

/// A scene with rows of townspeople before the player, of whom the nearest are figures and the others fish.
std::string Crowd(int count) {
    std::string scene = R"({"$objects": [
        {"$components": [{"$type": "SceneDescriptorEvent", "m_scenesToAdd": ["ShowroomFloor"]}]})";
    for (int index = 0; index < count; ++index) {
        scene += fmt::format(R"(, {{"$position": [{}, 0, {}],
                                    "$components": [{{"$type": "NPCSpawner", "List": "Street/People", "ID": 2}}]}})",
                             index % 20 - 9.5, 2 + index / 20 * 0.05);
    }
    return scene + "]}";
}

/// What a frame costs without drawing, once everybody has found his form.
Cost QuietFrameAmong(int count) {
    constexpr int Frames = 200;
    const TestContent content{};
    std::filesystem::copy(ShippedContent(), content.Folder(), std::filesystem::copy_options::recursive);
    content.Write("crowd/Crowd.json", Crowd(count));
    content.Write("crowd/catalogue.json",
                  R"([{"address": "Velin/Scenes/Crowd", "file": "Crowd.json", "type": "Scene"}])");
    Fennic::Solvane::Program game(
        {.application = {.userFolder = content.Folder() + "/user", .contentFolder = content.Folder()},
         .isExact = true});
    game.Open({.scene = "Crowd"});
    const auto runFrames = [&] {
        for (int frame = 0; frame < Frames; ++frame) {
            game.RunFrame();
        }
    };
    for (int round = 0; round < 3; ++round) {
        runFrames();
    }
    Cost cost{std::numeric_limits<double>::max(), AllocationsOf(runFrames) / double{Frames}};
    for (int round = 0; round < 5; ++round) {
        const auto begin = std::chrono::steady_clock::now();
        runFrames();
        const std::chrono::duration<double> time = std::chrono::steady_clock::now() - begin;
        cost.seconds = std::min(cost.seconds, time.count() / Frames);
    }
    return cost;
}

MEASURE(TownspersonAmong200AgainstAmong20, "at most 1.5") {
    const double empty = QuietFrameAmong(0).seconds;
    return (QuietFrameAmong(200).seconds - empty) / 200 / ((QuietFrameAmong(20).seconds - empty) / 20);
}

MEASURE(TownspeopleAllocationsOfAQuietFrame, "aim 0") {
    return QuietFrameAmong(20).allocations;
}

}  // namespace
