// Particles that start at the points of a texture: what a character dissolves into, or gathers from.
//
//     effect->SetTexture("PositionTex", points);      // places in the effect's own space; a fourth value of 0 is none
//     effect->SetFloat("LifeTIme", 1.1f);
//     effect->Play();
//
// They live as long as content says, or "LifeTIme" and "MiddleLifeTime" together once one of them was set.
#pragma once

#include "host/picture/particles/CloudVisual.h"

namespace Host {

class PointEffect : public CloudVisual {
    HOST_TYPE(PointEffect, CloudVisual, HOST_FIELD(m_rate), HOST_FIELD(m_lifetime), HOST_FIELD(m_size),
              HOST_FIELD(m_drift))

public:
    PointEffect() : CloudVisual({{{0, {1, 1, 1}}}, {{0, 0}, {0.2f, 1}, {1, 0}}}, Curve::Straight(0, 1, 1, 0.4f)) {}

    /// Values by name. Others than those above are kept and can be read.
    float GetFloat(Property name) const { return m_values.GetFloat(name); }
    void SetFloat(Property name, float value) { m_values.SetFloat(name, value); }
    Ref<Texture> GetTexture(Property name) const { return m_values.GetTexture(name); }
    void SetTexture(Property name, Ref<Texture> texture) { m_values.SetTexture(name, std::move(texture)); }

    void Play() { m_isPlaying = true; }

    /// No new particles; the living go on.
    void Stop() { m_isPlaying = false; }

    /// Drops all particles. Whether it plays stays as it was.
    void Restart() { m_cloud.Clear(); }

private:
    void Advance(float seconds) override;
    float Lifetime() const;

    float m_rate = 600;  // new particles per second
    float m_lifetime = 1;
    float m_size = 0.012f;
    float m_drift = 0.08f;  // in metres per second, each its own way

    bool m_isPlaying = false;
    ShaderValues m_values;
};

}  // namespace Host
