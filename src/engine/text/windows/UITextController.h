// Shows the scenario lines that the message controller requests: one text window for each line, with the speaker's
// name, voice waves that point to the speaker, and a gradual reveal of the text.
//
//     VelinManager::Interface()->TextWindows()->SetTextBodySkinIndex(2);      // for the lines from now on
#pragma once

#include "engine/core/contracts/ITextMessageController.h"
#include "engine/text/interface/ParamUIPreset.h"
#include "engine/text/windows/BaseUITextController.h"

#include <vector>

namespace Fennic::Velin {

class ParamTextScenario;

class UITextController final : public BaseUITextController, public IScenarioTextWindows {
    HOST_TYPE(UITextController, BaseUITextController, HOST_FIELD(m_defaultColorName),
              HOST_FIELD(m_useForceTimeTextFade), HOST_FIELD(m_paramForceTimeTextFade), HOST_FIELD(m_interfacePresets),
              HOST_FIELD(m_windowPresets))

public:
    /// The reveal time of a text in seconds, from its number of characters.
    struct ParamForceTimeTextFade {
        HOST_TYPE(ParamForceTimeTextFade, void, HOST_FIELD(TimeMinimum), HOST_FIELD(TimeMaximum), HOST_FIELD(TimeBase),
                  HOST_FIELD(TimePerGlyph))

    public:
        float CalculateTime(int countGlyph) const;

        float TimeMinimum = 1;
        float TimeMaximum = 5;
        float TimeBase = 0.5f;
        float TimePerGlyph = 0.1f;
    };

    /// Sets the body skin for new windows. Set back to 0 when the storyline resets temporary changes.
    void SetTextBodySkinIndex(int index) { m_currentTextBodySkinIndex = index; }
    int TextBodySkinIndex() const { return m_currentTextBodySkinIndex; }

    /// Whether new windows show their voice waves.
    bool IsWaveEnabled() const { return m_isWaveEnabled; }
    void SetIsWaveEnabled(bool isEnabled) { m_isWaveEnabled = isEnabled; }

    /// Whether all windows show their back plate regardless of the preset. The interface rig sets this in every frame.
    Host::ReadOnlyValue<bool> ReactiveIsForceBack() const { return m_reactiveIsForceBack.ReadOnly(); }
    void SetForceBack(bool flag) { m_reactiveIsForceBack.Set(flag); }

    bool IsVisibilityAffectedByConfig() const override { return true; }
    bool IsAskingForInput() const override;
    bool CheckContinue() override { return BaseUITextController::CheckContinue(); }

private:
    void InternalInitialize() override;
    void FollowMessageController();
    void FollowSettings(const Host::Ref<UITextWindow>& window);
    void OnPresetChanged(VelinPreset::InterfaceType type);

    void OnShowTextRequested(const Host::Identity& source, const ParamTextScenario& line);
    void ShowSpeaker(UITextWindow& window, int speaker) const;
    void ShowNoSpeaker(UITextWindow& window) const;
    void StartFades(UITextWindow& window);

    Host::Color m_defaultColorName{1, 1, 1};  // name colour of speakers without their own
    bool m_useForceTimeTextFade = false;      // the reveal time depends on the length of the text
    ParamForceTimeTextFade m_paramForceTimeTextFade;
    std::vector<ParamUIPresetText> m_interfacePresets;
    std::vector<ParamUIPresetTextWindow> m_windowPresets;

    VelinPreset::InterfaceType m_currentPresetType = VelinPreset::InterfaceType::Normal;
    PresetLookup m_interfacePresetLookup{"UITextController.m_interfacePresets"};
    PresetLookup m_windowPresetLookup{"UITextController.m_windowPresets"};
    int m_currentTextBodySkinIndex = 0;
    bool m_isWaveEnabled = true;
    Host::ReactiveValue<bool> m_reactiveIsForceBack;
};

}  // namespace Fennic::Velin
