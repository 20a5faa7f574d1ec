/*
 * Checks at creation that a proxy leads to a real component, and ties the proxy's life to its
 * target. A failed check destroys the proxy and passes the exception on. The switcher at the end
 * is separate: it activates one of two objects according to a file switch.
 */
#include "game/exploration/psychometry/PsychometryObject.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "host/base/TypeText.h"
#include "host/objects/Destruction.h"

#include <fmt/format.h>

#include <set>

namespace Fennic::Solvane::Psychometry::Impl {

void PsychometryProxyExtensions::CheckProxyTarget(const Host::Component& proxy,
                                                  const Host::Ref<Host::Component>& target,
                                                  const std::type_info& role) {
    if (target.Get() == &proxy) {
        throw PsychometryException(
            fmt::format("{} cannot use itself as the proxy target ({}", proxy.ObjectName(), Host::FullTypeText(role)));
    }
    // Holds the proxies passed so far. For targets B, C, B the second B cannot be inserted, so the
    // walk throws instead of running forever. A way back through `proxy` itself also reaches the
    // first target again.
    std::set<const Host::Component*> passed;
    Host::Ref<Host::Component> end = target;
    while (const auto next = end.As<IPsychometryProxy>()) {
        if (!passed.insert(end.Get()).second) {
            throw PsychometryException(fmt::format("The proxy targets of {} lead in a circle.", proxy.ObjectName()));
        }
        end = next->Target();
    }
    if (!end) {
        throw PsychometryException(
            fmt::format("{} cannot find the proxy target ({}", proxy.ObjectName(), Host::FullTypeText(role)));
    }
}

void PsychometryProxyExtensions::TieToTarget(Host::Component& proxy, const Host::Ref<Host::Component>& target,
                                             const std::type_info& role) {
    try {
        CheckProxyTarget(proxy, target, role);
    } catch (const PsychometryException&) {
        Host::DestroyNow(&proxy);
        throw;
    }
    // Only the next link is watched; if that is a proxy too, its own tie passes the destruction
    // on.
    target->Lifetime().Register([&proxy] { Host::DestroyNow(&proxy); }).AddTo(&proxy);
}

void Second::PsychometryObjectSwitcher::OnCreated() {
    const bool isSecond = Velin::VelinManager::States()->GetFileSwitch(m_fileFlagIndex);
    m_firstObject->SetActive(!isSecond);
    m_secondObject->SetActive(isSecond);
}

}  // namespace Fennic::Solvane::Psychometry::Impl
