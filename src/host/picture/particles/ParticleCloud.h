// Small pictures that fly about, each turned to face the camera. What makes them and lets them go is up to the owner.
#pragma once

#include "host/base/Bounds.h"
#include "host/picture/meshes/Geometry.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <functional>
#include <vector>

namespace Host {

struct Particle {
    glm::vec3 place{0};     // in the world
    glm::vec3 velocity{0};  // in metres per second
    glm::vec2 size{0.1f};   // in metres, at its birth
    float turn = 0;         // in radians
    float age = 0;          // in seconds
    float life = 1;         // how old it gets
};

class ParticleCloud {
public:
    const std::vector<Particle>& Living() const { return m_particles; }
    void Add(const Particle& particle) { m_particles.push_back(particle); }
    void Clear() { m_particles.clear(); }

    /// Makes room for so many particles and their shapes.
    void Reserve(std::size_t count);

    /// Moves all, and drops those that have lived their time.
    void Advance(float seconds, const glm::vec3& acceleration);

    /// How it looks at a time of its life, from 0 to 1.
    struct Look {
        std::uint32_t color = ~0u;  // see ToBytes(Color)
        float size = 1;
    };
    const Geometry& Draw(const glm::vec3& eye, const std::function<Look(float time)>& look);

    Bounds WorldBounds() const;

private:
    std::vector<Particle> m_particles;
    Geometry m_geometry;
};

}  // namespace Host
