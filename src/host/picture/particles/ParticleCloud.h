// Moves and draws a set of particles: small quads that face the camera. The owner decides when particles are added.
#pragma once

#include "host/base/Bounds.h"
#include "host/picture/meshes/Geometry.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <functional>
#include <vector>

namespace Host {

struct Particle {
    glm::vec3 place{0};     // position in the world
    glm::vec3 velocity{0};  // in metres per second
    glm::vec2 size{0.1f};   // in metres, at birth
    float turn = 0;         // in radians
    float age = 0;          // in seconds
    float life = 1;         // in seconds; the particle is removed at this age
};

class ParticleCloud {
public:
    const std::vector<Particle>& Living() const { return m_particles; }
    void Add(const Particle& particle) { m_particles.push_back(particle); }
    void Clear() { m_particles.clear(); }

    /// Allocates memory for this many particles and their geometry.
    void Reserve(std::size_t count);

    /// Moves all particles, and removes those at the end of their life.
    void Advance(float seconds, const glm::vec3& acceleration);

    /// The look of a particle at one time of its life.
    struct Look {
        std::uint32_t color = ~0u;  // packed by `ToBytes(Color)`
        float size = 1;             // relative to the size at birth
    };
    /// Builds the quads, facing `eye`. `look` is called with the time of each particle's life, from 0 to 1.
    const Geometry& Draw(const glm::vec3& eye, const std::function<Look(float time)>& look);

    Bounds WorldBounds() const;

private:
    std::vector<Particle> m_particles;
    Geometry m_geometry;
};

}  // namespace Host
