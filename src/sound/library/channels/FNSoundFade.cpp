/*
 * Moves one value from a start to an end over time and translates it into volume, filter and pitch
 * of the player. FadeStart sets up the run, UpdateFade advances it, and Complete applies the end
 * value and stops a player that has reached 0. A white-out also plays cues on the system player,
 * which can lead back into Reset, so m_isFading is cleared before those calls.
 */
#include "sound/library/channels/FNSoundFade.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "sound/library/FNSound3D.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

#include <algorithm>

namespace FNSound {

float FadeProgress(double start, double end, double time) {
    // From 10 to 12, a time of 10.5 gives 0.25. The end is tested first, so an empty span gives 1
    // and is not used as a divisor.
    return time + Host::Clock::Tolerance >= end ? 1 : static_cast<float>(std::max(0.0, time - start) / (end - start));
}

void FNSoundFade::FadeStart(float endFadeValue, float fadeDurationTimeSec, FNSound::FadeType fadeType,
                            float startFadeValue) {
    if (fadeDurationTimeSec < 0) {
        return;
    }
    // Read before the white-out's cues, whose reset could set the present value to 1. A fade
    // interrupted at 0.4 thus goes on from 0.4.
    m_startFadeValue = startFadeValue < 0 ? m_currentFadeVolume : startFadeValue;
    // The white-out's cues reset the system player's fade, which may be this one, so they go first.
    const bool wasWhite = std::exchange(m_isFading, false) && m_type == FadeType::Tobashi;
    if (wasWhite || fadeType == FadeType::Tobashi) {
        SwitchWhiteOut(fadeType == FadeType::Tobashi);
    }
    m_endFadeValue = endFadeValue;
    m_type = fadeType;
    m_startTime = Host::Clock::Time();
    m_endTime = m_startTime + fadeDurationTimeSec;
    m_isFading = true;
    m_currentFadeVolume = m_startFadeValue;
    FadeSoundParamUpdate();
    // A fade to 0 without duration stops the player within this call, not in the next frame.
    if (fadeDurationTimeSec == 0) {
        Complete();
    }
}

void FNSoundFade::UpdateFade() {
    if (!m_isFading) {
        return;
    }
    const float progress = FadeProgress(m_startTime, m_endTime, Host::Clock::Time());
    if (progress == 1 || (IsWhitingOut() && !m_fnsound3D.IsPlaying())) {
        Complete();
    } else {
        m_currentFadeVolume = Host::Lerp(m_startFadeValue, m_endFadeValue, progress);
        FadeSoundParamUpdate();
    }
}

void FNSoundFade::Complete() {
    // Clearing the flag first makes a nested call, through the cue below, return here.
    if (!std::exchange(m_isFading, false)) {
        return;
    }
    m_currentFadeVolume = m_endFadeValue;
    FadeSoundParamUpdate();
    // This holds for filter and pitch fades too, not just for volume.
    if (m_currentFadeVolume == 0) {
        m_fnsound3D.StopWithoutReleaseTime();
    }
    if (m_type == FadeType::Tobashi) {
        SwitchWhiteOut(false);
    }
}

void FNSoundFade::Reset() {
    // Must come before the type is changed, or a running white-out would not be switched off.
    Complete();
    m_type = FadeType::Volume;
    m_currentFadeVolume = 1;
    FadeSoundParamUpdate();
}

float FNSoundFade::RemainingTime() const {
    return m_isFading ? static_cast<float>(std::max(0.0, m_endTime - Host::Clock::Time())) : 0;
}

void FNSoundFade::FadeSoundParamUpdate() {
    struct Sound {
        float volume = 1;
        float low = 0;
        float high = 1;
        float pitch = 0;
    };
    const float v = m_currentFadeVolume;
    // Fields that a case does not name keep their neutral values, which undoes the effect of an
    // earlier type. At v = 0.5, LoAndHiCutFilter gives a band from 0.25 to 0.75, and TapeStop a
    // pitch of -1200, one octave down.
    const Sound sound = [&]() -> Sound {
        switch (m_type) {
            case FadeType::LoCutFilter:
                return {.low = 1 - v};
            case FadeType::HiCutFilter:
                return {.high = v};
            case FadeType::LoAndHiCutFilter:
                return {.low = 0.5f - 0.5f * v, .high = 0.5f * v + 0.5f};
            case FadeType::TapeStop:
                return {.pitch = (1 - v) * -2400};
            default:
                return {.volume = v};
        }
    }();
    m_fnsound3D.SetVolume(sound.volume);
    m_fnsound3D.SetBandpassFilterParameters(sound.low, sound.high);
    m_fnsound3D.SetPitch(sound.pitch);
}

/// Two cues carry the tags that do it.
void FNSoundFade::SwitchWhiteOut(bool isOn) {
    if (const auto channel = SoundManager::SE()) {
        channel->PlayCore({}, isOn ? "Tobashi_On" : "Tobashi_Off", glm::vec3(0), {}, SEManager::PLAYER_ID_SYSTEM);
    }
}

}  // namespace FNSound
