// Changes parameter controls over time: fades them to a value, or moves them up and down:
//
//     player->FNSoundFadeAisac().AISAC("Stem3Vol", 1, 2);             // one more voice of the music joins in
//     SoundManager::MixerAisac()->AISAC("Dream", 1, 4, {AisacModulationType::Triangle, 0.25f, 0.75f, 0.25f, 0.5f});
//
// Each player has its own controls, and so have the whole mix and four categories.
#pragma once

#include "sound/library/channels/FNSoundFade.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>

namespace FNSound {

/// How a control moves. By default it fades linearly to the value. The other types repeat until the next change.
struct AisacModulation {
    AisacModulationType ModulationType = AisacModulationType::Fade;
    float ModulationRate = 1;       // length of one period, in seconds
    float ModulationOffset = 0.5f;  // the middle of the value's range
    float ModulationRange = 0.5f;   // from the middle to either end
    float ModulationBeatSync = 0;   // if not 0: moves with the music, during this first part (0 to 1) of each beat
};

/// The present state of one control.
struct AisacFadeValues : AisacModulation {
    float StartFadeValue = 1;
    float EndFadeValue = 1;
    float CurrentFadeValue = 1;
    double StartFadeTimeSec = 0;  // for a modulation: the start of the current period
    double EndFadeTimeSec = 0;
    bool IsReversed = false;  // triangle and square reverse with each period

    /// Updates the value to `currentTime`. Returns whether it must be sent to the sound system.
    bool ProcessAisacFade(double currentTime);

private:
    struct ModulationStep {
        float progress;  // within the period, from 0 to 1
        bool isReversed;
    };
    ModulationStep NextModulationStep(double currentTime);
    float ModulatedValue(const ModulationStep& step) const;
};

class BaseAisacFade {
public:
    virtual ~BaseAisacFade() = default;

    BaseAisacFade(const BaseAisacFade&) = delete;
    BaseAisacFade& operator=(const BaseAisacFade&) = delete;

    /// Fades a control from its present value to `aisacValue`, or starts a modulation.
    void AISAC(std::string_view aisacControlName, float aisacValue, float fadeTimeSec,
               const AisacModulation& modulation = {});

    /// Updates all controls. Called once per frame.
    void UpdateAisacFade();

    /// All controls that have been changed so far, by name.
    using Values = std::map<std::string, AisacFadeValues, std::less<>>;
    const Values& FadeValueDict() const { return m_fadeValueDict; }

protected:
    /// `startValue` is the value that a control has before its first change.
    BaseAisacFade(float minimumFadeTime, float startValue)
        : m_minimumFadeTime(minimumFadeTime), m_startValue(startValue) {}

private:
    virtual void Send(const std::string& aisacControlName, float value) = 0;

    float m_minimumFadeTime;
    float m_startValue;
    Values m_fadeValueDict;
};

/// The controls of one player. With a fade time of 0 a control changes at once.
class FNSoundFadeAisac final : public BaseAisacFade {
public:
    explicit FNSoundFadeAisac(FNSound3D& fnSound3D) : BaseAisacFade(0, 1), m_fnsound3D(fnSound3D) {}

private:
    void Send(const std::string& aisacControlName, float value) override;

    FNSound3D& m_fnsound3D;
};

/// The controls of the whole mix. Fades take at least 0.2 seconds, so that nothing clicks.
class MixerAisacManager final : public BaseAisacFade {
public:
    MixerAisacManager() : BaseAisacFade(0.2f, 0.5f) {}

private:
    void Send(const std::string& aisacControlName, float value) override;
};

/// The controls of a category, which affect all its cues. Fades take at least 0.2 seconds.
class CategoryAisacManager final : public BaseAisacFade {
public:
    explicit CategoryAisacManager(std::string categoryName)
        : BaseAisacFade(0.2f, 0.5f), m_categoryName(std::move(categoryName)) {}

private:
    void Send(const std::string& aisacControlName, float value) override;

    std::string m_categoryName;
};

}  // namespace FNSound
