#include "game/stealth_npc/stealth/senses/EnemyAttack.h"

#include "foundation/data/GameObjectExtension.h"
#include "game/stealth_npc/stealth/run/StealthPlayer.h"
#include "game/stealth_npc/stealth/run/StealthTimeManager.h"
#include "game/stealth_npc/stealth/senses/SightCalculator.h"
#include "game/stealth_npc/stealth/senses/StealthSound.h"
#include "host/base/Math.h"
#include "host/base/Random.h"
#include "host/frame/Clock.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Body.h"
#include "host/physics/Collider.h"

namespace Fennic::Solvane::Stealth {

// ---- A shot ----

void EnemyProjectile::OnCreated() {
    StealthTimeManager::Add(*Self());
}

void EnemyProjectile::OnFrame() {
    if (StealthTimeManager::IsPaused()) {
        return;
    }
    if (TargetToTrace) {
        Steer(TargetToTrace->Position() - m_rigidBody->Position());
    }
    m_lifeTime += Host::Clock::FrameTime();
    if (m_lifeTime >= m_lifeTimeMax) {
        Host::Destroy(Self());
    }
}

void EnemyProjectile::Steer(const glm::vec3& wayToTarget) {
    constexpr float HomingRate = 2;    // per second
    constexpr float Repulsion = 1000;  // in metres per second squared, at a distance of one metre
    const glm::vec3 direction = Host::Normalised(wayToTarget);
    const glm::vec3 velocity = m_rigidBody->Velocity();
    if (BulletTraceMode == ShootTraceType::Homing) {
        m_rigidBody->SetVelocity(
            Host::Lerp(velocity, direction * glm::length(velocity), HomingRate * Host::Clock::FrameTime()));
    } else if (BulletTraceMode == ShootTraceType::BadAim && direction != glm::vec3(0)) {
        m_rigidBody->AddVelocity(-direction * (Repulsion / glm::length(wayToTarget) * Host::Clock::FrameTime()));
    }
}

void EnemyProjectile::OnStruck(const Host::Strike& strike) {
    const auto mark = strike.other->Self()->Get<StealthCollider>();
    const auto player = mark ? mark->Parent.As<StealthPlayer>() : nullptr;
    if (m_isSpent || !(player || m_isDestroyOnHit)) {
        return;
    }
    m_isSpent = true;
    Host::Destroy(Self());
    if (player) {
        player->Damage(1);
    }
}

// ---- The gun ----

bool EnemyAttack::IsShootObstacled(const glm::vec3& target) const {
    return IsWayBlocked(m_pivotShoot->Position(), target, m_radiusProjectile, m_layerMaskObstacle);
}

bool EnemyAttack::TryAttack(const glm::vec3& target) {
    if (IsShootObstacled(target)) {
        return false;
    }
    ShootModeRelated(target);
    return true;
}

void EnemyAttack::ShootModeRelated(const glm::vec3& target) {
    constexpr float Miss = 0.3f;  // in metres
    glm::vec3 offset(0);
    if (BulletTraceMode == ShootTraceType::BadAim) {
        const float angle = Host::Random::Float(0, glm::two_pi<float>());
        offset = {Miss * std::cos(angle), Miss * std::sin(angle), 0};
    }
    ShootTo(target, offset);
}

void EnemyAttack::ShootTo(const glm::vec3& target, const glm::vec3& offset) {
    const auto shot = MakeAttack(target, offset);
    shot->TargetToTrace = TargetToTrace;
    shot->BulletTraceMode = BulletTraceMode;
    m_soundShot->PlaySound();
}

Host::Ref<EnemyProjectile> EnemyAttack::MakeAttack(const glm::vec3& target, const glm::vec3& offset) {
    const glm::vec3 muzzle = m_pivotShoot->Position();
    const glm::quat aim = Host::LookRotation(target - muzzle, Place()->Up());
    const auto shot = Host::Clone(m_prefabAttack, Host::Pose{muzzle + aim * offset, aim});
    shot->MyRigidBody()->AddVelocity(aim * Host::Axis::Forward * m_projectileVelocity);
    return shot;
}

// ---- A target ----

void EnemyDestructTarget::OnProjectileHit() {
    if (!m_isDestructed && --m_health <= 0) {
        Destruct();
    }
}

void EnemyDestructTarget::ForceDestruct() {
    if (!m_isDestructed) {
        Destruct();
    }
}

void EnemyDestructTarget::Destruct() {
    m_health = 0;
    m_isDestructed = true;
    m_eventOnDestruct.Invoke();
}

void EnemyDestructTarget::OnCreated() {
    if (m_colliders.empty()) {
        m_colliders = Self()->GetAllBelow<Host::Collider>();
    }
    for (const auto& collider : m_colliders) {
        GameObjectExtension::GetOrAddComponent<HitZone>(collider->Self())->Owner = this;
    }
}

// One hit is reported twice, to the object of the collider and to that of the body. It counts once.
void EnemyDestructTarget::OnTouchedBy(const Host::Ref<EnemyProjectile>& shot) {
    const std::pair hit(shot, Host::Clock::FixedSteps().count);
    if (std::exchange(m_lastHit, hit) != hit) {
        OnProjectileHit();
    }
}

void EnemyDestructTarget::HitZone::OnEntered(const Host::Ref<Host::Collider>& other) {
    if (const auto shot = other->Self()->Get<EnemyProjectile>(); shot && Owner) {
        Owner->OnTouchedBy(shot);
    }
}

}  // namespace Fennic::Solvane::Stealth
