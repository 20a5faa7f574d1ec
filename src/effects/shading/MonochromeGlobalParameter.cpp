/*
 * Stores the authored strength, tint and weights, and writes them to the global shader values when
 * called. The strength goes through MonochromeController, which also notes it as the scene's own.
 * m_isShown follows the last strength that was asked for, and decides whether enabling and
 * disabling write anything.
 */
#include "effects/shading/MonochromeGlobalParameter.h"

#include "effects/shading/MonochromeController.h"
#include "engine/rendering/ShaderGlobalProperty.h"

namespace Fennic::Solvane::ShaderGlobal {

void MonochromeGlobalParameter::SetValue(float value) {
    m_value = value;
    ShowValue(value);
}

void MonochromeGlobalParameter::SetColor(const Host::Color& color) {
    m_color = color;
    ShaderGlobalProperty::SetMonochromeColor(color);
}

void MonochromeGlobalParameter::SetWeight(const glm::vec4& weight) {
    m_weight = weight;
    ShaderGlobalProperty::SetMonochromeWeight(weight);
}

void MonochromeGlobalParameter::Apply() {
    ShowValue(m_value);
    ShaderGlobalProperty::SetMonochromeColor(m_color);
    ShaderGlobalProperty::SetMonochromeWeight(m_weight);
}

void MonochromeGlobalParameter::ResetValue() {
    ShowValue(0);
}

void MonochromeGlobalParameter::ShowValue(float value) {
    m_isShown = value > 0;
    MonochromeController::SetStrengthOfScene(value);
}

void MonochromeGlobalParameter::OnEnabled() {
    if (m_isShown) {
        Apply();
    }
}

void MonochromeGlobalParameter::OnDisabled() {
    if (m_isShown) {
        // Goes past ShowValue() so that m_isShown stays true; OnEnabled() relies on that to bring
        // the filter back.
        MonochromeController::SetStrengthOfScene(0);
    }
}

}  // namespace Fennic::Solvane::ShaderGlobal
