// A volume that reports when the player, a character or a prop enters or leaves it. It belongs on the same object as a
// trigger collider:
//
//     { "$type": "DetectionEntityTrigger", "m_eventOnEnter": [ { "to": "#door", "call": "Open" } ] }
//
// No enter is reported while the engine is busy, or while a sequence forbids interaction. A volume that detects the
// player also stops his teleports, so that he cannot jump over it.
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/physics/ContactReceiver.h"
#include "host/streams/Stream.h"

#include <vector>

namespace Fennic::Velin {

class BaseEntity;

using DetectionEntityEvent = Host::AuthoredEvent<Host::Ref<BaseEntity>>;

class DetectionEntityTrigger final : public Host::Component, public Host::ContactReceiver {
    HOST_TYPE(DetectionEntityTrigger, Host::Component, HOST_FIELD(m_ignoreGlobalCheck), HOST_FIELD(m_detectAny),
              HOST_FIELD(m_detectPlayer), HOST_FIELD(m_detectCharacter), HOST_FIELD(m_detectProp),
              HOST_FIELD(m_ignoreTeleportBlock), HOST_FIELD(m_unpairEnterExitEvent), HOST_FIELD(m_eventOnEnter),
              HOST_FIELD(m_eventOnExit), HOST_FIELD(m_myCollider), HOST_OPERATION(SetColliderActive),
              HOST_OPERATION(SetIgnoreTeleportBlock))

public:
    /// Both streams complete when the component is destroyed. No exit is reported for an entity that is destroyed
    /// inside.
    Host::Observable<Host::Ref<BaseEntity>> OnEntityEnteredAsObservable();
    Host::Observable<Host::Ref<BaseEntity>> OnEntityExitAsObservable();

    /// Whether the collider detects anything. Switching the collider or the component off forgets all entities inside
    /// without reporting their exits.
    bool IsColliderActive() const { return m_isColliderActive; }
    void SetColliderActive(bool isActive);

    /// Whether a warp must not jump over the volume: the player lands where the straight line to his goal meets it. A
    /// glide passes through the volume.
    bool IsTeleportStopper() const { return m_detectPlayer && !m_ignoreTeleportBlock && m_isColliderActive; }
    bool IgnoreTeleportBlock() const { return m_ignoreTeleportBlock; }
    void SetIgnoreTeleportBlock(bool isIgnored) { m_ignoreTeleportBlock = isIgnored; }

private:
    void OnCreated() override;
    void OnDisabled() override { m_entitiesInStay.clear(); }
    void OnEntered(const Host::Ref<Host::Collider>& other) override;
    void OnLeft(const Host::Ref<Host::Collider>& other) override;

    bool IsListening() const;
    Host::Ref<BaseEntity> FindDetectedEntity(const Host::Ref<Host::Collider>& other) const;

    bool m_ignoreGlobalCheck = false;  // also reports enters while a sequence forbids interaction
    bool m_detectAny = false;
    bool m_detectPlayer = true;
    bool m_detectCharacter = false;
    bool m_detectProp = false;
    bool m_ignoreTeleportBlock = false;
    bool m_unpairEnterExitEvent = false;  // reports exits like enters, also without an earlier enter
    DetectionEntityEvent m_eventOnEnter;
    DetectionEntityEvent m_eventOnExit;
    Host::Ref<Host::Collider> m_myCollider;  // if empty, the collider on the same object

    bool m_isColliderActive = false;
    std::vector<Host::Ref<BaseEntity>> m_entitiesInStay;
};

}  // namespace Fennic::Velin
