// What a hand does by itself, without what it owes to a player who turns, walks or leans. So a hand that reaches for a
// thing is told from one that only hangs there:
//
//     const auto motion = hand->Self()->Get<OwnMotion>();
//     const bool comesNearer = glm::dot(motion->WaySince(m_firstFrame), thing - hand->Place()->Position()) > 0;
//
// Goes on the palm of each hand.
#pragma once

#include "host/objects/Component.h"

#include <glm/vec3.hpp>

#include <array>

namespace Fennic::Solvane::Interaction {

class OwnMotion final : public Host::Component {
    HOST_TYPE(OwnMotion, Host::Component, HOST_ORDER(-20))

public:
    /// Returns how far the hand has moved since that frame, in metres in the world, but at most in the last half a
    /// second. Frames are counted by `Host::Clock::FrameCount`.
    glm::vec3 WaySince(std::int64_t frame) const;

    /// Returns how fast it moves now, in metres per second.
    glm::vec3 Velocity() const;

protected:
    /// Comes after the player's rig has moved, and before anything is touched.
    void OnFrame() override;

private:
    struct Frame {
        double time = 0;
        glm::vec3 way{0};  // from the start
    };
    const Frame& At(std::int64_t number) const { return m_frames[number % m_frames.size()]; }

    std::array<Frame, 128> m_frames;  // the last ones, each at its number modulo their count

    glm::vec3 m_way{0};
    glm::vec3 m_place{0};     // in the last frame
    glm::vec3 m_fromHead{0};  // the same place, in the space of his head
};

}  // namespace Fennic::Solvane::Interaction
