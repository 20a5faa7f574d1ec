// What tags in the sound switch on and off.
#pragma once

#include "host/objects/Ref.h"
#include "sound/library/channels/FNSoundFadeAisac.h"

#include <string>

namespace FNSound {

/// Moves one parameter control to 1 when it is switched on, and to 0 when it is switched off. Twice does nothing.
class ControlSwitch {
public:
    ControlSwitch() = default;
    ControlSwitch(Host::Ref<BaseAisacFade> controls, std::string control, bool isOn)
        : m_controls(std::move(controls)), m_control(std::move(control)), m_isOn(isOn) {}

    void On(float seconds, const AisacModulation& modulation = {});
    void Off(float seconds);

private:
    Host::Ref<BaseAisacFade> m_controls;
    std::string m_control;
    bool m_isOn = false;
};

/// In the dream one voice of the music takes the place of all others.
class SoundDream {
public:
    void DreamOn();
    void DreamOff();

private:
    static constexpr float FadeTime = 4;

    bool m_isDreamFx = false;
    std::string m_dreamOnCueName;    // the piece that the dream has changed
    BaseAisacFade::Values m_voices;  // as they were before
};

/// A sub quest does the same, and brings the music back that played before it.
class SoundSubQuest {
public:
    void SubQuestOn();
    void SubQuestOff();

    /// Over, but all stays as it is.
    void SubQuestAbort() { m_isSubQuestFx = false; }

private:
    static constexpr float FadeTime = 2;

    bool m_isSubQuestFx = false;
    std::string m_previousSubquestBgm;
    BaseAisacFade::Values m_voices;
};

}  // namespace FNSound
