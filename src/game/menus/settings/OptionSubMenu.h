// The option panel of the system menu, the title and the first run. It is a view: it publishes what the player chooses,
// and shows what its presenters give it (MenuPresenters.h):
//
//     menu->OnSnapTurnAngleChangedAsObservable().Subscribe([=](float degrees) { service->UpdateTurnAngle(degrees); })...
//     menu->UpdateSnapTurnAngleToggleValue(45);
//
// It also asks the questions of its General tab, and deletes the save data. "Menus/Options" is a template of this
// panel.
#pragma once

#include "game/menus/settings/ToggleButtons.h"
#include "host/frame/Task.h"
#include "host/objects/AuthoredEvent.h"

#include <utility>

namespace Fennic::Solvane::SystemMenu::UIView {
class MenuButton;
}

namespace Fennic::Solvane::SubMenu {

class IArchiveReload;

class OptionSubMenu final : public Host::Component {
    HOST_TYPE(OptionSubMenu, Host::Component, HOST_FIELD(m_tabToggleButtons), HOST_FIELD(m_normalTabButton),
              HOST_FIELD(m_movementPanelObject), HOST_FIELD(m_movementTypeToggleButtons),
              HOST_FIELD(m_turnTypeToggleButtons), HOST_FIELD(m_vignetteStrengthButtons),
              HOST_FIELD(m_turnFadeToggleButtons), HOST_FIELD(m_snapTurnAngleButtons),
              HOST_FIELD(m_smoothTurnSpeedSlider), HOST_FIELD(m_resetMovementStyleLocalizedString),
              HOST_FIELD(m_subTitlePanelObject), HOST_FIELD(m_subtitleDisplayToggleButtons),
              HOST_FIELD(m_subtitleFollowToggleButtons), HOST_FIELD(m_resetOptionDataLocalizedString),
              HOST_FIELD(m_resetGameDataLocalizedString1), HOST_FIELD(m_resetGameDataLocalizedString2),
              HOST_FIELD(m_resetGameDataLocalizedString3), HOST_FIELD(m_normalPanelObject),
              HOST_FIELD(m_resetGameDataPanel), HOST_FIELD(m_resetGameDataButton), HOST_FIELD(m_resetOptionDataButton),
              HOST_FIELD(m_reloadGameFadeDuration), HOST_FIELD(m_firstSceneName), HOST_FIELD(m_onSaveDataResetStarted),
              HOST_FIELD(m_hideNormalMenuSceneName), HOST_FIELD(m_openNormalMenuSceneName),
              HOST_INJECT(m_archiveEntryPoint))

    using StickMode = Velin::StickManipulationModeType;
    using TurnMode = Velin::TurnModeType;

public:
    /// A style of movement, and whether to apply its preset to the other settings.
    using MovementChoice = std::pair<StickMode, bool>;

    // ---- What the player chooses ----

    Host::Observable<MovementChoice> OnMovementTypeChangedAsObservable() const { return m_movementTypeChangedSubject; }
    Host::Observable<TurnMode> OnTurnModeChangedAsObservable() const { return m_turnTypeChangedSubject; }
    Host::Observable<float> OnVignetteStrengthChangedAsObservable() const { return m_vignetteStrengthChangedSubject; }
    Host::Observable<bool> OnTurnFadeChangedAsObservable() const { return m_turnFadeChangedSubject; }
    Host::Observable<float> OnSnapTurnAngleChangedAsObservable() const { return m_snapTurnAngleChangedSubject; }
    Host::Observable<float> OnSmoothTurnSpeedChangedAsObservable() const { return m_smoothTurnAngleChangedSubject; }
    Host::Observable<bool> OnSubtitleDisplayChangedAsObservable() const { return m_subtitleDisplayChangedSubject; }
    Host::Observable<bool> OnSubtitlePositionChangedAsObservable() const { return m_subtitleFollowChangedSubject; }

    // ---- What the panel shows. Each marks the buttons of one group that hold the value ----

    void UpdateMovementTypeToggleValue(StickMode mode) { MarkSelected(m_movementTypeToggleButtons, mode); }
    void UpdateTurnFadeToggleValue(bool isFade) { MarkSelected(m_turnFadeToggleButtons, isFade); }
    void UpdateVignetteStrengthToggleValue(float strength) { MarkSelected(m_vignetteStrengthButtons, strength); }
    void UpdateSnapTurnAngleToggleValue(float degrees) { MarkSelected(m_snapTurnAngleButtons, degrees); }
    void UpdateSubtitleDisplayValue(bool isDisplay) { MarkSelected(m_subtitleDisplayToggleButtons, isDisplay); }
    void UpdateSubtitleFollowValue(bool isFollow) { MarkSelected(m_subtitleFollowToggleButtons, isFollow); }
    void UpdateSmoothTurnSpeedSliderValue(float speed) { m_smoothTurnSpeedSlider->UpdateSliderValue(speed); }

