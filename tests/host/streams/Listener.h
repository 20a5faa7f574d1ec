// Records what a stream publishes: its items, then "." for completion or "!" for a failure.
#pragma once

#include "host/streams/Stream.h"

#include <fmt/format.h>

#include <string>

namespace Host {

class Listener {
public:
    template <class T>
    explicit Listener(const Observable<T>& stream)
        : m_subscription(stream.Subscribe([this](const T& item) { log += fmt::format("{} ", item); },
                                          [this](const std::exception_ptr& failure) { log += failure ? '!' : '.'; })) {}

    std::string log;

    void Leave() { m_subscription.End(); }

private:
    Subscription m_subscription;
};

}  // namespace Host
