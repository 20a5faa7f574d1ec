// Streams of updates for many components, and reservations among many holders.
#include "Bench.h"
#include "foundation/core/GameUpdateManager.h"
#include "foundation/core/ReservePriorityList.h"
#include "host/World.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"

#include <functional>
#include <memory>
#include <vector>

namespace {

class Counter final : public Host::Component {
    HOST_TYPE(Counter, Host::Component)
public:
    int count = 0;
};

/// A list that many hold.
struct CrowdedList {
    explicit CrowdedList(int count) {
        for (int i = 0; i < count; ++i) {
            // Each holder is an object of its own, and this list keeps it alive for as long as the
            // reservations are measured.
            owners.push_back(std::make_shared<int>(i));
            list.AddReserve(0, owners.back());
        }
    }
    // The visitor leaves again in the same call, so the list is as long after it as before, and
    // any number of calls measures the same state.
    void ComeAndGo() {
        list.AddReserve(1, visitor);
        list.RemoveReserve(visitor);
    }

    Fennic::ReservePriorityList list{2};
    std::vector<std::shared_ptr<int>> owners;
    std::shared_ptr<int> visitor = std::make_shared<int>();
};

}  // namespace

MEASURE(UpdateOfAComponentByFunctionCall, "at most 10") {
    constexpr int Count = 10'000;
    Host::World world({.types = {[](Host::TypeRegistry& types) { types.Add<Counter>(); }}});
    std::vector<std::function<void()>> functions;
    for (int i = 0; i < Count; ++i) {
        Counter* const counter = Host::SceneObject::Create("Counter")->Add<Counter>().Get();
        // Both sides do this same work, so the ratio shows what the delivery of an update costs.
        // The pointer is raw: the counters have to live on in the world while the functions are
        // called.
        const auto work = [counter] { ++counter->count; };
        // The subscription is tied to the component that it updates.
        Fennic::GameUpdateManager::BehaviorUpdateAsObservable(counter).Subscribe(work).AddTo(counter);
        functions.emplace_back(work);
    }
    return Bench::Ratio([&] { world.Run(0.01); },
                        [&] {
                            for (const auto& function : functions) {
                                function();
                            }
                        });
}

MEASURE(ReservationAmongTenThousandByTen, "at most 3") {
    CrowdedList many(10'000);
    CrowdedList few(10);
    // The lists differ in length by a factor of 1000, so even a modest growth of the cost with the
    // length would break the aim.
    return Bench::Ratio([&] { many.ComeAndGo(); }, [&] { few.ComeAndGo(); });
}
