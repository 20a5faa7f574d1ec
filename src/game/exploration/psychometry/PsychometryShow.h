// What a hand shows while it reads. Content wires each event of a `PsychometryPlayer` to the handler of its meaning:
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

/// Drives an animator, particles and a sound. The animator's object is switched off after a second in the state "Idle",
/// and on again by the next handler; so it must not be the processor's own.
class PsychometryAnimatorProcessor final : public Host::Component {
    HOST_TYPE(PsychometryAnimatorProcessor, Host::Component, HOST_FIELD(m_zaruParticleBaseNum),
              HOST_FIELD(m_zaruParticleRate), HOST_FIELD(m_speedRate), HOST_FIELD(m_speedBaseValue),
              HOST_FIELD(m_references), HOST_OPERATION(OnHoverEnter), HOST_OPERATION(OnHoverExit),
              HOST_OPERATION(OnSelectEnter), HOST_OPERATION(OnSelectExit), HOST_OPERATION(OnResume),
              HOST_OPERATION(OnCancel), HOST_OPERATION(OnUpdate), HOST_OPERATION(OnComplete))

public:
    /// Any of them may be missing.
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

    /// Also cancels the player's selection: a hand that leaves the object loses its grab.
    void OnHoverExit();

    void OnSelectEnter();
    void OnSelectExit() { SetFlags({}, {IS_GRAB, IS_TRIGGER, IS_COMPLETE}); }

    /// Plays the sound when the read starts or resumes, and not again while a held button reports it in every frame.
    void OnResume();

    void OnCancel() { SetFlags({}, {IS_TRIGGER, IS_COMPLETE}); }
    void OnComplete() { SetFlags({IS_COMPLETE}, {}); }

    /// The progress of this frame, from 0 to 1. In frames without one the shown progress falls by 1 per second.
    void OnUpdate(float value) { m_progress = value; }

protected:
    void OnStarted() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    using Flags = std::initializer_list<std::string_view>;

    /// Wakes the animator first.
    void SetFlags(Flags on, Flags off);
    void SleepWhenIdle(Host::StateAnimator& animator);
    float ParticleRateAt(float progress) const;

    int m_zaruParticleBaseNum = 15;  // particles per second without progress
    float m_zaruParticleRate = 4;    // how many times as many come on top at full progress
    float m_speedRate = 3;           // what full progress adds to the clock's speed
    float m_speedBaseValue = 1;
    References m_references;

    float m_progress = 0;         // as reported in this frame; -1 once it is used
    float m_currentProgress = 0;  // smoothed
    bool m_isReading = false;
    float m_idleTime = 0;  // in seconds
};

/// Lays its object on the avatar's left hand, whichever hand reads, while a static object with an attach transform is
/// selected. It returns to its authored pose when no static object is.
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
