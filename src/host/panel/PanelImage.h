// An image on a panel: a sprite, or a plain rectangle in the element's colour. The sprite's border keeps its size when
// the image is stretched. Bars and dials show only a part of the image:
//
//     m_gauge->SetFillAmount(0.75f);
#pragma once

#include "host/panel/PanelElement.h"
#include "host/picture/visuals/Sprite.h"
#include "host/picture/visuals/SpriteShape.h"

namespace Host {

HOST_ENUM(FillKind, Across, Up, Round)

class PanelImage : public PanelElement {
    HOST_TYPE(PanelImage, PanelElement, HOST_FIELD(m_sprite), HOST_FIELD(m_fillKind), HOST_FIELD(m_fillAmount))

public:
    /// The sprite to show. Empty for a plain rectangle.
    const Ref<Sprite>& GetSprite() const { return m_sprite; }
    void SetSprite(Ref<Sprite> sprite) { m_sprite = std::move(sprite); }

    /// The part of the image that shows, from 0 to 1.
    float FillAmount() const { return m_fillAmount; }
    void SetFillAmount(float amount) { m_fillAmount = std::clamp(amount, 0.0f, 1.0f); }

protected:
    const Geometry* UpdateShape(const glm::vec3& eye) override;
    const ShaderValues* OwnValues(int) const override { return &m_own; }
    Ref<Material> StockMaterial() const override;

private:
    Ref<Sprite> m_sprite;
    FillKind m_fillKind = FillKind::Across;
    float m_fillAmount = 1;

    SpriteShape m_shape;  // the shape for which `m_geometry` was built
    Geometry m_geometry;
    ShaderValues m_own;
};

}  // namespace Host
