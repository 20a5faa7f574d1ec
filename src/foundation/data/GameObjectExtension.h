// Helpers for scene objects and components:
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

/// Destroys the object at the end of the frame.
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

/// Whether the reference never had an object. One to a destroyed object does not count as null here.
inline bool IsNull(const Host::Ref<Host::SceneObject>& obj) {
    return !obj.Key();
}

}  // namespace Fennic::GameObjectExtension

namespace Fennic::ComponentExtension {

/// Destroy only the component: at the end of the frame, or inside the call.
void DestroySelf(const Host::Ref<Host::Component>& self);
void DestroyImmediateSelf(const Host::Ref<Host::Component>& self);

/// Whether the scene object of `self` has a component of this type.
template <class T>
bool HasComponent(const Host::Ref<Host::Component>& self) {
    return GameObjectExtension::HasComponent<T>(self->Self());
}

// Emit when a pointer enters, leaves or clicks the component's scene object. Empty if the component is destroyed.

using PointerEvents = Host::Observable<Host::Ref<Host::PointerRecord>>;

PointerEvents OnPointerEnterAsObservable(const Host::Ref<Host::Component>& component);
PointerEvents OnPointerExitAsObservable(const Host::Ref<Host::Component>& component);
PointerEvents OnPointerClickAsObservable(const Host::Ref<Host::Component>& component);

}  // namespace Fennic::ComponentExtension
