/*
 * Checks teleporting in two ways: by stick, where Aim raises the arc and LetGo sends him off, and
 * directly, where a Journey calls TeleportToTarget and records the events it hears. The first
 * shows what the arc accepts as a target and where he ends up; the second shows glides and warps
 * that are finished, interrupted, replaced or robbed of their objects. A rig must exist before a
 * Journey is made, because its constructor subscribes to the running engine.
 */
#include "CountAllocations.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/player/WalkingRig.h"
#include "engine/player/interaction/DetectionEntityTrigger.h"
#include "engine/player/locomotion/LocomotionComponents.h"
#include "engine/player/teleport/BaseEntityTeleport.h"
#include "engine/player/teleport/TeleportRestriction.h"
#include "engine/player/teleport/TeleportReticle.h"
#include "host/objects/Destruction.h"
#include "host/picture/visuals/LineVisual.h"

namespace Fennic::Velin {
namespace {

using ReticleMode = TeleportReticle::VisiblityModeType;
using Rig = WalkingRig;

// The default is a glide; a maximum time of 0 makes it a warp through darkness. The phase test
// compares addresses with &Warping, so both must stay named objects and be held by reference
// there.
const WalkingOptions Gliding{};
const WalkingOptions Warping{.parameter = R"("TeleportTimeMax": 0)"};

Host::Ref<EntityTeleportPoint> MakePoint(const glm::vec3& position) {
    const auto point = Rig::Trigger(position, {1, 0.4f, 1})->Self();
    // The quarter turn makes the point face along x, so the head's direction tells whether an
    // arrival took over the point's rotation.
    point->Place()->SetEulerAngles({0, 90, 0});
    return point->Add<EntityTeleportPoint>();
}

/// A point 10 m ahead, and what is heard of the teleports to it.
struct Journey {
    Journey() {
        const LocomotionController& locomotion = Rig::Locomotion();
        locomotion.OnTeleportStartAsObservable().Subscribe([this] { events += "start "; }).AddTo(listening);
        point->OnTeleportedAsObservable().Subscribe([this] { events += "target "; }).AddTo(listening);
        locomotion.OnTeleportCompletedAsObservable().Subscribe([this] { events += "completed "; }).AddTo(listening);
    }

    void Begin() const { Rig::Locomotion().TeleportToTarget(point, Host::NoRotation, {}); }

