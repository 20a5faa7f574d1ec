/*
 * Builds a row of toggles for each of three settings and links every toggle to the setter of its
 * row. Creation clones the toggles from a prefab and subscribes to them; a toggle that turns on
 * then passes its choice's value to the picture or headset settings. Enabling goes the other way
 * and marks the toggles from the settings. The two directions share the order of choices and
 * toggles, so a row's choices must not be reordered or removed once its toggles exist.
 */
#include "debug/menu/view/VDRenderingPanel.h"

#include "host/base/Math.h"
#include "host/headset/Headset.h"
#include "host/objects/Clone.h"
#include "host/objects/Transform.h"
#include "host/panel/Toggle.h"
#include "host/picture/PictureSettings.h"
#include "platform/FFRStateController.h"

#include <fmt/format.h>

namespace Fennic::Velin::VelinDebug {

void VDRenderingPanel::SetMSAA(int samples) {
    Host::PictureSettings::Current().SetSamples(samples);
}

void VDRenderingPanel::SetRenderScale(float scale) {
    Host::PictureSettings::Current().SetRenderScale(scale);
}

void VDRenderingPanel::SetFixedFoveatedRendering(int level) {
    Host::Headset::Picture().foveationLevel = level;
    Host::Headset::Picture().isFoveationDynamic = true;
}

void VDRenderingPanel::OnCreated() {
    // Must come before the foveation row is built, since that makes one toggle for each choice it
    // finds.
    CreateFoveatedList();
    _toggleButtonsMsaa = InitOptions(_optionsMsaa, [this](float samples) { SetMSAA(Host::Round(samples)); });
    _toggleButtonsRenderScale = InitOptions(_optionsRenderScale, [this](float scale) { SetRenderScale(scale); });
    _toggleButtonsFFR = InitOptions(_optionsFixedFoveatedRendering,
                                    [this](float level) { SetFixedFoveatedRendering(Host::Round(level)); });
}

void VDRenderingPanel::OnEnabled() {
    const auto& settings = Host::PictureSettings::Current();
    const int foveation = Host::Headset::Picture().foveationLevel;
    SetToCurrentState(static_cast<float>(settings.Samples()), _optionsMsaa, _toggleButtonsMsaa);
    SetToCurrentState(settings.RenderScale(), _optionsRenderScale, _toggleButtonsRenderScale);
    SetToCurrentState(static_cast<float>(foveation), _optionsFixedFoveatedRendering, _toggleButtonsFFR);
}

void VDRenderingPanel::CreateFoveatedList() {
    using Level = Platform::FFRStateController::Mode;
    auto& choices = _optionsFixedFoveatedRendering.Params;
    // Authored choices take precedence; the enum's names and numbers fill in when there are none.
    if (choices.empty()) {
        for (int level = 0; level < std::to_underlying(Level::Count); ++level) {
            choices.push_back({Host::EnumText(static_cast<Level>(level)), static_cast<float>(level)});
        }
    }
}

VDRenderingPanel::Buttons VDRenderingPanel::InitOptions(const RenderingOptions& options,
                                                        const std::function<void(float)>& onSelected) {
    Buttons buttons;
    for (const RenderingOptions::Param& choice : options.Params) {
        const auto button = Host::Clone(_prefabToggleButton, options.ToggleParent);
        // A nameless choice of 0.8 is labelled "0.80". The object gets the same name as the label.
        button->SetLabelText(choice.Name.empty() ? fmt::format("{:.2f}", choice.Value) : choice.Name);
        button->SetObjectName(button->LabelText());
        button->ToggleComponent()->SetGroup(options.Group);
        // The handler and the value are copied into the subscription, because it outlives both
        // this call and the loop variable.
        TurnedOnAsObservable(button->ToggleComponent())
            .Subscribe([onSelected, value = choice.Value] { onSelected(value); })
            .AddTo(this);
        buttons.push_back(button);
    }
    return buttons;
}

// Silently: to show a setting must not write it, which would make foveation dynamic.
void VDRenderingPanel::SetToCurrentState(float current, const RenderingOptions& options, const Buttons& buttons) {
    for (std::size_t choice = 0; choice < buttons.size(); ++choice) {
        // Compared with a tolerance, as a scale such as 0.8 has no exact float. If no choice
        // matches the current value, the whole row is left off.
        buttons[choice]->ToggleComponent()->SetOnSilently(Host::NearlyEqual(options.Params[choice].Value, current));
    }
}

}  // namespace Fennic::Velin::VelinDebug
