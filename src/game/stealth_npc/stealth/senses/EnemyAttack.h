// The gun of a guard or a drone, the shots that it fires, and things that shots can destroy:
//
//     if (m_attack->TryAttack(player->TransformCenter()->Position())) { m_animator->Fire("Shot"); }
//
// A shot is a copy of a template with an `EnemyProjectile`, a solid collider and a `Body`.
#pragma once

#include "game/stealth_npc/stealth/senses/ShootTraceType.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/objects/Layers.h"
#include "host/objects/Transform.h"
#include "host/physics/ContactReceiver.h"

namespace Fennic::Solvane::Stealth {

class StealthSound;

/// Takes one point of health from the player when it strikes him. It stands still in a pause of the stealth clock.
class EnemyProjectile final : public Host::Component, public Host::ContactReceiver {
    HOST_TYPE(EnemyProjectile, Host::Component, HOST_FIELD(m_rigidBody), HOST_FIELD(m_isDestroyOnHit),
              HOST_FIELD(m_lifeTimeMax))

public:
    using ShootTraceType = Stealth::ShootTraceType;

    const Host::Ref<Host::Body>& MyRigidBody() const { return m_rigidBody; }

    ShootTraceType BulletTraceMode = ShootTraceType::Straight;
    Host::Ref<Host::Transform> TargetToTrace;

private:
    void OnCreated() override;
    void OnFrame() override;
    void OnStruck(const Host::Strike& strike) override;
    void Steer(const glm::vec3& wayToTarget);

    Host::Ref<Host::Body> m_rigidBody;
    bool m_isDestroyOnHit = true;  // when false, it bounces off everything but the player
    float m_lifeTimeMax = 1.25f;   // in seconds
    float m_lifeTime = 0;
    bool m_isSpent = false;  // whether it has struck, and is destroyed at the end of the frame
};

class EnemyAttack final : public Host::Component {
    HOST_TYPE(EnemyAttack, Host::Component, HOST_FIELD(m_pivotShoot), HOST_FIELD(m_prefabAttack),
              HOST_FIELD(m_soundShot), HOST_FIELD(m_projectileVelocity), HOST_FIELD(m_radiusProjectile),
              HOST_FIELD(m_layerMaskObstacle), HOST_FIELD(TargetToTrace), HOST_FIELD(BulletTraceMode),
              HOST_OPERATION_AS(ForceAttack, const Host::Ref<Host::Transform>&), HOST_OPERATION(SetTargetToTrace),
              HOST_OPERATION(SetBulletTraceMode))

public:
    /// Whether something lies between the muzzle and that point of the world.
    bool IsShootObstacled(const glm::vec3& target) const;

    /// Fires unless the line is obstructed, and returns whether it did.
    bool TryAttack(const glm::vec3& target);

    /// These fire even if the line is obstructed. With the trace mode `BadAim` the shots miss.
    void ShootModeRelated(const glm::vec3& target);
    void ForceAttack(const glm::vec3& target) { ShootModeRelated(target); }
    void ForceAttack(const Host::Ref<Host::Transform>& target) { ShootModeRelated(target->Position()); }

    /// Fires a shot that starts `offset` away from the muzzle, in the shot's own space.
    void ShootTo(const glm::vec3& target, const glm::vec3& offset);

    /// Creates and launches such a shot, but without a sound and without a target to trace.
    Host::Ref<EnemyProjectile> MakeAttack(const glm::vec3& target, const glm::vec3& offset);

    // Each shot gets these two.
    void SetTargetToTrace(const Host::Ref<Host::Transform>& target) { TargetToTrace = target; }
    void SetBulletTraceMode(ShootTraceType mode) { BulletTraceMode = mode; }
    Host::Ref<Host::Transform> TargetToTrace;
    ShootTraceType BulletTraceMode = ShootTraceType::Straight;

private:
    Host::Ref<Host::Transform> m_pivotShoot;  // the muzzle
    Host::Ref<EnemyProjectile> m_prefabAttack;
    Host::Ref<StealthSound> m_soundShot;
    float m_projectileVelocity = 10;  // in metres per second
    float m_radiusProjectile = 0.1f;  // the radius of free space that the line of fire needs, in metres
    Host::LayerMask m_layerMaskObstacle{0};
};

/// Counts the shots that hit it, and raises its event when its health is used up.
class EnemyDestructTarget final : public Host::Component {
    HOST_TYPE(EnemyDestructTarget, Host::Component, HOST_FIELD(m_health), HOST_FIELD(m_colliders),
              HOST_FIELD(m_eventOnDestruct), HOST_OPERATION(OnProjectileHit), HOST_OPERATION(Destruct),
              HOST_OPERATION(ForceDestruct))

public:
    bool IsDestructed() const { return m_isDestructed; }
    glm::vec3 Position() const { return Place()->Position(); }

    /// These two do nothing once it is destroyed.
    void OnProjectileHit();
    void ForceDestruct();

    /// Raises the event in any case.
    void Destruct();

    /// Added to the object of each collider, since contacts are told to those objects.
    class HitZone final : public Host::Component, public Host::ContactReceiver {
        HOST_TYPE(HitZone, Host::Component)

    public:
        Host::Ref<EnemyDestructTarget> Owner;

    private:
        void OnEntered(const Host::Ref<Host::Collider>& other) override;
        void OnStruck(const Host::Strike& strike) override { OnEntered(strike.other); }
    };

private:
    void OnCreated() override;
    void OnTouchedBy(const Host::Ref<EnemyProjectile>& shot);

    int m_health = 1;                                    // the number of hits that destroy it
    std::vector<Host::Ref<Host::Collider>> m_colliders;  // when empty, all colliders on this object and below it
    Host::AuthoredEvent<> m_eventOnDestruct;
    bool m_isDestructed = false;
    std::pair<Host::Ref<EnemyProjectile>, std::int64_t> m_lastHit;  // the shot, and the fixed step
};

}  // namespace Fennic::Solvane::Stealth
