// The base class of what a panel shows: images and texts. An element fills the `PanelRect` of its object.
#pragma once

#include "host/picture/visuals/Visual.h"

namespace Host {

class PanelElement : public Visual {
    HOST_TYPE(PanelElement, Visual, HOST_FIELD(m_color), HOST_FIELD(m_takesHits))

public:
    const Color& GetColor() const { return m_color; }
    virtual void SetColor(const Color& color) { m_color = color; }
    void SetAlpha(float alpha) { SetColor(m_color.WithAlpha(alpha)); }

    /// A second colour that is multiplied with the first. The element's widget sets it to show its state, such as
    /// pressed.
    const Color& Tint() const { return m_tint; }
    void SetTint(const Color& tint) { m_tint = tint; }

    /// Whether pointers hit the element. If not, they reach what lies behind it.
    bool TakesHits() const { return m_takesHits; }
    void SetTakesHits(bool takesHits) { m_takesHits = takesHits; }

    /// The element's rectangle in local space: (left, bottom, right, top).
    virtual glm::vec4 Frame() const;

protected:
    /// False while the element's panel is switched off, or a scroll area hides all of it. An element needs neither.
    bool IsShown() const;

    /// The colour to multiply with all colours of the element: its tint, with the opacity of the panel groups above.
    Color Veil() const;

    /// Passes the bounds of the surrounding scroll area, if there is one, to the shader, which clips the element.
    void Clip(ShaderValues& values) const;

    Bounds ShapeBounds() const override;

private:
    Color m_color{1, 1, 1};
    Color m_tint{1, 1, 1};
    bool m_takesHits = true;
};

}  // namespace Host
