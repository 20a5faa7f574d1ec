#include "game/menus/settings/VignettePreviewer.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/player/locomotion/DataLocomotionParameter.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/rendering/VignetteContainer.h"
#include "game/menus/settings/ToggleButtons.h"

namespace Fennic::Solvane::SubMenu {
namespace {

using Velin::VelinManager;
using Velin::VignetteElement;

Host::Ref<Velin::VignetteContainer> Vignettes() {
    return VelinManager::HasInstance() ? VelinManager::VignetteContainer() : nullptr;
}

/// Empty when no preview can be shown.
Host::Ref<Velin::DataLocomotionParameter> PreviewParameter() {
    const auto locomotion = Velin::LocomotionController::Find();
    return locomotion && Vignettes() ? locomotion->CurrentParameter() : nullptr;
}

}  // namespace

void VignettePreviewer::StartVignettePreview() {
    if (const auto parameter = PreviewParameter()) {
        if (!m_isFlashDuration) {  // the fade out begins at the element's maximum, which is 0 at first
            Vignettes()->UpdateVignetteMaxStrength(m_vignetteToggleButton->Value(), VignetteElement::Preview);
        }
        Vignettes()->StartVignette(m_vignetteToggleButton->Value(), m_isFlashDuration ? 0 : parameter->VignetteDuration,
                                   parameter->VignetteSmoothness, VignetteElement::Preview, Lifetime());
    }
}

void VignettePreviewer::EndVignettePreview() {
    if (const auto parameter = PreviewParameter()) {
        Vignettes()->EndVignette(parameter->VignetteDuration, m_isFlashDuration ? 0 : parameter->VignetteSmoothness,
                                 VignetteElement::Preview, Lifetime());
    }
}

void VignettePreviewer::OnEnabled() {
    if (const auto vignettes = Vignettes()) {
        vignettes->ReserveVignetteMode(Velin::VignetteMode::Preview, this);
    }
}

void VignettePreviewer::OnStarted() {
    const auto onButton = [this](Host::PointerKind kind) {
        return PointerEventsOf(*m_vignetteToggleButton, kind).Where([this] { return IsActiveAndEnabled(); });
    };
    onButton(Host::PointerKind::Enter).Subscribe([this] { StartVignettePreview(); }).AddTo(this);
    onButton(Host::PointerKind::Exit).Subscribe([this] { EndVignettePreview(); }).AddTo(this);
}

void VignettePreviewer::OnDisabled() {
    EndVignettePreview();
    if (const auto vignettes = Vignettes()) {
        vignettes->DisposeVignetteMode(this);
    }
}

}  // namespace Fennic::Solvane::SubMenu
