// Short ways to what scene objects and components are often asked for:
//
//     const auto laser = GameObjectExtension::GetOrAddComponent<Laser>(hand);
//     ComponentExtension::OnPointerClickAsObservable(m_toggle).Subscribe([this] { Flip(); }).AddTo(this);
#pragma once

#include "host/objects/SceneObject.h"
#include "host/streams/Stream.h"

namespace Host {
class PointerRecord;
}

namespace Fennic::GameObjectExtension {

/// At the frame's end.
void DestroySelf(const Host::Ref<Host::SceneObject>& self);

template <class T>
bool HasComponent(const Host::Ref<Host::SceneObject>& self) {
    return static_cast<bool>(self->Get<T>());
}

template <class T>
Host::Ref<T> GetOrAddComponent(const Host::Ref<Host::SceneObject>& self) {
    const Host::Ref<T> found = self->Get<T>();
    return found ? found : self->Add<T>();
}

/// Was there never an object? One that is destroyed does not count as none here.
inline bool IsNull(const Host::Ref<Host::SceneObject>& obj) {
    return !obj.Key();
}

}  // namespace Fennic::GameObjectExtension

namespace Fennic::ComponentExtension {

/// The component alone: at the frame's end, or inside the call.
void DestroySelf(const Host::Ref<Host::Component>& self);
void DestroyImmediateSelf(const Host::Ref<Host::Component>& self);

/// On its scene object.
template <class T>
bool HasComponent(const Host::Ref<Host::Component>& self) {
    return GameObjectExtension::HasComponent<T>(self->Self());
}

// What pointers do to its scene object. Empty when the component is gone.

using PointerEvents = Host::Observable<Host::Ref<Host::PointerRecord>>;

PointerEvents OnPointerEnterAsObservable(const Host::Ref<Host::Component>& component);
PointerEvents OnPointerExitAsObservable(const Host::Ref<Host::Component>& component);
PointerEvents OnPointerClickAsObservable(const Host::Ref<Host::Component>& component);

}  // namespace Fennic::ComponentExtension
