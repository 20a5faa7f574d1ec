/*
 * Measures what a moving player costs: allocations in frames of walking and aiming, and the time
 * of a teleport cast that finds no place to stand. Allocations are counted against the same rig at
 * rest. The cast is compared with physics queries whose rays and probe points are worked out
 * beforehand, so the ratio shows what the search adds to them.
 */
#include "Bench.h"
#include "CountAllocations.h"
#include "engine/player/WalkingRig.h"
#include "engine/player/teleport/ArcCaster.h"

namespace {

using Fennic::Velin::WalkingRig;

constexpr int Frames = 500;

/// What a frame allocates once `begin` has set the player going, beyond what it did while he stood.
double AllocationsBeyondAQuietFrame(const std::function<void(WalkingRig&)>& begin) {
    WalkingRig rig;
    const auto allocations = [&] {
        // Lets half a second pass before each count, so that what happens right after a start
        // stays out of it.
        rig.Wait(0.5);
        return AllocationsOf([&] { rig.Frames(Frames); });
    };
    // Has to be counted before begin changes the rig. With 1,000 allocations at rest and 1,500
    // afterwards, the result is 500 / 500, or 1 per frame.
    const int quiet = allocations();
    begin(rig);
    return (allocations() - quiet) / double{Frames};
}

MEASURE(PlayerAllocationsOfAFrameOfWalking, "aim 0") {
    return AllocationsBeyondAQuietFrame([](WalkingRig& rig) { rig.headset->left.stick = {0, 0.5f}; });
}

MEASURE(PlayerAllocationsOfAFrameOfAiming, "aim 0") {
    return AllocationsBeyondAQuietFrame([](WalkingRig& rig) { rig.Aim(); });
}

/// The floor is a target, but a low rail leaves no room to stand anywhere below the arc.
MEASURE(TeleportCastThatFindsNothingAgainstItsQueries, "at most 1.5") {
    namespace Physics = Host::Physics;
    constexpr int Casts = 200;
    WalkingRig rig;
    rig.Box({0.3f, 0.5f, 0}, {0.2f, 0.2f, 20});
    auto& locomotion = rig.Locomotion();
    const auto caster = rig.The<Fennic::Velin::ArcCaster>();
    const auto arc = locomotion.CalculateCastArgs({{0, 1.6f, 0}, Host::EulerRotation({-30, 0, 0})});
    const Physics::Filter solid{arc.LayerMaskRaycast, Physics::Triggers::Ignore};

    // The same rays and spheres, worked out beforehand.
    const float flight = caster->CastArc(arc).value().timeCollision;
    std::vector<std::pair<Host::Ray, float>> steps;
    // The last step may reach past the end of the flight: 0.2 seconds take four steps and end at
    // about 0.203.
    for (float time = 0; time < flight; time += 3.0f / 59) {
        const glm::vec3 from = caster->GetArcPositionPredict(arc, time);
        const glm::vec3 way = caster->GetArcPositionPredict(arc, time + 3.0f / 59) - from;
        steps.push_back({{from, glm::normalize(way)}, glm::length(way)});
    }
    std::vector<glm::vec3> probes;
    // Goes back from the point of impact towards the start and leaves out time 0. The step has to
    // be positive for the loop to end.
    for (float time = flight; time > 0; time -= caster->CalculateCastStep()) {
        probes.push_back(caster->GetArcPositionPredict(arc, time));
    }
    std::array<Host::RayHit, 32> hits;
    const auto queries = [&] {
        for (const auto& [ray, length] : steps) {
            Bench::Keep(Physics::CastAll(ray, length, hits, {arc.LayerMaskRaycast}));
        }
        for (const glm::vec3& probe : probes) {
            Bench::Keep(Physics::Cast({probe, {0, -1, 0}}, 3, solid));
            // At this height and radius the sphere spans 0.08 to 0.68.
            Bench::Keep(Physics::TouchesSphere({probe.x, 0.38f, probe.z}, 0.3f, solid));
        }
    };
    const auto repeated = [](auto work) {
        // Copies the work, but that still refers to the locals around it, so the result must not
        // outlive them.
        return [work] {
            for (int i = 0; i < Casts; ++i) {
                work();
            }
        };
    };
    return Bench::Ratio(repeated([&] { Bench::Keep(locomotion.CastArc(arc)); }), repeated(queries));
}

}  // namespace
