/*
 * Connects tags to subscribers through lists that belong together by index alone. Subscribers find
 * their subject by the event's name, while Process finds it by the tag at the same index.
 */
#include "sound/library/ADXEventHandler.h"

#include "host/base/Errors.h"

#include <fmt/format.h>

#include <algorithm>

namespace FNSound {

ADXEventHandler::ADXEventHandler(const Host::Ref<Fennic::ADXEventCallbackData>& callbackData,
                                 const std::vector<std::string>& seqCallbackNames)
    : m_callbackData(callbackData), m_names(seqCallbackNames), m_subjects(seqCallbackNames.size()) {}

Host::Observable<int> ADXEventHandler::GetObservable(const std::string& type) const {
    const auto found = std::ranges::find(m_names, type);
    if (found == m_names.end()) {
        throw Host::MissingKeyException(fmt::format("The sound project has no event '{}'.", type));
    }
    return m_subjects[static_cast<std::size_t>(found - m_names.begin())];
}

void ADXEventHandler::Process(std::string_view eventName) {
    if (!m_callbackData) {
        return;
    }
    const auto& events = m_callbackData->EventCallbackDataList;
    // The lists may differ in length, and an entry without a partner is passed over.
    for (std::size_t i = 0; i < std::min(events.size(), m_subjects.size()); ++i) {
        // The search goes on after a match, so one tag can trigger several events.
        if (events[i].Name == eventName) {
            m_subjects[i].Publish(0);
        }
    }
}

}  // namespace FNSound
