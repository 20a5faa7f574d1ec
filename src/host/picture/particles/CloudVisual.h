// The base class of particle effects. Particles move in scaled time, after all hooks of the frame, and stand still in a
// pause. Disabling the component removes them.
#pragma once

#include "host/animation/clips/Curve.h"
#include "host/animation/clips/Gradient.h"
#include "host/base/Random.h"
#include "host/frame/PlayTime.h"
#include "host/picture/particles/ParticleCloud.h"
#include "host/picture/visuals/Visual.h"

namespace Host {

class CloudVisual : public Visual {
    HOST_TYPE(CloudVisual, Visual, HOST_FIELD(m_colors), HOST_FIELD(m_sizes))

public:
    int AliveCount() const { return static_cast<int>(m_cloud.Living().size()); }

    /// Simulates the particles. Called once a frame, after all hooks.
    void Simulate() { Advance(m_playTime.FrameTime()); }

    // ---- Colour and size over the life of a particle, from 0 (birth) to 1 (end) ----

    const Gradient& Colors() const { return m_colors; }
    void SetColors(Gradient colors) { m_colors = std::move(colors); }

protected:
    CloudVisual(Gradient colors, Curve sizes) : m_colors(std::move(colors)), m_sizes(std::move(sizes)) {}

    void OnEnabled() override;
    void OnDisabled() override;

    virtual void Advance(float seconds) = 0;

    const Geometry* UpdateShape(const glm::vec3& eye) override;
    Bounds ShapeBounds() const override { return m_cloud.WorldBounds(); }
    glm::mat4 Standing() const override { return glm::mat4(1); }
    Ref<Material> StockMaterial() const override;

    ParticleCloud m_cloud;
    RandomSource m_random;
    float m_due = 0;  // the fraction of the next particle that is already due, 0 to 1

private:
    Gradient m_colors;
    Curve m_sizes;
    PlayTime m_playTime;
};

}  // namespace Host
