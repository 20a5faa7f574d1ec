#include "game/menus/RoomForMenu.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/locomotion/CharacterMovement.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "host/interaction/Interactable.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"

#include <algorithm>

namespace Fennic::Solvane {

using Velin::TrackingSpace::Head;

namespace {

bool IsHeld(const Host::RayHit& hit) {
    const auto thing = hit.collider->Self()->GetAbove<Host::Interactable>();
    return thing && thing->IsSelected();
}

}  // namespace

std::optional<Host::RayHit> ThingBefore(const glm::vec3& point, std::uint32_t layers, float radius) {
    std::array<Host::RayHit, 4> hits;  // he holds at most two things
    const glm::vec3 way = point - Head().Position();
    const Host::Ray ray{Head().Position(), Host::Normalised(way)};
    const Host::Physics::Filter things{layers, Host::Physics::Triggers::Ignore};
    const int count = radius > 0 ? Host::Physics::CastSphereAll(ray, radius, glm::length(way), hits, things)
                                 : Host::Physics::CastAll(ray, glm::length(way), hits, things);
    const auto end = hits.begin() + count;
    const auto thing = std::find_if_not(hits.begin(), end, IsHeld);
    return thing != end ? std::optional(*thing) : std::nullopt;
}

/// Looks at five columns of three points, as the edge of a pillar may lie between the corners.
float FreeShare(const PanelFace& panel, std::uint32_t layers) {
    constexpr float Gap = 0.05f;            // metres between the panel and a thing
    constexpr float SmallestShare = 0.25f;  // nearer than that, nobody can look at it
    float share = 1;
    for (const float x : {-0.5f, -0.25f, 0.0f, 0.25f, 0.5f}) {
        for (const float y : {-0.5f, 0.0f, 0.5f}) {
            const glm::vec3 point = panel.middle + panel.rotation * glm::vec3(panel.size * glm::vec2(x, y), 0);
            if (const auto thing = ThingBefore(point, layers, Gap)) {
                share = std::min(share, thing->distance / glm::distance(Head().Position(), point));
            }
        }
    }
    return std::max(share, SmallestShare);
}

void MakeRoomForMenu() {
    constexpr float Reach = 0.65f;  // metres
    constexpr glm::vec2 Size{0.7f, 0.4f};
    const auto& player = Velin::VelinManager::Objects()->Player();
    if (!player) {
        return;
    }
    if (const auto locomotion = Velin::LocomotionController::Find()) {
        locomotion->ForceStopTeleport();  // a leap that has begun would take him away from the menu
    }
    const glm::quat facing = Velin::PlayerMath::Heading(Velin::PlayerMath::WithoutPitch(Head().Rotation()));
    const glm::vec3 ahead = facing * Host::Axis::Forward;
    const float share = FreeShare({Head().Position() + Reach * ahead, facing, Size}, Velin::EnvironmentLayers());
    if (share < 1) {
        Velin::CharacterMovement& body = *player->CharaMove();
        body.MoveHorizontalToCamera();
        body.ManualMove(0, {}, (share - 1) * Reach * ahead, 0);
        player->BringHeadBack();
    }
    player->RotateFixEntityPlayerToHead();
}

}  // namespace Fennic::Solvane
