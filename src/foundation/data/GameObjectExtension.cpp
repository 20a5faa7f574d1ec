/*
 * Offers destruction and pointer events as free-standing calls on objects and components. The
 * pointer streams all come through one helper, which finds or adds the event source on the
 * component's scene object.
 */
#include "foundation/data/GameObjectExtension.h"

#include "host/objects/Destruction.h"
#include "host/pointer/PointerSource.h"

namespace Fennic {

void GameObjectExtension::DestroySelf(const Host::Ref<Host::SceneObject>& self) {
    Host::Destroy(self);
}

namespace ComponentExtension {
namespace {

// Components of the same scene object share one source, so their events are those of the object. A
// null component gets an empty stream, which spares callers a test before they subscribe.
PointerEvents EventsOf(const Host::Ref<Host::Component>& component, Host::PointerKind kind) {
    return component
               ? GameObjectExtension::GetOrAddComponent<Host::PointerSource>(component->Self())->AsObservable(kind)
               : PointerEvents::Empty();
}

}  // namespace

// Passes on the component itself and not its scene object.
void DestroySelf(const Host::Ref<Host::Component>& self) {
    Host::Destroy(self);
}

void DestroyImmediateSelf(const Host::Ref<Host::Component>& self) {
    // Uses `DestroyNow` where `DestroySelf` uses `Destroy`, so the two are not interchangeable.
    Host::DestroyNow(self);
}

PointerEvents OnPointerEnterAsObservable(const Host::Ref<Host::Component>& component) {
    return EventsOf(component, Host::PointerKind::Enter);
}

PointerEvents OnPointerExitAsObservable(const Host::Ref<Host::Component>& component) {
    return EventsOf(component, Host::PointerKind::Exit);
}

PointerEvents OnPointerClickAsObservable(const Host::Ref<Host::Component>& component) {
    return EventsOf(component, Host::PointerKind::Click);
}

}  // namespace ComponentExtension
}  // namespace Fennic
