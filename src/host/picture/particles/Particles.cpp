/*
 * Decides when particles are born and with which start values, while the cloud moves them. `Play`,
 * `Pause` and `Stop` mainly set a state, which `Advance` reads once a frame: it moves the living
 * particles, counts the time played and lets `Emit` turn the rate into whole births. Only a pause
 * halts the living ones; after a stop they move on.
 */
#include "host/picture/particles/Particles.h"

#include "host/base/Math.h"
#include "host/objects/SceneObject.h"

namespace Host {
namespace {

constexpr std::size_t MostAlive = 2000;
constexpr glm::vec3 FallOfAStone{0, -9.81f, 0};

template <class Use>
void ForAllBelow(const Component& top, Use use) {
    for (const auto& particles : top.Self()->GetAllBelow<Particles>(Inactive::Include)) {
        use(*particles);
    }
}

}  // namespace

void Particles::OnEnabled() {
    CloudVisual::OnEnabled();
    if (m_playsOnEnable) {
        Play();
    }
}

void Particles::OnDisabled() {
    CloudVisual::OnDisabled();
    Stop();
}

void Particles::Play() {
    // A run past its duration, with only its last particles left, starts anew like a stopped one.
    // A paused run goes on where it was, and one that still emits is not disturbed.
    const bool onlyLivesOn = m_state == State::Playing && !m_loops && m_played >= m_duration;
    if (m_state == State::Stopped || onlyLivesOn) {
        m_played = 0;
        m_due = 0;
    }
    m_state = State::Playing;
}

void Particles::Stop() {
    m_state = State::Stopped;
}

void Particles::Clear() {
    m_cloud.Clear();
}

void Particles::Pause() {
    m_state = State::Paused;
}

void Particles::PlayAll() {
    ForAllBelow(*this, [](Particles& each) { each.Play(); });
}

void Particles::StopAll() {
    ForAllBelow(*this, [](Particles& each) { each.Stop(); });
}

void Particles::ClearAll() {
    ForAllBelow(*this, [](Particles& each) { each.Clear(); });
}

void Particles::PauseAll() {
    ForAllBelow(*this, [](Particles& each) { each.Pause(); });
}

void Particles::EmitFrom(Ref<Visual> source, bool isFromEdges) {
    m_source = std::move(source);
    m_isFromEdges = isFromEdges;
}

void Particles::ReserveForRate(float perSecond) {
    constexpr float LongFrame = 0.1f;  // in seconds; a frame's particles are all born at its end, and so live longer
    // At 10 per second and a lifetime of 5 seconds, this makes room for 51 particles.
    const float alive = std::ceil(perSecond * (m_lifetime + LongFrame));
    m_cloud.Reserve(static_cast<std::size_t>(std::clamp(alive, 0.0f, float{MostAlive})));
}

void Particles::Advance(float seconds) {
    seconds *= m_speed;
    if (m_state == State::Paused || seconds <= 0) {
        return;
    }
    // Existing particles move before new ones are born, so a new one is first drawn at its start
    // with age 0.
    m_cloud.Advance(seconds, FallOfAStone * m_gravity);
    if (m_state == State::Playing) {
        // The last step counts only up to the duration: at 4.95 of 5 seconds, a step of 0.1 emits
        // for 0.05. After that nothing is left to emit, and the system waits for the cloud to
        // empty.
        const float emitting = m_loops ? seconds : std::min(seconds, m_duration - m_played);
        m_played += seconds;
        if (emitting > 0) {
            Emit(emitting);
        } else if (m_cloud.Living().empty()) {
            Stop();
        }
    }
}

void Particles::Emit(float seconds) {
    if (!m_isEmitting) {
        return;
    }
    // The fraction is carried to the next frame: 10 per second over 0.25 seconds is 2.5, so two
    // are born and 0.5 stays due.
    for (m_due += m_rate * seconds; m_due >= 1; --m_due) {
        // Births beyond the limit are dropped but still counted off, so they do not pile up and
        // burst out later.
        if (m_cloud.Living().size() < MostAlive) {
            m_cloud.Add(Born());
        }
    }
}

Particle Particles::Born() {
    // Tilts away from the forward axis by up to the spread, then spins about that axis, which
    // fills a cone.
    const glm::quat turned =
        AxisRotation(m_random.Float(0, 360), Axis::Forward) * AxisRotation(m_random.Float(0, m_spread), Axis::Right);
    glm::vec3 place = Place()->Position() + m_random.Direction() * m_random.Float(0, m_radius);
    if (m_source) {
        place = m_source->RandomPoint(m_random, m_isFromEdges).value_or(place);
    }
    return {.place = place,
            .velocity = Place()->Rotation() * turned * Axis::Forward * m_startSpeed,
            .size = glm::vec2(m_startSize) * glm::vec2(Place()->WorldScale()),
            .turn = m_startRotation,
            .life = m_lifetime};
}

}  // namespace Host
