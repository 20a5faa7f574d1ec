// The assets that set up a render mode: its own materials, and how it shows the entity's alpha.
//
//     {"$type": "DataMaterialRendererHolo", "Materials": ["Effects/HologramLight"], "m_glitchChance": 0.2}
#pragma once

#include "engine/entities/looks/MaterialCopies.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <string>

namespace Fennic::Velin {

class BaseDataMaterialRenderer : public Host::Object {
    HOST_TYPE(BaseDataMaterialRenderer, Host::Object, HOST_FIELD(Materials), HOST_FIELD(m_propertyAlpha),
              HOST_FIELD(m_alphaInvisibleValue))

public:
    /// The shader property that receives the entity's alpha in this mode.
    const std::string& PropertyAlpha() const { return m_propertyAlpha; }

    /// The value of that property at which the entity is invisible: 0, or 1 for an inverted property.
    float AlphaInvisibleValue() const { return m_alphaInvisibleValue; }

    /// The hologram modes draw the entity with the first of these. The other modes ignore them.
    Velin::Materials Materials;

protected:
    BaseDataMaterialRenderer() = default;

private:
    std::string m_propertyAlpha = "_Alpha";
    float m_alphaInvisibleValue = 0;
};

class DataMaterialRenderer final : public BaseDataMaterialRenderer {
    HOST_TYPE(DataMaterialRenderer, BaseDataMaterialRenderer)
};

class DataMaterialRendererDitherOutline final : public BaseDataMaterialRenderer {
    HOST_TYPE(DataMaterialRendererDitherOutline, BaseDataMaterialRenderer)
};

class DataMaterialRendererMonochromeHolo final : public BaseDataMaterialRenderer {
    HOST_TYPE(DataMaterialRendererMonochromeHolo, BaseDataMaterialRenderer)
};

class DataMaterialRendererHolo final : public BaseDataMaterialRenderer {
    HOST_TYPE(DataMaterialRendererHolo, BaseDataMaterialRenderer, HOST_FIELD(m_isGlitchOnStart),
              HOST_FIELD(m_glitchChance), HOST_FIELD(m_minDuration), HOST_FIELD(m_maxDuration),
              HOST_FIELD(m_minIntensity), HOST_FIELD(m_maxIntensity), HOST_FIELD(m_minIntensityLarge),
              HOST_FIELD(m_maxIntensityLarge), HOST_FIELD(m_intensityFieldName))

public:
    /// Whether the hologram glitches now and then from the first time that it is shown.
    bool IsGlitchOnStart() const { return m_isGlitchOnStart; }

    /// The probability of a glitch, from 0 to 1, which is applied ten times a second.
    float GlitchChance() const { return m_glitchChance; }

    /// The shortest and longest duration of a glitch, in seconds.
    float MinDuration() const { return m_minDuration; }
    float MaxDuration() const { return m_maxDuration; }

    /// The smallest and largest strength of a glitch, and the shader property that receives it.
    float MinIntensity() const { return m_minIntensity; }
    float MaxIntensity() const { return m_maxIntensity; }
    const std::string& IntensityFieldName() const { return m_intensityFieldName; }

    /// The smallest and largest strength of a large glitch. No mode uses them.
    float MinIntensityLarge() const { return m_minIntensityLarge; }
    float MaxIntensityLarge() const { return m_maxIntensityLarge; }

private:
    bool m_isGlitchOnStart = true;
    float m_glitchChance = 0.1f;
    float m_minDuration = 0.05f;
    float m_maxDuration = 0.1f;
    float m_minIntensity = 0.07f;
    float m_maxIntensity = 0.1f;
    float m_minIntensityLarge = 0.5f;
    float m_maxIntensityLarge = 0.6f;
    std::string m_intensityFieldName = "_GlitchIntensity";
};

}  // namespace Fennic::Velin
