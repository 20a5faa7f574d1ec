// A panel of the debug screen that switches anti-aliasing, render scale and foveation among authored choices:
//
//     "_optionsMsaa": { "ToggleParent": "#samples", "Group": "#samples",
//                       "Params": [ { "Name": "Off", "Value": 1 }, { "Name": "4x", "Value": 4 } ] }
//
// A choice acts at once, and nothing is stored. Each time the panel is enabled, it marks the choices that are in use.
#pragma once

#include "debug/menu/VDControls.h"

#include <functional>

namespace Host {
class ToggleGroup;
}

namespace Fennic::Velin::VelinDebug {

/// The toggle of one choice.
class VDRenderToggleButton final : public BaseVDToggleButtonIndexed {
    HOST_TYPE(VDRenderToggleButton, BaseVDToggleButtonIndexed)
};

class VDRenderingPanel final : public Host::Component {
    HOST_TYPE(VDRenderingPanel, Host::Component, HOST_FIELD(_prefabToggleButton), HOST_FIELD(_optionsMsaa),
              HOST_FIELD(_optionsRenderScale), HOST_FIELD(_optionsFixedFoveatedRendering), HOST_OPERATION(SetMSAA),
              HOST_OPERATION(SetRenderScale), HOST_OPERATION(SetFixedFoveatedRendering))

public:
    /// The choices for one setting.
    struct RenderingOptions {
        HOST_TYPE(RenderingOptions, void, HOST_FIELD(Params), HOST_FIELD(ToggleParent), HOST_FIELD(Group))

        struct Param {
            HOST_TYPE(Param, void, HOST_FIELD(Name), HOST_FIELD(Value))

            std::string Name;  // if empty, the toggle shows the value with two decimals
            float Value = 0;
        };

        std::vector<Param> Params;
        Host::Ref<Host::Transform> ToggleParent;
        Host::Ref<Host::ToggleGroup> Group;
    };

    /// Sets the number of samples for each pixel; 1 is no anti-aliasing.
    void SetMSAA(int samples);

    /// Sets how many pixels are drawn along each edge for one that is shown.
    void SetRenderScale(float scale);

    /// Sets the headset's foveation level, from 0 to 4, and makes foveation dynamic.
    void SetFixedFoveatedRendering(int level);

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    using Buttons = std::vector<Host::Ref<VDRenderToggleButton>>;

    void CreateFoveatedList();
    Buttons InitOptions(const RenderingOptions& options, const std::function<void(float)>& onSelected);
    static void SetToCurrentState(float current, const RenderingOptions& options, const Buttons& buttons);

    Host::Ref<VDRenderToggleButton> _prefabToggleButton;
    RenderingOptions _optionsMsaa;
    RenderingOptions _optionsRenderScale;
    RenderingOptions _optionsFixedFoveatedRendering;  // without choices it gets the headset's five levels

    // The toggles, in the order of their choices.
    Buttons _toggleButtonsMsaa;
    Buttons _toggleButtonsRenderScale;
    Buttons _toggleButtonsFFR;
};

}  // namespace Fennic::Velin::VelinDebug
