// Shows the background as a flickering hologram while it is enabled. It applies to materials with the keyword
// "_BG_HOLOGRAM". Commands reach the enabled one, and what they change shows after the frame's updates:
//
//     if (const auto& hologram = ReproductionHologramParam::Instance()) { hologram->DistanceFadeRadius = 12; }
//
// Switching off any of them switches the hologram off, and empties `Instance()`.
#pragma once

#include "host/base/Color.h"
#include "host/frame/RunSlot.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Host {
class Texture;
}

namespace Fennic {

class ReproductionHologramParam final : public Host::Component {
    HOST_TYPE(ReproductionHologramParam, Host::Component, HOST_FIELD(NoiseColor), HOST_FIELD(m_NoiseTexture),
              HOST_FIELD(NoiseOffset), HOST_FIELD(NoiseProbabilly), HOST_FIELD(NoiseSpeed), HOST_FIELD(NoiseWidth),
              HOST_FIELD(FlushSpeed), HOST_FIELD(FlushMin), HOST_FIELD(FlushMax), HOST_FIELD(GritchIntensity),
              HOST_FIELD(DistanceFadeRate), HOST_FIELD(DistanceFadeRadius))

public:
    /// The one that was enabled last; empty when none is.
    static const Host::Ref<ReproductionHologramParam>& Instance() { return s_Instance; }

    // Bands of light run up the surfaces, where the noise texture is darker than the probability.
    Host::Color NoiseColor{1, 1, 1};
    float NoiseOffset = 0;      // shifts the bands, in heights of the texture
    float NoiseProbabilly = 0;  // from 0 (no bands) to 1
    float NoiseSpeed = 0;       // in heights of the texture per second
    float NoiseWidth = 0;       // how many metres the height of the texture covers

    // The brightness of the surfaces swings between two factors. With both at 0, only the bands are seen.
    float FlushSpeed = 0;  // in radians per second
    float FlushMin = 0;
    float FlushMax = 0;

    float GritchIntensity = 0;  // how far the bands jump now and then, in heights of the texture

    // Surfaces darken with their distance from the eye.
    float DistanceFadeRate = 0;    // from 0 (not at all) to 1 (black at the radius)
    float DistanceFadeRadius = 0;  // in metres
    Host::RunSlot RadiusChanging;  // for whoever moves the radius over time

private:
    void OnEnabled() override;
    void OnLateFrame() override { Write(); }
    void OnDisabled() override;
    void Write() const;

    static inline Host::Ref<ReproductionHologramParam> s_Instance;

    Host::Ref<Host::Texture> m_NoiseTexture;
};

}  // namespace Fennic
