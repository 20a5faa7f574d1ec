// What a panel is made of: images, texts and areas that only take hits. Each fills the `PanelRect` of its object.
#pragma once

#include "host/picture/visuals/Visual.h"

namespace Host {

class PanelElement : public Visual {
    HOST_TYPE(PanelElement, Visual, HOST_FIELD(m_color), HOST_FIELD(m_takesHits))

public:
    const Color& GetColor() const { return m_color; }
    virtual void SetColor(const Color& color) { m_color = color; }
    void SetAlpha(float alpha) { SetColor(m_color.WithAlpha(alpha)); }

    /// Laid over the colour by the widget that the element belongs to, to show how it stands.
    const Color& Tint() const { return m_tint; }
    void SetTint(const Color& tint) { m_tint = tint; }

    /// Off, pointers go through it to what lies behind.
    bool TakesHits() const { return m_takesHits; }
    void SetTakesHits(bool takesHits) { m_takesHits = takesHits; }

    /// The low and the high corner, in its own space.
    virtual glm::vec4 Frame() const;

protected:
    /// False while its panel is off, and where a scrolling area hides all of it. It may stand without either.
    bool IsShown() const;

    /// Laid over all of its colours: the tint, and what the panel groups above leave of its opacity.
    Color Veil() const;

    /// Tells the shader of the scrolling area that hides parts of it, if there is one.
    void Clip(ShaderValues& values) const;

    Bounds ShapeBounds() const override;

private:
    Color m_color{1, 1, 1};
    Color m_tint{1, 1, 1};
    bool m_takesHits = true;
};

}  // namespace Host
