// Makes the player's own movement heard: steps that quicken with his speed, one more when he turns back, and what
// others ask for. While music plays they wait for its beat.
//
// It follows the tracking space of the player's rig. Without one only what others ask for is heard.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"
#include "sound/library/FootStepTuning.h"

#include <glm/vec3.hpp>

#include <string>

namespace FNSound {

class VelocityEstimator;

/// What there is of the player's rig. What is empty counts as being where the tracking space is.
struct TrackedRig {
    Host::Ref<Host::Transform> trackingSpace;
    Host::Ref<Host::Transform> centerEye;
    Host::Ref<Host::Transform> handL;
    Host::Ref<Host::Transform> handR;
};

class SoundTracking final : public Host::Component {
    HOST_TYPE(SoundTracking, Host::Component)

public:
    /// Begins to follow the rig, with its own copy of the tuning.
    void Init(TrackedRig rig, FootStepTuning tuning);

    /// Switches the steps of the player's movement, not those that others ask for.
    Enum_SASMode SasMode() const { return m_tuning.SasMode; }
    void SetSasMode(Enum_SASMode mode) { m_tuning.SasMode = mode; }

    void PlaySASFootStep();
    void PlaySASDuck();

    /// At each step and each crouching.
    Host::Observable<Host::Unit> FootStepAsObservable() const { return m_footSteps; }

    /// Of the rig, in metres per second; zero without one.
    glm::vec3 HeadVelocity() const;

    /// Trails behind a point ahead of the player's eyes. Empty without a rig.
    const Host::Ref<Host::SceneObject>& SoundForwardObject() const { return m_soundForwardObject; }

protected:
    void OnFrame() override;

private:
    void CreateVirtualCenter();
    void CreateSoundHeadObject();

    void CheckMovement();
    void HorizontalMove();
    void MovePlay(float squaredSpeed);
    void PlayStepOf(float squaredSpeed, float loudest);
    Host::Task<> PlayOnBeatAsync(float part, std::string cueName);

    TrackedRig m_rig;
    Host::Ref<Host::SceneObject> m_soundForwardObject;
    Host::Ref<VelocityEstimator> m_soundHeadVe;
    glm::vec3 m_preDirection{0};

    FootStepTuning m_tuning;
    double m_nextCheckTime = 0;  // until then movement is not looked at again
    double m_lastFootStepTime = 0;
    double m_movePlayTime = 0;  // until then no other step for turning back
    Host::Subject<Host::Unit> m_footSteps;
};

}  // namespace FNSound
