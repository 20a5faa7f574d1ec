#include "platform/SpecialStateController.h"

#include "platform/devices/BaseVRPlatform.h"

namespace Fennic::Platform {

SpecialStateController::SpecialStateController(Host::Ref<BaseVRPlatform> platform)
    : m_following(m_reactiveSpoilerMode.SkipCurrent().Subscribe(
          [platform = std::move(platform)](bool isSpoiler) { platform->OnChangeSpoilerMode(isSpoiler); })) {}

void SpecialStateController::ReserveBusyMode(const Host::Identity& source) {
    if (m_reserveBusy.AddReserve(source)) {
        m_reactiveBusyMode.Set(true);
    }
}

void SpecialStateController::DisposeBusyMode(const Host::Identity& source) {
    if (m_reserveBusy.RemoveReserve(source)) {
        m_reactiveBusyMode.Set(!m_reserveBusy.IsEmpty());
    }
}

}  // namespace Fennic::Platform
