/*
 * Gives derived props one matched pair of calls per spawn, OnSpawnBegun and OnSpawnEnded, and
 * tells the player's hands from other colliders.
 */
#include "game/devices/props/BaseHandProp.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "host/physics/Collider.h"
#include "platform/tracking/HandObjectCollider.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Velin {

using Platform::VRDefine::HandType;

void BaseHandProp::OnEntityPropAwake() {
    // Spawning and later initialisation both lead to BeginSpawn, which goes on only when both have
    // happened. So their order does not matter.
    OnSpawnedAsObservable().Merge(OnLaterInitializeAsObservable()).Subscribe([this] { BeginSpawn(); }).AddTo(this);
    OnDespawnedAsObservable().Subscribe([this] { EndSpawn(); }).AddTo(this);
}

void BaseHandProp::BeginSpawn() {
    // The exchange stands last, so a call that comes too early does not mark the spawn as begun.
    if (IsSpawned() && IsInitialized() && !std::exchange(m_isSpawnBegun, true)) {
        m_spawn = Host::CancellationSource::Linked(Lifetime());
        OnSpawnBegun();
    }
}

void BaseHandProp::EndSpawn() {
    if (std::exchange(m_isSpawnBegun, false)) {
        // Subscriptions and tasks end first, so they do not react to what OnSpawnEnded changes.
        m_subscriptionsOfSpawn.Clear();
        m_spawn.Cancel();
        OnSpawnEnded();
    }
}

InteractionGeneralController& BaseHandProp::General() {
    return *VelinManager::Interaction()->General();
}

bool BaseHandProp::IsHand(const ColliderRef& collider) {
    return HandOf(collider) != HandType::None;
}

HandType BaseHandProp::HandOf(const ColliderRef& collider) {
    const auto parent = collider ? collider->Place()->Parent() : nullptr;
    const auto tracker = parent ? parent->Self()->Get<Platform::HandTracker>() : nullptr;
    const auto palm = tracker ? tracker->ManagedCollider() : nullptr;
    // Another collider under the same tracker is not the hand; only the tracker's managed one
    // counts.
    return palm && palm->Self() == collider->Self() ? tracker->HandType() : HandType::None;
}

}  // namespace Fennic::Velin
