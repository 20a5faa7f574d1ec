// The base of props with which a hand answers a general interaction. Such a prop starts over at each spawn, and
// everything that it started ends when it is despawned:
//
//     void Bell::OnSpawnBegun() {
//         WhileSpawned(m_zone->EnteredAsObservable().Where(IsHand).Subscribe([] { General().ForceEnd(0); }));
//     }
//
// Its trigger belongs to no interactable, so put it on the layer "Prop"; on other layers a player with a mouse cannot
// reach it.
#pragma once

#include "engine/entities/BaseEntityProp.h"
#include "platform/VRDefine.h"

namespace Host {
class Collider;
}

namespace Fennic::Velin {

class InteractionGeneralController;

class BaseHandProp : public BaseEntityProp {
    HOST_TYPE(BaseHandProp, BaseEntityProp)

protected:
    using ColliderRef = Host::Ref<Host::Collider>;

    /// Called at each spawn, but not before the engine is ready.
    virtual void OnSpawnBegun() = 0;
    /// Called when the prop is despawned, or disposed of while spawned. Its waits and subscriptions have ended by then.
    virtual void OnSpawnEnded() {}

    /// Cancelled when the current spawn ends.
    Host::CancellationToken SpawnToken() const { return m_spawn.Token(); }
    void WhileSpawned(Host::Subscription subscription) { m_subscriptionsOfSpawn.Add(std::move(subscription)); }

    static InteractionGeneralController& General();

    /// Whether the collider is the palm of a tracked hand, and of which one: `None` for any other collider, such as
    /// that of a device on the wrist.
    static bool IsHand(const ColliderRef& collider);
    static Platform::VRDefine::HandType HandOf(const ColliderRef& collider);

    void OnEntityPropAwake() final;
    void OnEntityDispose() final { EndSpawn(); }

private:
    void BeginSpawn();
    void EndSpawn();

    bool m_isSpawnBegun = false;
    Host::CancellationSource m_spawn;
    Host::SubscriptionGroup m_subscriptionsOfSpawn;
};

}  // namespace Fennic::Velin
