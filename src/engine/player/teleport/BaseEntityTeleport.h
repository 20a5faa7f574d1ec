// Teleport targets that are entities: a sequence can spawn and despawn them, and they fire an event when the player
// lands.
//
//     { "$template": "Player/TeleportPoint", "$position": [0, 0, 4], "$components": [
//       { "$type": "EntityTeleportPoint", "$part": true,
//         "m_eventOnTeleported": [ { "to": "#door", "call": "Open" } ] } ] }
//
// The player can land on a target only if he can see it: no solid collider may block the horizontal line from his head
// to the vertical axis through the origin of the target's collider object. So place the origin of an area at its
// middle.
#pragma once

#include "engine/entities/BaseEntity.h"
#include "engine/player/teleport/ITeleportTarget.h"
#include "host/objects/AuthoredEvent.h"

namespace Fennic::Velin {

class VisualTeleportPoint;

/// The event of a landing. Its argument is the landing position.
using TeleportEvent = Host::AuthoredEvent<glm::vec3>;

class BaseEntityTeleport : public BaseEntity, public ITeleportTarget {
    HOST_TYPE(BaseEntityTeleport, BaseEntity, HOST_FIELD(m_spawnOnStart), HOST_FIELD(m_isLocked),
              HOST_FIELD(m_isMoveScene), HOST_FIELD(m_eventOnTeleported), HOST_OPERATION(SetIsLocked),
              HOST_OPERATION(SetIsMoveScene), HOST_OPERATION(InitTeleport))

public:
    /// Whether the target spawns when it is created, and after each reset.
    bool EditorSpawnOnStart() const { return m_spawnOnStart; }
    void SetEditorSpawnOnStart(bool isSpawned) { m_spawnOnStart = isSpawned; }

    /// Shows and spawns the target if `EditorSpawnOnStart()` is set.
    void InitTeleport();

    bool IsLocked() const final { return m_isLocked; }
    void SetIsLocked(bool isLocked) { m_isLocked = isLocked; }

    /// Whether the marker shows that the target leads to another scene. Changing the scene is up to the listeners of
    /// its event.
    bool IsMoveScene() const { return m_isMoveScene; }
    void SetIsMoveScene(bool isMoveScene) { m_isMoveScene = isMoveScene; }

    /// Publishes the landing position of each teleport onto this target. Completes when the target is destroyed.
    Host::Observable<glm::vec3> OnTeleportedAsObservable();

    bool IsValid() const final { return true; }
    const std::string& ObjectName() const final { return BaseEntity::ObjectName(); }
    bool CheckValidTeleportPoint(const Host::RayHit& hit) const final;
    void EmitTeleportEvent(const glm::vec3& position) final { m_eventOnTeleported.Invoke(position); }

protected:
    void OnEntityAwake() final;
    void OnEntityLateInitialize() override;
    void InteranlSetInitialSpawnFlag(bool targetFlag, bool changeImmediately) override;

    /// Called at the end of `OnEntityAwake`.
    virtual void OnEntityTeleportAwake() {}

private:
    bool m_spawnOnStart = true;
    bool m_isLocked = false;
    bool m_isMoveScene = false;
    TeleportEvent m_eventOnTeleported;
};

/// An area of ground. The player lands where the arc strikes it.
class EntityTeleportArea final : public BaseEntityTeleport {
    HOST_TYPE(EntityTeleportArea, BaseEntityTeleport)

public:
    bool IsShowAsSnap() const override { return false; }
    bool IsReticleShow() const override { return true; }
    Host::Ref<BaseVisualTeleport> Visual() const override { return {}; }
    glm::vec3 FindTeleportPosition(const Host::RayHit& hit) const override;
    glm::quat FindTeleportRotation(const Host::RayHit& hit, const glm::quat& teleportRotation) const override;
    glm::vec3 FindReticleNormal(const Host::RayHit& hit) const override;
};

/// A single spot. The player lands exactly there, wherever the arc strikes its collider, which is usually a trigger.
/// While he aims at a point with a marker, the marker lights up, and arc and reticle are hidden.
class EntityTeleportPoint final : public BaseEntityTeleport {
    HOST_TYPE(EntityTeleportPoint, BaseEntityTeleport, HOST_FIELD(m_snapRotation), HOST_FIELD(m_visualPoint))

public:
    bool IsShowAsSnap() const override { return true; }
    bool IsReticleShow() const override { return !m_visualPoint; }
    Host::Ref<BaseVisualTeleport> Visual() const override;
    glm::vec3 FindTeleportPosition(const Host::RayHit& hit) const override;
    glm::quat FindTeleportRotation(const Host::RayHit& hit, const glm::quat& teleportRotation) const override;
    glm::vec3 FindReticleNormal(const Host::RayHit& hit) const override;

private:
    bool m_snapRotation = true;  // a warp turns the player to the point's rotation; a glide never does
    Host::Ref<VisualTeleportPoint> m_visualPoint;
};

}  // namespace Fennic::Velin
