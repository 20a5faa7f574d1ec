// Shows a share from 0 to 1, such as the time that is left: as the width of a bar, as the filled part of a sprite, or
// as both. It can be set before it has ever been active.
#pragma once

#include "host/objects/Component.h"

namespace Host {
class SpriteVisual;
}

namespace Fennic::Solvane::UI::TimeLimit {

class UITimerGauge final : public Host::Component {
    HOST_TYPE(UITimerGauge, Host::Component, HOST_FIELD(m_rootObject), HOST_FIELD(m_targetTransform),
              HOST_FIELD(m_targetSprite), HOST_OPERATION(SetRate), HOST_OPERATION(SetWidthFromRate),
              HOST_OPERATION(SetShaderParamFromRate))

public:
    /// These set the bar and the sprite, only the bar, and only the sprite. Parts that are not set are skipped.
    void SetRate(float rate);
    void SetWidthFromRate(float rate);
    void SetShaderParamFromRate(float rate);

    /// Shows or hides the root object.
    void SetActive(bool isActive);

private:
    Host::Ref<Host::SceneObject> m_rootObject;
    Host::Ref<Host::Transform> m_targetTransform;  // its local x scale is the rate
    Host::Ref<Host::SpriteVisual> m_targetSprite;  // its own material gets the rate as x of "_RectFillParam"
};

}  // namespace Fennic::Solvane::UI::TimeLimit
