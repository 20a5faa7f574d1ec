/*
 * Waits until the hub exists and is active, then subscribes each authored event to the presses of
 * one button.
 */
#include "engine/text/interface/InputWatcher.h"

#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin {

Host::Task<> InputWatcher::WatchAsync() {
    const auto isHubActive = [] {
        return VelinManager::HasInstance() && VelinManager::Instance()->IsActiveAndEnabled();
    };
    co_await Host::WaitUntil(isHubActive, Lifetime());

    const auto presses = VelinManager::Inputs()->ButtonStatus(m_handType, m_buttonType).ActivatedAsObservable();
    for (const Host::AuthoredEvent<>& event : m_onInputEvents) {
        // The state is checked at each press. `event` refers into `m_onInputEvents`, so the list
        // must not change after this.
        presses.Where([this] { return IsActiveAndEnabled(); }).Subscribe([&event] { event.Invoke(); }).AddTo(this);
    }
}

}  // namespace Fennic::Velin
