/*
 * Keeps the loaded scenario tables in step with the newest preload request. Addresses are built
 * from the language current at each load, so a table loaded after a language change uses the new
 * one.
 */
#include "engine/text/tables/TextDataContainerScenario.h"

#include "engine/core/data/VelinAddress.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/text/tables/VelinTextController.h"

namespace Fennic::Velin {

Language TextDataContainerScenario::CurrentLanguage() const {
    return VelinManager::Texts()->CurrentLanguage();
}

std::string TextDataContainerScenario::InternalGetAddressByIndex(int index) const {
    return VelinAddress::GetAddressScenarioText(index, CurrentLanguage());
}

Host::Task<> TextDataContainerScenario::OnPreload(std::vector<int> preloads, Host::CancellationToken token) {
    // Taken before the first wait, because the container may be gone afterwards; members may be
    // touched only if this token is not cancelled.
    const Host::CancellationToken disposal = Disposal();
    m_newestPreloads = preloads;
    co_await UnloadUnmatchedIndexesAsync(preloads);
    co_await LoadUnmatchedIndexesAsync(preloads, token);
    if (disposal.IsCancelled()) {
        co_return;
    }
    for (const int index : preloads) {
        // If [1, 2] is still loading when [2, 3] is requested, table 1 can arrive after the newer
        // call's unloading, so the older call releases it here.
        if (std::ranges::count(m_newestPreloads, index) == 0) {
            Release(index);  // a newer call has dropped it while it was under way
        }
    }
}

}  // namespace Fennic::Velin
