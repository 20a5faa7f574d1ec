// Publishes an event when the music or a sound reaches a tag on its time line:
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
    /// `seqCallbackNames` are the events of the sound project, by which callers subscribe. `callbackData` lists, in the
    /// same order, the tags that trigger them.
    ADXEventHandler(const Host::Ref<Fennic::ADXEventCallbackData>& callbackData,
                    const std::vector<std::string>& seqCallbackNames);

    /// Publishes 0 each time the event happens. Throws `MissingKeyException` for a name that the sound project does not
    /// have.
    Host::Observable<int> GetObservable(const std::string& type) const;

    /// Publishes the event to its subscribers.
    void Process(std::string_view eventName);

private:
    Host::Ref<Fennic::ADXEventCallbackData> m_callbackData;
    std::vector<std::string> m_names;
    std::vector<Host::Subject<int>> m_subjects;  // in the order of `m_names`
};

}  // namespace FNSound
