// Frames of a world full of objects that nobody touches.
#include "Bench.h"
#include "game/GameTypes.h"
#include "game/interaction/object/InteractableObject.h"
#include "host/World.h"
#include "host/frame/Stopwatch.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/TouchInteractor.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/physics/Body.h"

#include <algorithm>
#include <limits>

namespace {

using Fennic::InteractableObject::InteractableObject;

/// The milliseconds of the quickest of some frames.
double FrameWith(int objectCount) {
    Host::World world;
    Fennic::Solvane::RegisterGameTypes(Host::Types());
    Host::SceneObject::Create("Manager")->Add<Host::InteractionManager>();
    Host::SceneObject::Create("Hand")->Add<Host::TouchInteractor>();
    for (int i = 0; i < objectCount; ++i) {
        const auto object = Host::SceneObject::Create("Object");
        object->Place()->SetPosition({2 * (i % 32), 0, 2 * (i / 32)});
        object->Add<Host::Body>()->SetIsKinematic(true);
        object->Add<Host::Collider>();
        object->Add<InteractableObject>();
    }
    double best = std::numeric_limits<double>::infinity();
    for (int frame = 0; frame < 200; ++frame) {
        const Host::Stopwatch watch;
        world.Run(0.02);
        best = std::min(best, watch.Milliseconds());
    }
    return best;
}

}  // namespace

MEASURE(FrameWith1000UntouchedObjectsAgainst100, "at most 12") {
    return FrameWith(1000) / FrameWith(100);
}
