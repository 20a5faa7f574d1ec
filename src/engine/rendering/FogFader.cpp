/*
 * Fades the scene into one colour through the current atmosphere and the global shader values.
 * Both faders record the starting state in their constructors, and `Apply` blends from that
 * record, so calls do not build on each other and `t` may move either way.
 */
#include "engine/rendering/FogFader.h"

#include "host/base/Math.h"
#include "host/picture/materials/ShaderValues.h"

#include <cmath>
#include <limits>

namespace Fennic::Solvane::Graphics {
namespace {

const int GlobalFogPower = Host::PropertyId("_GlobalFogPower");
const int GlobalSkyColor = Host::PropertyId("_GlobalSkyColor");

constexpr float ThickestDensity = 2.5f;

constexpr DepthFogSetting ClearAir{
    .m_IsEnabled = true, .m_Color = {0, 0, 0}, .m_Mode = Host::FogMode::ExponentialSquared};

}  // namespace

// ---- Fog ----

FogFader::FogFader(const Host::Color& targetColor) : m_TargetColor(targetColor) {
    m_Original.CaptureFromScene();
    // With fog off, the fade starts from `ClearAir` at density 0, so the unused settings of that
    // fog do not show. `m_Original` still keeps them for `Dispose`.
    m_start = m_Original.Enabled() ? m_Original : ClearAir;
}

FogFader::~FogFader() {
    if (!m_isDisposed) {
        Dispose();
    }
}

void FogFader::Apply(float t) const {
    Host::Atmosphere& air = Host::Atmosphere::Current();
    air.isFogOn = true;
    air.fogMode = m_start.Mode();
    air.fogColor = Lerp(m_start.GetColor(), m_TargetColor, t);
    if (air.fogMode == Host::FogMode::Linear) {
        air.fogStart = Host::Lerp(m_start.Start(), 0, t);
        // At `t` 0.5, a start of 5 and an end of 40 become 2.5 and about 20. The target end is the
        // smallest positive float, just above the target start of 0.
        air.fogEnd = Host::Lerp(m_start.End(), std::numeric_limits<float>::denorm_min(), t);
    } else {
        air.fogDensity = Host::Lerp(m_start.Density(), ThickestDensity, t);
    }
}

void FogFader::Dispose() {
    m_isDisposed = true;
    m_Original.Apply();
}

// ---- Fog and sky ----

WorldFader::WorldFader(const Host::Color& color)
    : m_Color(color),
      m_FogFader(color),
      m_StartGlobalFogPower(Host::ShaderGlobals().GetFloat(GlobalFogPower)),
      m_StartGlobalSkyColor(Host::ShaderGlobals().GetColor(GlobalSkyColor)) {}

WorldFader::~WorldFader() {
    if (!m_isDisposed) {
        Dispose();
    }
}

void WorldFader::Apply(float t) const {
    // Rises steeply at first: `t` 0.1 gives 1 - 0.9^10, about 0.65, and 0.5 gives about 0.999.
    const float skyRate = 1 - std::pow(1 - t, 10.0f);
    Host::ShaderGlobals().SetFloat(GlobalFogPower, Host::Lerp(m_StartGlobalFogPower, 1, t));
    Host::ShaderGlobals().SetColor(GlobalSkyColor, Lerp(m_StartGlobalSkyColor, m_Color, skyRate));
    m_FogFader.Apply(t);
}

void WorldFader::Dispose() {
    m_isDisposed = true;
    Host::ShaderGlobals().SetFloat(GlobalFogPower, 0);
    Host::ShaderGlobals().SetColor(GlobalSkyColor, {});
    // This also marks the inner fader as disposed, so its destructor does not restore the fog a
    // second time.
    m_FogFader.Dispose();
}

}  // namespace Fennic::Solvane::Graphics
