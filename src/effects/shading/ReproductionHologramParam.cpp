/*
 * Copies the component's fields into shader globals on enabling and again in each late frame, so
 * code that changes a field needs no further call.
 */
#include "effects/shading/ReproductionHologramParam.h"

#include "engine/rendering/ShaderGlobalProperty.h"

namespace Fennic {

void ReproductionHologramParam::OnEnabled() {
    s_Instance = this;
    // Writes at once, so that the globals do not wait for the first late frame.
    Write();
}

void ReproductionHologramParam::OnDisabled() {
    s_Instance = nullptr;
    ShaderGlobalProperty::DisableReproductionBGHologram();
}

void ReproductionHologramParam::Write() const {
    ShaderGlobalProperty::SetReproductionBGHologram(NoiseColor, m_NoiseTexture, NoiseOffset, NoiseProbabilly,
                                                    NoiseSpeed, NoiseWidth, FlushSpeed, FlushMin, FlushMax,
                                                    GritchIntensity, DistanceFadeRate, DistanceFadeRadius);
}

}  // namespace Fennic
