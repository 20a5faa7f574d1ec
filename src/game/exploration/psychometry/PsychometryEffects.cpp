/*
 * Turns the distance to the nearest hovering hand or object into an intensity in each late frame,
 * then passes it to authored events and, for objects, to particle emission rates. The billboard is
 * separate and only turns towards its target.
 */
#include "game/exploration/psychometry/PsychometryEffects.h"

#include "host/base/Math.h"
#include "host/objects/SceneObject.h"
#include "host/picture/particles/Particles.h"

namespace Fennic::Solvane::Psychometry::Effect {

float DistanceIntensityCalculator::IntensityAt(float distance) const {
    if (nearDistance == farDistance) {
        return distance <= nearDistance ? 1 : 0;
    }
    // The far distance comes first so that closeness counts upwards: with 0.1 and 1.2 metres, a
    // distance of 0.65 gives 0.5.
    return Host::InverseLerp(farDistance, nearDistance, distance);
}

void PsychometryHandEffect::OnLateFrame() {
    if (!m_detector->Hovers().empty()) {
        m_updateEvent.Invoke(Calculator().Calculate(m_detector->Hovers()));
    }
}

void BasePsychometryObjectEffect::OnStarted() {
    const float greatestFactor = m_particleCountBaseRate + m_particleCountMultiRate;
    for (const auto& [rate, particles] : m_particles) {
        if (particles) {
            particles->ReserveForRate((rate > 0 ? rate : particles->Rate()) * greatestFactor);
        }
    }
}

void BasePsychometryObjectEffect::ScaleParticles(float intensity) {
    for (auto& [rate, particles] : m_particles) {
        if (!particles || !particles->Self()->IsActiveInHierarchy()) {
            continue;
        }
        // The particles' own rate is stored before SetRate first overwrites it; otherwise the
        // factor would be applied again to its own result in each frame.
        if (rate <= 0) {
            rate = particles->Rate();
        }
        particles->SetRate(rate * (m_particleCountBaseRate + intensity * m_particleCountMultiRate));
    }
}

void PsychometryObjectEffect::OnLateFrame() {
    if (m_detector->Hovers().empty()) {
        return;
    }
    const float intensity = Calculator().Calculate(m_detector->Hovers());
    m_updateEvent.Invoke(intensity);
    ScaleParticles(intensity);
}

// There is no early return here: without hands both intensities are 0, which brings the particles
// back to their base rate.
void PsychometryObjectPairEffect::OnLateFrame() {
    const float intensity1 = Calculator().Calculate(m_detector1->Hovers());
    const float intensity2 = Calculator().Calculate(m_detector2->Hovers());
    const float intensity = std::max(intensity1, intensity2);
    m_updateEvent.Invoke(intensity);
    if (intensity > 0) {
        m_updateLerpEvent.Invoke(ZoneValue(intensity1, intensity2));
    }
    ScaleParticles(intensity);
}

float PsychometryObjectPairEffect::ZoneValue(float intensity1, float intensity2) const {
    // Empty zones are sorted out first, or intensities of 0 and 0.05 would count as equal under
    // the default threshold of 0.06.
    if (intensity2 < INTENSITY_THRESHOLD) {
        return LERP_VALUE1;
    }
    if (intensity1 < INTENSITY_THRESHOLD) {
        return LERP_VALUE2;
    }
    if (std::abs(intensity2 - intensity1) <= m_simultaneousThreshold) {
        return LERP_VALUE_MIDDLE;
    }
    return intensity1 > intensity2 ? LERP_VALUE1 : LERP_VALUE2;
}

void PsychometryBillboard::OnLateFrame() {
    if (m_target) {
        Place()->LookAt(m_target->Position(), m_worldUp);
    }
}

}  // namespace Fennic::Solvane::Psychometry::Effect
