#pragma once

#include "host/streams/Stream.h"

#include <string>

namespace Fennic::Velin {

/// Returns a stream with the values of the custom events that have exactly this name.
template <class Event>
Host::Observable<int> ValuesNamed(const Host::Observable<Event>& events, const std::string& name) {
    return events.Where([name](const Event& event) { return event.Name == name; }).Select([](const Event& event) {
        return event.Value;
    });
}

}  // namespace Fennic::Velin
