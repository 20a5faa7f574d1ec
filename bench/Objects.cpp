// Components without hooks, and copies of templates.
#include "Bench.h"
#include "host/World.h"
#include "host/content/Assets.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"

#include <fmt/format.h>

#include <filesystem>
#include <fstream>

namespace {

class Idle : public Host::Component {
    HOST_TYPE(Idle, Host::Component, HOST_FIELD(m_length), HOST_FIELD(m_name), HOST_FIELD(m_next))

public:
    float m_length = 1;
    std::string m_name;
    Host::Ref<Host::Component> m_next;
};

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
    Bench::Keep(sum);
}

/// A content folder with one template: 200 objects in groups of ten, each with a component.
std::string WriteTemplate() {
    const auto folder = std::filesystem::temp_directory_path() / "bench-content";
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "catalogue.json") << R"([{"address": "Tree", "file": "tree.json", "type": "SceneObject"}])";
    std::string groups;
    for (int group = 0; group < 20; ++group) {
        std::string children;
        for (int child = 1; child < 10; ++child) {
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

}  // namespace

MEASURE(FrameOf10000ComponentsBy100WithHooks, "below 1.5") {
    Host::World world;
    Host::Types().Add<Busy>();
    const auto idle = Host::SceneObject::Create("Idle");
    for (int i = 0; i < 9'900; ++i) {
        Host::SceneObject::Create("Idle", idle->Place())->Add<Idle>();
    }
    for (int i = 0; i < 100; ++i) {
        Host::SceneObject::Create("Busy")->Add<Busy>();
    }
    const auto frame = [&] { world.Run(0.01); };
    const double all = Bench::Ratio(frame, Work);
    DestroyNow(idle);
    return all / Bench::Ratio(frame, Work);
}

MEASURE(CopyOf200ObjectsByBuildingThem, "below 0.5") {
    Host::Types().Add<Idle>();
    Host::World world({.application = {.contentFolder = WriteTemplate()}});
    const auto living = Host::Clone(Host::Assets::BuiltIn<Host::SceneObject>("Tree"));
    return Bench::Ratio([&] { Host::DestroyNow(Host::Clone(living)); },
                        [] {
                            Host::DestroyNow(Host::Assets::BuiltIn<Host::SceneObject>("Tree"));
                            Host::Assets::CleanUp();
                        });
}
