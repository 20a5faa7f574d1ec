// Stroking a head, and the company of the cat.
#include "app/playthrough/SimulatedPlayer.h"
#include "app/playthrough/Words.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "game/stealth_npc/companion/FollowerLily.h"
#include "host/base/Math.h"
#include "host/objects/Transform.h"

namespace Fennic::Solvane {
namespace {

using Velin::PlayerMath::Flat;

constexpr float HandsReach = 0.8f;     // metres along the floor from which a real hand strokes a head
constexpr float StrokeRadius = 0.11f;  // metres to either side
constexpr float DegreesPerStroke = 180;
constexpr float Beside = 1.5f;  // metres along the floor

Host::Task<> StrokeAsync(std::string arguments) {
    const auto [name, strokes] = ReadArguments<std::string, int>(arguments);
    const bool hasHeadset = static_cast<bool>(Host::SimulatedHeadset::Current());
    const Host::Transform& eyes = Velin::TrackingSpace::Head();
    const glm::vec3 way = Flat(co_await PositionOfAsync(name) - eyes.Position());
    if (hasHeadset && glm::length(way) > HandsReach) {
        co_await SimulatedPlayer::WalkToAsync(eyes.Position() + way - glm::normalize(way) * HandsReach);
    }
    const glm::vec3 head = co_await PositionOfAsync(name);
    co_await SimulatedPlayer::LookAtAsync(head);
    const glm::vec3 handAtRest = Velin::TrackingSpace::RightHand().Position();
    co_await (hasHeadset ? SimulatedPlayer::ReachAsync(Host::Hand::Right, head) : SimulatedPlayer::PointAtAsync(head));
    co_await SimulatedPlayer::CircleAsync(head, Host::Axis::Up, eyes.Right() * StrokeRadius,
                                          DegreesPerStroke * strokes);
    co_await (hasHeadset ? SimulatedPlayer::ReachAsync(Host::Hand::Right, handAtRest)
                         : SimulatedPlayer::LookAtAsync(head + Host::Axis::Up));
}

/// Her state, and the object that the script asks about if she stands beside it.
Truths Companion(Arguments arguments) {
    const auto& lily = Lily::FollowerLily::Instance();
    if (!lily) {
        return {};
    }
    Truths truths{std::string(Host::EnumText(lily->StateID()))};
    const std::string name = arguments.substr(arguments.find(' ') + 1);
    const auto thing = FindNamed(name);
    if (thing && glm::length(Flat(thing->Position() - lily->Place()->Position())) <= Beside) {
        truths.insert("beside " + name);
    }
    return truths;
}

}  // namespace

void AddCompanionWords(Words& words) {
    words.AddDeed("stroke", StrokeAsync);
    words.AddFinding("companion", Companion);
}

}  // namespace Fennic::Solvane
