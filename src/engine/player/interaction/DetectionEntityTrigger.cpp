/*
 * Turns collider contacts into enter and exit events for entities. A contact is resolved to an
 * entity and filtered by the detect flags. The list of entities inside then stops an entity with
 * several colliders from entering twice, and pairs exits with earlier enters unless the trigger is
 * set to unpaired.
 */
#include "engine/player/interaction/DetectionEntityTrigger.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/BaseEntityProp.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "host/physics/Body.h"
#include "host/physics/Collider.h"

namespace Fennic::Velin {
namespace {

/// Returns the entity behind a collider's object, else the one behind its body's object. May be empty.
Host::Ref<BaseEntity> EntityOf(const Host::Collider& collider) {
    // The body is asked only when the collider's own object yields no entity.
    if (const auto entity = ParamEntityTargetHelper::GetVelinEntity(collider.Self())) {
        return entity;
    }
    const auto body = collider.AttachedBody();
    return body ? ParamEntityTargetHelper::GetVelinEntity(body->Self()) : nullptr;
}

}  // namespace

Host::Observable<Host::Ref<BaseEntity>> DetectionEntityTrigger::OnEntityEnteredAsObservable() {
    return m_eventOnEnter.AsObservable().TakeUntilDestroyed(this);
}

Host::Observable<Host::Ref<BaseEntity>> DetectionEntityTrigger::OnEntityExitAsObservable() {
    return m_eventOnExit.AsObservable().TakeUntilDestroyed(this);
}

void DetectionEntityTrigger::OnCreated() {
    if (!m_myCollider) {
        m_myCollider = Self()->Get<Host::Collider>();
    }
    // Starts from the collider's real state, so that SetColliderActive acts only on a difference.
    m_isColliderActive = m_myCollider && m_myCollider->IsEnabled();
}

void DetectionEntityTrigger::SetColliderActive(bool isActive) {
    // The exchange stores the new state and yields the old one, so a repeated call with the same
    // value leaves the list alone.
    if (m_myCollider && std::exchange(m_isColliderActive, isActive) != isActive) {
        m_myCollider->SetEnabled(isActive);
        m_entitiesInStay.clear();  // whoever leaves while it is off is not heard, and could never enter again
    }
}

void DetectionEntityTrigger::OnEntered(const Host::Ref<Host::Collider>& other) {
    // Drops the empty references that entities destroyed inside leave behind.
    std::erase_if(m_entitiesInStay, std::logical_not());
    const auto entity = IsListening() ? FindDetectedEntity(other) : nullptr;
    if (entity && std::ranges::count(m_entitiesInStay, entity) == 0) {
        m_entitiesInStay.push_back(entity);
        m_eventOnEnter.Invoke(entity);
    }
}

void DetectionEntityTrigger::OnLeft(const Host::Ref<Host::Collider>& other) {
    if (const auto entity = FindDetectedEntity(other)) {
        // Erased even while not listening, otherwise the entity could not enter again later.
        const bool wasInside = std::erase(m_entitiesInStay, entity) > 0;
        // A paired exit is reported even while interaction is forbidden, as long as the enter was
        // recorded; an unpaired one needs only listening.
        if (m_unpairEnterExitEvent ? IsListening() : wasInside) {
            m_eventOnExit.Invoke(entity);
        }
    }
}

bool DetectionEntityTrigger::IsListening() const {
    return VelinInteractionController::IsEngineIdle() &&
           (m_ignoreGlobalCheck || VelinManager::Interaction()->GlobalInteractable());
}

Host::Ref<BaseEntity> DetectionEntityTrigger::FindDetectedEntity(const Host::Ref<Host::Collider>& other) const {
    const auto entity = other ? EntityOf(*other) : nullptr;
    // With m_detectAny an empty entity passes too, but both callers treat the empty result as
    // nothing detected.
    const bool isDetected = m_detectAny || (m_detectPlayer && entity.As<EntityPlayer>()) ||
                            (m_detectCharacter && entity.As<EntityCharacter>()) ||
                            (m_detectProp && entity.As<BaseEntityProp>());
    return isDetected ? entity : nullptr;
}

}  // namespace Fennic::Velin
