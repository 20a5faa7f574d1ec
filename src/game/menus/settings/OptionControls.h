// The controls of the option panels besides their toggles: tabs, information icons and the slider. Each reacts to the
// `PointerSource` on its own object, and never reacts without one.
#pragma once

#include "game/menus/MenuFeedback.h"
#include "host/objects/Component.h"
#include "host/pointer/Receivers.h"
#include "host/services/TextRef.h"
#include "host/streams/Stream.h"

#include <string>
#include <vector>

namespace Host {
class PanelImage;
class Slider;
class StateAnimator;
class TextBinder;
class TextVisual;
struct Color;
}  // namespace Host

namespace Fennic::Solvane::SubMenu {

/// Publishes the pointer events of this kind on the object of `control`. Publishes nothing if the object has no
/// `PointerSource`.
Host::Observable<Host::Unit> PointerEventsOf(const Host::Component& control, Host::PointerKind kind);

/// A control that vibrates the hand and plays a sound when the laser enters it.
class BaseHoverControl : public Host::Component {
    HOST_TYPE(BaseHoverControl, Host::Component, HOST_FIELD(m_hoverCueName), HOST_FIELD(m_vibrateDuration),
              HOST_FIELD(m_vibratePower))

protected:
    void OnStarted() override;

    /// Ends the hover, because pointers do not report leaving an object that was switched off.
    void OnDisabled() override { SetIsHovered(false); }

    virtual void OnPointerEnter() = 0;
    virtual void OnPointerExit() = 0;
    virtual void OnPointerClick() {}

    void PlayHover() const { PlayHoverFeedback(m_hoverCueName, m_vibrateDuration, m_vibratePower); }

private:
    void SetIsHovered(bool isHovered);

    std::string m_hoverCueName = MenuFeedback::HoverCue;
    float m_vibrateDuration = MenuFeedback::TickDuration;
    float m_vibratePower = MenuFeedback::TickPower;
    bool m_isHovered = false;
};

/// A control that can explain itself on a description panel, which the controls of one menu share.
class BaseDescribedControl : public BaseHoverControl {
    HOST_TYPE(BaseDescribedControl, BaseHoverControl, HOST_FIELD(m_normalImage), HOST_FIELD(m_hoverImage),
              HOST_FIELD(m_descPanelObject), HOST_FIELD(m_descPanelAnimator), HOST_FIELD(m_frameInParamName),
              HOST_FIELD(m_frameOutParamName), HOST_FIELD(m_localizedDescString), HOST_FIELD(m_localizeDescStringEvent),
              HOST_OPERATION(ShowDescPanel), HOST_OPERATION(HideDescPanel))

public:
    /// How far the panel is above the control, in metres in world space. Negative is below.
    static constexpr float Y_OFFSET = -0.125f;

    /// Shows the panel below the control, with this control's text. It moves only up and down.
    void ShowDescPanel();

    /// Hides the panel at once, whoever has shown it.
    void HideDescPanel();

protected:
    /// Whether the control has a description. If not, it never changes the panel.
    virtual bool HasDescription() const { return true; }

    Host::Ref<Host::PanelImage> m_normalImage;  // each image needs its own object, which is switched on and off
    Host::Ref<Host::PanelImage> m_hoverImage;

private:
    Host::Ref<Host::SceneObject> m_descPanelObject;
    Host::Ref<Host::StateAnimator> m_descPanelAnimator;
    std::string m_frameInParamName = "OPT_Panel_Description_FrameIn";
    std::string m_frameOutParamName = "OPT_Panel_Description_FrameOut";
    Host::TextRef m_localizedDescString;
    Host::Ref<Host::TextBinder> m_localizeDescStringEvent;  // the panel's text
};

/// An icon that shows its description while the laser is on it.
class InformationDisplayer final : public BaseDescribedControl {
    HOST_TYPE(InformationDisplayer, BaseDescribedControl)

protected:
    void OnStarted() override;
    void OnPointerEnter() override;
    void OnPointerExit() override;

private:
    void ShowHover(bool isHovered);
};

/// A tab of the option panel.
class TabToggleButton final : public BaseHoverControl {
    HOST_TYPE(TabToggleButton, BaseHoverControl, HOST_FIELD(m_optionType), HOST_FIELD(m_hoverObjects),
              HOST_FIELD(m_selectCueName), HOST_OPERATION(SetSelect), HOST_OPERATION(SetRecognizable))

public:
    HOST_INNER_ENUM(OptionType, Movement, SubTitles, General)

    /// Publishes the tab's type at each click.
    Host::Observable<OptionType> OnSelectedAsObservable() const { return m_onSelectSubject; }

    /// Whether the tab has been clicked. Clicking another tab does not set this back, and it does not change how the
    /// tab looks.
    bool IsSelected() const { return m_isSelected; }
    void SetSelect(bool isSelected) { m_isSelected = isSelected; }

    /// Shows or hides the tab's object.
    void SetRecognizable(bool isRecognizable);

protected:
    void OnPointerEnter() override;
    void OnPointerExit() override { ShowHover(false); }
    void OnPointerClick() override;

private:
    void ShowHover(bool isHovered);

    OptionType m_optionType = OptionType::Movement;
    std::vector<Host::Ref<Host::SceneObject>> m_hoverObjects;  // active while the laser is on the tab
    std::string m_selectCueName = MenuFeedback::SelectCue;

    bool m_isSelected = false;
    Host::Subject<OptionType> m_onSelectSubject;
};

/// Gives a slider the sounds and colours of the option panel, and a text with its value. It listens to the
/// `PointerSource` of the handle.
class SolvaneSliderExtension final : public Host::Component {
    HOST_TYPE(SolvaneSliderExtension, Host::Component, HOST_FIELD(m_slider), HOST_FIELD(m_handle),
              HOST_FIELD(m_background), HOST_FIELD(m_textValue), HOST_FIELD(m_hoverSoundCueName),
              HOST_FIELD(m_selectSoundCueName), HOST_OPERATION(UpdateSliderValue),
              HOST_OPERATION(UpdateSliderValueWithoutNotify), HOST_OPERATION(SetInteractable))

public:
    /// Publishes the value when it changes, by the player or by `UpdateSliderValue`.
    Host::Observable<float> OnValueChangedAsObservable() const { return m_valueSubject; }

    /// Sets the slider's value, clamped to its range. The text shows the result without decimals.
    void UpdateSliderValue(float value);
    void UpdateSliderValueWithoutNotify(float value);

    /// A slider that is not interactable is greyed, and ignores the laser.
    void SetInteractable(bool isInteractable);

protected:
    void OnStarted() override;
    void OnDisabled() override;

private:
    void ShowValue();
    void Paint(const Host::Color& color);

    Host::Ref<Host::Slider> m_slider;
    Host::Ref<Host::PanelImage> m_handle;
    Host::Ref<Host::PanelImage> m_background;
    Host::Ref<Host::TextVisual> m_textValue;
    std::string m_hoverSoundCueName = MenuFeedback::HoverCue;
    std::string m_selectSoundCueName = MenuFeedback::SelectCue;

    Host::Subject<float> m_valueSubject;
};

}  // namespace Fennic::Solvane::SubMenu
