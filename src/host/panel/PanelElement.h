// What a panel is made of: images, texts and areas that only take hits. Each fills the `PanelRect` of its object.
#pragma once

#include "host/picture/Visual.h"

namespace Host {

class PanelElement : public Visual {
    HOST_TYPE(PanelElement, Visual, HOST_FIELD(m_color))

public:
    const Color& GetColor() const { return m_color; }
    virtual void SetColor(const Color& color) { m_color = color; }
    void SetAlpha(float alpha) { SetColor(m_color.WithAlpha(alpha)); }

protected:
    /// The low and the high corner of its rectangle, in its own space. None without a `PanelRect`.
    std::optional<glm::vec4> RectFrame() const;

private:
    Color m_color{1, 1, 1};
};

}  // namespace Host
