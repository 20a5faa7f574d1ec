/*
 * Keeps track of the current listener and builds two helper objects for it: a trigger sphere that
 * regions and sources can detect, and a point before the face. The logic component sits on the
 * listener's own object and is reached through the same file-level reference, so a new listener
 * starts with empty lists.
 */
#include "sound/library/FNSoundListener.h"

#include "host/objects/Layers.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Body.h"
#include "host/physics/Collider.h"
#include "host/sound/SoundEmitter.h"

#include <algorithm>

namespace FNSound {
namespace {

Host::Ref<FNSoundListener> current;

}  // namespace

Host::Ref<FNSoundListener> FNSoundListener::CurrentListener() {
    return current;
}

void FNSoundListener::OnCreated() {
    current = this;
    // The order matters: the headlock object is created under the collider's object, which must
    // exist by then.
    CreateListenerCollider();
    CreateSoundHeadLockObject();
}

void FNSoundListener::CreateListenerCollider() {
    m_soundListenerCollider = Host::SceneObject::Create("[FNSound] SoundListenerCollider", Place());
    m_soundListenerCollider->SetTag(std::string(SoundTag));
    // A negative index is raised to layer 0.
    m_soundListenerCollider->SetLayer(std::max(0, Host::Layers::Index("Sound")));
    const auto collider = m_soundListenerCollider->Add<Host::Collider>();
    collider->SetShape(Host::ColliderShape::Sphere);
    collider->SetIsTrigger(true);
    const auto body = m_soundListenerCollider->Add<Host::Body>();
    body->SetIsKinematic(true);
    body->SetUsesGravity(false);
    m_soundListenerCollider->Add<Host::SoundListener>();
    Self()->Add<FNSoundListenerLogic>();
}

void FNSoundListener::CreateSoundHeadLockObject() {
    constexpr glm::vec3 HeadlockPos{0, 0, -0.125f};  // seen from the object, which faces the head
    m_soundHeadlockObject =
        Host::SceneObject::Create("[FNSound] SoundHeadlockObject", m_soundListenerCollider->Place());
    // The turn comes first: after it, the object's own -z points ahead of the head, so the step of
    // -0.125 leads forwards. The other way round, the object would end up behind.
    m_soundHeadlockObject->Place()->Turn({0, 180, 0});
    m_soundHeadlockObject->Place()->Translate(HeadlockPos);
}

Host::Ref<FNSoundListenerLogic> FNSoundListenerLogic::Current() {
    return current ? current->Self()->Get<FNSoundListenerLogic>() : nullptr;
}

void FNSoundListenerLogic::RemoveMissing() {
    std::erase(FnsSources, nullptr);
    std::erase(FnsRegions, nullptr);
}

}  // namespace FNSound
