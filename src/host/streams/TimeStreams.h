// Streams that publish in step with the frames:
//
//     Host::EveryUpdate().Subscribe([this] { Turn(); }).AddTo(this);
//     Host::Watch([this] { return m_hand->IsTracked(); }).Subscribe([this](bool isOn) { Show(isOn); }).AddTo(this);
//
// An exception of a listener is logged, and the stream goes on.
#pragma once

#include "host/frame/FramePoint.h"
#include "host/streams/Stream.h"

namespace Host {

class Component;

/// Publishes once in each frame, after the update hooks, even while the owner of the subscription is inactive.
Observable<Unit> EveryUpdate();

/// Publishes once in each frame, after the late hooks.
Observable<Unit> EveryLateUpdate();

/// Publishes once in each frame in which the component is active and enabled. Ends when the component is destroyed.
Observable<Unit> EveryUpdateOf(const Component* component);
Observable<Unit> EveryLateUpdateOf(const Component* component);

/// Publishes once after `due` seconds, then completes.
Observable<Unit> Timer(double due);

/// Publishes after `due` seconds and then every `period` seconds, but at most once in each frame.
Observable<Unit> Timer(double due, double period);

/// Publishes the result of `getter` on subscribing, and then each change. `getter` is called once in each frame. If it
/// throws, the stream fails.
template <class Getter>
auto Watch(Getter getter, FramePoint point = FramePoint::Update) {
    using T = std::decay_t<decltype(getter())>;
    return Observable<T>(Streams::Watch(
        [getter = std::move(getter)](const void* last) mutable -> Streams::ItemPtr {
            T value = getter();
            if (last && *static_cast<const T*>(last) == value) {
                return nullptr;
            }
            return std::make_shared<const T>(std::move(value));
        },
        point));
}

}  // namespace Host
