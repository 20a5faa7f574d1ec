#include "host/objects/AuthoredEvent.h"

#include "host/base/Guarded.h"
#include "host/base/Scratch.h"
#include "host/objects/EndedMemory.h"
#include "host/streams/StreamCore.h"

namespace Host {
namespace {

/// What an event's hub delivers. Its first subscriber runs the calls, so that all others are those who listened before.
struct Invocation {
    const std::vector<AuthoredCall>& calls;
    const void* const* arguments;
};

void RunCalls(const void* item) {
    const auto& invocation = *static_cast<const Invocation*>(item);
    for (const AuthoredCall& call : invocation.calls) {
        Guarded([&] { call.Run(invocation.arguments); });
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
        m_hub->Attach(std::make_shared<Streams::Subscriber>(RunCalls, Streams::LogFailure));
    }
    return m_hub;
}

Subscription AnyAuthoredEvent::Listen(const HubPtr& hub, Listener listener) {
    return Streams::Subscribe(
        hub,
        [listener = std::move(listener)](const void* item) mutable {
            Guarded([&] { listener(static_cast<const Invocation*>(item)->arguments); });
        },
        Streams::LogFailure);
}

void AnyAuthoredEvent::InvokeAll(const void* const* arguments) const {
    const EndedMemory memory;      // a listener may end the event's owner, and the arguments may be part of it
    const Scratch calls(m_calls);  // a listener may change them
    const Invocation invocation{calls, arguments};
    if (const HubPtr hub = m_hub) {
        hub->Publish(&invocation);
    } else {
        RunCalls(&invocation);
    }
}

}  // namespace Host
