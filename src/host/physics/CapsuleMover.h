// A character controller: an upright capsule that stops at walls, slides along them and climbs steps.
//
//     m_mover->Move(velocity * Host::Clock::FrameTime());
//     if (m_mover->IsGrounded()) { velocity.y = 0; }
//
// It is a solid collider that moves only by `Move`. It passes through triggers, and through colliders at and below its
// own object. The transform can be written at any time; the next move starts there.
#pragma once

#include "host/physics/Collider.h"

namespace Host {

class CapsuleMover final : public Collider {
    HOST_TYPE(CapsuleMover, Collider, HOST_FIELD(m_skinWidth), HOST_FIELD(m_slopeLimit), HOST_FIELD(m_stepHeight))

public:
    CapsuleMover();

    /// Moves by `delta`, in metres in the world, as far as obstacles allow. If it overlaps something at the start, it
    /// is first pushed out.
    void Move(const glm::vec3& delta);

    /// Whether the last move ended on ground that is not too steep.
    bool IsGrounded() const { return m_isGrounded; }

    /// The distance that it keeps from all obstacles, in metres.
    float SkinWidth() const { return m_skinWidth; }

    /// The steepest slope that it can walk up, in degrees.
    float SlopeLimit() const { return m_slopeLimit; }

private:
    float m_skinWidth = 0.02f;
    float m_slopeLimit = 45;
    float m_stepHeight = 0.3f;  // the highest step that it can climb, in metres
    bool m_isGrounded = false;
};

}  // namespace Host
