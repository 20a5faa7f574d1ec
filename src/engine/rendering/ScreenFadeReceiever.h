// Makes the engine's fades visible: it copies the three fade colours of the `VelinScreenController` to the fade effects
// of a volume. The permanent scene has one:
//
//     { "$type": "ScreenVolume", "m_effects": [
//         { "$type": "ColorFade" }, { "$type": "ColorFadeBlink" }, { "$type": "ColorAutoFadeBlink" } ] },
//     { "$type": "ScreenFadeReceiever", "m_FadeVolume": "#fades" }
//
// The effects stay transparent until the engine starts. If the volume lacks one of the effects, that fade is not shown.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Host {
class ScreenVolume;
}

namespace Fennic::Velin {

class ScreenFadeReceiever final : public Host::Component {
    HOST_TYPE(ScreenFadeReceiever, Host::Component, HOST_FIELD(m_distanceFromNearPlane), HOST_FIELD(m_FadeVolume))

private:
    void OnStarted() override;

    /// Keeps the volume's `Effect` at the blended colour that the controller's method `stack` returns.
    template <class Effect>
    void Follow(auto stack);

    float m_distanceFromNearPlane = 0.03f;  // has no effect: fades cover the finished picture
    Host::Ref<Host::ScreenVolume> m_FadeVolume;
};

}  // namespace Fennic::Velin
