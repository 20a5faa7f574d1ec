// Effects of the mix that tags in cues switch on and off.
#pragma once

#include "host/objects/Ref.h"
#include "sound/library/channels/FNSoundFadeAisac.h"

#include <string>

namespace FNSound {

/// Fades a parameter control to 1 when switched on, and to 0 when switched off. Repeated calls have no effect.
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

/// The music in a dream: all stems fade out, except the one that authors have marked for dreams.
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

/// The music in a sub quest: only the stem marked for sub quests is heard. The end brings back the earlier music.
class SoundSubQuest {
public:
    void SubQuestOn();
    void SubQuestOff();

    /// Ends the sub quest without changing the music.
    void SubQuestAbort() { m_isSubQuestFx = false; }

private:
    static constexpr float FadeTime = 2;

    bool m_isSubQuestFx = false;
    std::string m_previousSubquestBgm;
    BaseAisacFade::Values m_voices;
};

}  // namespace FNSound
