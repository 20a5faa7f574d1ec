/*
 * Sets one axis of a sprite's scale or size to a share of its authored extent.
 */
#include "game/devices/facility/LeverGaugeSprite.h"

#include "host/base/Math.h"
#include "host/objects/Transform.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::Lever {

void LeverGaugeSprite::SetValue(float value) {
    using enum ScaleModeType;
    if (!m_spriteRenderer) {
        return;
    }
    if (m_scaleMode < ScaleX || m_scaleMode > TileHeight) {
        throw Host::ArgumentOutOfRangeException("m_scaleMode", Host::EnumText(m_scaleMode),
                                                "ScaleMode is out of range.");
    }
    glm::vec3 scale = m_spriteRenderer->Place()->LocalScale();
    glm::vec2 size = m_spriteRenderer->Size();
    const int axis = m_scaleMode == ScaleX || m_scaleMode == TileWidth ? 0 : 1;
    float& extent = m_scaleMode == ScaleX || m_scaleMode == ScaleY ? scale[axis] : size[axis];

    // Read only once, because the line below overwrites the extent. With an authored width of 2,
    // the values 0.25 and then 0.5 give 0.5 and 1, not shares of the last width.
    m_originalScaleValue = m_originalScaleValue.value_or(extent);
    extent = Host::Lerp(0.0f, *m_originalScaleValue, value);
    m_spriteRenderer->Place()->SetLocalScale(scale);
    m_spriteRenderer->SetSize(size);
}

}  // namespace Fennic::Solvane::Lever
