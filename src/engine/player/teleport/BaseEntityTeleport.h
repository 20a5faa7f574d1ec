// Teleport targets that are entities: a sequence can spawn and despawn them, and they tell when the player has landed.
//
//     { "$template": "Player/TeleportPoint", "$position": [0, 0, 4], "$components": [
//       { "$type": "EntityTeleportPoint", "$part": true,
//         "m_eventOnTeleported": [ { "to": "#door", "call": "Open" } ] } ] }
//
// The player can land on one only if no solid collider stands between his head and the vertical through the struck
// collider's object. So an area's object belongs at its middle.
#pragma once

#include "engine/entities/BaseEntity.h"
#include "engine/player/teleport/ITeleportTarget.h"
#include "host/objects/AuthoredEvent.h"

namespace Fennic::Velin {

class VisualTeleportPoint;

/// Its argument is the landing position.
using TeleportEvent = Host::AuthoredEvent<glm::vec3>;

class BaseEntityTeleport : public BaseEntity, public ITeleportTarget {
    HOST_TYPE(BaseEntityTeleport, BaseEntity, HOST_FIELD(m_spawnOnStart), HOST_FIELD(m_isLocked),
              HOST_FIELD(m_isMoveScene), HOST_FIELD(m_eventOnTeleported), HOST_OPERATION(SetIsLocked),
              HOST_OPERATION(SetIsMoveScene), HOST_OPERATION(InitTeleport))

public:
    /// Whether it appears when it is made, and after each reset.
    bool EditorSpawnOnStart() const { return m_spawnOnStart; }
    void SetEditorSpawnOnStart(bool isSpawned) { m_spawnOnStart = isSpawned; }

    /// Shows and spawns it, if it is one that spawns on start.
    void InitTeleport();

    bool IsLocked() const final { return m_isLocked; }
    void SetIsLocked(bool isLocked) { m_isLocked = isLocked; }

    /// Whether its marker says that it leads to another scene. The change of scene is up to its event's listeners.
    bool IsMoveScene() const { return m_isMoveScene; }
    void SetIsMoveScene(bool isMoveScene) { m_isMoveScene = isMoveScene; }

    /// The landing position of each teleport onto it, until it is destroyed.
    Host::Observable<glm::vec3> OnTeleportedAsObservable();

    bool IsValid() const final { return true; }
    const std::string& ObjectName() const final { return BaseEntity::ObjectName(); }
    bool CheckValidTeleportPoint(const Host::RayHit& hit) const final;
    void EmitTeleportEvent(const glm::vec3& position) final { m_eventOnTeleported.Invoke(position); }

protected:
    void OnEntityAwake() final;
    void OnEntityLateInitialize() override;
    void InteranlSetInitialSpawnFlag(bool targetFlag, bool changeImmediately) override;

    /// Called last when the entity wakes.
    virtual void OnEntityTeleportAwake() {}

private:
    bool m_spawnOnStart = true;
    bool m_isLocked = false;
    bool m_isMoveScene = false;
    TeleportEvent m_eventOnTeleported;
};

/// Ground on which the player lands where the arc strikes it.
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

/// One spot, on which the player lands wherever the arc strikes its collider. That is usually a trigger. While he aims
/// at a point that has a marker, the marker lights up in place of arc and reticle.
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
    bool m_snapRotation = true;  // a fade-and-warp turns the player as the point is turned; a glide never does
    Host::Ref<VisualTeleportPoint> m_visualPoint;
};

}  // namespace Fennic::Velin
