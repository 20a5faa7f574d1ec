// The listener, which hears for the player. Belongs on the object that moves with the head.
//
//     if (const auto listener = FNSoundListener::CurrentListener()) { ... listener->Place()->Position() ... }
//
// Regions and sources detect it by its trigger collider, which is tagged "Sound".
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <string_view>
#include <vector>

namespace FNSound {

class FNSRegion;
class FNSSource;

class FNSoundListener final : public Host::Component {
    HOST_TYPE(FNSoundListener, Host::Component)

public:
    static constexpr std::string_view SoundTag = "Sound";

    /// Returns the listener that was created last. Empty if it has been destroyed.
    static Host::Ref<FNSoundListener> CurrentListener();

    /// Returns an object just in front of the head, facing it. Sounds without a position of their own follow it.
    const Host::Ref<Host::SceneObject>& SoundHeadlockObject() const { return m_soundHeadlockObject; }

protected:
    void OnCreated() override;

private:
    void CreateListenerCollider();
    void CreateSoundHeadLockObject();

    Host::Ref<Host::SceneObject> m_soundListenerCollider;
    Host::Ref<Host::SceneObject> m_soundHeadlockObject;
};

/// Lists the regions and sources whose triggers contain the listener. They add and remove themselves.
class FNSoundListenerLogic final : public Host::Component {
    HOST_TYPE(FNSoundListenerLogic, Host::Component)

public:
    /// Returns the lists of the current listener.
    static Host::Ref<FNSoundListenerLogic> Current();

    /// Removes destroyed regions and sources from the lists.
    void RemoveMissing();

    std::vector<Host::Ref<FNSSource>> FnsSources;
    std::vector<Host::Ref<FNSRegion>> FnsRegions;
};

}  // namespace FNSound
