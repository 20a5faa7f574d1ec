// Moves the `CapsuleMover` on its object with gravity, and keeps it on the ground down steps and slopes. The player's
// is driven by the locomotion controller:
//
//     player->CharaMove()->ManualMove(Host::Clock::FrameTime(), direction * speed, {}, 0);
//
// With `m_useInternalUpdate` it moves by itself in every frame, as its input callbacks say. One that is driven from
// outside must have that off, or gravity acts twice. The object's origin is expected at the figure's feet.
#pragma once

#include "host/base/Bounds.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <functional>

namespace Host {
class CapsuleMover;
}

namespace Fennic::Velin {

class CharacterMovement final : public Host::Component {
    HOST_TYPE(CharacterMovement, Host::Component, HOST_FIELD(m_useInternalUpdate), HOST_FIELD(m_speedMovement),
              HOST_FIELD(m_powerJump), HOST_OPERATION(MoveHorizontalToCamera), HOST_OPERATION(StopVelocity))

public:
    float Radius() const;
    bool IsGrounded() const;
    glm::vec3 Position() const;
    Host::Bounds Bounds() const;

    // ---- Moving ----

    /// Takes one step of `deltaTime` seconds at `velocity`, plus `offset` metres. A `powerJump` above 0 starts a jump
    /// of that height in metres.
    void ManualMove(float deltaTime, const glm::vec3& velocity, const glm::vec3& offset, float powerJump);

    /// Walks to below the player's head, as far as walls let it.
    void MoveHorizontalToCamera();

    /// Puts the figure there, through everything. `resetVelocity` also stops the player's stick movement.
    void ForceMove(const glm::vec3& position, bool resetVelocity);

    // ---- The velocity of the next step ----

    void StopVelocity() { m_velocity = glm::vec3(0); }

    /// Sets the velocity. In the air its vertical part stays as it is.
    void MovementHorizontal(const glm::vec3& velocity);

    /// Adds the upward speed that reaches a height of `power` metres.
    void MovementJump(float power);
    void MovementGravity(float deltaTime);

    // ---- Moving by itself ----

    /// In metres per second.
    float SpeedMovement() const { return m_speedMovement; }
    void SetSpeedMovement(float speed) { m_speedMovement = speed; }

    /// The height of a jump, in metres.
    float PowerJump() const { return m_powerJump; }
    void SetPowerJump(float height) { m_powerJump = height; }

    /// An empty callback counts as 0 or false. The crouch input is read, but has no effect.
    std::function<float()> CallbackInputAxisX;
    std::function<float()> CallbackInputAxisZ;
    std::function<bool()> CallbackInputJump;
    std::function<bool()> CallbackInputCrouch;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void ApplyMovement(float deltaTime, const glm::vec3& offset);

    /// Returns how many metres the ground falls away at the end of a move, or 0 when there is no ground to follow.
    float DropAhead(const glm::vec3& move) const;

    bool m_useInternalUpdate = true;
    float m_speedMovement = 5;
    float m_powerJump = 0;

    Host::Ref<Host::CapsuleMover> m_charaCollider;
    glm::vec3 m_velocity{0};
    std::uint32_t m_envLayer = 0;
    glm::vec2 m_lastInputAxis{0};
    bool m_lastInputJump = false;
    bool m_lastInputCrouch = false;
};

/// Returns the layers of what the player stands on and cannot see through: "Default" and "Environment".
std::uint32_t EnvironmentLayers();

}  // namespace Fennic::Velin
