#include "game/menus/MenuTransition.h"

#include "host/animation/states/StateAnimator.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane {

using Platform::VRPlatformManager;

LasersOff::LasersOff() {
    VRPlatformManager::Trackers()->ReserveLaserVisibleState(Platform::VRDefine::LaserVisibleState::ForceDisabled,
                                                            m_owner);
}

LasersOff::~LasersOff() {
    if (const auto trackers = VRPlatformManager::Trackers()) {
        trackers->DisposeLaserVisibleState(m_owner);
    }
}

Host::Task<> PlayMenuStateAsync(Host::Ref<Host::StateAnimator> animator, std::string stateName,
                                Host::CancellationToken token) {
    const LasersOff lasersOff;
    co_await animator->PlayToEndAsync(stateName, {.time = 0, .token = token});
}

}  // namespace Fennic::Solvane
