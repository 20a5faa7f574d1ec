// Lets a clip or a slider colour an image or a text by one number:
//
//     { "$type": "GraphicColorLerpProxy", "m_graphic": "#label", "m_colorA": "#FFFFFF", "m_colorB": "#FF4020" }
#pragma once

#include "host/panel/PanelElement.h"

namespace Fennic::Solvane::UIGraphicProxy {

class GraphicColorLerpProxy final : public Host::Component {
    HOST_TYPE(GraphicColorLerpProxy, Host::Component, HOST_FIELD(m_graphic), HOST_FIELD(m_colorA), HOST_FIELD(m_colorB),
              HOST_FIELD(m_value), HOST_OPERATION(SetValue))

public:
    /// The blend between the first colour (0) and the second (1). Values beyond show the nearer of the two.
    float Value() const { return m_value; }

    void SetValue(float value) {
        m_value = value;
        if (m_graphic) {
            m_graphic->SetColor(Host::Lerp(m_colorA, m_colorB, value));
        }
    }

private:
    void OnCreated() override { SetValue(m_value); }

    Host::Ref<Host::PanelElement> m_graphic;
    Host::Color m_colorA;
    Host::Color m_colorB;
    float m_value = 0;
};

}  // namespace Fennic::Solvane::UIGraphicProxy
