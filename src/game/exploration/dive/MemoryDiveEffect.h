// The sepia tint and the sounds of a memory dive. The dive's animator changes the sepia fields, and the dive's manager
// calls `Apply` in each frame to show them.
#pragma once

#include "effects/shading/MonochromeController.h"
#include "host/base/Color.h"
#include "host/objects/Component.h"

#include <glm/vec4.hpp>

namespace FNSound {
class FNSSource;
}

namespace Fennic::Solvane::MemoryDive {

class MemoryDiveEffect final : public Host::Component {
    HOST_TYPE(MemoryDiveEffect, Host::Component, HOST_FIELD(m_sepiaRate), HOST_FIELD(m_sepiaColor),
              HOST_FIELD(m_references), HOST_FIELD(Hue), HOST_FIELD(Saturation), HOST_FIELD(Value),
              HOST_FIELD(Intensity), HOST_FIELD(Smoothness), HOST_FIELD(Rounded), HOST_FIELD(m_sepiaRgbaWeight),
              HOST_OPERATION(CallDiveOnSound), HOST_OPERATION(CallDiveOffSound))

public:
    /// Sounds that are empty are skipped.
    struct References {
        HOST_TYPE(References, void, HOST_FIELD(MemoryDive_On), HOST_FIELD(MemoryDive_Off))

    public:
        Host::Ref<FNSound::FNSSource> MemoryDive_On;
        Host::Ref<FNSound::FNSSource> MemoryDive_Off;
    };

    /// The weight of each channel in a pixel's brightness.
    static constexpr float WEIGHT_R = 0.29891f;
    static constexpr float WEIGHT_G = 0.58661f;
    static constexpr float WEIGHT_B = 0.11448f;
    static constexpr float WEIGHT_A = 0;
    static constexpr glm::vec4 m_defaultWeight{WEIGHT_R, WEIGHT_G, WEIGHT_B, WEIGHT_A};

    void CallDiveOnSound() const;
    void CallDiveOffSound() const;

    /// Passes the current sepia values to the monochrome request. Does nothing for null.
    void Apply(MonochromeController::Handle* handle) const;

    // Values that content may set, but that have no effect.
    float Hue = 0;
    float Saturation = 0;
    float Value = 0;
    float Intensity = 0;
    float Smoothness = 0;
    bool Rounded = true;

private:
    float m_sepiaRate = 0;  // from 0 (full colour) to 1
    Host::Color m_sepiaColor{1, 1, 1};
    References m_references;
    glm::vec4 m_sepiaRgbaWeight = m_defaultWeight;  // has no effect
};

}  // namespace Fennic::Solvane::MemoryDive
