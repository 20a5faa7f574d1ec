// What reaches the ears from a place: the listener's pose, and how loud and from where a sound is heard.
#pragma once

#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

#include <array>
#include <vector>

namespace Host {

class SoundListener;

/// How a sound spreads, in metres.
struct SoundSpread {
    float minimum = 2;      // full volume up to here,
    float maximum = 25;     // falling in a straight line to silence here
    float radius = 0.1f;    // within it a sound has no direction,
    float interior = 0.1f;  // which grows over this distance beyond it
};

class SoundHearing {
public:
    void Add(SoundListener& listener);
    void Remove(const SoundListener& listener);

    /// Reads the pose of the newest enabled listener. Without one, the last pose stays.
    void Listen();

    /// The volume of a mono sound at each ear.
    std::array<float, 2> EarsAt(const glm::vec3& position, const SoundSpread& spread) const;

    /// Front left, front right, centre, low frequencies, surround left, surround right, in degrees.
    std::array<float, 6> speakerAngles{-85, 85, 0, 0, -95, 95};

private:
    std::vector<Ref<SoundListener>> m_listeners;  // the enabled ones
    glm::vec3 m_position{0, 0, 0};
    glm::vec3 m_right{1, 0, 0};
};

}  // namespace Host
