// The gauge on the visor that fills while the player holds the button of the extended dream. It looks active if the
// area has a dream version that he can enter, and sepia otherwise. `ExtendedDreamSystem` calls these functions in this
// order:
//
//     m_pin->Display(area->GetAreaStatus(), isInsideArea);
//     m_pin->SetGauge(0.5f);                          // in every frame
//     m_pin->CrossFadePinImage();                     // when the hold completes
//     m_pin->FadeOut();
//
// Its object must be active in the scene file. It deactivates itself when it is created.
#pragma once

#include "game/exploration/dream/ExtendedDreamTable.h"
#include "host/objects/Component.h"
#include "host/tweens/Sequence.h"

#include <array>
#include <string>

namespace Host {
class Material;
class SpriteVisual;
}  // namespace Host

namespace Fennic::Solvane::Visor {

class PinDeviceDisplayer final : public Host::Component {
    HOST_TYPE(PinDeviceDisplayer, Host::Component, HOST_FIELD(_fadeInDuration), HOST_FIELD(_crossFadeDuration),
              HOST_FIELD(_fadeOutDuration), HOST_FIELD(_gaugeBaseImage), HOST_FIELD(_gaugeImage),
              HOST_FIELD(_normalPinImage), HOST_FIELD(_completePinImage), HOST_FIELD(_gaugeBaseSepiaImage),
              HOST_FIELD(_pinSepiaImage), HOST_FIELD(_outerRing), HOST_FIELD(_outerRingSepia),
              HOST_FIELD(m_gageParamName), HOST_FIELD(m_maxGaugeValue), HOST_FIELD(m_seStartUI),
              HOST_FIELD(m_seNotValid))

    using Sprite = Host::Ref<Host::SpriteVisual>;

public:
    /// Fades the gauge in and plays its sound. It looks active if `isValid` is set and the status allows a change.
    void Display(AreaStatus areaStatus, bool isValid);

    /// Sets how full the gauge is, from 0 to `m_maxGaugeValue`.
    void SetGauge(float fillAmount);

    /// Fades from the normal pin to the one for a completed hold.
    void CrossFadePinImage();

    /// Fades the gauge out and then deactivates its object, unless it is displayed again before that.
    void FadeOut();

protected:
    void OnCreated() override;

private:
    std::array<Sprite, 6> Sprites() const;
    void ShowLook(bool isActiveLook);

    /// Plays the fade and stops the one that is running.
    void Play(Host::Sequence fade);

    float _fadeInDuration = 0.1f;  // all times are in seconds
    float _crossFadeDuration = 0.1f;
    float _fadeOutDuration = 0.1f;

    Sprite _gaugeBaseImage;
    Sprite _gaugeImage;
    Sprite _normalPinImage;
    Sprite _completePinImage;
    Sprite _gaugeBaseSepiaImage;
    Sprite _pinSepiaImage;
    Host::Ref<Host::SceneObject> _outerRing;
    Host::Ref<Host::SceneObject> _outerRingSepia;

    std::string m_gageParamName = "_FillAmount";  // a parameter of the gauge's material
    float m_maxGaugeValue = 1;
    std::string m_seStartUI = "SE_cmn_UIoperation_11";
    std::string m_seNotValid = "SE_cmn_UIdream_ng";

    Host::Ref<Host::Material> m_gageMaterial;
    Host::Tween _fadeSequence;
};

}  // namespace Fennic::Solvane::Visor
