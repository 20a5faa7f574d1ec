/*
 * Joins the option panel's controls to its presenters and runs the dialogs that stand before the
 * larger changes. Clicks and slider moves go out through the subjects, and the values that come
 * back only mark buttons or move the slider, so no setting is stored here. A choice that needs a
 * question first passes through a coroutine, which publishes or deletes once the answer has come.
 * Enabling the object picks the visible panel and the parts that suit the loaded scenes, while the
 * start makes the subscriptions.
 */
#include "game/menus/settings/OptionSubMenu.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/state/VelinStateController.h"
#include "foundation/data/ColorDefine.h"
#include "game/menus/DialogFacade.h"
#include "game/menus/MenuButton.h"
#include "game/menus/MenuStopper.h"
#include "game/menus/MenuTransition.h"
#include "game/menus/settings/IArchiveReload.h"
#include "host/frame/Finally.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::SubMenu {
namespace {

using UI::Dialog::DialogFacade;
using UI::Dialog::DialogType;
using Velin::VelinManager;
using OptionType = TabToggleButton::OptionType;

template <class T>
Host::Subscription Republish(const Host::Observable<T>& source, Host::Subject<T>& subject) {
    // The lambda holds the subject by reference, so the subject must outlive the subscription. The
    // callers here pass subjects that are members and tie the subscription to the same object.
    return source.Subscribe([&subject](const T& value) { subject.Publish(value); });
}

}  // namespace

// ---- The view ----

void OptionSubMenu::UpdateTurnModeToggleValue(TurnMode turnMode) {
    MarkSelected(m_turnTypeToggleButtons, turnMode);
    UpdateTurnSettingUIInteractable(turnMode);
}

void OptionSubMenu::UpdateTurnSettingUIInteractable(TurnMode turnMode) {
    // Snap enables the fade and angle buttons and greys the speed slider; Smooth does the reverse.
    // Another mode throws before a control is touched.
    const bool isSnap = turnMode == TurnMode::Snap;
    if (!isSnap && turnMode != TurnMode::Smooth) {
        throw Host::ArgumentOutOfRangeException("turnMode", std::to_underlying(turnMode));
    }
    for (const auto& button : m_turnFadeToggleButtons) {
        button->SetInteractable(isSnap);
    }
    for (const auto& button : m_snapTurnAngleButtons) {
        button->SetInteractable(isSnap);
    }
    m_smoothTurnSpeedSlider->SetInteractable(!isSnap);
}

void OptionSubMenu::OnEnabled() {
    // A reopened panel starts on Movement, whichever tab was open before.
    UpdateOptionPanel(OptionType::Movement);
    if (IsSceneLoaded(m_hideNormalMenuSceneName)) {
        m_normalTabButton->SetRecognizable(false);
    }
    // Scenes are looked up only on enabling, so one that loads while the panel is open counts from
    // the next enabling.
    m_resetGameDataPanel->SetActive(IsSceneLoaded(m_openNormalMenuSceneName));
}

void OptionSubMenu::OnStarted() {
    for (const auto& tab : m_tabToggleButtons) {
        tab->OnSelectedAsObservable().Subscribe([this](OptionType type) { UpdateOptionPanel(type); }).AddTo(this);
    }
    BindMovement();
    BindSubtitles();
    BindGeneral();
}

void OptionSubMenu::BindMovement() {
    // The style is not republished directly, because its event also carries the answer to a
    // question.
    SelectionsOf(m_movementTypeToggleButtons)
        .Subscribe([this](StickMode mode) { UpdateBaseSettingsAsync(mode).Forget(); })
        .AddTo(this);
    Republish(SelectionsOf(m_turnTypeToggleButtons), m_turnTypeChangedSubject).AddTo(this);
    Republish(SelectionsOf(m_turnFadeToggleButtons), m_turnFadeChangedSubject).AddTo(this);
    Republish(SelectionsOf(m_vignetteStrengthButtons), m_vignetteStrengthChangedSubject).AddTo(this);
    Republish(SelectionsOf(m_snapTurnAngleButtons), m_snapTurnAngleChangedSubject).AddTo(this);
    // The slider also reports a change made by UpdateSmoothTurnSpeedSliderValue, so a speed set by
    // a presenter comes out here again.
    Republish(m_smoothTurnSpeedSlider->OnValueChangedAsObservable(), m_smoothTurnAngleChangedSubject).AddTo(this);
}

void OptionSubMenu::BindSubtitles() {
    Republish(SelectionsOf(m_subtitleDisplayToggleButtons), m_subtitleDisplayChangedSubject).AddTo(this);
    Republish(SelectionsOf(m_subtitleFollowToggleButtons), m_subtitleFollowChangedSubject).AddTo(this);
}

