// Hands among many things, most of which are out of reach.
#include "Bench.h"
#include "host/World.h"
#include "host/interaction/CarryInteractable.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/TouchInteractor.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"

#include <vector>

namespace {

class Manager : public Host::InteractionManager {
    HOST_TYPE(Manager, Host::InteractionManager)

public:
    // Makes the manager's frame callable from outside, so that it can be timed without the rest of
    // the world's frame.
    void Update() { OnFrame(); }
};

}  // namespace

MEASURE(InteractionUpdateWith1000ThingsAgainstProcessingThem, "below 2") {
    Host::World world;
    // The type has to be known before a component of it is added in the next line.
    Host::Types().Add<Manager>();
    const auto manager = Host::SceneObject::Create("Manager")->Add<Manager>();
    for (int i = 0; i < 2; ++i) {
        Host::SceneObject::Create("Hand")->Add<Host::TouchInteractor>();
    }
    std::vector<Host::Ref<Host::Interactable>> things;
    for (int i = 0; i < 1000; ++i) {
        things.push_back(Host::SceneObject::Create("Thing")->Add<Host::CarryInteractable>());
    }
    // Lets the new components go through a first frame before the timing starts.
    world.Run(0.02);
    // A ratio of 1.6 would mean that the manager's update takes 0.6 times as long again as the
    // processing of all things alone.
    return Bench::Ratio([&] { manager->Update(); },
                        [&] {
                            for (const auto& thing : things) {
                                thing->ProcessInteractable(Host::UpdatePhase::Update);
                            }
                        });
}
