// A visitor who does whatever comes to his mind. He stays for two minutes, or for as many as VISIT_MINUTES says.
#include "Megabytes.h"
#include "TestVisit.h"
#include "game/story/Whims.h"

namespace Fennic::Solvane::Visit {
namespace {

void StayRestless(TestVisit& visit, Whims& whims, int minutes) {
    for (int frame = 0; frame < minutes * 3600; ++frame) {
        whims.Follow();
        visit.RunFrame();
    }
}

TEST(Visit, CanGoOnForLong) {
    const TestContent saves{};
    TestVisit visit(saves.Folder());
    // The seed is fixed, so that each run meets the same whims and the memory can be compared.
    Whims whims(20261226);
    StayRestless(visit, whims, 1);
    // Measured only after a minute, so that what is loaded once at the beginning does not count as
    // growth.
    const double afterOneMinute = Megabytes();
    const char* const minutes = std::getenv("VISIT_MINUTES");
    // With VISIT_MINUTES at 1 nothing more is played, and the two measurements follow each other
    // directly.
    StayRestless(visit, whims, (minutes ? std::atoi(minutes) : 2) - 1);
    EXPECT_LT(Megabytes(), afterOneMinute + 2);
}

TEST(Visit, LeavesNoObjectBehind) {
    const TestContent saves{};
    // Weak pointers do not keep the objects alive. Names may repeat, hence the multimap.
    std::multimap<std::string, std::weak_ptr<Host::Object>> objects;
    {
        TestVisit visit(saves.Folder());
        visit.Play(TestVisit::Shipped("chapters/evening/first_visit.txt", "click: GoodNight"));
        for (const auto& component : Host::SceneObject::FindAll<Host::Component>(Host::Inactive::Include)) {
            objects.emplace(Host::TypeOf(*component).Name(), component->weak_from_this());
            objects.emplace(component->ObjectName(), component->Self()->weak_from_this());
        }
    }
    // Without this, an empty list would pass the loop below.
    EXPECT_GT(objects.size(), 100u);
    for (const auto& [name, memory] : objects) {
        EXPECT_TRUE(memory.expired()) << name;
    }
}

}  // namespace
}  // namespace Fennic::Solvane::Visit
