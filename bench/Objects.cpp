// Components without hooks, and copies of templates.
#include "Bench.h"
#include "host/World.h"
#include "host/content/Assets.h"
#include "host/navigation/PathObstacle.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/physics/Body.h"
#include "host/physics/Collider.h"
#include "host/picture/visuals/LineVisual.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <limits>
#include <ranges>

namespace {

// Overrides no hook, so measurements can set it against Busy, which does. Its three fields are the
// ones that the JSON of WriteTemplate fills in by name; a renamed field has to be renamed there
// too.
class Idle : public Host::Component {
    HOST_TYPE(Idle, Host::Component, HOST_FIELD(m_length), HOST_FIELD(m_name), HOST_FIELD(m_next))

public:
    float m_length = 1;
    std::string m_name;
    Host::Ref<Host::Component> m_next;
};

// Differs from Idle by its frame hook and the counter that the hook raises.
class Busy : public Idle {
    HOST_TYPE(Busy, Idle)

public:
    int m_frames = 0;

protected:
    void OnFrame() override { ++m_frames; }
};

/// Something that always takes as long, to compare with.
void Work() {
    double sum = 0;
    for (int i = 0; i < 10'000; ++i) {
        sum += std::sqrt(i);
    }
    // Gives the loop's result a use; a compiler may drop a loop whose result nothing reads.
    Bench::Keep(sum);
}

/// A content folder with one template: 200 objects in groups of ten, each with a component.
std::string WriteTemplate() {
    const auto folder = std::filesystem::temp_directory_path() / "bench-content";
    std::filesystem::create_directories(folder);
    // The stream is a temporary, so the file is closed at the end of the statement and complete
    // before anyone reads it. Files of an earlier run are overwritten.
    std::ofstream(folder / "catalogue.json") << R"([{"address": "Tree", "file": "tree.json", "type": "SceneObject"}])";
    std::string groups;
    for (int group = 0; group < 20; ++group) {
        std::string children;
        // Counting from 1 gives nine children, which make ten with their group: 20 groups of ten
        // are 200 objects, and the root "Tree" comes on top.
        for (int child = 1; child < 10; ++child) {
            // Doubled braces are how fmt writes a single one. Each leaf's m_next points back to
            // the "$id" of the group around it, so a copy also has references between its own
            // objects to deal with.
            children += fmt::format(
                R"({}{{"$name": "Child {}", "$position": [{}, 0, 0], "$components":
                    [{{"$type": "Idle", "m_length": {}, "m_name": "Leaf", "m_next": "#group{}"}}]}})",
                child > 1 ? "," : "", child, child, child, group);
        }
        groups += fmt::format(
            R"({}{{"$name": "Group", "$id": "group{}", "$components": [{{"$type": "Idle"}}], "$children": [{}]}})",
            group > 0 ? "," : "", group, children);
    }
    std::ofstream(folder / "tree.json") << fmt::format(R"({{"$name": "Tree", "$children": [{}]}})", groups);
    return folder.string();
}

enum class First { Newest, Oldest };

/// How long it takes to end so many objects one after the other. Scenes that are unloaded end with their newest first.
template <class... T>
double SecondsToEnd(int count, First first) {
    // Starts at the largest value, so the first of the five rounds replaces it.
    double best = std::numeric_limits<double>::max();
    for (int round = 0; round < 5; ++round) {
        // Declared before the floor and the objects, so the references to them go before the world
        // does.
        Host::World world;
        const auto floor = Host::SceneObject::Create("Floor");
        floor->Place()->SetPosition({0, -1, 0});
        floor->Add<Host::Collider>()->SetSize({1000, 1, 1000});
        std::vector<Host::Ref<Host::SceneObject>> objects;
        for (int i = 0; i < count; ++i) {
            objects.push_back(Host::SceneObject::Create("Thing"));
            // Spreads the things over a grid 150 wide: number 151 stands at x 1, z 1.
            objects.back()->Place()->SetPosition({i % 150, 0, i / 150});
            (objects.back()->Add<T>(), ...);
        }
        // Runs before the clock starts, so work done here on new objects is not counted.
        world.Run(0.02);
        if (first == First::Newest) {
            // Objects were added oldest first, so 0, 1, 2 becomes 2, 1, 0.
            std::ranges::reverse(objects);
        }
        const double begin = Bench::OwnMilliseconds();
        std::ranges::for_each(objects, [](const auto& object) { Host::DestroyNow(object); });
        best = std::min(best, Bench::OwnMilliseconds() - begin);
    }
    return best;
}

template <class... T>
double EndOf20000By10000(First first = First::Newest) {
    // Twice the objects should take twice as long. A cost that grows with the square would give
    // about 4, so a limit of 2.2 leaves a tenth for noise.
    return SecondsToEnd<T...>(20'000, first) / SecondsToEnd<T...>(10'000, first);
}

}  // namespace

MEASURE(EndOf20000ObjectsByThatOf10000, "below 2.2") {
    return EndOf20000By10000<>();
}

MEASURE(EndOf20000BodiesByThatOf10000, "below 2.2") {
    return EndOf20000By10000<Host::Body, Host::Collider>();
}

MEASURE(EndOf20000VisualsByThatOf10000, "below 2.2") {
    return EndOf20000By10000<Host::LineVisual>();
}

MEASURE(EndOfTheOldestOf20000VisualsFirstByThatOf10000, "below 2.2") {
    return EndOf20000By10000<Host::LineVisual>(First::Oldest);
}

MEASURE(EndOf20000ObstaclesByThatOf10000, "below 2.2") {
    return EndOf20000By10000<Host::PathObstacle>();
}

MEASURE(FrameOf10000ComponentsBy100WithHooks, "below 1.5") {
    Host::World world;
    Host::Types().Add<Busy>();
    const auto idle = Host::SceneObject::Create("Idle");
    // These 9,900 and the 100 busy ones make 10,000. They hang below one parent, so that one call
    // can end them all.
    for (int i = 0; i < 9'900; ++i) {
        Host::SceneObject::Create("Idle", idle->Place())->Add<Idle>();
    }
    for (int i = 0; i < 100; ++i) {
        Host::SceneObject::Create("Busy")->Add<Busy>();
    }
    const auto frame = [&] { world.Run(0.01); };
    // Work is the divisor in both ratios and cancels out: 3 and 2.5 times Work give 1.2. This has
    // to be measured before the idle objects end.
    const double all = Bench::Ratio(frame, Work);
    DestroyNow(idle);
    return all / Bench::Ratio(frame, Work);
}

MEASURE(CopyOf200ObjectsByBuildingThem, "below 0.5") {
    Host::Types().Add<Idle>();
    Host::World world({.application = {.contentFolder = WriteTemplate()}});
    const auto living = Host::Clone(Host::Assets::BuiltIn<Host::SceneObject>("Tree"));
    // Ends each copy at once, so that the world does not fill up from round to round.
    return Bench::Ratio([&] { Host::DestroyNow(Host::Clone(living)); },
                        [] {
                            Host::DestroyNow(Host::Assets::BuiltIn<Host::SceneObject>("Tree"));
                            Host::Assets::CleanUp();
                        });
}
