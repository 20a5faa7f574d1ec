/*
 * Carries fog records to the renderer: depth fog through the current atmosphere, height fog
 * through global shader keywords and values. `BlendFrom` only fills a record, so the picture does
 * not change until `Apply`. The caller passes the depth fog's colour to the height fog, which has
 * no other link to it.
 */
#include "engine/rendering/FogSettings.h"

#include "host/base/Math.h"
#include "host/picture/materials/ShaderValues.h"

#include <algorithm>

namespace Fennic::Solvane::Graphics {
namespace {

using Host::Lerp;

const int HightFogParams = Host::PropertyId("_HightFogParams");
const int HightFogAnimationParams = Host::PropertyId("_HightFogAnimationParams");
const int HightFogColor = Host::PropertyId("_HightFogColor");
const int HightFogAttenCameraParam = Host::PropertyId("_HightFogAttenCameraParam");
const int HightFogAttenPointParam = Host::PropertyId("_HightFogAttenPointParam");
const int HightFogAttenPointPosition = Host::PropertyId("_HightFogAttenPointPosition");
const int HightFogReverse = Host::PropertyId("_HightFogReverse");

/// Packs the band in which the fog sets in as its near distance and 1 / width.
glm::vec4 Attenuation(float minDistance, float maxDistance) {
    // The lower limit on the width prevents a division by zero. Distances of 5 and 25 give {5,
    // 0.05}, while equal or swapped ones give a factor of about 100000, practically a hard edge at
    // the near distance.
    return {minDistance, 1 / std::max(maxDistance - minDistance, 0.00001f), 0, 0};
}

}  // namespace

// ---- Depth fog ----

void DepthFogSetting::CaptureFromScene() {
    const Host::Atmosphere& air = Host::Atmosphere::Current();
    m_IsEnabled = air.isFogOn;
    m_Color = air.fogColor;
    m_Mode = air.fogMode;
    m_Density = air.fogDensity;
    m_Start = air.fogStart;
    m_End = air.fogEnd;
}

void DepthFogSetting::Apply() const {
    Host::Atmosphere& air = Host::Atmosphere::Current();
    air.isFogOn = m_IsEnabled;
    air.fogColor = m_Color;
    air.fogMode = m_Mode;
    air.fogDensity = m_Density;
    air.fogStart = m_Start;
    air.fogEnd = m_End;
}

void DepthFogSetting::BlendFrom(const DepthFogSetting& a, const DepthFogSetting& b, float rate) {
    // Each field depends only on the same field of `a` and `b`, so this record may itself be one
    // of them. The flag ignores the rate: if only `b` is enabled, rate 0 already shows the stored
    // values of `a`.
    m_IsEnabled = a.m_IsEnabled || b.m_IsEnabled;
    m_Color = Lerp(a.m_Color, b.m_Color, rate);
    // A mode cannot be mixed, so it switches halfway. Density and distances are blended regardless
    // of the mode, so both kinds of fog have values at the switch.
    m_Mode = rate < 0.5f ? a.m_Mode : b.m_Mode;
    m_Density = Lerp(a.m_Density, b.m_Density, rate);
    m_Start = Lerp(a.m_Start, b.m_Start, rate);
    m_End = Lerp(a.m_End, b.m_End, rate);
}

// ---- Height fog ----

void HightFogSetting::Apply(const Host::Color& depthFogColor) const {
    Host::ShaderValues& globals = Host::ShaderGlobals();
    // The keyword is written before the early return, because a disabled record must switch off
    // the fog of an earlier one. The remaining values then stay as they were.
    globals.SetKeyword(KEYWORD_ENABLE_HIGHT_FOG, m_IsEnabled);
    if (!m_IsEnabled) {
        return;
    }
    globals.SetFloat(HightFogReverse, m_IsReversed ? 1 : 0);
    globals.SetColor(HightFogColor, ToLinear(m_IsOverrideFogColor ? m_Color : depthFogColor));
    // A bottom of 0 and a top of 300 give {0, 1/300}, so a height of 150 is at share 0.5. The
    // divisor has no lower limit here, so the two heights must differ.
    globals.SetVector(HightFogParams, {m_Bottom, 1 / (m_Top - m_Bottom), 0, 0});

    globals.SetKeyword(KEYWORD_ENABLE_HIGHT_FOG_ATTENUATION_FROM_CAMERA, IsAttenuationFromCamera);
    if (IsAttenuationFromCamera) {
        globals.SetVector(HightFogAttenCameraParam, Attenuation(m_MinDistanceFromCamera, m_MaxDistanceFromCamera));
    }

    // An empty anchor counts as no attenuation, which also keeps its position from being read
    // below.
    const bool isAnchored = IsAttenuationFromPoint && m_AttenuationAnchor;
    globals.SetKeyword(KEYWORD_ENABLE_HIGHT_FOG_ATTENUATION_FROM_POINT, isAnchored);
    if (isAnchored) {
        globals.SetVector(HightFogAttenPointParam, Attenuation(m_MinDistanceFromPoint, m_MaxDistanceFromPoint));
        globals.SetVector(HightFogAttenPointPosition, {m_AttenuationAnchor->Position(), 0});
    }

    globals.SetKeyword(KEYWORD_ENABLE_HIGHT_FOG_ANIMATION, m_IsEnabledAnimation);
    if (m_IsEnabledAnimation) {
        // The range fills the last two components: the defaults give {1, 1, -0.15, 0.15}.
        globals.SetVector(HightFogAnimationParams, {m_AnimationNoiseScale, m_AnimationSpeed, m_AnimationRange});
    }
}

void HightFogSetting::BlendFrom(const HightFogSetting& a, const HightFogSetting& b, float rate) {
    m_IsEnabled = a.m_IsEnabled || b.m_IsEnabled;
    m_IsOverrideFogColor = a.m_IsOverrideFogColor || b.m_IsOverrideFogColor;
    m_Color = Lerp(a.m_Color, b.m_Color, rate);
    m_Bottom = Lerp(a.m_Bottom, b.m_Bottom, rate);
    m_Top = Lerp(a.m_Top, b.m_Top, rate);
    m_IsReversed = a.m_IsReversed || b.m_IsReversed;

    m_IsEnabledAnimation = a.m_IsEnabledAnimation || b.m_IsEnabledAnimation;
    m_AnimationNoiseScale = Lerp(a.m_AnimationNoiseScale, b.m_AnimationNoiseScale, rate);
    m_AnimationSpeed = Lerp(a.m_AnimationSpeed, b.m_AnimationSpeed, rate);
    m_AnimationRange = Lerp(a.m_AnimationRange, b.m_AnimationRange, rate);

    IsAttenuationFromCamera = a.IsAttenuationFromCamera || b.IsAttenuationFromCamera;
    m_MinDistanceFromCamera = Lerp(a.m_MinDistanceFromCamera, b.m_MinDistanceFromCamera, rate);
    m_MaxDistanceFromCamera = Lerp(a.m_MaxDistanceFromCamera, b.m_MaxDistanceFromCamera, rate);

    IsAttenuationFromPoint = a.IsAttenuationFromPoint || b.IsAttenuationFromPoint;
    // The anchor switches halfway instead of moving, so two different anchors make the clear area
    // jump at rate 0.5.
    m_AttenuationAnchor = rate < 0.5f ? a.m_AttenuationAnchor : b.m_AttenuationAnchor;
    m_MinDistanceFromPoint = Lerp(a.m_MinDistanceFromPoint, b.m_MinDistanceFromPoint, rate);
    m_MaxDistanceFromPoint = Lerp(a.m_MaxDistanceFromPoint, b.m_MaxDistanceFromPoint, rate);
}

}  // namespace Fennic::Solvane::Graphics
