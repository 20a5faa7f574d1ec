// Lets only the flocks nearest to the player make sound, among those that are active. It manages the schools of the
// `BoidGroup` on the same object:
//
//     { "$type": "BoidGroup", "m_boids": ["#herring", "#sprats"] }, { "$type": "BoidSoundSource", "SoundMaxCount": 1 }
//
// With `RuntimeApplyToScene` it instead gives a sound to every school that has none, and manages those. In both cases
// the schools are collected once, when the component starts.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/SceneObject.h"

#include <string>
#include <vector>

namespace FNSound {
class FNSSource;
}

namespace Fennic::Solvane::Boids {

class BoidSchool;

/// A named set of schools.
class BoidGroup final : public Host::Component {
    HOST_TYPE(BoidGroup, Host::Component, HOST_FIELD(GroupName), HOST_FIELD(m_boids))

public:
    const std::vector<Host::Ref<BoidSchool>>& Boids() const { return m_boids; }

    std::string GroupName;

private:
    std::vector<Host::Ref<BoidSchool>> m_boids;
};

class BoidSoundSource final : public Host::Component {
    HOST_TYPE(BoidSoundSource, Host::Component, HOST_FIELD(m_soundTemplate), HOST_FIELD(SoundMaxCount),
              HOST_FIELD(RuntimeApplyToScene))

public:
    /// The most sounds that start in one frame. The others start in the following frames.
    static constexpr int MostStartsPerFrame = 6;

    int SoundMaxCount = 5;  // how many flocks can be heard at the same time
    bool RuntimeApplyToScene = false;

private:
    struct BoidSounds {
        /// Returns the school's sound. Empty when the school is destroyed or has none.
        Host::Ref<FNSound::FNSSource> Sound() const;

        Host::Ref<BoidSchool> School;
        bool Playing = false;
        float Distance = 0;  // metres from the player's head in this frame
    };

    void OnStarted() override;
    void OnFrame() override;

    void AdoptSilentSchools();
    void SortByDistance();

    Host::Ref<Host::SceneObject> m_soundTemplate;  // an object with an `FNSSource`, which `RuntimeApplyToScene` copies
    std::vector<BoidSounds> m_sortedBoids;         // the nearest first
};

}  // namespace Fennic::Solvane::Boids
