// Sparks, dust, smoke: particles that come from a place, or from the surface of another visual.
//
//     sparks->EmitFrom(cup, true);                    // from the edges of the cup's shape
//     sparks->Play();
//     sparks->Stop();                                 // no new ones; the living fade out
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

    /// Everything stands still until `Play`.
    void Pause();

    // ---- The same for these and all particles below their object ----

    void PlayAll();
    void StopAll();
    void ClearAll();
    void PauseAll();

    /// False after `Stop`, although some may still live.
    bool IsPlaying() const { return m_state == State::Playing; }
    bool IsPaused() const { return m_state == State::Paused; }
    bool IsStopped() const { return m_state == State::Stopped; }

    /// Particles start on the surface or the edges of a mesh, skinned or sprite visual. Empty for the own place again.
    void EmitFrom(Ref<Visual> source, bool isFromEdges = false);

    /// New particles per second, while emission is on.
    float Rate() const { return m_rate; }
    void SetRate(float perSecond) { m_rate = perSecond; }
    bool IsEmitting() const { return m_isEmitting; }
    void SetIsEmitting(bool isEmitting) { m_isEmitting = isEmitting; }

    /// Makes room for all that live at once at this rate, so that raising the rate up to it allocates nothing.
    void ReserveForRate(float perSecond);

    /// Seconds of theirs for each second of the game.
    float SimulationSpeed() const { return m_speed; }
    void SetSimulationSpeed(float speed) { m_speed = speed; }

    // ---- What new ones begin with ----

    float Lifetime() const { return m_lifetime; }
    void SetLifetime(float seconds) { m_lifetime = seconds; }
    float StartSpeed() const { return m_startSpeed; }
    void SetStartSpeed(float metresPerSecond) { m_startSpeed = metresPerSecond; }
    const glm::vec3& StartSize() const { return m_startSize; }
    void SetStartSize(const glm::vec3& metres) { m_startSize = metres; }
    float StartRotation() const { return m_startRotation; }
    void SetStartRotation(float radians) { m_startRotation = radians; }

    /// 1 falls like a stone, -1 rises as fast.
    float Gravity() const { return m_gravity; }
    void SetGravity(float share) { m_gravity = share; }

    /// Without looping, new ones come for the duration only, and it stops with the last of them.
    bool Loops() const { return m_loops; }
    void SetLoops(bool loops) { m_loops = loops; }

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
    float m_gravity = 0;
    float m_radius = 0;   // of the ball around its place in which they start
    float m_spread = 25;  // how many degrees their ways differ from the forward axis
    bool m_loops = true;
    float m_duration = 5;
    bool m_playsOnEnable = true;
    Ref<Visual> m_source;
    bool m_isFromEdges = false;

    State m_state = State::Stopped;
    float m_played = 0;  // seconds since `Play`
};

}  // namespace Host
