// Turns the message controller's requests into text windows: one for each line, with the speaker's name, the waves that
// point to him, and the reveal of the text. A failure of the story opens a window, too.
//
//     VelinManager::Interface()->TextWindows()->SetTextBodySkinIndex(2);      // for the lines from now on
#pragma once

#include "engine/core/contracts/ITextMessageController.h"
#include "engine/text/interface/ParamUIPreset.h"
#include "engine/text/windows/BaseUITextController.h"

#include <exception>
#include <vector>

namespace Fennic::Velin {

class ParamTextScenario;

class UITextController final : public BaseUITextController, public IScenarioTextWindows {
    HOST_TYPE(UITextController, BaseUITextController, HOST_FIELD(m_defaultColorName),
              HOST_FIELD(m_useForceTimeTextFade), HOST_FIELD(m_paramForceTimeTextFade), HOST_FIELD(m_interfacePresets),
              HOST_FIELD(m_windowPresets))

public:
    /// For how many seconds a text of some length counts as being revealed.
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

    /// Chooses the body skin of windows that open from now on. The storyline's reset of temporary changes chooses 0.
    void SetTextBodySkinIndex(int index) { m_currentTextBodySkinIndex = index; }
    int TextBodySkinIndex() const { return m_currentTextBodySkinIndex; }

    /// Whether windows that open from now on show their voice waves.
    bool IsWaveEnabled() const { return m_isWaveEnabled; }
    void SetIsWaveEnabled(bool isEnabled) { m_isWaveEnabled = isEnabled; }

    /// Whether all windows show their back plate, whatever the preset says. The interface rig sets it in every frame.
    Host::ReadOnlyValue<bool> ReactiveIsForceBack() const { return m_reactiveIsForceBack.ReadOnly(); }
    void SetForceBack(bool flag) { m_reactiveIsForceBack.Set(flag); }

    bool IsVisibilityAffectedByConfig() const override { return true; }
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
    void OnVelinException(const std::exception_ptr& failure);

    Host::Color m_defaultColorName{1, 1, 1};  // for speakers without a name colour of their own
    bool m_useForceTimeTextFade = false;      // a text counts as being revealed by its length, not by its animation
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
