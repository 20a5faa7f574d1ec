/*
 * Gives the toggle buttons their look and their reaction to the laser, whatever type of value they
 * carry. Two remembered states, selected and interactable, decide which image shows and in which
 * colors. Pointer events pass only while the button is interactable, and a click ends in
 * `PublishValue`, which the typed subclasses supply. The click itself changes no mark.
 */
#include "game/menus/settings/ToggleButtons.h"

#include "foundation/data/ColorDefine.h"
#include "host/objects/SceneObject.h"
#include "host/panel/PanelImage.h"
#include "host/panel/TextVisual.h"

namespace Fennic::Solvane::SubMenu {
namespace {

struct Palette {
    Host::Color normalImage, selectImage, normalText, selectText;
};

constexpr Palette Working{
    ColorDefine::OPTION_INTERACTABLE_NORMAL_IMAGE_COLOR, ColorDefine::OPTION_INTERACTABLE_SELECT_IMAGE_COLOR,
    ColorDefine::OPTION_INTERACTABLE_NORMAL_TEXT_COLOR, ColorDefine::OPTION_INTERACTABLE_SELECT_TEXT_COLOR};
constexpr Palette Greyed{
    ColorDefine::OPTION_NOT_INTERACTABLE_NORMAL_IMAGE_COLOR, ColorDefine::OPTION_NOT_INTERACTABLE_SELECT_IMAGE_COLOR,
    ColorDefine::OPTION_NOT_INTERACTABLE_NORMAL_TEXT_COLOR, ColorDefine::OPTION_NOT_INTERACTABLE_SELECT_TEXT_COLOR};

}  // namespace

void AnyToggleButton::SetSelect(bool isSelected) {
    m_isSelected = isSelected;
    ShowMark();
}

void AnyToggleButton::SetInteractable(bool isInteractable) {
    m_isInteractable = isInteractable;
    const Palette& palette = isInteractable ? Working : Greyed;
    m_normalImage->SetColor(palette.normalImage);
    m_selectImage->SetColor(palette.selectImage);
    m_normalText->SetColor(palette.normalText);
    m_selectText->SetColor(palette.selectText);
    // The new state is already stored, so a selection that came while the button was greyed shows
    // now: `SetSelect(false)` on a greyed button brings the normal image back only here.
    ShowMark();
}

void AnyToggleButton::ShowMark() {
    // The second test asks whether a selection was ever set, not whether it is true. The value
    // itself decides below which one of the two images is active.
    if (m_isInteractable && m_isSelected) {
        m_selectImage->Self()->SetActive(*m_isSelected);
        m_normalImage->Self()->SetActive(!*m_isSelected);
    }
}

void AnyToggleButton::OnStarted() {
    HideDescPanel();
    BaseDescribedControl::OnStarted();
}

void AnyToggleButton::OnPointerEnter() {
    if (m_isInteractable) {
        m_hoverImage->Self()->SetActive(true);
        PlayHover();
        ShowDescPanel();
    }
}

void AnyToggleButton::OnPointerExit() {
    if (m_isInteractable) {
        m_hoverImage->Self()->SetActive(false);
        HideDescPanel();
    }
}

void AnyToggleButton::OnPointerClick() {
    if (m_isInteractable) {
        PlayMenuCue(m_selectCueName);
        PublishValue();
    }
}

}  // namespace Fennic::Solvane::SubMenu
