// Effects that become stronger as hands and psychometry objects come closer to each other. Each finds the nearest entry
// of a hover detector, and converts its distance into an intensity from 0 to 1. This happens after the frame's updates:
//
//     { "$type": "PsychometryObjectEffect", "m_detector": "#thing", "m_particles": [ { "Particle": "#motes" } ],
//       "m_updateEvent": [ { "to": "#glow", "call": "SetValue", "pass": true } ] }
#pragma once

#include "game/exploration/psychometry/PsychometryBases.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Transform.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <limits>
#include <vector>

namespace Host {
class Particles;
}

namespace Fennic::Solvane::Psychometry::Effect {

/// Converts a distance into an intensity: 1 up to the near distance, then falling linearly to 0 at the far distance. If
/// both distances are equal, it drops from 1 to 0 there.
struct DistanceIntensityCalculator {
    /// Returns the intensity for the nearest of the targets, or 0 if there are none.
    template <class T>
    float Calculate(const std::vector<Host::Ref<T>>& targets) const {
        float nearest = std::numeric_limits<float>::max();
        for (const Host::Ref<T>& target : targets) {
            if (target) {
                nearest = std::min(nearest, glm::distance(origin, target->Position()));
            }
        }
        return nearest == std::numeric_limits<float>::max() ? 0 : IntensityAt(nearest);
    }

    float IntensityAt(float distance) const;

    glm::vec3 origin{0};
    float nearDistance = 0;  // both in metres
    float farDistance = 0;
};

class BasePsychometryEffect : public Host::Component {
    HOST_TYPE(BasePsychometryEffect, Host::Component, HOST_FIELD(m_nearDistance), HOST_FIELD(m_farDistance),
              HOST_FIELD(m_updateEvent))

protected:
    BasePsychometryEffect() = default;

    /// Returns a calculator that measures from this component's position.
    DistanceIntensityCalculator Calculator() const { return {Place()->Position(), m_nearDistance, m_farDistance}; }

    Host::AuthoredEvent<float> m_updateEvent;  // passes the intensity

private:
    float m_nearDistance = 0.1f;
    float m_farDistance = 1.2f;
};

/// The effect of a hand, which depends on the objects that the hand touches. While it touches none, `m_updateEvent` is
/// not invoked.
class PsychometryHandEffect final : public BasePsychometryEffect {
    HOST_TYPE(PsychometryHandEffect, BasePsychometryEffect, HOST_FIELD(m_detector))

protected:
    void OnLateFrame() override;

private:
    Host::Ref<PsychometryObjectHoverDetectorBase> m_detector;
};

/// The base of the two effects of objects, which also change the emission rate of particles.
class BasePsychometryObjectEffect : public BasePsychometryEffect {
    HOST_TYPE(BasePsychometryObjectEffect, BasePsychometryEffect, HOST_FIELD(m_particleCountBaseRate),
              HOST_FIELD(m_particleCountMultiRate), HOST_FIELD(m_particles))

public:
    struct ParticleReference {
        HOST_TYPE(ParticleReference, void, HOST_FIELD(RateOverTime), HOST_FIELD(Particle))

    public:
        float RateOverTime = -1;  // particles per second at a factor of 1; if not positive, the particles' own rate
        Host::Ref<Host::Particles> Particle;
    };

protected:
    BasePsychometryObjectEffect() = default;
    void OnStarted() override;

    /// Sets the emission rates for this intensity. Skips particles that are empty or inactive.
    void ScaleParticles(float intensity);

private:
    float m_particleCountBaseRate = 1;   // the factor at intensity 0
    float m_particleCountMultiRate = 3;  // how much an intensity of 1 adds to the factor
    std::vector<ParticleReference> m_particles;
};

/// The effect of an object, which depends on the hands that touch it. While none does, everything keeps its last value.
class PsychometryObjectEffect final : public BasePsychometryObjectEffect {
    HOST_TYPE(PsychometryObjectEffect, BasePsychometryObjectEffect, HOST_FIELD(m_detector))

protected:
    void OnLateFrame() override;

private:
    Host::Ref<PsychometryHandHoverDetectorBase> m_detector;
};

/// The effect of an object with two zones. In each frame it uses the greater of their two intensities. While that is
/// above 0, `m_updateLerpEvent` also reports in which zone a hand is closer.
class PsychometryObjectPairEffect final : public BasePsychometryObjectEffect {
    HOST_TYPE(PsychometryObjectPairEffect, BasePsychometryObjectEffect, HOST_FIELD(m_detector1),
              HOST_FIELD(m_detector2), HOST_FIELD(m_simultaneousThreshold), HOST_FIELD(m_firstLerpValue),
              HOST_FIELD(m_updateLerpEvent))

public:
    /// The values of `m_updateLerpEvent`: a hand is closer in the first zone, equally close in both, or closer in the
    /// second.
    static constexpr float LERP_VALUE1 = 0;
    static constexpr float LERP_VALUE_MIDDLE = 0.5f;
    static constexpr float LERP_VALUE2 = 1;

    /// A zone with a lower intensity counts as empty.
    static constexpr float INTENSITY_THRESHOLD = 0.001f;

protected:
    void OnCreated() override { m_updateLerpEvent.Invoke(m_firstLerpValue); }
    void OnLateFrame() override;

private:
    float ZoneValue(float intensity1, float intensity2) const;

    Host::Ref<PsychometryHandHoverDetectorBase> m_detector1;
    Host::Ref<PsychometryHandHoverDetectorBase> m_detector2;
    float m_simultaneousThreshold = 0.06f;  // intensities that differ by no more than this count as equal
    float m_firstLerpValue = 0;             // the value of `m_updateLerpEvent` at creation
    Host::AuthoredEvent<float> m_updateLerpEvent;
};

/// Turns its forward axis to the target in each frame, after the updates. Without a target it does not turn.
class PsychometryBillboard final : public Host::Component {
    HOST_TYPE(PsychometryBillboard, Host::Component, HOST_FIELD(m_target), HOST_FIELD(m_worldUp))

protected:
    void OnLateFrame() override;

private:
    Host::Ref<Host::Transform> m_target;
    glm::vec3 m_worldUp{0, 1, 0};
};

}  // namespace Fennic::Solvane::Psychometry::Effect
