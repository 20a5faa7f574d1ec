// Computes how loud a 3D sound is at each ear, from its position and the listener's.
#pragma once

#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

#include <array>
#include <vector>

namespace Host {

class SoundListener;

/// How a 3D sound fades with the distance to the listener. All values in metres.
struct SoundSpread {
    float minimum = 2;      // full volume up to this distance
    float maximum = 25;     // silence from this distance on; in between, loudness falls as one hears it
    float radius = 0.1f;    // within this distance the sound has no direction
    float interior = 0.1f;  // how much further away it becomes fully directional
};

class SoundHearing {
public:
    void Add(SoundListener& listener);
    void Remove(const SoundListener& listener);

    /// Updates the listener's position and rotation from the newest enabled listener. Without one, the last ones are
    /// kept.
    void Listen();

    /// Returns the volume of a mono sound at the left and the right ear.
    std::array<float, 2> EarsAt(const glm::vec3& position, const SoundSpread& spread) const;

    /// The speakers' directions in degrees: front left, front right, centre, low frequencies, surround left, surround
    /// right.
    std::array<float, 6> speakerAngles{-85, 85, 0, 0, -95, 95};

private:
    std::vector<Ref<SoundListener>> m_listeners;  // the enabled ones
    glm::vec3 m_position{0, 0, 0};
    glm::vec3 m_right{1, 0, 0};
};

}  // namespace Host
