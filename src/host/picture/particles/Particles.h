// A particle system for sparks, dust or smoke. Particles start at its object, or on the surface of another visual:
//
//     sparks->EmitFrom(cup, true);                    // from the edges of the cup's mesh
//     sparks->Play();
//     sparks->Stop();                                 // emits no more; existing particles live on
#pragma once

#include "host/picture/particles/CloudVisual.h"

namespace Host {

class Particles : public CloudVisual {
    HOST_TYPE(Particles, CloudVisual, HOST_OPERATION(Play), HOST_OPERATION(Stop), HOST_OPERATION(Clear),
              HOST_OPERATION(Pause), HOST_FIELD(m_rate), HOST_FIELD(m_isEmitting), HOST_FIELD(m_speed),
              HOST_FIELD(m_lifetime), HOST_FIELD(m_startSpeed), HOST_FIELD(m_startSize), HOST_FIELD(m_startRotation),
              HOST_FIELD(m_gravity), HOST_FIELD(m_radius), HOST_FIELD(m_spread), HOST_FIELD(m_loops),
              HOST_FIELD(m_duration), HOST_FIELD(m_playsOnEnable), HOST_FIELD(m_source), HOST_FIELD(m_isFromEdges))

public:
    Particles() : CloudVisual({}, Curve::Straight(0, 1, 1, 1)) {}

    void Play();
    void Stop();
    void Clear();

    /// Freezes all particles until `Play`.
    void Pause();

    // ---- The same for this component and all `Particles` below its object ----

    void PlayAll();
    void StopAll();
    void ClearAll();
    void PauseAll();

    /// Whether the system plays. False after `Stop`, even while existing particles live on.
    bool IsPlaying() const { return m_state == State::Playing; }
    bool IsPaused() const { return m_state == State::Paused; }
    bool IsStopped() const { return m_state == State::Stopped; }

    /// Lets particles start on the surface or the edges of another visual. Empty to start at the own object again.
    void EmitFrom(Ref<Visual> source, bool isFromEdges = false);

    /// The number of new particles per second, while emission is on.
    float Rate() const { return m_rate; }
    void SetRate(float perSecond) { m_rate = perSecond; }
    bool IsEmitting() const { return m_isEmitting; }
    void SetIsEmitting(bool isEmitting) { m_isEmitting = isEmitting; }

    /// Allocates memory for this rate in advance, so that raising the rate up to it later allocates nothing.
    void ReserveForRate(float perSecond);

    /// The factor on the time of the particles. 1 by default.
    float SimulationSpeed() const { return m_speed; }
    void SetSimulationSpeed(float speed) { m_speed = speed; }

    // ---- Start values of new particles ----

    float Lifetime() const { return m_lifetime; }
    void SetLifetime(float seconds) { m_lifetime = seconds; }
    void SetStartSpeed(float metresPerSecond) { m_startSpeed = metresPerSecond; }
    const glm::vec3& StartSize() const { return m_startSize; }
    void SetStartSize(const glm::vec3& metres) { m_startSize = metres; }
    void SetStartRotation(float radians) { m_startRotation = radians; }

    /// Whether emission goes on for ever. If not, it ends after the duration, and the system stops when the last
    /// particle is gone.
    bool Loops() const { return m_loops; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    enum class State { Stopped, Playing, Paused };

    void Advance(float seconds) override;
    void Emit(float seconds);
    Particle Born();

    float m_rate = 10;
    bool m_isEmitting = true;
    float m_speed = 1;
    float m_lifetime = 5;
    float m_startSpeed = 1;
    glm::vec3 m_startSize{0.05f, 0.05f, 0.05f};
    float m_startRotation = 0;
    float m_gravity = 0;  // the factor on gravity: 0 floats, 1 falls like a stone, -1 rises as fast
    float m_radius = 0;   // particles start within this distance of the object, in metres
    float m_spread = 25;  // the largest angle between their direction and the forward axis, in degrees
    bool m_loops = true;
    float m_duration = 5;
    bool m_playsOnEnable = true;
    Ref<Visual> m_source;
    bool m_isFromEdges = false;

    State m_state = State::Stopped;
    float m_played = 0;  // seconds since `Play`
};

}  // namespace Host