    /// Also greys the controls that this turn mode does not use.
    void UpdateTurnModeToggleValue(TurnMode turnMode);

    /// Enables the controls that this turn mode uses: the fade and the angle for snap turns, the speed for smooth
    /// turns.
    void UpdateTurnSettingUIInteractable(TurnMode turnMode);

protected:
    void OnEnabled() override;
    void OnStarted() override;

private:
    void BindMovement();
    void BindSubtitles();
    void BindGeneral();
    void UpdateOptionPanel(TabToggleButton::OptionType optionType);

    Host::Task<bool> AskAsync(Host::TextRef question);
    Host::Task<> UpdateBaseSettingsAsync(StickMode stickMode);
    Host::Task<> ResetOptionDataSequenceAsync();
    Host::Task<> ResetGameDataSequenceAsync();
    Host::Task<> ResetGameDataAsync();

    std::vector<Host::Ref<TabToggleButton>> m_tabToggleButtons;
    Host::Ref<TabToggleButton> m_normalTabButton;  // the General tab

    // The Movement tab.
    Host::Ref<Host::SceneObject> m_movementPanelObject;
    ToggleGroup<MovementTypeToggleButton> m_movementTypeToggleButtons;
    ToggleGroup<TurnTypeToggleButton> m_turnTypeToggleButtons;
    ToggleGroup<FloatValueToggleButton> m_vignetteStrengthButtons;
    ToggleGroup<BooleanValueToggleButton> m_turnFadeToggleButtons;
    ToggleGroup<FloatValueToggleButton> m_snapTurnAngleButtons;
    Host::Ref<SolvaneSliderExtension> m_smoothTurnSpeedSlider;
    Host::TextRef m_resetMovementStyleLocalizedString;  // asks whether to apply the preset of the chosen style

    // The SubTitles tab.
    Host::Ref<Host::SceneObject> m_subTitlePanelObject;
    ToggleGroup<BooleanValueToggleButton> m_subtitleDisplayToggleButtons;
    ToggleGroup<BooleanValueToggleButton> m_subtitleFollowToggleButtons;

    // The General tab. Deleting the save data takes two questions and a notice.
    Host::Ref<Host::SceneObject> m_normalPanelObject;
    Host::Ref<SystemMenu::UIView::MenuButton> m_resetOptionDataButton;
    Host::TextRef m_resetOptionDataLocalizedString;
    Host::Ref<Host::SceneObject> m_resetGameDataPanel;  // holds the button that deletes
    Host::Ref<SystemMenu::UIView::MenuButton> m_resetGameDataButton;
    Host::TextRef m_resetGameDataLocalizedString1;
    Host::TextRef m_resetGameDataLocalizedString2;
    Host::TextRef m_resetGameDataLocalizedString3;
    float m_reloadGameFadeDuration = 0.5f;      // in seconds
    std::string m_firstSceneName = "PreTitle";  // where the game goes on after the deletion
    Host::AuthoredEvent<> m_onSaveDataResetStarted;
    std::string m_hideNormalMenuSceneName = "PreTitle";  // while this scene is loaded, there is no General tab
    std::string m_openNormalMenuSceneName = "Title";     // only while this one is loaded can the saves be deleted

    Host::Ref<IArchiveReload> m_archiveEntryPoint;  // empty in a game without an archive

    bool m_isDeleting = false;  // from the first question on
    Host::Subject<MovementChoice> m_movementTypeChangedSubject;
    Host::Subject<TurnMode> m_turnTypeChangedSubject;
    Host::Subject<float> m_vignetteStrengthChangedSubject;
    Host::Subject<bool> m_turnFadeChangedSubject;
    Host::Subject<float> m_snapTurnAngleChangedSubject;
    Host::Subject<float> m_smoothTurnAngleChangedSubject;
    Host::Subject<bool> m_subtitleDisplayChangedSubject;
    Host::Subject<bool> m_subtitleFollowChangedSubject;
};

}  // namespace Fennic::Solvane::SubMenu
