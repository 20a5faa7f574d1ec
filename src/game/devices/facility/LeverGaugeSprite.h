// A bar that shows a value from 0 to 1, such as how far a lever has been pulled. The scene drives it:
//
//     "m_eventRestChangedToModdle": [{"to": "#gauge", "call": "SetValue", "with": 0.5}]
#pragma once

#include "host/objects/Component.h"
#include "host/objects/types/Enum.h"

namespace Host {
class SpriteVisual;
}

namespace Fennic::Solvane::Lever {

class BaseLeverGauge : public Host::Component {
    HOST_TYPE(BaseLeverGauge, Host::Component, HOST_OPERATION(SetValue))

public:
    /// Shows a value from 0 to 1. Other values are clamped.
    virtual void SetValue(float value) = 0;
};

/// Shortens a sprite to show the value; its authored extent stands for 1. Without a sprite it does nothing.
class LeverGaugeSprite final : public BaseLeverGauge {
    HOST_TYPE(LeverGaugeSprite, BaseLeverGauge, HOST_FIELD(m_spriteRenderer), HOST_FIELD(m_scaleMode),
              HOST_FIELD(m_defaultValue))

public:
    /// Whether the value changes the local scale of the sprite's object, or the size of a sliced or tiled sprite.
    HOST_INNER_ENUM(ScaleModeType, ScaleX, ScaleY, TileWidth, TileHeight)

    void SetValue(float value) override;

protected:
    void OnCreated() override { SetValue(m_defaultValue); }

private:
    Host::Ref<Host::SpriteVisual> m_spriteRenderer;
    ScaleModeType m_scaleMode = ScaleModeType::ScaleX;
    float m_defaultValue = 0;

    std::optional<float> m_originalScaleValue;  // the authored extent, read before the first change
};

}  // namespace Fennic::Solvane::Lever
