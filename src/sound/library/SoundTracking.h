// Plays the sounds of the player's own movement: footsteps that become faster with the player's speed, and an extra one
// when the player turns back. Callers can also request footsteps. While music plays, steps wait for its beat.
//
// Follows the tracking space of the player's rig. Without a rig, only requested footsteps are played.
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

/// The parts of the player's rig. For an empty part, the tracking space is used.
struct TrackedRig {
    Host::Ref<Host::Transform> trackingSpace;
    Host::Ref<Host::Transform> centerEye;
    Host::Ref<Host::Transform> handL;
    Host::Ref<Host::Transform> handR;
};

class SoundTracking final : public Host::Component {
    HOST_TYPE(SoundTracking, Host::Component)

public:
    /// Starts following the rig.
    void Init(TrackedRig rig, FootStepTuning tuning);

    /// Switches the footsteps that the player's movement causes. Requested ones are not affected.
    Enum_SASMode SasMode() const { return m_tuning.SasMode; }
    void SetSasMode(Enum_SASMode mode) { m_tuning.SasMode = mode; }

    void PlaySASFootStep();
    void PlaySASDuck();

    /// Publishes each footstep and each crouch.
    Host::Observable<Host::Unit> FootStepAsObservable() const { return m_footSteps; }

    /// Returns the level velocity in metres per second at which the rig carries the player's head; zero without a rig.
    glm::vec3 HeadVelocity() const;

    /// Returns an object that follows a point ahead of the player's eyes with a delay. Empty without a rig.
    const Host::Ref<Host::SceneObject>& SoundForwardObject() const { return m_soundForwardObject; }

protected:
    void OnFrame() override;

private:
    void CreateVirtualCenter();
    void CreateSoundHeadObject();
    void RememberHead();
    void FollowRigMovement();

    void CheckMovement();
    void HorizontalMove();
    void MovePlay(float squaredSpeed);
    void PlayStepOf(float squaredSpeed, float loudest);
    Host::Task<> PlayOnBeatAsync(float part, std::string cueName);

    TrackedRig m_rig;
    Host::Ref<Host::SceneObject> m_soundForwardObject;
    Host::Ref<VelocityEstimator> m_soundHeadVe;  // of the sound head, which moves as the rig carries the player's head
    glm::vec3 m_head{0};                         // where the player's head was in the last frame,
    glm::vec3 m_headInRig{0};                    // and where that was in the tracking space
    glm::vec3 m_preDirection{0};

    FootStepTuning m_tuning;
    double m_nextCheckTime = 0;  // movement is ignored before this time
    double m_lastFootStepTime = 0;
    double m_movePlayTime = 0;  // no extra step for turning back before this time
    Host::Subject<Host::Unit> m_footSteps;
};

}  // namespace FNSound
