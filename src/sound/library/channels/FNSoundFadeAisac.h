// Parameter controls that move to a value, or up and down, over time:
//
//     player->FNSoundFadeAisac().AISAC("Stem3Vol", 1, 2);             // one more voice of the music joins in
//     SoundManager::MixerAisac()->AISAC("Dream", 1, 4, {AisacModulationType::Triangle, 0.25f, 0.75f, 0.25f, 0.5f});
//
// Each player has its own, so have the whole mix and four categories.
#pragma once

#include "sound/library/channels/FNSoundFade.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>

namespace FNSound {

/// Without anything said: to the value, in a straight line. All others go on until the next change.
struct AisacModulation {
    AisacModulationType ModulationType = AisacModulationType::Fade;
    float ModulationRate = 1;       // seconds of one period
    float ModulationOffset = 0.5f;  // the middle
    float ModulationRange = 0.5f;   // from there to either end
    float ModulationBeatSync = 0;   // other than 0: moves in the first such part of each beat of the current music
};

/// One control on its way.
struct AisacFadeValues : AisacModulation {
    float StartFadeValue = 1;
    float EndFadeValue = 1;
    float CurrentFadeValue = 1;
    double StartFadeTimeSec = 0;  // of a modulation: of its present period
    double EndFadeTimeSec = 0;
    bool IsReversed = false;  // triangle and square turn round with each period

    /// Goes on to `currentTime`. Is there a value to send?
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
    BaseAisacFade(const BaseAisacFade&) = delete;
    BaseAisacFade& operator=(const BaseAisacFade&) = delete;

    /// From where the control stands now.
    void AISAC(std::string_view aisacControlName, float aisacValue, float fadeTimeSec,
               const AisacModulation& modulation = {});

    /// The step of each frame.
    void UpdateAisacFade();

    /// All controls that were ever moved, by name.
    using Values = std::map<std::string, AisacFadeValues, std::less<>>;
    const Values& FadeValueDict() const { return m_fadeValueDict; }

protected:
    /// `startValue` is where a control stands that has never been moved.
    BaseAisacFade(float minimumFadeTime, float startValue)
        : m_minimumFadeTime(minimumFadeTime), m_startValue(startValue) {}
    ~BaseAisacFade() = default;

private:
    virtual void Send(const std::string& aisacControlName, float value) = 0;

    float m_minimumFadeTime;
    float m_startValue;
    Values m_fadeValueDict;
};

/// Of one player. Without a fade time a control jumps.
class FNSoundFadeAisac final : public BaseAisacFade {
public:
    explicit FNSoundFadeAisac(FNSound3D& fnSound3D) : BaseAisacFade(0, 1), m_fnsound3D(fnSound3D) {}

private:
    void Send(const std::string& aisacControlName, float value) override;

    FNSound3D& m_fnsound3D;
};

/// Of the whole mix. It takes at least a fifth of a second, so that nothing clicks.
class MixerAisacManager final : public BaseAisacFade {
public:
    MixerAisacManager() : BaseAisacFade(0.2f, 0.5f) {}

private:
    void Send(const std::string& aisacControlName, float value) override;
};

/// The same for all cues of a category.
class CategoryAisacManager final : public BaseAisacFade {
public:
    explicit CategoryAisacManager(std::string categoryName)
        : BaseAisacFade(0.2f, 0.5f), m_categoryName(std::move(categoryName)) {}

private:
    void Send(const std::string& aisacControlName, float value) override;

    std::string m_categoryName;
};

}  // namespace FNSound
