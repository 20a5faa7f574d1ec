/*
 * Recentres the player when his head has strayed too far along the floor from his place, until the
 * caller drops the returned subscription.
 */
#include "game/boot/PlaceKeeper.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/TrackingSpace.h"
#include "foundation/math/Flat.h"
#include "host/streams/TimeStreams.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane {

using Velin::VelinManager;

Host::Subscription KeepPlaceAtPlayer() {
    constexpr float LongStep = 2;  // metres along the floor; beyond that, his view darkens
    const auto isAway = [] {
        const glm::vec3 place = VelinManager::Objects()->Player()->Place()->Position();
        return glm::length(Flat(Velin::TrackingSpace::Head().Position() - place)) > LongStep;
    };
    // Only true passes the filter, so coming back within range does not recentre. At exactly 2
    // metres nothing happens; at 2.1 it does.
    return Host::Watch(isAway).Where(std::identity()).Subscribe([] {
        Platform::VRPlatformManager::Instance()->Recenter();
    });
}

}  // namespace Fennic::Solvane
