/*
 * Previews the vignette strength of one toggle button while the laser is on it. Enabling reserves
 * the preview mode, the button's enter and exit events start and end the preview, and disabling
 * ends it and gives the mode back. The drawing is left to the `VignetteContainer`, under the
 * element `Preview`.
 */
#include "game/menus/settings/VignettePreviewer.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/player/locomotion/DataLocomotionParameter.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/rendering/VignetteContainer.h"
#include "game/menus/settings/ToggleButtons.h"

namespace Fennic::Solvane::SubMenu {
namespace {

using Velin::VignetteContainer;
using Velin::VignetteElement;

/// Empty when no preview can be shown.
Host::Ref<Velin::DataLocomotionParameter> PreviewParameter() {
    // The container is tested here too, so a caller that gets a parameter may use
    // `VignetteContainer::Find()` without a test of its own.
    const auto locomotion = Velin::LocomotionController::Find();
    return locomotion && VignetteContainer::Find() ? locomotion->CurrentParameter() : nullptr;
}

}  // namespace

void VignettePreviewer::StartVignettePreview() {
    if (const auto parameter = PreviewParameter()) {
        // The button's value is a setting, so it is first converted to the strength that is shown.
        const float strength = Velin::LocomotionController::ShownVignetteStrength(m_vignetteToggleButton->Value());
        if (!m_isFlashDuration) {  // the fade out begins at the element's maximum, which is 0 at first
            VignetteContainer::Find()->UpdateVignetteMaxStrength(strength, VignetteElement::Preview);
        }
        VignetteContainer::Find()->StartVignette(strength, m_isFlashDuration ? 0 : parameter->VignetteDuration,
                                                 parameter->VignetteSmoothness, VignetteElement::Preview, Lifetime());
    }
}

void VignettePreviewer::EndVignettePreview() {
    if (const auto parameter = PreviewParameter()) {
        VignetteContainer::Find()->EndVignette(parameter->VignetteDuration,
                                               m_isFlashDuration ? 0 : parameter->VignetteSmoothness,
                                               VignetteElement::Preview, Lifetime());
    }
}

void VignettePreviewer::OnEnabled() {
    if (const auto vignettes = VignetteContainer::Find()) {
        // `this` is the key of the reservation, and `OnDisabled` must pass the same one.
        vignettes->ReserveVignetteMode(Velin::VignetteMode::Preview, this);
    }
}

void VignettePreviewer::OnStarted() {
    const auto onButton = [this](Host::PointerKind kind) {
        // Drops events that come while the previewer is disabled, so that no preview starts after
        // the mode was given back.
        return PointerEventsOf(*m_vignetteToggleButton, kind).Where([this] { return IsActiveAndEnabled(); });
    };
    onButton(Host::PointerKind::Enter).Subscribe([this] { StartVignettePreview(); }).AddTo(this);
    onButton(Host::PointerKind::Exit).Subscribe([this] { EndVignettePreview(); }).AddTo(this);
}

void VignettePreviewer::OnDisabled() {
    // If the previewer is disabled under the laser, the later exit event is filtered out, so the
    // preview must end here, while the mode is still reserved.
    EndVignettePreview();
    if (const auto vignettes = VignetteContainer::Find()) {
        vignettes->DisposeVignetteMode(this);
    }
}

}  // namespace Fennic::Solvane::SubMenu
