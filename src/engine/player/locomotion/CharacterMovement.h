// Moves the `CapsuleMover` on the same object with gravity, and keeps it on the ground when it goes down steps and
// slopes. The locomotion controller drives the player's:
//
//     player->CharaMove()->ManualMove(Host::Clock::FrameTime(), direction * speed, {}, 0);
//
// With `m_useInternalUpdate` it moves by itself in every frame, using its input callbacks. Switch that off when other
// code calls `ManualMove`, or gravity is applied twice. The object's origin must be at the figure's feet.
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

    /// Moves for `deltaTime` seconds at `velocity` (metres per second), and by `offset` metres in addition. A
    /// `powerJump` above 0 starts a jump of that height in metres.
    void ManualMove(float deltaTime, const glm::vec3& velocity, const glm::vec3& offset, float powerJump);

    /// Moves horizontally to the position of the player's head, as far as walls allow.
    void MoveHorizontalToCamera();

    /// Moves the figure to `position` without any collision. `resetVelocity` stops it, and also stops the player's
    /// stick movement.
    void ForceMove(const glm::vec3& position, bool resetVelocity);

    // ---- The velocity of the next step ----

    void StopVelocity() { m_velocity = glm::vec3(0); }

    /// Sets the velocity. In the air, the vertical part is ignored.
    void MovementHorizontal(const glm::vec3& velocity);

    /// Adds the upward speed that reaches a height of `power` metres.
    void MovementJump(float power);
    void MovementGravity(float deltaTime);

    // ---- Moving by itself ----

    /// The walking speed in metres per second.
    float SpeedMovement() const { return m_speedMovement; }
    void SetSpeedMovement(float speed) { m_speedMovement = speed; }

    /// The height of a jump, in metres.
    float PowerJump() const { return m_powerJump; }
    void SetPowerJump(float height) { m_powerJump = height; }

    /// The inputs for each frame. An empty callback means 0 or false. The crouch input has no effect.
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

    /// Returns by how many metres the ground is lower at the end of `move`, or 0 when there is no ground to follow.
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

/// Returns the layers of ground and walls: "Default" and "Environment".
std::uint32_t EnvironmentLayers();

}  // namespace Fennic::Velin
