/*
 * Works out how loudly each ear hears a sound at a given place. `Listen` copies the position and
 * right-hand axis of one listener, and `EarsAt` reads only these copies, so a listener's movement
 * counts from the next `Listen` on. Distance sets the overall volume, and the angle to the side
 * splits it between the ears.
 */
#include "host/sound/mixer/SoundHearing.h"

#include "host/objects/Transform.h"
#include "host/sound/SoundEmitter.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Host {

void SoundHearing::Add(SoundListener& listener) {
    m_listeners.emplace_back(&listener);
    // The highest id ends up at the back, where `Listen` looks.
    std::ranges::sort(m_listeners, {}, [](const auto& each) { return each->InstanceId(); });
}

void SoundHearing::Remove(const SoundListener& listener) {
    std::erase_if(m_listeners, [&](const auto& each) { return each.Get() == &listener; });
}

void SoundHearing::Listen() {
    if (!m_listeners.empty()) {
        const Transform& place = *m_listeners.back()->Place();
        m_position = place.Position();
        m_right = place.Right();
    }
}

std::array<float, 2> SoundHearing::EarsAt(const glm::vec3& position, const SoundSpread& spread) const {
    const glm::vec3 way = position - m_position;
    const float distance = glm::length(way);
    // The lower limit avoids a division by zero when both distances are equal.
    const float fade = std::max(spread.maximum - spread.minimum, 1e-6f);
    const float nearness = std::clamp(1 - (distance - spread.minimum) / fade, 0.0f, 1.0f);
    const float volume = nearness * nearness;  // halfway it is 12 dB softer

    // From -1 at the left to 1 at the right.
    const float side = distance > 0 ? std::clamp(glm::dot(way, m_right) / distance, -1.0f, 1.0f) : 0.0f;
    const float speaker = std::max(std::abs(speakerAngles[side < 0 ? 0 : 1]), 1e-3f);
    const float degrees = std::asin(side) * 180 / std::numbers::pi_v<float>;
    const float direction = std::clamp((distance - spread.radius) / std::max(spread.interior, 1e-6f), 0.0f, 1.0f);
    constexpr float Widest = 0.75f;  // the far ear hears a sound from the side 14 dB softer, as in a real room
    const float pan = std::clamp(degrees / speaker, -1.0f, 1.0f) * direction * Widest;

    // Cosine and sine keep the summed power of both ears the same for every pan. Before `volume`
    // is applied, pan 0 gives 0.71 each, and pan 0.75 gives 0.20 left and 0.98 right.
    const float angle = (pan + 1) * std::numbers::pi_v<float> / 4;
    return {volume * std::cos(angle), volume * std::sin(angle)};
}

}  // namespace Host
