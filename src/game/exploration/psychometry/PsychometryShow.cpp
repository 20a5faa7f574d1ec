/*
 * Shows a reading on the hand through animator flags, a sound and a particle rate, and lets an
 * object follow the avatar's left hand while a static object is read. Event handlers set the
 * flags, `OnFrame` smooths the reported progress, and `OnLateFrame` derives the particle rate from
 * it. The animator's object is put to sleep after a while in "Idle", and the next change of flags
 * wakes it.
 */
#include "game/exploration/psychometry/PsychometryShow.h"

#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/avatar/EntityAvatarPart.h"
#include "game/exploration/psychometry/PsychometryPlayer.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/picture/particles/Particles.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::Psychometry::Impl {

// ---- The animator processor ----

void PsychometryAnimatorProcessor::OnHoverExit() {
    // The cancel comes first, because it can cause events that set flags of their own; the
    // clearing below then has the last word.
    if (m_references.PsychometryPlayer) {
        m_references.PsychometryPlayer->RequestSelectCancel();
    }
    SetFlags({}, {IS_HOVER, IS_GRAB, IS_TRIGGER, IS_COMPLETE});
}

void PsychometryAnimatorProcessor::OnSelectEnter() {
    m_isReading = false;  // a completed read ends without an exit
    SetFlags({IS_GRAB}, {});
}

void PsychometryAnimatorProcessor::OnResume() {
    SetFlags({IS_TRIGGER}, {IS_COMPLETE});
    // Resuming is reported in each frame in which the trigger is valid, so the sound plays only
    // when `m_isReading` turns true.
    if (!std::exchange(m_isReading, true) && m_references.SelectSound) {
        m_references.SelectSound->PlaySound();
    }
}

void PsychometryAnimatorProcessor::SetFlags(Flags on, Flags off) {
    // Switching `IS_TRIGGER` off also ends the reading, so the next resume plays the sound again.
    // This stands before the animator check in order to work without an animator.
    m_isReading = m_isReading && std::ranges::count(off, IS_TRIGGER) == 0;
    const auto& animator = m_references.Animator;
    if (!animator) {
        return;
    }
    animator->Self()->SetActive(true);
    m_idleTime = 0;  // or the clock would go while its chart still fades from "Idle" to a hand that is back
    for (const std::string_view flag : on) {
        animator->Set(flag, true);
    }
    for (const std::string_view flag : off) {
        animator->Set(flag, false);
    }
}

void PsychometryAnimatorProcessor::OnStarted() {
    if (m_references.ZaruParticle) {
        m_references.ZaruParticle->ReserveForRate(ParticleRateAt(1));
    }
}

void PsychometryAnimatorProcessor::OnFrame() {
    constexpr float Smoothing = 0.9f;  // the share of the way to the reported progress that each frame goes
    // Taking the report leaves -1, which stands for no report. From 0, a report of 0.5 gives 0.45,
    // and the same report in the next frame gives 0.495. Without a report the progress falls by 1
    // per second, down to 0.
    const float reported = std::exchange(m_progress, -1.0f);
    m_currentProgress = reported >= 0 ? Host::Lerp(m_currentProgress, reported, Smoothing)
                                      : std::max(0.0f, m_currentProgress - Host::Clock::FrameTime());
    if (m_references.Animator) {
        m_references.Animator->Set(CLOCK_SPEED, m_speedBaseValue + m_speedRate * m_currentProgress);
        SleepWhenIdle(*m_references.Animator);
    }
}

void PsychometryAnimatorProcessor::SleepWhenIdle(Host::StateAnimator& animator) {
    constexpr float LongestIdle = 1;  // in seconds
    if (!animator.Self()->IsActiveSelf()) {
        return;
    }
    // Any other state sets the time back to 0, so only an unbroken stay in "Idle" leads to sleep.
    m_idleTime = animator.Current().Is("Idle") ? m_idleTime + Host::Clock::FrameTime() : 0;
    if (m_idleTime > LongestIdle) {
        animator.Self()->SetActive(false);
    }
}

void PsychometryAnimatorProcessor::OnLateFrame() {
    if (m_references.ZaruParticle) {
        m_references.ZaruParticle->SetRate(ParticleRateAt(m_currentProgress));
    }
}

float PsychometryAnimatorProcessor::ParticleRateAt(float progress) const {
    // With a base number of 10 and a rate of 3, progress 0 gives 10, 0.5 gives 25 and 1 gives 40.
    return static_cast<float>(m_zaruParticleBaseNum) * (1 + progress * m_zaruParticleRate);
}

// ---- The fetcher ----

void PsychometryFetcher::OnCreated() {
    // The pose and scale to which `OnFrame` returns the object whenever no static object is being
    // read.
    m_localPose = Place()->LocalPose();
    m_localScale = Place()->LocalScale();
}

void PsychometryFetcher::OnFrame() {
    if (!m_psychometryPlayer->IsStaticObjectSelected()) {
        Place()->SetLocalPose(m_localPose);
        Place()->SetLocalScale(m_localScale);
    }
}

void PsychometryFetcher::OnLateFrame() {
    // The first test also ensures that the selected object still exists, so the second may
    // dereference it. An object without an attach transform does not make this one follow the
    // hand.
    if (!m_psychometryPlayer->IsStaticObjectSelected() ||
        !m_psychometryPlayer->GetSelectedPsychometryObject()->AttachTransform()) {
        return;
    }
    if (const auto avatar = Interaction::PlayerHands::CurrentAvatar(); avatar && avatar->HandLeft()) {
        const Host::Transform& hand = *avatar->HandLeft()->Place();
        Place()->SetPose(hand.GetPose());
        Place()->SetLocalScale(hand.WorldScale());
    }
}

}  // namespace Fennic::Solvane::Psychometry::Impl
