// Lets the whole world sink into fog of one colour, and puts the fog back as it was:
//
//     FogFader fader(ColorDefine::White);
//     for (float t = 0; t < 1; t += Host::Clock::FrameTime()) {
//         fader.Apply(t);
//         co_await Host::NextFrame(token);
//     }                                               // the old fog is back when `fader` goes, cancelled or not
#pragma once

#include "engine/rendering/FogSettings.h"

namespace Fennic::Solvane::Graphics {

class FogFader {
public:
    /// Starts from the fog that is shown now, or from clear air when there is none.
    explicit FogFader(const Host::Color& targetColor);
    FogFader(const FogFader&) = delete;
    FogFader& operator=(const FogFader&) = delete;

    /// Disposes of the fader unless that was done already.
    ~FogFader();

    /// Shows the fog between its start (0) and a wall of the target colour (1).
    void Apply(float t) const;

    /// Restores the fog that the fader found. Each call does so anew.
    void Dispose();

private:
    DepthFogSetting m_Original;
    DepthFogSetting m_start;
    Host::Color m_TargetColor;
    bool m_isDisposed = false;
};

/// A fog fader that also tells sky shaders how far the fade has come, through the globals "_GlobalFogPower" and
/// "_GlobalSkyColor". The stock look does not read them.
class WorldFader {
public:
    explicit WorldFader(const Host::Color& color);

    /// Disposes of the fader unless that was done already.
    ~WorldFader();

    /// Shows the world between its start (0) and the colour (1). The sky gets there far earlier than the fog.
    void Apply(float t) const;

    /// Restores the fog, and sets both globals to zero, whatever they were before.
    void Dispose();

private:
    Host::Color m_Color;
    FogFader m_FogFader;
    float m_StartGlobalFogPower;
    Host::Color m_StartGlobalSkyColor;
    bool m_isDisposed = false;
};

}  // namespace Fennic::Solvane::Graphics
