// An event whose listeners are listed in content, and to which code can listen as well:
//
//     Host::AuthoredEvent<int> m_onHit;               // in the class, with HOST_FIELD(m_onHit)
//     m_onHit.Invoke(points);
//
//     "m_onHit": [ { "to": "#door", "call": "Open" },             // in content: without the argument,
//                  { "to": "#lamp", "call": "Play", "with": 3 },  // with a fixed one,
//                  { "to": "#lamp", "call": "Play", "pass": true } ]    // or with the points
#pragma once

#include "host/frame/Subscription.h"
#include "host/objects/AuthoredCall.h"

#include <array>
#include <concepts>
#include <functional>
#include <memory>
#include <span>
#include <tuple>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace Host {

template <class T>
class Observable;
struct Unit;
namespace Streams {
class Hub;
}

/// What all authored events have in common, whatever their arguments.
class AnyAuthoredEvent {
public:
    virtual ~AnyAuthoredEvent() = default;

    /// The types of the event's arguments.
    virtual std::span<const std::type_info* const> Parameters() const = 0;

    /// The listeners that content lists.
    const std::vector<AuthoredCall>& Calls() const { return m_calls; }
    void SetCalls(std::vector<AuthoredCall> calls) { m_calls = std::move(calls); }
    void CopyCalls(const AnyAuthoredEvent& from, const CopyLinks* links);

protected:
    using HubPtr = std::shared_ptr<Streams::Hub>;
    using Listener = std::move_only_function<void(const void* const* arguments)>;

    AnyAuthoredEvent() = default;
    AnyAuthoredEvent(AnyAuthoredEvent&&) noexcept = default;
    AnyAuthoredEvent& operator=(AnyAuthoredEvent&&) noexcept = default;

    /// The hub to which code's listeners subscribe. It is created on first use, because most events never need it.
    const HubPtr& Hub();
    static Subscription Listen(const HubPtr& hub, Listener listener);
    void InvokeAll(const void* const* arguments) const;

private:
    std::vector<AuthoredCall> m_calls;
    HubPtr m_hub;
};

/// The type of the items in an event's stream.
template <class... Args>
struct AuthoredItem {
    using Type = std::tuple<Args...>;
};
template <class T>
struct AuthoredItem<T> {
    using Type = T;
};
template <>
struct AuthoredItem<> {
    using Type = Unit;
};

template <class... Args>
class AuthoredEvent final : public AnyAuthoredEvent {
public:
    /// Calls content's listeners first, then code's, as they are registered when the call begins. Destroyed targets are
    /// skipped; inactive and disabled ones are called. An exception is logged, and the remaining listeners are called.
    void Invoke(const Args&... arguments) const {
        const std::array<const void*, sizeof...(Args)> pointers{&arguments...};
        InvokeAll(pointers.data());
    }

    /// Calls `listener` at each `Invoke`, with the event's arguments or without any.
    template <class Function>
    Subscription Add(Function listener) {
        return ListenWith(Hub(), std::move(listener));
    }

    /// Returns a stream of the event's argument, of `Unit` if it has none, or of a tuple if it has several.
    auto AsObservable() {
        using Item = typename AuthoredItem<Args...>::Type;
        return Observable<Item>::Create([hub = Hub()](const auto& emitter) {
            return ListenWith(hub, [emitter](const Args&... arguments) { emitter.Publish(Item{arguments...}); });
        });
    }

    std::span<const std::type_info* const> Parameters() const override {
        static constexpr std::array<const std::type_info*, sizeof...(Args)> types{&typeid(Args)...};
        return types;
    }

private:
    template <class Function>
    static Subscription ListenWith(const HubPtr& hub, Function listener) {
        return Listen(hub, [listener = std::move(listener)](const void* const* arguments) mutable {
            Call(listener, arguments, std::index_sequence_for<Args...>());
        });
    }
    template <class Function, std::size_t... Indices>
    static void Call(Function& function, [[maybe_unused]] const void* const* arguments,
                     std::index_sequence<Indices...>) {
        if constexpr (std::invocable<Function&, const Args&...>) {
            function(*static_cast<const Args*>(arguments[Indices])...);
        } else {
            function();
        }
    }
};

}  // namespace Host