    Host::Ref<EntityTeleportPoint> point = MakePoint({0, 0, 10});
    std::string events;
    // Declared last and so destroyed first, before the string to which its handlers write.
    Host::SubscriptionGroup listening;
};

// ---- Where he lands ----

TEST(Teleport, HeLandsWhereThereIsATargetAndRoom) {
    const auto fence = [](const Host::Ref<IParamTeleportRestriction>& zone) {
        return Rig::Locomotion().RegisterTeleportRestriction(zone);
    };
    // The far edge lies at z = 1.5 and the case expects him at 1.4; the collider zone ends at 2
    // and gives 1.9. So a zone stops him 0.1 m inside its edge.
    const auto near = std::make_shared<ParamTeleportRestrictionAABB>(Host::Bounds{{-2, -1, -2}, {2, 1, 1.5f}});
    // The free arc lands about 2.85 m ahead, and obstacles shorten that. In the gap case the box
    // begins at x = 0.2, less than the capsule's radius of 0.22, so he does not fit past it. For
    // the point beside a box, the box corner is 0.17 m from the arc's own end, too close to stand,
    // but 0.42 m from the point.
    const struct {
        const char* name;
        std::function<void(Rig&)> build;
        ReticleMode reticle;
        float from;  // he ends between these two distances
        float to;
    } cases[] = {
        {"floor", [](Rig&) {}, ReticleMode::ValidFree, 2.8f, 2.9f},
        {"through a plain trigger", [](Rig&) { Rig::Trigger({0, 1, 2}, {2, 2, 1}); }, ReticleMode::ValidFree, 2.8f,
         2.9f},
        {"before a wall", [](Rig&) { Rig::Box({0, 1, 2.1f}, {2, 2, 0.2f}); }, ReticleMode::ValidFree, 1.45f, 1.7f},
        {"before a blocker", [](Rig&) { Rig::Trigger({0, 1, 2.5f}, {2, 2, 1})->Self()->Add<TeleportBlockCollider>(); },
         ReticleMode::ValidFree, 1.7f, 1.8f},
        {"before a gap that is too narrow", [](Rig&) { Rig::Box({0.3f, 1, 3}, {0.2f, 2, 2}); }, ReticleMode::ValidFree,
         1.5f, 1.8f},
        {"before a high table", [](Rig&) { Rig::Box({0, 1.5f, 2.6f}, {2, 0.05f, 1.2f}); }, ReticleMode::ValidFree, 1.5f,
         1.8f},
        {"ground that is no target", [](Rig& rig) { Host::DestroyNow(rig.The<TeleportableCollider>().Get()); },
         ReticleMode::Invalid, 0, 0},
        {"a locked floor", [](Rig& rig) { rig.The<TeleportableCollider>()->SetIsLocked(true); }, ReticleMode::Locked, 0,
         0},
        {"a point", [](Rig&) { MakePoint({0.2f, 0, 3}); }, ReticleMode::ValidSnapped, 3, 3},
        {"a point beside a box",
         [](Rig&) { MakePoint({0.2f, 0, 3}), Rig::Box({-0.25f, 0.5f, 2.67f}, glm::vec3(0.2f)); },
         ReticleMode::ValidSnapped, 3, 3},
        {"before a point behind a screen", [](Rig&) { MakePoint({0, 0, 3}), Rig::Box({0, 1.8f, 2.2f}, {2, 1, 0.1f}); },
         ReticleMode::ValidFree, 1.6f, 1.85f},
        {"an area", [](Rig&) { Rig::Box({0, 0.1f, 3}, {2, 0.2f, 2})->Self()->Add<EntityTeleportArea>(); },
         ReticleMode::ValidFree, 2.6f, 2.75f},
        {"a hand through a wall",
         [](Rig& rig) { Rig::Box({0, 1, 0.4f}, {2, 2, 0.1f}), rig.headset->right.grip.position.z = 0.6f; },
         ReticleMode::None, 0, 0},
        {"just inside a box", [&](Rig&) { fence(near); }, ReticleMode::ValidFree, 1.4f, 1.4f},
        {"just inside a collider",
         [&](Rig&) { fence(std::make_shared<ParamTeleportRestrictionCollider>(Rig::Trigger({}, {4, 1, 4}))); },
         ReticleMode::ValidFree, 1.9f, 1.9f},
        {"a zone that was taken back", [&](Rig&) { fence(near)->Dispose(); }, ReticleMode::ValidFree, 2.8f, 2.9f},
        {"a zone whose collider is gone",
         [&](Rig&) {
             // This zone reaches to z = 4.5 and would allow the usual landing. With its collider
             // destroyed it still counts and admits nothing, unlike a disposed one, which no
             // longer restricts him.
             const auto zone = Rig::Trigger({}, {9, 1, 9});
             fence(std::make_shared<ParamTeleportRestrictionCollider>(zone));
             Host::DestroyNow(zone->Self());
         },
         ReticleMode::Invalid, 0, 0},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        Rig rig;
        each.build(rig);
        rig.Aim();
        EXPECT_EQ(rig.The<TeleportReticle>()->VisibleMode(), each.reticle);
        rig.LetGo();
        EXPECT_EQ(rig.The<TeleportReticle>()->VisibleMode(), ReticleMode::None);
        rig.Wait(0.5);
        // The margin of 0.01 lets both limits be equal: 3 and 3 accept what lies between 2.99 and
        // 3.01.
        EXPECT_GT(rig.Eye().z, each.from - 0.01f);
        EXPECT_LT(rig.Eye().z, each.to + 0.01f);
    }
}

TEST(Teleport, AimingThatEndsBeforeItsTimeTakesHimNowhere) {
    const std::pair<const char*, std::function<void(Rig&)>> cases[] = {
        {"let go during the warm-up", [](Rig& rig) { rig.headset->right.stick = {0, 1}, rig.Frames(4); }},
        {"crouched", [](Rig& rig) { rig.Aim(), rig.Locomotion().SetCrouch(true), rig.Frames(1); }},
        {"cancelled", [](Rig& rig) { rig.Aim(), rig.Locomotion().ForceCancelTeleportMode(); }},
        {"busy for a moment",
         [](Rig& rig) {
             // The token is gone before the next frame, so a check made once a frame would miss
             // it; the aim must end on the change itself.
             rig.Aim(), VelinManager::Busy()->CreateToken(BusyPriorityType::NoBlackout, nullptr)->Dispose();
         }},
    };
    Rig rig;
    for (const auto& [name, interrupt] : cases) {
        interrupt(rig);
        rig.LetGo();
        rig.Wait(0.5);
        EXPECT_TRUE(IsNear(rig.Feet(), {})) << name;
        EXPECT_FALSE(rig.Locomotion().Self()->GetBelow<Host::LineVisual>()) << name;
        // The cases share one rig. Left crouched, he might not be able to aim in the later ones,
        // which would then pass without testing anything.
        rig.Locomotion().SetCrouch(false);
    }
}

TEST(Teleport, TheStickMaySayWhereHeFaces) {
    Rig rig({.locomotion = R"("m_rotateOnTeleport": true, "m_rotateByControllerAxis": true)"});
    rig.Aim();
    // Aiming goes on while the stick is tilted, so swinging it from forward to right changes where
    // he will face and not where he lands.
    rig.headset->right.stick = {1, 0};
    rig.Frames(4);
    rig.LetGo();
    rig.Wait(0.5);
    EXPECT_NEAR(rig.Feet().z, 2.85, 0.05);
    EXPECT_TRUE(IsNear(TrackingSpace::Head().Forward(), {1, 0, 0}));
}

TEST(Teleport, TheLineRunsFromTheHandToAPointAlsoAfterAVerticalLaunch) {
    for (const std::string launch : {"0", "-90"}) {
        // Equal minimum and maximum fix the launch angle. For -90 the point is placed so that its
        // trigger, from -0.3 to 0.7 in x and z, lies under the hand.
        Rig rig(
            {.parameter = R"("TeleportArcTargetAngleMin": )" + launch + R"(, "TeleportArcTargetAngleMax": )" + launch});
        const auto point = MakePoint({0.2f, 0, launch == "0" ? 3 : 0.2f});
        rig.Aim();
        const auto& points = rig.Locomotion().Self()->GetBelow<Host::LineVisual>()->Points();
        const glm::vec3 hand = TrackingSpace::RightHand().Position();
        EXPECT_TRUE(IsNear(points.front(), hand));
        EXPECT_TRUE(IsNear(points[30], (hand + point->Place()->Position()) / 2.0f, 0.1f));
        EXPECT_TRUE(IsNear(points.back(), point->Place()->Position()));
    }
}

TEST(Teleport, APointIsBackAfterAReset) {
    Rig rig;
    const auto point = MakePoint({0, 0, 3});
    point->ResetToInitial();
    rig.Wait(1);
    EXPECT_TRUE(point->Self()->IsActiveSelf());
}

TEST(Teleport, WalkingAndAimingAllocateNothing) {
    Rig rig;
    Rig::Box({0, 1, 4}, {9, 2, 0.2f});
    rig.headset->left.stick = {0.2f, 0.6f};
    rig.Aim();
    // Aim comes before the count, so what it sets up once is left out. The right stick stays
    // forward, so 256 frames of walking and aiming are measured.
    EXPECT_EQ(AllocationsOf([&] { rig.Wait(4); }), 0);
}

// ---- On the way ----

TEST(Teleport, IsFinishedOrStoppedInEveryPhase) {
    // 99 frames are about 1.5 s, longer than either kind of journey, so the stop finds it
    // finished.
    constexpr int Never = 99;
    // An interrupted glide leaves him where he is but still reports target and completed. After 16
    // frames, half its time, he has covered 7.5 of 10 m, so it slows towards the end. A warp
    // stopped after 4 frames has him at the point and turned, yet nothing beyond the start event
    // is heard.
    const struct {
        const char* name;
        const WalkingOptions& how;
        int stopAfterFrames;  // 0 stops it inside its own start event
        float distance;
        bool isTurned;
        std::string events;
    } cases[] = {
        {"a whole glide", Gliding, Never, 10, false, "start target completed "},
        {"a glide at its start", Gliding, 0, 0, false, "start target completed "},
        {"a glide at half its time", Gliding, 16, 7.5f, false, "start target completed "},
        {"a whole warp", Warping, Never, 10, true, "start target completed "},
        {"a warp at its start", Warping, 0, 0, false, "start "},
        {"a warp while it darkens", Warping, 4, 10, true, "start "},
        {"a warp while it clears", Warping, 12, 10, true, "start target completed "},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        Rig rig(each.how);
        Journey journey;
        const auto becomeBusy = [] { VelinManager::Busy()->CreateToken(BusyPriorityType::NoBlackout, nullptr); };
        if (each.stopAfterFrames == 0) {
            rig.Locomotion().OnTeleportStartAsObservable().Subscribe(becomeBusy).AddTo(journey.listening);
        }
        journey.Begin();
        rig.Frames(each.stopAfterFrames);
        if (each.stopAfterFrames != 0 && each.stopAfterFrames != Never) {
            EXPECT_TRUE(rig.Locomotion().IsTeleportInProgress());
            EXPECT_EQ(rig.Darkness() > 0, &each.how == &Warping);
        }
        // Stops what still runs, and has to take effect at once, as no frame lies between it and
        // the next two checks.
        becomeBusy();
        EXPECT_FALSE(rig.Locomotion().IsTeleportInProgress());
        EXPECT_EQ(rig.Darkness(), 0);
        rig.Wait(1);
        EXPECT_TRUE(IsNear(rig.Eye(), {0, 1.6f, each.distance}));
        EXPECT_EQ(TrackingSpace::Head().Forward().x > 0.99f, each.isTurned);
        EXPECT_EQ(journey.events, each.events);
    }
}

TEST(Teleport, ASecondOneTakesOverAndOutlivesItsTarget) {
    for (const WalkingOptions& how : {Gliding, Warping}) {
        Rig rig(how);
        Journey journey;
        journey.Begin();
        rig.Frames(4);
        journey.point->Place()->SetPosition({5, 0, 0});
        journey.Begin();
        rig.Frames(2);
        EXPECT_TRUE(rig.Locomotion().IsTeleportInProgress());

        journey.events.clear();
        // The destination must be remembered by now: he still reaches (5, 0, 0) without the point,
        // and just the target event is missing.
        Host::DestroyNow(journey.point->Self());
        rig.Wait(1);
        EXPECT_TRUE(IsNear(rig.Feet(), {5, 0, 0}));
        EXPECT_EQ(journey.events, "completed ");
        EXPECT_EQ(rig.Darkness(), 0);
        EXPECT_FALSE(rig.Locomotion().IsTeleportInProgress());
    }
}

TEST(Teleport, EndsQuietlyWithTheControllerOrThePlayer) {
    for (const WalkingOptions& how : {Gliding, Warping}) {
        for (const bool isController : {true, false}) {
            Rig rig(how);
            Journey journey;
            journey.Begin();
            rig.Frames(4);
            rig.log.clear();
            // Destroys the controller component alone in one case and the player's whole object in
            // the other; the cast gives both branches a common type.
            Host::DestroyNow(isController ? static_cast<Host::Object*>(&rig.Locomotion()) : rig.Player().Self());
            rig.Wait(1);
            EXPECT_EQ(journey.events, "start ");
            EXPECT_EQ(rig.Darkness(), 0);
            EXPECT_EQ(rig.log, std::vector<std::string>());
        }
    }
}

TEST(Teleport, AStopperHaltsAWarpButNoGlide) {
    // The warp halts at the near face of the last trigger, 5 - 0.5 = 4.5. The plain trigger before
    // it does not count, nor does the one he touches at the start.
    for (const auto& [how, distance] : {std::pair{&Warping, 4.5f}, std::pair{&Gliding, 10.0f}}) {
        Rig rig(*how);
        Rig::Trigger({0, 0, 0.4f}, {1, 2, 0.4f})->Self()->Add<DetectionEntityTrigger>();  // he touches this one already
        Rig::Trigger({0, 0, 2}, {1, 2, 1});
        Rig::Trigger({0, 0, 5}, {1, 2, 1})->Self()->Add<DetectionEntityTrigger>();
        // The Journey is a temporary that ends with this statement, while the point it made stays
        // in the scene as the target.
        Journey().Begin();
        rig.Wait(1);
        EXPECT_TRUE(IsNear(rig.Feet(), {0, 0, distance}));
    }
}

TEST(Teleport, ACancellerWaitsOnlySoLong) {
    // The block thus has to end between 0.5 and 1.5 s after the call.
    for (const auto& [seconds, arrives] : {std::pair{0.5, false}, std::pair{1.5, true}}) {
        Rig rig;
        rig.floor->Self()->Add<LocomotionCanceller>()->ForceStopTeleport();
        rig.Wait(seconds);
        Journey().Begin();
        rig.Wait(1);
        EXPECT_EQ(rig.Feet().z > 9, arrives);
    }
}

}  // namespace
}  // namespace Fennic::Velin
