/*
 * Prepares the geometry and the shader values with which an image is drawn, and keeps both from
 * one call to the next.
 */
#include "host/panel/PanelImage.h"

#include "host/picture/materials/StockMaterial.h"

namespace Host {

const Geometry* PanelImage::UpdateShape(const glm::vec3&) {
    if (!IsShown()) {
        return nullptr;
    }
    const Ref<Texture> texture = m_sprite ? m_sprite->GetTexture() : nullptr;
    SpriteShape shape = texture ? SpriteShape(*m_sprite) : SpriteShape();
    shape.mode = shape.border == glm::vec4(0) ? SpriteMode::Plain : SpriteMode::Sliced;
    shape.frame = Frame();
    // Straight fills shorten the shape: 0.75 with `Across` gives (0.75, 1). `Round` leaves it at
    // (1, 1) and hands the amount to the shader below.
    shape.shown = {m_fillKind == FillKind::Across ? m_fillAmount : 1, m_fillKind == FillKind::Up ? m_fillAmount : 1};
    shape.color = ToBytes(GetColor() * Veil());
    // The shape has to be complete by now, since the geometry is rebuilt only when it differs from
    // the last one.
    if (m_shape != shape) {
        m_shape = shape;
        m_shape.BuildInto(m_geometry);
    }
    static const int mainTexture = PropertyId("_MainTex");
    static const int rect = PropertyId("_SpriteRect");
    static const int fillAmount = PropertyId("_FillAmount");
    m_own.SetTexture(mainTexture, texture);
    m_own.SetVector(rect, shape.part / glm::vec4(shape.textureSize, shape.textureSize));
    m_own.SetFloat(fillAmount, m_fillKind == FillKind::Round ? m_fillAmount : 1);
    Clip(m_own);
    return &m_geometry;
}

Ref<Material> PanelImage::StockMaterial() const {
    return StockMaterialOf("Sprite");
}

}  // namespace Host
