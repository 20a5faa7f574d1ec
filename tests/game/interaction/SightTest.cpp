/*
 * Tests gazing, the laser sight and the tracking fetcher by moving things and reading back events,
 * scales and positions. The scenes come in two kinds: a ControlRig reads one from JSON and notes
 * the events it watches, while a bare TestWorld is filled by hand through Make once the game's
 * types are registered. A moved thing is checked after frames have run, since the components
 * notice a new position only then.
 */
#include "TestWorld.h"
#include "game/interaction/ControlRig.h"
#include "game/interaction/GameInteractionTypes.h"
#include "game/interaction/sight/GazeableObject.h"
#include "game/interaction/sight/SimpleLaserSight.h"
#include "game/interaction/sight/VRPlatformManagerTrackingFetcher.h"
#include "host/injection/Container.h"

namespace Fennic::Solvane::Interaction {
namespace {

using Gaze::GazeableObject;
using Gaze::GazeManager;

// The place is set before the component is added, so T already stands there when it begins.
template <class T>
Host::Ref<T> Make(const std::string& name, const glm::vec3& place = {}) {
    const auto object = Host::SceneObject::Create(name);
    object->Place()->SetPosition(place);
    return object->Add<T>();
}

TEST(Gaze, EndsAtTheConeTheReachAndWalls) {
    ControlRig rig(R"({"$id": "gaze", "$components": [{"$type": "GazeManager", "m_layerMaskObstacle": ["Default"]},
                                                       {"$type": "GazeInstaller", "m_gazeManager": "#gaze"}]},
        {"$name": "Eye", "$components": [{"$type": "GazeableObject"}]},
        {"$position": [-1, 1.6, 5], "$components": [{"$type": "Collider"}]},
        {"$position": [1, 1.6, 5], "$components": [{"$type": "Collider", "m_isTrigger": true}]})");
    const auto eye = rig.The<GazeableObject>();
    EXPECT_TRUE(eye->Self()->InScene().Services()->Get<Gaze::IGazeManager>());
    const Host::Transform& head = *GazeManager::Instance()->Place();
    rig.Watch(*eye, {"m_eventOnGazeStart", "m_eventOnGazeEnd"});
    // Each row builds on the gaze that the row before left behind, so their order counts. The
    // limits lie between 30 and 31 degrees and between 199.9 and 200.5 metres. At 11 degrees the
    // line to the eye is 5 * tan(11) = 0.97 m off the axis at 5 m, close to the colliders' centres
    // at 1 m. The last row hears nothing because the gaze simply goes on: a trigger does not
    // interrupt it.
    const std::tuple<float, float, bool, const char*> steps[] = {
        {30, 10, false, "eventOnGazeStart"},
        {31, 10, false, "eventOnGazeEnd"},
        {0, 199.9f, false, "eventOnGazeStart"},
        {0, 200.5f, false, "eventOnGazeEnd"},
        {-11, 10, false, ""},  // behind the wall
        {-11, 10, true, "eventOnGazeStart"},
        {11, 10, false, ""},  // behind the trigger
    };
    for (const auto& [degrees, metres, seesThrough, events] : steps) {
        eye->Place()->SetPosition(head.Position() + Host::AxisRotation(degrees, head.Up()) * head.Forward() * metres);
        eye->SetIsIgnoreObstacles(seesThrough);
        rig.Frames(2);
        EXPECT_EQ(rig.Heard(), events) << degrees << " " << metres;
    }
    rig.Play("turn: 90 0.1\nwait: 0.1");
    EXPECT_FALSE(eye->IsGazed());
}

