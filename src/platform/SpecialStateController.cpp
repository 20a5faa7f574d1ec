/*
 * Connects both states to their effects at construction: spoiler changes go to the platform, and
 * busy reservations are reduced to one flag.
 */
#include "platform/SpecialStateController.h"

#include "platform/devices/BaseVRPlatform.h"

namespace Fennic::Platform {

SpecialStateController::SpecialStateController(Host::Ref<BaseVRPlatform> platform) {
    // The platform hears of later changes only, not of the value at subscription.
    m_reactiveSpoilerMode.SkipCurrent()
        .Subscribe([platform = std::move(platform)](bool isSpoiler) { platform->OnChangeSpoilerMode(isSpoiler); })
        .AddTo(m_following);
    // With two sources, the flag rises at the first reservation and falls when the second is
    // released.
    m_reserveBusy.OnFirstReservedAsObservable().Subscribe([this] { m_reactiveBusyMode.Set(true); }).AddTo(m_following);
    m_reserveBusy.OnLastRemovedAsObservable().Subscribe([this] { m_reactiveBusyMode.Set(false); }).AddTo(m_following);
}

}  // namespace Fennic::Platform
