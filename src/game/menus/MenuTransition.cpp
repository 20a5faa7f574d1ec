/*
 * Keeps the lasers off while a menu state plays, and clears the screen's black when an awaited
 * flow fails.
 */
#include "game/menus/MenuTransition.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "foundation/data/ColorDefine.h"
#include "host/animation/states/StateAnimator.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane {

using Platform::VRPlatformManager;

LasersOff::LasersOff() {
    if (const auto trackers = VRPlatformManager::Trackers()) {
        // The owner marks this reservation as one's own: the destructor hands back the same
        // pointer, so overlapping objects do not end each other's.
        trackers->ReserveLaserVisibleState(Platform::VRDefine::LaserVisibleState::ForceDisabled, m_owner);
    }
}

LasersOff::~LasersOff() {
    if (const auto trackers = VRPlatformManager::Trackers()) {
        trackers->DisposeLaserVisibleState(m_owner);
    }
}

Host::Task<> PlayMenuStateAsync(Host::Ref<Host::StateAnimator> animator, std::string stateName,
                                Host::CancellationToken token) {
    // Lives in the coroutine's frame, so the lasers are released when the state ends and also when
    // the wait is cancelled or throws.
    const LasersOff lasersOff;
    co_await animator->PlayToEndAsync(stateName, {.time = 0, .token = token});
}

Host::Task<> LiftBlackOnFailureAsync(Host::Task<> flow) {
    using Velin::VelinManager;
    try {
        co_await flow;
    } catch (const Host::CancelledException&) {
        throw;  // somebody else changes the scene, and looks after the screen
    } catch (...) {
        // A handler cannot contain co_await, so the fade, which takes no time, is started and let
        // go before the failure travels on.
        VelinManager::Screen()->FadeScreenSequenceBlinkAsync(ColorDefine::TransparentBlack, 0).Forget();
        throw;
    }
}

}  // namespace Fennic::Solvane
