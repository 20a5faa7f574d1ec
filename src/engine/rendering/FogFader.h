// Fades the whole world into fog of one colour, and then restores the original fog:
//
//     FogFader fader(ColorDefine::White);
//     for (float t = 0; t < 1; t += Host::Clock::FrameTime()) {
//         fader.Apply(t);
//         co_await Host::NextFrame(token);
//     }                                               // `fader` restores the old fog in its destructor
#pragma once

#include "engine/rendering/FogSettings.h"

namespace Fennic::Solvane::Graphics {

class FogFader {
public:
    /// Starts from the current fog, or from clear air if there is none.
    explicit FogFader(const Host::Color& targetColor);
    FogFader(const FogFader&) = delete;
    FogFader& operator=(const FogFader&) = delete;

    /// Disposes of the fader unless that was done already.
    ~FogFader();

    /// Shows the fog at the point `t` of the fade: 0 is the fog at the start, 1 hides everything in the target colour.
    void Apply(float t) const;

    /// Restores the fog from before the fade. Every call does this again.
    void Dispose();

private:
    DepthFogSetting m_Original;
    DepthFogSetting m_start;
    Host::Color m_TargetColor;
    bool m_isDisposed = false;
};

/// A fog fader that also fades the sky and what is near the eye, through the global shader properties "_GlobalSkyColor"
/// and "_GlobalFogPower". Height fog gives way to it.
class WorldFader {
public:
    explicit WorldFader(const Host::Color& color);

    /// Disposes of the fader unless that was done already.
    ~WorldFader();

    /// Shows the world at the point `t` of the fade, from 0 (unchanged) to 1 (the target colour). The sky reaches the
    /// colour much earlier than the fog.
    void Apply(float t) const;

    /// Restores the fog, and sets both shader properties to zero, not to their earlier values.
    void Dispose();

private:
    Host::Color m_Color;
    FogFader m_FogFader;
    float m_StartGlobalFogPower;
    Host::Color m_StartGlobalSkyColor;
    bool m_isDisposed = false;
};

}  // namespace Fennic::Solvane::Graphics
