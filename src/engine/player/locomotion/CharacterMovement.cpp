/*
 * Turns a wanted velocity, a jump height and gravity into one collision-checked capsule move per
 * step, and lengthens that move downwards where the ground falls away ahead. `ManualMove` runs the
 * parts in a fixed order on the shared `m_velocity`, which outlives the step so that falling speed
 * builds up. `OnFrame` feeds it from the input callbacks while the internal update is on.
 */
#include "engine/player/locomotion/CharacterMovement.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "host/frame/Clock.h"
#include "host/objects/Layers.h"
#include "host/objects/SceneObject.h"
#include "host/physics/CapsuleMover.h"
#include "host/physics/Queries.h"

namespace Fennic::Velin {

namespace Physics = Host::Physics;
using Host::Axis::Up;

std::uint32_t EnvironmentLayers() {
    return Host::Layers::Mask({"Default", "Environment"});
}

float CharacterMovement::Radius() const {
    return m_charaCollider->Radius();
}

bool CharacterMovement::IsGrounded() const {
    return m_charaCollider->IsGrounded();
}

glm::vec3 CharacterMovement::Position() const {
    return Place()->Position();
}

Host::Bounds CharacterMovement::Bounds() const {
    return m_charaCollider->WorldBounds();
}

// ---- Life ----

void CharacterMovement::OnCreated() {
    // Only `OnDisabled` checks that this is set. The other methods use it directly, so the object
    // must carry a capsule.
    m_charaCollider = Self()->Get<Host::CapsuleMover>();
    m_envLayer = EnvironmentLayers();
}

void CharacterMovement::OnEnabled() {
    m_charaCollider->SetEnabled(true);
}

void CharacterMovement::OnDisabled() {
    if (m_charaCollider) {
        m_charaCollider->SetEnabled(false);
    }
}

void CharacterMovement::OnFrame() {
    if (!m_useInternalUpdate) {
        return;
    }
    // Calling an empty `std::function` throws, so a missing callback is read as 0 or false
    // instead.
    const auto read = []<class T>(const std::function<T()>& input) { return input ? input() : T(); };
    m_lastInputAxis = {read(CallbackInputAxisX), read(CallbackInputAxisZ)};
    m_lastInputJump = read(CallbackInputJump);
    m_lastInputCrouch = read(CallbackInputCrouch);

    // The length becomes 1, so the stick gives only a direction: a push of (0.5, 0) walks at the
    // full 5 m/s of the default speed, and a diagonal is no faster.
    const glm::vec3 direction = Host::Normalised(glm::vec3(m_lastInputAxis.x, 0, m_lastInputAxis.y));
    ManualMove(Host::Clock::FrameTime(), direction * m_speedMovement, {},
               m_lastInputJump && IsGrounded() ? m_powerJump : 0);
}

// ---- Velocity ----

void CharacterMovement::MovementHorizontal(const glm::vec3& velocity) {
    // On the ground the given vertical speed replaces the one built up by falling. In the air the
    // old one stays, or the fall would restart at every step.
    m_velocity = {velocity.x, IsGrounded() ? velocity.y : m_velocity.y, velocity.z};
}

void CharacterMovement::MovementJump(float power) {
    if (power > 0) {
        // This is v = sqrt(2gh), with the minus because gravity points down. At a gravity of -10,
        // a height of 1.25 m adds sqrt(25) = 5 m/s.
        m_velocity.y += std::sqrt(power * -2 * Physics::Gravity.y);
    }
}

void CharacterMovement::MovementGravity(float deltaTime) {
    m_velocity.y += Physics::Gravity.y * deltaTime;
}

// ---- Moving ----

void CharacterMovement::ManualMove(float deltaTime, const glm::vec3& velocity, const glm::vec3& offset,
                                   float powerJump) {
    // This has to come before the jump, because on the ground it overwrites the vertical speed and
    // would erase it.
    MovementHorizontal(velocity);
    MovementJump(powerJump);
    MovementGravity(deltaTime);
    ApplyMovement(deltaTime, offset);
}

void CharacterMovement::MoveHorizontalToCamera() {
    m_charaCollider->Move(PlayerMath::Flat(TrackingSpace::Head().Position() - Position()));
}

void CharacterMovement::ForceMove(const glm::vec3& position, bool resetVelocity) {
    if (resetVelocity) {
        if (const auto locomotion = LocomotionController::Find()) {
            locomotion->ClearMoveVector();
        }
        StopVelocity();
    }
    // Without `resetVelocity` the old velocity survives the move, so a falling figure goes on
    // falling at the new place.
    Place()->SetPosition(position);
}

void CharacterMovement::ApplyMovement(float deltaTime, const glm::vec3& offset) {
    const glm::vec3 move = m_velocity * deltaTime + offset;
    m_charaCollider->Move(move - Up * DropAhead(move));
}

float CharacterMovement::DropAhead(const glm::vec3& move) const {
    constexpr float ShortestStep = 0.001f;
    const glm::vec3 step = PlayerMath::Flat(move);
    // Moves that are almost purely vertical, up to 1 mm sideways, have no ground ahead to look
    // for.
    if (glm::length(step) <= ShortestStep) {
        return 0;
    }
    const Physics::Filter ground{m_envLayer};
    const glm::vec3 feet = Position();
    const glm::vec3 skin = Up * (1.2f * m_charaCollider->SkinWidth());
    const glm::vec3 ankle = feet + skin;

    // A capsule that rolls over the edge of a step still stands, though there is nothing right below its middle.
    const bool isStanding = (IsGrounded() && move.y <= 0) || Physics::IsBlocked(ankle, feet - skin, ground);
    // In the air, gravity alone brings the figure down. If something blocks the step at ankle
    // height, the ground is not falling away there.
    if (!isStanding || Physics::IsBlocked(ankle, ankle + step, ground)) {
        return 0;
    }

    static std::array<Host::RayHit, 100> hits;
    const float slopeLimit = glm::radians(m_charaCollider->SlopeLimit());
    // The ray slants back from the end of the step to a point below the present feet. At a slope
    // limit of 45 degrees that point is tan(45) = 1 m down.
    const glm::vec3 probe = feet - Up * std::tan(slopeLimit) - (ankle + step);
    const int count = Physics::CastAll({ankle + step, Host::Normalised(probe)}, glm::length(probe), hits, ground);
    float drop = 0;
    for (const Host::RayHit& hit : std::span(hits).first(static_cast<std::size_t>(count))) {
        if (!hit.collider->IsTrigger() && hit.normal.y >= std::max(std::sin(slopeLimit), 0.0f)) {
            // The largest distance wins: with hits 0.1 m and 0.3 m below the feet, the drop is 0.3
            // m.
            drop = std::max(drop, std::abs(hit.point.y - feet.y));
        }
    }
    return drop;
}

}  // namespace Fennic::Velin
