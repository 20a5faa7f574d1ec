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
namespace TrackingSpace = Velin::TrackingSpace;

namespace {

bool IsAway() {
    constexpr float LongStep = 2;  // metres along the floor; beyond that, his view darkens
    const glm::vec3 place = VelinManager::Objects()->Player()->Place()->Position();
    return glm::length(Flat(TrackingSpace::Head().Position() - place)) > LongStep;
}

}  // namespace

Host::Subscription KeepPlaceAtPlayer() {
    return Host::Watch(IsAway).Where(std::identity()).Subscribe([] {
        Platform::VRPlatformManager::Instance()->Recenter();
    });
}

void BringBackToPlace() {
    if (IsAway()) {
        const TrackingSpace::Jump jump;
        VelinManager::Objects()->Player()->MoveToCameraPivot();
    }
}

}  // namespace Fennic::Solvane
