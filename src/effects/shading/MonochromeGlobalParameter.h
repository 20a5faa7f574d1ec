// Lets a scene set the monochrome filter by itself, from authored events:
//
//     "m_onClick": [ { "to": "#sepia", "call": "Apply" } ]
//
// It writes nothing until it is called. While it is disabled, as when its scene is hidden, its filter is off. While the
// `MonochromeController` has a handle, that one wins in every frame.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Component.h"

#include <glm/vec4.hpp>

namespace Fennic::Solvane::ShaderGlobal {

class MonochromeGlobalParameter final : public Host::Component {
    HOST_TYPE(MonochromeGlobalParameter, Host::Component, HOST_FIELD(m_value), HOST_FIELD(m_color),
              HOST_FIELD(m_weight), HOST_OPERATION(SetValue), HOST_OPERATION(SetColor), HOST_OPERATION(SetWeight),
              HOST_OPERATION(Apply), HOST_OPERATION(ResetValue))

public:
    static constexpr float WEIGHT_R = 0.29891f;
    static constexpr float WEIGHT_G = 0.58661f;
    static constexpr float WEIGHT_B = 0.11448f;
    static constexpr float WEIGHT_A = 0;
    static constexpr glm::vec4 DefaultWeight{WEIGHT_R, WEIGHT_G, WEIGHT_B, WEIGHT_A};

    // ---- Each setter also writes its value to the shaders at once ----

    /// The strength of the filter, from 0 (off) to 1.
    float Value() const { return m_value; }
    void SetValue(float value);

    /// The tint of the drained picture.
    const Host::Color& GetColor() const { return m_color; }
    void SetColor(const Host::Color& color);

    /// How much red, green and blue count towards a pixel's brightness.
    const glm::vec4& Weight() const { return m_weight; }
    void SetWeight(const glm::vec4& weight);

    /// Writes all three values to the shaders.
    void Apply();

    /// Switches the filter off. `Value()` stays, for the next `Apply`.
    void ResetValue();

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void ShowValue(float value);

    float m_value = 0;
    Host::Color m_color{1, 1, 1};
    glm::vec4 m_weight = DefaultWeight;
    bool m_isShown = false;  // the filter is on through this component, at least while it is enabled
};

}  // namespace Fennic::Solvane::ShaderGlobal
