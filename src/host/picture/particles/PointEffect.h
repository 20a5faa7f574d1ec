// Particles that start at positions stored in a texture, for characters that dissolve or take shape:
//
//     effect->SetTexture("PositionTex", points);      // local positions; texels with a fourth value of 0 are ignored
//     effect->SetFloat("LifeTIme", 1.1f);
//     effect->Play();
//
// Particles live for `m_lifetime` seconds. Once "LifeTIme" or "MiddleLifeTime" was set, they live for the sum of both.
#pragma once

#include "host/picture/particles/CloudVisual.h"

namespace Host {

class PointEffect : public CloudVisual {
    HOST_TYPE(PointEffect, CloudVisual, HOST_FIELD(m_rate), HOST_FIELD(m_lifetime), HOST_FIELD(m_size),
              HOST_FIELD(m_drift))

public:
    PointEffect() : CloudVisual({{{0, {1, 1, 1}}}, {{0, 0}, {0.2f, 1}, {1, 0}}}, Curve::Straight(0, 1, 1, 0.4f)) {}

    /// Values by name. Names other than those above have no effect, but are stored and can be read.
    float GetFloat(Property name) const { return m_values.GetFloat(name); }
    void SetFloat(Property name, float value) { m_values.SetFloat(name, value); }
    Ref<Texture> GetTexture(Property name) const { return m_values.GetTexture(name); }
    void SetTexture(Property name, Ref<Texture> texture) { m_values.SetTexture(name, std::move(texture)); }

    void Play() { m_isPlaying = true; }

    /// Emits no more particles. Existing ones live on.
    void Stop() { m_isPlaying = false; }

    /// Removes all particles. Continues to play if it was playing.
    void Restart() { m_cloud.Clear(); }

private:
    void Advance(float seconds) override;
    float Lifetime() const;

    float m_rate = 600;  // new particles per second
    float m_lifetime = 1;
    float m_size = 0.012f;
    float m_drift = 0.08f;  // speed in metres per second, in a random direction

    bool m_isPlaying = false;
    ShaderValues m_values;
};

}  // namespace Host
