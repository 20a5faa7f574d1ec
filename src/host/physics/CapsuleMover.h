// A figure that walks: an upright capsule that stops at walls, slides along them and climbs steps.
//
//     m_mover->Move(velocity * Host::Clock::FrameTime());
//     if (m_mover->IsGrounded()) { velocity.y = 0; }
//
// It is a solid collider and moves only when told to. It goes through triggers, and through the colliders of its own
// object and of all below it. Its transform can be written at any time: that is where the next move starts.
#pragma once

#include "host/physics/Collider.h"

namespace Host {

class CapsuleMover final : public Collider {
    HOST_TYPE(CapsuleMover, Collider, HOST_FIELD(m_skinWidth), HOST_FIELD(m_slopeLimit), HOST_FIELD(m_stepHeight))

public:
    CapsuleMover();

    /// Moves as far as it can. What it overlapped at the start it is pushed out of first.
    void Move(const glm::vec3& delta);

    /// Did the last move end on ground that it can stand on?
    bool IsGrounded() const { return m_isGrounded; }

    /// It stays this far from everything.
    float SkinWidth() const { return m_skinWidth; }
    void SetSkinWidth(float width) { m_skinWidth = width; }

    /// In degrees. It cannot walk up what is steeper.
    float SlopeLimit() const { return m_slopeLimit; }
    void SetSlopeLimit(float degrees) { m_slopeLimit = degrees; }

    float StepHeight() const { return m_stepHeight; }
    void SetStepHeight(float height) { m_stepHeight = height; }

private:
    float m_skinWidth = 0.02f;
    float m_slopeLimit = 45;
    float m_stepHeight = 0.3f;
    bool m_isGrounded = false;
};

}  // namespace Host
