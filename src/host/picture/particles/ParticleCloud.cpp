/*
 * Keeps the living particles in one list, moves them by time steps and builds a quad for each. The
 * geometry is kept and refilled, so the result of `Draw` holds only until the next call.
 */
#include "host/picture/particles/ParticleCloud.h"

#include "host/base/Math.h"

namespace Host {

void ParticleCloud::Reserve(std::size_t count) {
    m_particles.reserve(count);
    // A quad has four corners, and two triangles with six indices.
    m_geometry.positions.Edit().reserve(4 * count);
    m_geometry.texCoords.Edit().reserve(4 * count);
    m_geometry.colors.Edit().reserve(4 * count);
    m_geometry.triangles.Edit().reserve(6 * count);
}

void ParticleCloud::Advance(float seconds, const glm::vec3& acceleration) {
    constexpr float Rounding = 1e-4f;  // ten steps of a tenth of a second make a second
    for (Particle& particle : m_particles) {
        particle.age += seconds;
        // The velocity changes first, so the move already uses the new one: from rest, an
        // acceleration of 10 over 0.1 seconds gives a speed of 1 and a move of 0.1.
        particle.velocity += acceleration * seconds;
        particle.place += particle.velocity * seconds;
    }
    std::erase_if(m_particles, [](const Particle& each) { return each.age + Rounding >= each.life; });
}

const Geometry& ParticleCloud::Draw(const glm::vec3& eye, const std::function<Look(float)>& look) {
    m_geometry.Clear();
    for (const Particle& particle : m_particles) {
        const auto [color, size] = look(particle.age / particle.life);
        // The quad is first turned about its own forward axis, then pointed away from the eye.
        const glm::quat facing =
            LookRotation(particle.place - eye) * AxisRotation(glm::degrees(particle.turn), Axis::Forward);
        const glm::vec3 right = facing * Axis::Right * (particle.size.x * size / 2);
        const glm::vec3 up = facing * Axis::Up * (particle.size.y * size / 2);
        const glm::vec3& place = particle.place;
        m_geometry.AddQuad({place - right - up, place - right + up, place + right + up, place + right - up},
                           {{0, 0}, {0, 1}, {1, 1}, {1, 0}}, {color, color, color, color});
    }
    return m_geometry;
}

Bounds ParticleCloud::WorldBounds() const {
    Bounds space;
    float largest = 0;
    for (const Particle& particle : m_particles) {
        space.Include(particle.place);
        // Places are centres, so the box grows by the longest side at birth. Half the diagonal of
        // a square is only about 0.71 of its side.
        largest = std::max({largest, particle.size.x, particle.size.y});
    }
    return space.IsEmpty() ? space : Bounds{space.low - largest, space.high + largest};
}

}  // namespace Host
