// Fades one player in or out, by its volume, its filter or its pitch:
//
//     player->FnSoundFade().FadeStart(0, 2, FadeType::Volume);        // silent in two seconds, and then stopped
//
// Fades use scaled time, and continue when the scene changes.
#pragma once

#include "host/objects/types/Enum.h"

namespace FNSound {

class FNSound3D;

/// What a fade changes. `TapeStop` lowers the pitch by two octaves. `Tobashi` fades the volume and switches on the
/// white-out effect of the whole mix, until the fade ends or is replaced by one of another type, or its sound stops.
HOST_ENUM(FadeType, Volume, LoCutFilter, HiCutFilter, LoAndHiCutFilter, TapeStop, Tobashi)

/// How a parameter control moves: once to a value (`Fade`), or periodically until the next change.
HOST_ENUM(AisacModulationType, Fade, SawUp, SawDown, Triangle, Square)

class FNSoundFade {
public:
    explicit FNSoundFade(FNSound3D& fnSound3D) : m_fnsound3D(fnSound3D) {}

    /// Fades from `startFadeValue` to `endFadeValue`; a negative start means the present value. A player that has faded
    /// to 0 is stopped. With a duration of 0 the fade is complete at once; with a negative one, nothing happens.
    void FadeStart(float endFadeValue, float fadeDurationTimeSec, FadeType fadeType, float startFadeValue = -1);

    /// Called once per frame.
    void UpdateFade();

    /// Sets a running fade to its end value at once. If that is 0, the player stops.
    void Complete();

    /// Cancels the running fade of a player that was stopped. The player keeps its present value, but for a white-out,
    /// which ends in the next frame.
    void Drop() { m_isFading = IsWhitingOut(); }

    /// Completes a running fade, and then resets volume, filter and pitch to those of the recording.
    void Reset();

    bool IsFading() const { return m_isFading; }
    bool IsFadingOut() const { return m_isFading && m_endFadeValue == 0; }
    float CurrentFadeVolume() const { return m_currentFadeVolume; }

    /// Returns the type of the last fade.
    FadeType Type() const { return m_type; }

    /// Returns the remaining time in seconds, or 0 if the fade is over.
    float RemainingTime() const;

    /// Switches the white-out effect of the whole mix.
    static void SwitchWhiteOut(bool isOn);

private:
    void FadeSoundParamUpdate();
    bool IsWhitingOut() const { return m_isFading && m_type == FadeType::Tobashi; }

    FNSound3D& m_fnsound3D;
    bool m_isFading = false;
    FadeType m_type = FadeType::Volume;
    float m_currentFadeVolume = 1;
    float m_startFadeValue = 1;
    float m_endFadeValue = 1;
    double m_startTime = 0;
    double m_endTime = 0;
};

/// Returns how far `time` is between `start` and `end`, from 0 to 1.
float FadeProgress(double start, double end, double time);

}  // namespace FNSound
