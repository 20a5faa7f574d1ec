#include "game/menus/RoomForMenu.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/locomotion/CharacterMovement.h"
#include "host/physics/Queries.h"

#include <algorithm>

namespace Fennic::Solvane {
namespace {

using Velin::PlayerMath::Flat;

/// How much of the reach lies behind a wall, straight before the eyes and a little beside them.
float HiddenReach(const glm::vec3& ahead) {
    constexpr float Reach = 0.7f;  // metres
    constexpr float HalfWidth = 0.3f;
    const Host::Physics::Filter walls{Velin::EnvironmentLayers(), Host::Physics::Triggers::Ignore};
    const glm::vec3 eyes = Velin::TrackingSpace::Head().Position();
    const glm::vec3 side = HalfWidth * glm::cross(Host::Axis::Up, ahead);
    float hidden = 0;
    for (const glm::vec3& start : {eyes - side, eyes, eyes + side}) {
        if (const auto wall = Host::Physics::Cast({start, ahead}, Reach, walls)) {
            hidden = std::max(hidden, Reach - wall->distance);
        }
    }
    return hidden;
}

}  // namespace

void MakeRoomForMenu() {
    const auto& player = Velin::VelinManager::Objects()->Player();
    const glm::vec3 ahead = Host::Normalised(Flat(Velin::TrackingSpace::Head().Forward()));
    const float hidden = HiddenReach(ahead);
    if (!player || hidden <= 0) {
        return;
    }
    const Velin::TrackingSpace::Jump jump;
    Velin::CharacterMovement& body = *player->CharaMove();
    body.MoveHorizontalToCamera();
    body.ManualMove(0, {}, -hidden * ahead, 0);
    player->MoveToCameraPivot();
}

}  // namespace Fennic::Solvane
