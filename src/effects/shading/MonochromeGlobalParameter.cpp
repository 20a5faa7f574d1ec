#include "effects/shading/MonochromeGlobalParameter.h"

#include "engine/rendering/ShaderGlobalProperty.h"

namespace Fennic::Solvane::ShaderGlobal {

void MonochromeGlobalParameter::SetValue(float value) {
    m_value = value;
    ShaderGlobalProperty::SetMonochromeValue(value);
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
    ShaderGlobalProperty::SetMonochromeValue(m_value);
    ShaderGlobalProperty::SetMonochromeColor(m_color);
    ShaderGlobalProperty::SetMonochromeWeight(m_weight);
}

void MonochromeGlobalParameter::ResetValue() {
    ShaderGlobalProperty::SetMonochromeValue(0);
}

}  // namespace Fennic::Solvane::ShaderGlobal
