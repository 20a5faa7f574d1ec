// Fades one player in or out, by its volume, its filter or its pitch:
//
//     player->FnSoundFade().FadeStart(0, 2, FadeType::Volume);        // silent in two seconds, and then stopped
//
// Fades run on the scaled time since the program's start, so they go on across scenes.
#pragma once

#include "host/objects/types/Enum.h"

namespace FNSound {

class FNSound3D;

/// `TapeStop` bends the pitch down by two octaves. `Tobashi` fades the volume, and switches the white-out of the whole
/// mix on when it begins and off when it ends, or gives way to a fade of another type.
HOST_ENUM(FadeType, Volume, LoCutFilter, HiCutFilter, LoAndHiCutFilter, TapeStop, Tobashi)

/// How a parameter control moves: once to a value, or up and down for ever.
HOST_ENUM(AisacModulationType, Fade, SawUp, SawDown, Triangle, Square)

class FNSoundFade {
public:
    explicit FNSoundFade(FNSound3D& fnSound3D) : m_fnsound3D(fnSound3D) {}

    /// From `startFadeValue`, or from where it stands when that is negative. What reaches 0 is stopped. A duration of 0
    /// ends inside the call, a negative one starts nothing.
    void FadeStart(float endFadeValue, float fadeDurationTimeSec, FadeType fadeType, float startFadeValue = -1);

    /// The step of each frame.
    void UpdateFade();

    /// Brings a fade that runs to its end at once, with all that belongs to it.
    void Complete();

    /// Forgets a fade that runs. The player stays as it stands.
    void Drop() { m_isFading = false; }

    /// Completes a fade that runs; then the player sounds as recorded.
    void Reset();

    bool IsFading() const { return m_isFading; }
    bool IsFadingOut() const { return m_isFading && m_endFadeValue == 0; }
    float CurrentFadeVolume() const { return m_currentFadeVolume; }

    /// Of the last fade.
    FadeType Type() const { return m_type; }

    /// In seconds; 0 when the time is up.
    float RemainingTime() const;

    /// Of the whole mix.
    static void SwitchWhiteOut(bool isOn);

private:
    void FadeSoundParamUpdate();

    FNSound3D& m_fnsound3D;
    bool m_isFading = false;
    FadeType m_type = FadeType::Volume;
    float m_currentFadeVolume = 1;
    float m_startFadeValue = 1;
    float m_endFadeValue = 1;
    double m_startTime = 0;
    double m_endTime = 0;
};

/// How far `time` has come on its way from `start` to `end`, from 0 to 1.
float FadeProgress(double start, double end, double time);

}  // namespace FNSound
