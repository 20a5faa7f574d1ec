// What a hand does by itself. A player who turns, walks, kneels or leans takes his hands along, and one that only hangs
// there is not to press anything:
//
//     const bool isPushing = hand->Self()->Get<OwnMotion>()->WayTowards(button.Forward()) > 0.02f;
//
// All ways are those of the last half a second, in metres. What the hand did before `firstFrame`, a
// `Host::Clock::FrameCount`, does not count. Goes on the palm of each hand.
#pragma once

#include "host/objects/Component.h"

#include <glm/vec3.hpp>

#include <vector>

namespace Fennic::Solvane::Interaction {

class OwnMotion final : public Host::Component {
    HOST_TYPE(OwnMotion, Host::Component, HOST_ORDER(-20))

public:
    /// Metres by which a hand has to come for something. One that rests sways by less.
    static constexpr float LeastWay = 0.017f;

    /// Frames that may pass until a touch is noticed, since some have no physics step. What the hand did in them still
    /// counts.
    static constexpr int TouchDelay = 4;

    /// Returns how far the hand has come by itself.
    float Way(std::int64_t firstFrame = 0) const;

    /// Returns how far it has come in this direction of the world. A move about his body does not count: nothing tells
    /// it from the turn of a body that follows the head.
    float WayTowards(const glm::vec3& direction, std::int64_t firstFrame = 0) const;

    /// Returns how fast the hand moves in his room, in metres per second along the axes of the world.
    glm::vec3 Velocity() const;

protected:
    /// Comes after the player's rig has moved, and before anything is touched.
    void OnFrame() override;

    /// A hand that the headset has lost, and finds elsewhere, begins anew.
    void OnDisabled() override { m_starts.clear(); }

private:
    /// Where he was in an earlier frame, in his real room, and how the hand came from there to where it is now.
    struct Start {
        std::int64_t frame;
        double time;
        glm::vec3 neck;
        glm::vec3 hand;
        float heading;  // of his head, in degrees

        glm::vec3 inRoom{0};
        glm::vec3 fromBody{0};  // up, down, and away from his neck
        float aboutBody = 0;    // metres beyond what his head has turned
        float ofBody = 0;       // metres that his neck has moved
    };

    template <class Measure>
    float LongestWay(std::int64_t firstFrame, Measure measure) const;

    std::vector<Start> m_starts;  // the oldest first, the present frame at the end
};

}  // namespace Fennic::Solvane::Interaction
