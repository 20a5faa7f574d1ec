/*
 * Gives the option menus an information icon, a tab button and a slider that react to the pointer.
 * `BaseHoverControl` turns the pointer events of its own object into virtual calls, which the
 * controls answer with sounds, images and the description panel. The slider listens to its handle
 * instead, and republishes changed values through its own subject. The pointer subscriptions are
 * made in `OnStarted`, so an override in a hover control must call the base version or the control
 * stays deaf.
 */
#include "game/menus/settings/OptionControls.h"

#include "foundation/data/ColorDefine.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Transform.h"
#include "host/panel/PanelImage.h"
#include "host/panel/Slider.h"
#include "host/panel/TextVisual.h"
#include "host/pointer/PointerSource.h"
#include "host/services/TextBinder.h"

#include <fmt/format.h>

namespace Fennic::Solvane::SubMenu {

using Host::PointerKind;

Host::Observable<Host::Unit> PointerEventsOf(const Host::Component& control, PointerKind kind) {
    const auto source = control.Self()->Get<Host::PointerSource>();
    // Without a pointer source the stream never emits, so callers can subscribe without testing
    // for one.
    return source ? source->AsObservable(kind).AsUnit() : Host::Observable<Host::Unit>::Never();
}

// ---- What the controls share ----

void BaseHoverControl::OnStarted() {
    PointerEventsOf(*this, PointerKind::Enter).Subscribe([this] { SetIsHovered(true); }).AddTo(this);
    PointerEventsOf(*this, PointerKind::Exit).Subscribe([this] { SetIsHovered(false); }).AddTo(this);
    PointerEventsOf(*this, PointerKind::Click).Subscribe([this] { OnPointerClick(); }).AddTo(this);
}

void BaseHoverControl::SetIsHovered(bool isHovered) {
    // An exit counts only after an enter, so a stray one is dropped. A repeated enter is passed on
    // and runs `OnPointerEnter` again.
    const bool wasHovered = std::exchange(m_isHovered, isHovered);
    if (isHovered) {
        OnPointerEnter();
    } else if (wasHovered) {
        OnPointerExit();
    }
}

void BaseDescribedControl::ShowDescPanel() {
    if (!HasDescription()) {
        return;
    }
    Host::Transform& panel = *m_descPanelObject->Place();
    glm::vec3 position = panel.Position();
    // Only the height follows this control. The other two coordinates stay as placed, so controls
    // at different heights can use the same panel.
    position.y = Place()->Position().y + Y_OFFSET;
    panel.SetPosition(position);
    // Set before the panel is activated, so that it does not open while still referring to another
    // description.
    m_localizeDescStringEvent->SetReference(m_localizedDescString);
    m_descPanelObject->SetActive(true);
    m_descPanelAnimator->Play(m_frameInParamName);
}

void BaseDescribedControl::HideDescPanel() {
    // A panel that is already hidden is left alone, so a second call does not start the closing
    // animation again.
    if (HasDescription() && m_descPanelObject->IsActiveSelf()) {
        m_descPanelAnimator->Play(m_frameOutParamName);
        m_descPanelObject->SetActive(false);
    }
}

// ---- The information icon ----

void InformationDisplayer::OnStarted() {
    // Puts the two images into a defined state, whatever the scene had active, before the base
    // class connects the pointer.
    ShowHover(false);
    BaseDescribedControl::OnStarted();
}

void InformationDisplayer::OnPointerEnter() {
    PlayHover();
    ShowDescPanel();
    ShowHover(true);
}

void InformationDisplayer::OnPointerExit() {
    HideDescPanel();
    ShowHover(false);
}

void InformationDisplayer::ShowHover(bool isHovered) {
    m_normalImage->Self()->SetActive(!isHovered);
    m_hoverImage->Self()->SetActive(isHovered);
}

// ---- The tab ----

void TabToggleButton::SetRecognizable(bool isRecognizable) {
    Self()->SetActive(isRecognizable);
}

void TabToggleButton::OnPointerEnter() {
    ShowHover(true);
    PlayHover();
}

void TabToggleButton::OnPointerClick() {
    PlayMenuCue(m_selectCueName);
    // Set before publishing, so that the flag already holds while the subscribers run.
    m_isSelected = true;
    m_onSelectSubject.Publish(m_optionType);
}

void TabToggleButton::ShowHover(bool isHovered) {
    for (const auto& object : m_hoverObjects) {
        object->SetActive(isHovered);
    }
}

// ---- The slider ----

void SolvaneSliderExtension::UpdateSliderValue(float value) {
    m_slider->SetValue(value);
    ShowValue();
}

void SolvaneSliderExtension::UpdateSliderValueWithoutNotify(float value) {
    m_slider->SetValueSilently(value);
    // The silent change does not go through the handler in `OnStarted` that refreshes the text, so
    // the text is refreshed here.
    ShowValue();
}

// Repaints even when the state stays the same, which wipes a highlight. `OnDisabled` relies on
// this when it passes the current state back in.
void SolvaneSliderExtension::SetInteractable(bool isInteractable) {
    using namespace ColorDefine;
    m_slider->SetIsInteractable(isInteractable);
    Paint(isInteractable ? OPTION_INTERACTABLE_NORMAL_TEXT_COLOR : OPTION_NOT_INTERACTABLE_NORMAL_SLIDER_COLOR);
    m_textValue->SetColor(isInteractable ? OPTION_INTERACTABLE_NORMAL_TEXT_COLOR
                                         : OPTION_NOT_INTERACTABLE_NORMAL_TEXT_COLOR);
}

void SolvaneSliderExtension::OnStarted() {
    m_slider->ChangedAsObservable()
        .Subscribe([this](float value) {
            // The text is brought up to date before the value is passed on to subscribers.
            ShowValue();
            m_valueSubject.Publish(value);
        })
        .AddTo(this);

    const auto onHandle = [this](PointerKind kind) {
        // The slider is asked at each event, not once at the subscription, so locking it later
        // silences the handle at once. An exit is then ignored too, but `SetInteractable` has
        // already replaced the highlight.
        return PointerEventsOf(*m_handle, kind).Where([this] { return m_slider->IsInteractable(); });
    };
    const auto highlight = [this](const std::string& cueName) {
        PlayMenuCue(cueName);
        Paint(ColorDefine::OPTION_SLIDER_HOVERED_IMAGE_COLOR);
    };
    onHandle(PointerKind::Enter).Subscribe([this, highlight] { highlight(m_hoverSoundCueName); }).AddTo(this);
    onHandle(PointerKind::Down).Subscribe([this, highlight] { highlight(m_selectSoundCueName); }).AddTo(this);
    // Releasing the handle ends the highlight even if the laser is still on it; the next press or
    // enter brings it back.
    onHandle(PointerKind::Up)
        .Merge(onHandle(PointerKind::Exit))
        .Subscribe([this] { Paint(ColorDefine::OPTION_INTERACTABLE_NORMAL_TEXT_COLOR); })
        .AddTo(this);
}

// Takes the highlight back, in case the laser was on the handle.
void SolvaneSliderExtension::OnDisabled() {
    if (m_slider) {
        SetInteractable(m_slider->IsInteractable());
    }
}

void SolvaneSliderExtension::ShowValue() {
    // Rounds for display only: 44.6 is shown as "45", while the slider keeps 44.6.
    m_textValue->SetText(fmt::format("{:.0f}", m_slider->Value()));
}

void SolvaneSliderExtension::Paint(const Host::Color& color) {
    m_handle->SetColor(color);
    m_background->SetColor(color);
}

}  // namespace Fennic::Solvane::SubMenu
