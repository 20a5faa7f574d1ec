// The player's ears: goes on the object that moves with the head.
//
//     if (const auto listener = FNSoundListener::CurrentListener()) { ... listener->Place()->Position() ... }
//
// Regions and sources notice it by a trigger tagged "Sound".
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

    /// The one that was created last; empty when it is gone.
    static Host::Ref<FNSoundListener> CurrentListener();

    /// Just in front of the head, facing it. Sounds without a place of their own stay there.
    const Host::Ref<Host::SceneObject>& SoundHeadlockObject() const { return m_soundHeadlockObject; }

protected:
    void OnCreated() override;

private:
    void CreateListenerCollider();
    void CreateSoundHeadLockObject();

    Host::Ref<Host::SceneObject> m_soundListenerCollider;
    Host::Ref<Host::SceneObject> m_soundHeadlockObject;
};

/// Where the listener is, for regions and sources, which add and remove themselves.
class FNSoundListenerLogic final : public Host::Component {
    HOST_TYPE(FNSoundListenerLogic, Host::Component)

public:
    /// Of the current listener.
    static Host::Ref<FNSoundListenerLogic> Current();

    /// Drops those that were destroyed.
    void RemoveMissing();

    std::vector<Host::Ref<FNSSource>> FnsSources;
    std::vector<Host::Ref<FNSRegion>> FnsRegions;
};

}  // namespace FNSound
