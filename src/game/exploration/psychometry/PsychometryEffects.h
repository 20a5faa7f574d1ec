// Effects that grow as hands and things come near each other. Each takes the nearest entry of a hover detector, and
// turns its distance into an intensity from 0 to 1, after the frame's updates:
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

/// The intensity is 1 up to the near distance, and falls evenly to 0 at the far one. Equal distances make a step.
struct DistanceIntensityCalculator {
    /// For the nearest of the hands or objects; 0 when there is none.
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

    /// Measures from the effect's own place.
    DistanceIntensityCalculator Calculator() const { return {Place()->Position(), m_nearDistance, m_farDistance}; }

    Host::AuthoredEvent<float> m_updateEvent;  // passes the intensity

private:
    float m_nearDistance = 0.1f;
    float m_farDistance = 1.2f;
};

/// Sits with a hand, and looks at the objects that it touches. While there is none it tells nothing.
class PsychometryHandEffect final : public BasePsychometryEffect {
    HOST_TYPE(PsychometryHandEffect, BasePsychometryEffect, HOST_FIELD(m_detector))

protected:
    void OnLateFrame() override;

private:
    Host::Ref<PsychometryObjectHoverDetectorBase> m_detector;
};

/// What the two effects of objects share: they also scale the emission of particles.
class BasePsychometryObjectEffect : public BasePsychometryEffect {
    HOST_TYPE(BasePsychometryObjectEffect, BasePsychometryEffect, HOST_FIELD(m_particleCountBaseRate),
              HOST_FIELD(m_particleCountMultiRate), HOST_FIELD(m_particles))

public:
    struct ParticleReference {
        HOST_TYPE(ParticleReference, void, HOST_FIELD(RateOverTime), HOST_FIELD(Particle))

    public:
        float RateOverTime = -1;  // the rate that is scaled; unless it is positive, the particles' own is taken
        Host::Ref<Host::Particles> Particle;
    };

protected:
    BasePsychometryObjectEffect() = default;
    void OnStarted() override;

    /// Passes over particles that are missing or switched off.
    void ScaleParticles(float intensity);

private:
    float m_particleCountBaseRate = 1;   // the factor at intensity 0
    float m_particleCountMultiRate = 3;  // what intensity 1 adds to it
    std::vector<ParticleReference> m_particles;
};

/// Sits with an object, and looks at the hands that touch it. While there is none, everything keeps its last value.
class PsychometryObjectEffect final : public BasePsychometryObjectEffect {
    HOST_TYPE(PsychometryObjectEffect, BasePsychometryObjectEffect, HOST_FIELD(m_detector))

protected:
    void OnLateFrame() override;

private:
    Host::Ref<PsychometryHandHoverDetectorBase> m_detector;
};

/// Watches two zones of one object. It passes the greater intensity in every frame, and says in which zone a hand is
/// nearer for as long as either has any intensity.
class PsychometryObjectPairEffect final : public BasePsychometryObjectEffect {
    HOST_TYPE(PsychometryObjectPairEffect, BasePsychometryObjectEffect, HOST_FIELD(m_detector1),
              HOST_FIELD(m_detector2), HOST_FIELD(m_simultaneousThreshold), HOST_FIELD(m_firstLerpValue),
              HOST_FIELD(m_updateLerpEvent))

public:
    /// The zone values: the first is nearer, both alike, the second is nearer.
    static constexpr float LERP_VALUE1 = 0;
    static constexpr float LERP_VALUE_MIDDLE = 0.5f;
    static constexpr float LERP_VALUE2 = 1;

    /// A zone with less intensity counts as empty.
    static constexpr float INTENSITY_THRESHOLD = 0.001f;

protected:
    void OnCreated() override { m_updateLerpEvent.Invoke(m_firstLerpValue); }
    void OnLateFrame() override;

private:
    float ZoneValue(float intensity1, float intensity2) const;

    Host::Ref<PsychometryHandHoverDetectorBase> m_detector1;
    Host::Ref<PsychometryHandHoverDetectorBase> m_detector2;
    float m_simultaneousThreshold = 0.06f;  // intensities that differ by no more count as alike
    float m_firstLerpValue = 0;             // the zone value at creation
    Host::AuthoredEvent<float> m_updateLerpEvent;
};

/// Keeps its forward axis turned to a target, after the frame's updates. Without a target it stays as it is.
class PsychometryBillboard final : public Host::Component {
    HOST_TYPE(PsychometryBillboard, Host::Component, HOST_FIELD(m_target), HOST_FIELD(m_worldUp))

protected:
    void OnLateFrame() override;

private:
    Host::Ref<Host::Transform> m_target;
    glm::vec3 m_worldUp{0, 1, 0};
};

}  // namespace Fennic::Solvane::Psychometry::Effect
