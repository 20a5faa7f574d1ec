/*
 * Keeps the state of each named control and moves it over time. AISAC sets a new target or
 * modulation and sends the first value; UpdateAisacFade then advances the controls and sends those
 * that may have changed. The derived classes differ in where Send delivers the value: to a player,
 * the mixer or a category.
 */
#include "sound/library/channels/FNSoundFadeAisac.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/sound/SoundSystem.h"
#include "sound/library/FNSound3D.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"

#include <algorithm>

namespace FNSound {

// ---- One control ----

bool AisacFadeValues::ProcessAisacFade(double currentTime) {
    // A modulation has no end and ignores EndFadeValue, so it is sent in each update.
    if (ModulationType != AisacModulationType::Fade) {
        CurrentFadeValue = ModulatedValue(NextModulationStep(currentTime));
        return true;
    }
    if (CurrentFadeValue == EndFadeValue) {
        return false;
    }
    const float progress = FadeProgress(StartFadeTimeSec, EndFadeTimeSec, currentTime);
    CurrentFadeValue = Host::Lerp(StartFadeValue, EndFadeValue, progress);
    return true;
}

AisacFadeValues::ModulationStep AisacFadeValues::NextModulationStep(double currentTime) {
    // The step keeps the direction of the period that is ending; the flip below counts from the
    // next update.
    ModulationStep step{FadeProgress(StartFadeTimeSec, StartFadeTimeSec + ModulationRate, currentTime), IsReversed};
    if (step.progress == 1) {
        // The next period starts now, not at the computed end: with a rate of 1 second, an update
        // at 1.02 makes it last until 2.02.
        StartFadeTimeSec = currentTime;
        IsReversed = !IsReversed;
    }
    if (ModulationBeatSync != 0) {
        const auto music = SoundManager::Music();
        // Without a playing beat, the timed progress stays in use. The direction follows the timed
        // periods in either case.
        if (const auto beat = music ? music->PlayingBeat() : std::nullopt) {
            step.progress = ModulationBeatSync * Host::Clamp(beat->BeatProgress / ModulationBeatSync, 0, 1);
        }
    }
    return step;
}

float AisacFadeValues::ModulatedValue(const ModulationStep& step) const {
    // An offset of 0.75 and a range of 0.25 give 0.5 to 1.
    const float low = ModulationOffset - ModulationRange;
    const float high = ModulationOffset + ModulationRange;
    switch (ModulationType) {
        case AisacModulationType::SawUp:
            return Host::Lerp(low, high, step.progress);
        case AisacModulationType::SawDown:
            return Host::Lerp(high, low, step.progress);
        case AisacModulationType::Triangle:
            // The first period falls and the next one rises, so a full swing takes two periods.
            return step.isReversed ? Host::Lerp(low, high, step.progress) : Host::Lerp(high, low, step.progress);
        default:
            // The first period goes from low to high and the reversed one from high to low, so the
            // level changes only in the middle of a period.
            return (step.progress < 0.5f) != step.isReversed ? low : high;
    }
}

// ---- All controls of one place ----

void BaseAisacFade::AISAC(std::string_view aisacControlName, float aisacValue, float fadeTimeSec,
                          const AisacModulation& modulation) {
    // An existing control keeps its present value, from which the new fade starts.
    const auto [entry, isNew] = m_fadeValueDict.try_emplace(std::string(aisacControlName));
    AisacFadeValues& control = entry->second;
    const float duration = std::max(m_minimumFadeTime, fadeTimeSec);
    if (duration == 0) {
        control.CurrentFadeValue = aisacValue;
    } else if (isNew) {
        control.CurrentFadeValue = m_startValue;
    }
    // Replaces only the modulation settings, and all of them: a call without any turns a modulated
    // control back into a fade.
    static_cast<AisacModulation&>(control) = modulation;
    control.IsReversed = false;
    control.StartFadeValue = control.CurrentFadeValue;
    control.EndFadeValue = aisacValue;
    control.StartFadeTimeSec = Host::Clock::Time();
    control.EndFadeTimeSec = control.StartFadeTimeSec + duration;
    // A control changed at once already has its end value, so UpdateAisacFade would not send it.
    Send(entry->first, control.CurrentFadeValue);
}

void BaseAisacFade::UpdateAisacFade() {
    for (auto& [name, control] : m_fadeValueDict) {
        if (control.ProcessAisacFade(Host::Clock::Time())) {
            Send(name, control.CurrentFadeValue);
        }
    }
}

void FNSoundFadeAisac::Send(const std::string& aisacControlName, float value) {
    m_fnsound3D.SetAisacControl(aisacControlName, value);
}

void MixerAisacManager::Send(const std::string& aisacControlName, float value) {
    Host::SoundSystem::Running().SetMixerControl(aisacControlName, value);
}

void CategoryAisacManager::Send(const std::string& aisacControlName, float value) {
    Host::SoundSystem::Running().SetCategoryControl(m_categoryName, aisacControlName, value);
}

}  // namespace FNSound
