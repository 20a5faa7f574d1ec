// Tells when the music or a sound reaches a marked point:
//
//     co_await SoundManager::Events()->GetObservable("CUE_Dream_On").FirstAsync(token);
#pragma once

#include "host/objects/Ref.h"
#include "host/streams/Stream.h"
#include "sound/library/data/ADXEventCallbackData.h"

#include <string>
#include <string_view>
#include <vector>

namespace FNSound {

class ADXEventHandler {
public:
    /// `seqCallbackNames` are the events of the sound project, and `callbackData` those that are told, in the same
    /// order.
    ADXEventHandler(const Host::Ref<Fennic::ADXEventCallbackData>& callbackData,
                    const std::vector<std::string>& seqCallbackNames);

    /// Gives a 0 each time. Throws `MissingKeyException` for a name that the sound project does not know.
    Host::Observable<int> GetObservable(const std::string& type) const;

    /// An event has happened.
    void Process(std::string_view eventName);

private:
    Host::Ref<Fennic::ADXEventCallbackData> m_callbackData;
    std::vector<std::string> m_names;
    std::vector<Host::Subject<int>> m_subjects;  // by the index of their name
};

}  // namespace FNSound