void OptionSubMenu::BindGeneral() {
    m_resetGameDataButton->OnClickedAsObservable()
        .Subscribe([this] { ResetGameDataSequenceAsync().Forget(); })
        .AddTo(this);
    m_resetOptionDataButton->OnClickedAsObservable()
        .Subscribe([this] { ResetOptionDataSequenceAsync().Forget(); })
        .AddTo(this);
}

void OptionSubMenu::UpdateOptionPanel(OptionType optionType) {
    // Relies on Movement being the first and General the last enumerator. A type added outside
    // them needs a new bound here, and a panel below.
    if (optionType < OptionType::Movement || optionType > OptionType::General) {
        throw Host::ArgumentOutOfRangeException("optionType", std::to_underlying(optionType));
    }
    // One panel stays active: SubTitles, for instance, gives false, true, false.
    m_movementPanelObject->SetActive(optionType == OptionType::Movement);
    m_subTitlePanelObject->SetActive(optionType == OptionType::SubTitles);
    m_normalPanelObject->SetActive(optionType == OptionType::General);
}

// ---- The questions ----

Host::Task<bool> OptionSubMenu::AskAsync(Host::TextRef question) {
    // Every response other than Yes counts as a refusal.
    const auto answer = co_await DialogFacade::Instance()->OpenAsync(DialogType::Dialog, 0, question, true, Lifetime());
    co_return answer == UI::Dialog::DialogResponseType::Yes;
}

// The style changes whatever the answer is.
Host::Task<> OptionSubMenu::UpdateBaseSettingsAsync(StickMode stickMode) {
    // Choosing Hybrid and refusing the preset publishes Hybrid with false, so the other movement
    // settings can stay as they are.
    const bool isResetDefault = co_await AskAsync(m_resetMovementStyleLocalizedString);
    m_movementTypeChangedSubject.Publish({stickMode, isResetDefault});
}

Host::Task<> OptionSubMenu::ResetOptionDataSequenceAsync() {
    if (co_await AskAsync(m_resetOptionDataLocalizedString)) {
        // The reset uses the same subjects as the player's clicks, so the presenters need no
        // separate path. The true in the pair asks for the Hybrid preset, which covers the turn
        // and vignette settings.
        m_movementTypeChangedSubject.Publish({StickMode::Hybrid, true});
        m_subtitleDisplayChangedSubject.Publish(true);
        m_subtitleFollowChangedSubject.Publish(true);
    }
}

Host::Task<> OptionSubMenu::ResetGameDataSequenceAsync() {
    // Sets the flag and reads its old value in one step: the first click gets false and goes on, a
    // second click during the dialogs gets true and ends.
    if (std::exchange(m_isDeleting, true)) {
        co_return;
    }
    // Must stand after the check, or a rejected click would clear the flag of the sequence still
    // running. It also clears the flag after a refusal or an exception.
    const Host::Finally ended([this] { m_isDeleting = false; });
    // A refusal of the first question skips the second.
    if (co_await AskAsync(m_resetGameDataLocalizedString1) && co_await AskAsync(m_resetGameDataLocalizedString2)) {
        // The response to this notice is ignored; the deletion follows once it closes.
        co_await DialogFacade::Instance()->OpenAsync(DialogType::Modal, 0, m_resetGameDataLocalizedString3, true,
                                                     Lifetime());
        // The deletion turns the screen black and does not fade back itself if a later step
        // throws, hence the wrapper.
        co_await LiftBlackOnFailureAsync(ResetGameDataAsync());
    }
}

Host::Task<> OptionSubMenu::ResetGameDataAsync() {
    // Listeners hear of the reset before the fade and while the old data still exists.
    m_onSaveDataResetStarted.Invoke();
    {
        // Lives until the closing brace, so it spans the fade and the data reset but not the
        // archive's initialisation.
        const LasersOff lasersOff;
        co_await VelinManager::Screen()->FadeScreenSequenceBlinkAsync(ColorDefine::Black, m_reloadGameFadeDuration);
        co_await VelinManager::Busy()->ProcessBusyAsync(VelinManager::States()->ResetDataAsync(false),
                                                        Velin::BusyPriorityType::MinorRoutine, this);
    }
    // Comes after the data reset, so the archive does not initialise beside data that is about to
    // go.
    if (m_archiveEntryPoint) {
        co_await VelinManager::Busy()->ProcessBusyAsync(m_archiveEntryPoint->InitializeAsync(Lifetime()),
                                                        Velin::BusyPriorityType::MinorRoutine, this);
    }
    // Reached only when the steps above have succeeded, because an exception leaves the method
    // earlier.
    VelinManager::Instance()->ForceTitle(m_firstSceneName);
}

}  // namespace Fennic::Solvane::SubMenu
