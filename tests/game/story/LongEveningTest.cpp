// A player who does whatever comes to his mind. He stays for two minutes, or for as many as EVENING_MINUTES says.
#include "Megabytes.h"
#include "TestGame.h"
#include "game/story/Whims.h"

namespace Fennic::Solvane::Evening {
namespace {

void StayRestless(TestGame& game, Whims& whims, int minutes) {
    for (int frame = 0; frame < minutes * 3600; ++frame) {
        whims.Follow();
        game.RunFrame();
    }
}

TEST(Evening, CanGoOnForLong) {
    const TestContent saves{};
    TestGame game(saves.Folder());
    Whims whims(20261226);
    StayRestless(game, whims, 1);
    const double afterOneMinute = Megabytes();
    const char* const minutes = std::getenv("EVENING_MINUTES");
    StayRestless(game, whims, (minutes ? std::atoi(minutes) : 2) - 1);
    constexpr int MetLater = 4;  // for what he meets only after the first minute, which may stay loaded
    EXPECT_LT(Megabytes(), afterOneMinute + MetLater);
}

TEST(Evening, LeavesNoObjectBehind) {
    const TestContent saves{};
    std::multimap<std::string, std::weak_ptr<Host::Object>> objects;
    {
        TestGame game(saves.Folder());
        game.Play(TestGame::Shipped("chapters/evening/playthrough.txt", "click: GoodNight"));
        for (const auto& component : Host::SceneObject::FindAll<Host::Component>(Host::Inactive::Include)) {
            objects.emplace(Host::TypeOf(*component).Name(), component->weak_from_this());
            objects.emplace(component->ObjectName(), component->Self()->weak_from_this());
        }
    }
    EXPECT_GT(objects.size(), 100u);
    for (const auto& [name, memory] : objects) {
        EXPECT_TRUE(memory.expired()) << name;
    }
}

}  // namespace
}  // namespace Fennic::Solvane::Evening
