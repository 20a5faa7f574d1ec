// One button for each value of a setting. A click only publishes the button's value; the menu marks the group when that
// value comes back from the setting's service:
//
//     SelectionsOf(m_angleButtons).Subscribe([this](float degrees) { m_service->UpdateTurnAngle(degrees); })...
//     MarkSelected(m_angleButtons, 45.0f);
//
// "Menus/Toggle" is a template with the images and labels of such a button.
#pragma once

#include "engine/core/contracts/LocomotionTypes.h"
#include "game/menus/settings/OptionControls.h"
#include "host/base/Math.h"
#include "host/services/Locale.h"

#include <concepts>
#include <optional>

namespace Fennic::Solvane::SubMenu {

/// The part of a toggle button that does not depend on the type of its value.
class AnyToggleButton : public BaseDescribedControl {
    HOST_TYPE(AnyToggleButton, BaseDescribedControl, HOST_FIELD(m_selectImage), HOST_FIELD(m_normalText),
              HOST_FIELD(m_selectText), HOST_FIELD(m_selectCueName), HOST_FIELD(m_isShowDesc),
              HOST_OPERATION(SetSelect), HOST_OPERATION(SetInteractable))

public:
    /// Shows the select image in place of the normal one, or the reverse. A greyed button keeps its look until it is
    /// interactable again.
    void SetSelect(bool isSelected);

    /// A button that is not interactable is greyed. It ignores the laser, and publishes nothing.
    void SetInteractable(bool isInteractable);

protected:
    void OnStarted() override;
    void OnPointerEnter() override;
    void OnPointerExit() override;
    void OnPointerClick() override;
    bool HasDescription() const override { return m_isShowDesc; }

    virtual void PublishValue() = 0;

private:
    void ShowMark();

    Host::Ref<Host::PanelImage> m_selectImage;
    Host::Ref<Host::TextVisual> m_normalText;  // the label on the normal image
    Host::Ref<Host::TextVisual> m_selectText;  // the label on the select image
    std::string m_selectCueName = MenuFeedback::SelectCue;
    bool m_isShowDesc = false;

    std::optional<bool> m_isSelected;  // until it is set, the images stay as authored
    bool m_isInteractable = true;
};

template <class T>
class BaseToggleButton : public AnyToggleButton {
public:
    using ValueType = T;

    virtual T Value() const = 0;

    /// Publishes the button's value at each click, even if the button is already selected.
    Host::Observable<T> OnSelectedAsObservable() const { return m_onSelectSubject; }

private:
    void PublishValue() final { m_onSelectSubject.Publish(Value()); }

    Host::Subject<T> m_onSelectSubject;
};

class BooleanValueToggleButton final : public BaseToggleButton<bool> {
    HOST_TYPE(BooleanValueToggleButton, AnyToggleButton, HOST_FIELD(m_value))

public:
    bool Value() const override { return m_value; }

private:
    bool m_value = false;
};

class FloatValueToggleButton final : public BaseToggleButton<float> {
    HOST_TYPE(FloatValueToggleButton, AnyToggleButton, HOST_FIELD(m_value))

public:
    float Value() const override { return m_value; }

private:
    float m_value = 0;
};

class LanguageToggleButton final : public BaseToggleButton<Host::Locale> {
    HOST_TYPE(LanguageToggleButton, AnyToggleButton, HOST_FIELD(m_locale))

public:
    Host::Locale Value() const override { return m_locale; }

private:
    Host::Locale m_locale;
};

class MovementTypeToggleButton final : public BaseToggleButton<Velin::StickManipulationModeType> {
    HOST_TYPE(MovementTypeToggleButton, AnyToggleButton, HOST_FIELD(m_stickManipulationModeType))

public:
    ValueType Value() const override { return m_stickManipulationModeType; }

private:
    ValueType m_stickManipulationModeType = ValueType::Hybrid;
};

class TurnTypeToggleButton final : public BaseToggleButton<Velin::TurnModeType> {
    HOST_TYPE(TurnTypeToggleButton, AnyToggleButton, HOST_FIELD(m_turnModeType))

public:
    ValueType Value() const override { return m_turnModeType; }

private:
    ValueType m_turnModeType = ValueType::Snap;
};

// ---- Groups ----

template <class Button>
using ToggleGroup = std::vector<Host::Ref<Button>>;

/// Returns a stream of the values that the player clicks in this group.
template <class Button>
auto SelectionsOf(const ToggleGroup<Button>& group) {
    decltype(group.front()->OnSelectedAsObservable()) selections;
    for (const auto& button : group) {
        selections = selections.Merge(button->OnSelectedAsObservable());
    }
    return selections;
}

/// Marks the buttons that hold `value`, and no others. Floats need only be nearly equal.
template <class Button>
void MarkSelected(const ToggleGroup<Button>& group, const typename Button::ValueType& value) {
    for (const auto& button : group) {
        if constexpr (std::floating_point<typename Button::ValueType>) {
            button->SetSelect(Host::NearlyEqual(button->Value(), value));
        } else {
            button->SetSelect(button->Value() == value);
        }
    }
}

}  // namespace Fennic::Solvane::SubMenu
