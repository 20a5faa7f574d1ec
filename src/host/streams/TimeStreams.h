// Streams that the frame drives:
//
//     Host::EveryUpdate().Subscribe([this] { Turn(); }).AddTo(this);
//     Host::Watch([this] { return m_hand->IsTracked(); }).Subscribe([this](bool isOn) { Show(isOn); }).AddTo(this);
//
// A listener's failure is logged, and the stream goes on.
#pragma once

#include "host/frame/FramePoint.h"
#include "host/streams/Stream.h"

namespace Host {

class Component;

/// One item in each frame, after the update hooks, also while the owner is inactive.
Observable<Unit> EveryUpdate();

/// The same after the late hooks.
Observable<Unit> EveryLateUpdate();

/// One item in each frame in which the component is active and enabled, until it is destroyed.
Observable<Unit> EveryUpdateOf(const Component* component);
Observable<Unit> EveryLateUpdateOf(const Component* component);

/// One item after `due` seconds, and the end.
Observable<Unit> Timer(double due);

/// One item after `due` seconds and then one in each period, but at most one in a frame.
Observable<Unit> Timer(double due, double period);

/// What `getter` gives on subscribing, and then its changes. It is asked once in each frame. If it fails, so does the
/// stream.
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
