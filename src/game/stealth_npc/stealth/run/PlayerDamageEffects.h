// The effects that the player sees when he is hit: a flash over the whole view, and a vignette that narrows with each
// hit.
#pragma once

#include "host/objects/Component.h"
#include "host/picture/ScreenEffects.h"

namespace Fennic {
class ColorBlendElement;
}

namespace Fennic::Solvane::Stealth {

class PlayerDamageEffect final : public Host::Component {
    HOST_TYPE(PlayerDamageEffect, Host::Component, HOST_FIELD(m_durationFlash), HOST_FIELD(m_colorDamageFlash),
              HOST_OPERATION(DoFlash))

public:
    /// Replaces a flash that still fades. Does nothing before the engine is ready.
    void DoFlash();

private:
    void OnStarted() override;
    void OnDestroyed() override;

    float m_durationFlash = 0.75f;  // in unscaled seconds
    Host::Color m_colorDamageFlash{1, 0, 0, 0.5f};
    std::shared_ptr<ColorBlendElement> m_blendElementRedFlash;
};

/// Holds the vignette mode `Stealth` while it is enabled. Switching it off and on clears the view for a new run. It
/// gives way while the comfort vignette of locomotion shows.
class StealthPlayerVignette final : public Host::Component {
    HOST_TYPE(StealthPlayerVignette, Host::Component, HOST_FIELD(TargetColorMode), HOST_FIELD(TargetColor),
              HOST_FIELD(TargetSmoothness), HOST_FIELD(TargetDuration), HOST_FIELD(TargetRounded),
              HOST_FIELD(TargetIntensityList))

public:
    /// Fades to the strength at this index, or to the last one. Does nothing with an empty list, or while it is
    /// disabled.
    Host::Task<> PlayVignette(int index, Host::CancellationToken token = {});

    Host::Vignette::ColorModes TargetColorMode = Host::Vignette::ColorModes::Default;
    Host::Color TargetColor;
    float TargetSmoothness = 0;  // how soft the vignette's inner edge is, from 0 to 1
    float TargetDuration = 0;    // in seconds
    bool TargetRounded = false;
    std::vector<float> TargetIntensityList;  // from 0 to 1, by the health that is lost: the first hit shows index 1

private:
    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace Fennic::Solvane::Stealth
