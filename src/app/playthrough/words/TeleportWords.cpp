// Teleporting, and where the player stands.
#include "app/playthrough/SimulatedPlayer.h"
#include "app/playthrough/Words.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/player/teleport/ArcCaster.h"
#include "host/frame/Waits.h"
#include "host/physics/Collider.h"

namespace Fennic::Solvane {
namespace {

using Velin::VelinManager;
using Velin::PlayerMath::Flat;

/// Returns how many metres along the ground the arc flies until it comes down to a height; 0 if it never is so high.
float RangeOf(const Velin::CastArcArguments& arc, float height) {
    // The arc's height after t seconds is start + rise * t - pull * t² / 2. Setting it equal to
    // `height` gives two times, and the later one, with the plus sign, is when the arc comes down.
    // A hand 1.5 m above the goal, with a rise of 3 and a pull of 10, has a square of 9 + 30 = 39
    // and lands after (3 + 6.24) / 10 = 0.92 seconds. At 5 m/s along the ground that is 4.6 m.
    const float rise = arc.ArcVelocity.y;
    const float pull = -arc.ArcGravity.y;
    const float square = rise * rise + 2 * pull * (arc.ArcPositionStart.y - height);
    return square < 0 ? 0 : glm::length(Flat(arc.ArcVelocity)) * (rise + std::sqrt(square)) / pull;
}

/// He raises his hand from his feet upwards, until the arc reaches the point.
glm::vec3 DirectionToReach(const glm::vec3& point) {
    const glm::vec3 hand = Velin::TrackingSpace::RightHand().Position();
    const glm::vec3 way = Flat(point - hand);
    // The first pitch that reaches far enough wins, so he takes the lowest aim that does. Steps of
    // a quarter of a degree keep the landing point close behind the wanted one.
    for (float pitch = 80; pitch > -80; pitch -= 0.25f) {
        const glm::quat aim = Host::LookRotation(way) * Host::AxisRotation(pitch, Host::Axis::Right);
        // The arc comes from the game's own locomotion, so the speed and gravity tested here are
        // those it calculates for this hand and aim. The range is taken at the height of the
        // point, which lets goals on stairs or ledges work too.
        if (RangeOf(VelinManager::Locomotion()->CalculateCastArgs({hand, aim}), point.y) >= glm::length(way)) {
            return aim * Host::Axis::Forward;
        }
    }
    throw Host::InvalidOperationException(
        fmt::format("That is {:.1f} m away, and no arc reaches so far.", glm::length(way)));
}

// The name is taken by value, because the coroutine still needs it after the caller's argument may
// be gone.
Host::Task<> AimAtAsync(std::string name) {
    const glm::vec3 point = co_await PositionOfAsync(name);
    co_await SimulatedPlayer::LookAtAsync(point);
    co_await SimulatedPlayer::SetTeleportingAsync(true);
    // The direction is worked out only now, since it starts from where the right hand is after he
    // has turned and begun to teleport.
    co_await SimulatedPlayer::AimAsync(DirectionToReach(point));
    co_await ComesTrueAsync([] { return !VelinManager::Locomotion()->IsTeleportInCooldown(); });
}

// Letting go ends the aim that `AimAtAsync` has left held, so that deed comes first. The wait
// keeps the next step from running while he is still on his way.
Host::Task<> TeleportAsync() {
    co_await SimulatedPlayer::SetTeleportingAsync(false);
    co_await Host::WaitWhile([] { return VelinManager::Locomotion()->IsTeleportInProgress(); });
}

Host::Task<> TeleportToAsync(std::string name) {
    co_await AimAtAsync(name);
    co_await TeleportAsync();
}

// Gives back the name itself if he stands there, and otherwise the coordinates of his feet, which
// tell where he is instead. A thing that is not found gives no truths at all.
Truths StandsAt(Arguments name) {
    constexpr float Near = 0.6f;
    const auto thing = FindNamed(name);
    if (!thing) {
        return {};
    }
    const glm::vec3 feet = VelinManager::Objects()->Player()->Place()->Position();
    const auto isBeside = [&](const Host::Ref<Host::Collider>& collider) {
        return !collider->IsTrigger() && glm::distance(feet, collider->ClosestPoint(feet)) <= Near;
    };
    // The distance to the origin serves things without colliders. The colliders serve large
    // things, whose origin can be far from the edge he stands at.
    const bool isThere = glm::distance(feet, thing->Position()) <= Near ||
                         std::ranges::any_of(thing->Self()->GetAll<Host::Collider>(), isBeside);
    return {isThere ? std::string(name) : fmt::format("({:.1f}, {:.1f}, {:.1f})", feet.x, feet.y, feet.z)};
}

}  // namespace

void AddTeleportWords(Words& words) {
    words.AddDeed("aim at", AimAtAsync);
    words.AddDeed("teleport", [](Arguments) { return TeleportAsync(); });
    words.AddDeed("teleport to", TeleportToAsync);
    words.AddFinding("stands at", StandsAt);
}

}  // namespace Fennic::Solvane
