/*
 * Subscribes to the update and late update streams of one component and its object, then counts
 * items and ends over four frames. The component is switched off for the second frame and the
 * object is destroyed before the fourth. This tells the streams that pause with the component from
 * those that run on regardless.
 */
#include "foundation/core/GameUpdateManager.h"

#include "TestWorld.h"
#include "foundation/core/UpdateableComponent.h"
#include "host/objects/Destruction.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

class Worker : public UpdateableComponent {
    HOST_TYPE(Worker, UpdateableComponent)
public:
    using UpdateableComponent::UpdateAsObservable;
};

TEST(GameUpdateManager, StreamsFollowTheLifeOfTheirObject) {
    TestWorld world;
    world.Know<Worker>();
    const auto worker = Host::SceneObject::Create("Worker")->Add<Worker>();
    const Worker* const be = worker.Get();

    struct Listener {
        GameUpdateManager::Updates updates;
        int expected;  // of three frames, in the second of which the component is switched off
        int items = 0;
        int ends = 0;
        Host::Subscription listening{};
    };
    std::vector<Listener> listeners;
    listeners.emplace_back(GameUpdateManager::ObjectUpdateAsObservable(be->Self()), 3);
    listeners.emplace_back(GameUpdateManager::BehaviorUpdateAsObservable(be), 2);
    listeners.emplace_back(GameUpdateManager::BehaviorAlwaysUpdateAsObservable(be), 3);
    listeners.emplace_back(GameUpdateManager::ObjectLateUpdateAsObservable(be->Self()), 3);
    listeners.emplace_back(GameUpdateManager::BehaviorLateUpdateAsObservable(be), 2);
    listeners.emplace_back(GameUpdateManager::BehaviorAlwaysLateUpdateAsObservable(be), 3);
    // Asked for twice, so that one listener cannot take items away from the other.
    listeners.emplace_back(worker->UpdateAsObservable(), 2);
    listeners.emplace_back(worker->UpdateAsObservable(), 2);
    // The lambdas keep references into the vector, so it must not grow from here on.
    for (auto& each : listeners) {
        each.listening = each.updates.Subscribe([&] { ++each.items; }, [&] { ++each.ends; });
    }

    world.Run();
    worker->SetEnabled(false);
    world.Run();
    worker->SetEnabled(true);
    world.Run();
    // Destruction ends each stream once, and the frame after it must add neither an item nor a
    // second end.
    Host::DestroyNow(worker->Self());
    world.Run();
    for (std::size_t i = 0; i < listeners.size(); ++i) {
        EXPECT_EQ(listeners[i].items, listeners[i].expected) << i;
        EXPECT_EQ(listeners[i].ends, 1) << i;
    }
}

}  // namespace
}  // namespace Fennic
