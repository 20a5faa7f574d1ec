#include "host/objects/AuthoredEvent.h"

#include "host/base/Log.h"
#include "host/streams/StreamCore.h"

namespace Host {
namespace {

// One failure must not rob the other listeners.
template <class Function>
void Guarded(Function&& function) {
    try {
        function();
    } catch (...) {
        Log::Exception(std::current_exception());
    }
}

}  // namespace

void AnyAuthoredEvent::CopyCalls(const AnyAuthoredEvent& from, const CopyLinks* links) {
    m_calls = from.m_calls;
    if (links) {
        std::ranges::transform(m_calls, m_calls.begin(), [&](const auto& call) { return call.CopiedWith(*links); });
    }
}

const AnyAuthoredEvent::HubPtr& AnyAuthoredEvent::Hub() {
    if (!m_hub) {
        m_hub = std::make_shared<Streams::Hub>();
    }
    return m_hub;
}

Subscription AnyAuthoredEvent::Listen(const HubPtr& hub, Listener listener) {
    return Streams::Subscribe(
        hub,
        [listener = std::move(listener)](const void* item) mutable {
            Guarded([&] { listener(static_cast<const void* const*>(item)); });
        },
        Streams::LogFailure);
}

void AnyAuthoredEvent::InvokeAll(const void* const* arguments) const {
    const HubPtr hub = m_hub;  // a listener may end the event's owner, or change the calls
    for (const AuthoredCall& call : std::vector(m_calls)) {
        Guarded([&] { call.Run(arguments); });
    }
    if (hub) {
        hub->Publish(arguments);
    }
}

}  // namespace Host