TEST(Gaze, OutlivesWhatItsHandlersDoAndHasOneManager) {
    TestWorld world;
    RegisterGameInteractionTypes(Host::Types());
    const auto first = Make<GazeableObject>("First", {0, 0, 5});
    const auto doomed = Make<GazeableObject>("Doomed", {0, 0, 5});
    const auto dropped = Make<GazeableObject>("Dropped", {0, 0, 5});
    const auto last = Make<GazeableObject>("Last", {0, 0, 5});
    world.Run();

    // The four objects began before there was a manager, and it must find them all the same.
    const auto manager = Make<GazeManager>("Manager");
    Host::Ref<GazeableObject> late;
    // The handler changes the set of objects while the manager is going through it: one dies, one
    // is unregistered, one joins, and the caller itself ends. Last must still get its turn.
    const auto listening = first->EventOnGazeStart().Add([&] {
        Host::DestroyNow(doomed->Self());
        manager->UnregisterObject(dropped);
        late = Make<GazeableObject>("Late", {0, 0, 5});
        Host::DestroyNow(first->Self());
    });
    world.Run(2);
    EXPECT_FALSE(dropped->IsGazed());
    EXPECT_TRUE(last->IsGazed());
    EXPECT_TRUE(late->IsGazed());
    EXPECT_THROW(manager->RegisterObject(last), Host::InvalidOperationException);

    // The scene object of a second manager ends up inactive, and Instance stays with the first.
    EXPECT_FALSE(Make<GazeManager>("Second")->Self()->IsActiveSelf());
    EXPECT_EQ(GazeManager::Instance(), manager);
}

TEST(LaserSight, EndsAtTheFirstColliderBeyondItsOffset) {
    ControlRig rig(R"({"$name": "Sight", "$position": [5, 1, 0], "$components": [
            {"$type": "SimpleLaserSight", "m_layerMask": ["Default"], "m_maxLaserLength": 10, "m_raycastOffset": 0.5},
            {"$type": "LaserSightDrawerDestination", "m_targetTransform": "#spot"},
            {"$type": "LaserSightDrawerObject", "m_pivotPosition": "#beam", "m_pivotRotation": "#beam", "m_pivotScale": "#beam"},
            {"$type": "SearchLightDrawerObject", "m_pivotPosition": "#cone", "m_pivotRotation": "#cone", "m_pivotScale": "#cone"}]},
        {"$name": "Spot", "$id": "spot"}, {"$name": "Beam", "$id": "beam"}, {"$name": "Cone", "$id": "cone", "$scale": [0.5, 0.5, 1]},
        {"$name": "Pane", "$position": [9, 9, 9], "$components": [{"$type": "Collider", "m_size": [1, 1, 0.002]}]})");
    // The ray starts 0.5 m ahead, but the length counts from the sight itself: a pane at 2 gives
    // 2, not 1.5. The pane at 0.2 lies before the start and is missed, so the beam gets its full
    // 10 and Spot is not found. The cone grows on all axes, for 2 to (1, 1, 2), the beam along z
    // alone.
    for (const auto& [pane, length] : {std::pair(2.0f, 2.0f), {0.2f, 10}, {4, 4}}) {
        rig.Named("Pane").SetPosition({5, 1, pane});
        rig.Frames(1);
        EXPECT_EQ(static_cast<bool>(FindNamed("Spot")), pane == length);
        EXPECT_LT(glm::distance(rig.Named("Beam").LocalScale(), glm::vec3(1, 1, length)), 0.01) << pane;
        EXPECT_LT(glm::distance(rig.Named("Cone").LocalScale(), glm::vec3(0.5f, 0.5f, 1) * length), 0.01) << pane;
    }
    EXPECT_NEAR(rig.Named("Spot").Position().z, 4, 0.01);
}

TEST(TrackingFetcher, FollowsItsTrackerAndStandsStillWithoutAHub) {
    {
        TestWorld world;
        RegisterGameInteractionTypes(Host::Types());
        // With no hub to ask, the fetcher must leave the position that it was given alone.
        const auto fetcher = Make<TrackingFetcher::VRPlatformManagerTrackingFetcher>("Fetcher", {1, 2, 3});
        world.Run();
        EXPECT_EQ(fetcher->Place()->Position(), glm::vec3(1, 2, 3));
    }
    ControlRig rig(
        R"({"$name": "Watch", "$components": [{"$type": "VRPlatformManagerTrackingFetcher", "m_poseType": "LeftHandTracker"}]})");
    rig.PutHand({-0.3f, 1.2f, 0.4f}, Host::Hand::Left);
    EXPECT_LT(glm::distance(rig.Named("Watch").Position(), glm::vec3(-0.3f, 1.2f, 0.4f)), 0.001);
}

}  // namespace
}  // namespace Fennic::Solvane::Interaction
