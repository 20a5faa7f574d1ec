// The effects of a hand that reads an object. Content connects each event of a `PsychometryPlayer` to the function for
// it:
//
//     "m_onResume": [ { "to": "#show", "call": "OnResume" } ],
//     "m_onUpdate": [ { "to": "#show", "call": "OnUpdate", "pass": true } ]
#pragma once

#include "host/base/Pose.h"
#include "host/objects/Component.h"

#include <glm/vec3.hpp>

#include <initializer_list>
#include <string_view>

namespace Host {
class Particles;
class StateAnimator;
}  // namespace Host

namespace FNSound {
class FNSSource;
}

namespace Fennic::Solvane::Psychometry::Impl {

class PsychometryPlayer;

/// Controls an animator, particles and a sound. The animator's object is deactivated after one second in the state
/// "Idle", and activated by the next call. Therefore it must not be the object of this component.
class PsychometryAnimatorProcessor final : public Host::Component {
    HOST_TYPE(PsychometryAnimatorProcessor, Host::Component, HOST_FIELD(m_zaruParticleBaseNum),
              HOST_FIELD(m_zaruParticleRate), HOST_FIELD(m_speedRate), HOST_FIELD(m_speedBaseValue),
              HOST_FIELD(m_references), HOST_OPERATION(OnHoverEnter), HOST_OPERATION(OnHoverExit),
              HOST_OPERATION(OnSelectEnter), HOST_OPERATION(OnSelectExit), HOST_OPERATION(OnResume),
              HOST_OPERATION(OnCancel), HOST_OPERATION(OnUpdate), HOST_OPERATION(OnComplete))

public:
    /// Each reference may be empty.
    struct References {
        HOST_TYPE(References, void, HOST_FIELD(Animator), HOST_FIELD(PsychometryPlayer), HOST_FIELD(ZaruParticle),
                  HOST_FIELD(SelectSound))

    public:
        Host::Ref<Host::StateAnimator> Animator;
        Host::Ref<Impl::PsychometryPlayer> PsychometryPlayer;
        Host::Ref<Host::Particles> ZaruParticle;
        Host::Ref<FNSound::FNSSource> SelectSound;
    };

    /// The animator's parameters: four flags and a number.
    static constexpr std::string_view IS_HOVER = "IsHover";
    static constexpr std::string_view IS_GRAB = "IsGrab";
    static constexpr std::string_view IS_TRIGGER = "IsTrigger";
    static constexpr std::string_view IS_COMPLETE = "IsComplete";
    static constexpr std::string_view CLOCK_SPEED = "ClockSpeed";

    void OnHoverEnter() { SetFlags({IS_HOVER}, {IS_COMPLETE}); }

    /// Also cancels the player's selection, so a hand that leaves the object releases it.
    void OnHoverExit();

    void OnSelectEnter();
    void OnSelectExit() { SetFlags({}, {IS_GRAB, IS_TRIGGER, IS_COMPLETE}); }

    /// Plays the sound when reading starts or resumes. Further calls while the button is held do not play it again.
    void OnResume();

    void OnCancel() { SetFlags({}, {IS_TRIGGER, IS_COMPLETE}); }
    void OnComplete() { SetFlags({IS_COMPLETE}, {}); }

    /// Sets the progress for this frame, from 0 to 1. In frames without a call, the shown progress falls by 1 per
    /// second.
    void OnUpdate(float value) { m_progress = value; }

protected:
    void OnStarted() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    using Flags = std::initializer_list<std::string_view>;

    /// Activates the animator first.
    void SetFlags(Flags on, Flags off);
    void SleepWhenIdle(Host::StateAnimator& animator);
    float ParticleRateAt(float progress) const;

    int m_zaruParticleBaseNum = 15;  // particles per second without progress
    float m_zaruParticleRate = 4;    // at full progress, this many times the base number is added
    float m_speedRate = 3;           // how much full progress adds to the clock's speed
    float m_speedBaseValue = 1;
    References m_references;

    float m_progress = 0;         // the value of the last `OnUpdate`; -1 once it has been used
    float m_currentProgress = 0;  // smoothed
    bool m_isReading = false;
    float m_idleTime = 0;  // in seconds
};

/// Puts its object on the avatar's left hand while a static object with an attach transform is selected, whichever hand
/// reads. When no static object is selected, its object returns to its original pose.
class PsychometryFetcher final : public Host::Component {
    HOST_TYPE(PsychometryFetcher, Host::Component, HOST_FIELD(m_psychometryPlayer))

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    Host::Ref<PsychometryPlayer> m_psychometryPlayer;  // required

    Host::Pose m_localPose;
    glm::vec3 m_localScale{1};
};

}  // namespace Fennic::Solvane::Psychometry::Impl
