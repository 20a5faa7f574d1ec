// The settings for the two fogs of a scene: depth fog, which becomes denser with distance, and height fog, which lies
// between two heights.
//
//     { "m_IsEnabled": true, "m_Mode": "Linear", "m_Color": "#8090A0", "m_Start": 5, "m_End": 40 }
//
// `Apply` shows the fog of a record. To change fog smoothly, blend two records in every frame:
//
//     m_shown.BlendFrom(m_calm, m_stormy, rate);
//     m_shown.Apply();
#pragma once

#include "host/base/Color.h"
#include "host/objects/Ref.h"
#include "host/objects/Transform.h"
#include "host/objects/types/Type.h"
#include "host/picture/Atmosphere.h"

#include <glm/vec2.hpp>

#include <string_view>

namespace Fennic::Solvane::Graphics {

struct DepthFogSetting {
    HOST_TYPE(DepthFogSetting, void, HOST_FIELD(m_IsEnabled), HOST_FIELD(m_Color), HOST_FIELD(m_Mode),
              HOST_FIELD(m_Density), HOST_FIELD(m_Start), HOST_FIELD(m_End))

    bool Enabled() const { return m_IsEnabled; }
    const Host::Color& GetColor() const { return m_Color; }
    Host::FogMode Mode() const { return m_Mode; }
    float Density() const { return m_Density; }
    float Start() const { return m_Start; }
    float End() const { return m_End; }

    /// Copies the current fog into this record.
    void CaptureFromScene();

    /// Shows this fog.
    void Apply() const;

    void CopyFrom(const DepthFogSetting& setting) { *this = setting; }

    /// Sets this record to a blend of `a` (rate 0) and `b` (rate 1). It is enabled if either is enabled, and takes the
    /// mode of `b` from rate 0.5 on.
    void BlendFrom(const DepthFogSetting& a, const DepthFogSetting& b, float rate);

    bool m_IsEnabled = false;
    Host::Color m_Color{};
    Host::FogMode m_Mode = Host::FogMode::None;  // the default `None` draws no fog, even if enabled
    float m_Density = 0;                         // per metre, for the exponential modes
    float m_Start = 0;                           // metres from the eye at which linear fog begins
    float m_End = 0;                             // metres from the eye at which linear fog hides everything
};

struct HightFogSetting {
    HOST_TYPE(HightFogSetting, void, HOST_FIELD(m_IsEnabled), HOST_FIELD(m_IsOverrideFogColor), HOST_FIELD(m_Color),
              HOST_FIELD(m_Bottom), HOST_FIELD(m_Top), HOST_FIELD(m_IsReversed), HOST_FIELD(m_IsEnabledAnimation),
              HOST_FIELD(m_AnimationNoiseScale), HOST_FIELD(m_AnimationSpeed), HOST_FIELD(m_AnimationRange),
              HOST_FIELD(IsAttenuationFromCamera), HOST_FIELD(m_MinDistanceFromCamera),
              HOST_FIELD(m_MaxDistanceFromCamera), HOST_FIELD(IsAttenuationFromPoint), HOST_FIELD(m_AttenuationAnchor),
              HOST_FIELD(m_MinDistanceFromPoint), HOST_FIELD(m_MaxDistanceFromPoint))

    static constexpr std::string_view KEYWORD_ENABLE_HIGHT_FOG = "_ENABLE_HIGHT_FOG";
    static constexpr std::string_view KEYWORD_ENABLE_HIGHT_FOG_ANIMATION = "_ENABLE_HIGHT_FOG_ANIMATION";
    static constexpr std::string_view KEYWORD_ENABLE_HIGHT_FOG_ATTENUATION_FROM_CAMERA =
        "_ENABLE_HIGHT_FOG_ATTENUATION_FROM_CAMERA";
    static constexpr std::string_view KEYWORD_ENABLE_HIGHT_FOG_ATTENUATION_FROM_POINT =
        "_ENABLE_HIGHT_FOG_ATTENUATION_FROM_POINT";

    /// Shows this fog, in `depthFogColor` unless `m_IsOverrideFogColor` is set. Later movements of the anchor have no
    /// effect until the next call.
    void Apply(const Host::Color& depthFogColor) const;

    void CopyFrom(const HightFogSetting& setting) { *this = setting; }

    /// Sets this record to a blend of `a` (rate 0) and `b` (rate 1). Each flag is set if it is set in either record,
    /// and the anchor is that of `b` from rate 0.5 on.
    void BlendFrom(const HightFogSetting& a, const HightFogSetting& b, float rate);

    bool m_IsEnabled = false;
    bool m_IsOverrideFogColor = false;  // use `m_Color` instead of the depth fog's colour
    Host::Color m_Color{0.5f, 0.5f, 0.5f};
    float m_Bottom = 0;         // the world height at which the fog is densest, in metres
    float m_Top = 300;          // the world height at which it ends, in metres; must be above the bottom
    bool m_IsReversed = false;  // the fog is densest at the top instead

    // Noise that moves through the fog, so that its surface swells.
    bool m_IsEnabledAnimation = false;
    float m_AnimationNoiseScale = 1;            // 1 for swells of about 2.5 metres; higher values make finer ones
    float m_AnimationSpeed = 1;                 // in m/s at a noise scale of 1
    glm::vec2 m_AnimationRange{-0.15f, 0.15f};  // how far they sink and rise, as shares of the fog's height

    // Keeps the air around the camera clear: no fog up to the minimum distance, full fog from the maximum distance on,
    // in metres.
    bool IsAttenuationFromCamera = false;
    float m_MinDistanceFromCamera = 0;
    float m_MaxDistanceFromCamera = 0;

    // Keeps the air around `m_AttenuationAnchor` clear in the same way. Without an anchor it has no effect.
    bool IsAttenuationFromPoint = false;
    Host::Ref<Host::Transform> m_AttenuationAnchor{};
    float m_MinDistanceFromPoint = 0;
    float m_MaxDistanceFromPoint = 0;
};

}  // namespace Fennic::Solvane::Graphics
