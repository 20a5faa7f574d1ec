/*
 * Writes a rate to a bar's local x scale and to a sprite's material, whichever of the two is set,
 * and switches the root object.
 */
#include "game/devices/scene/time_limit/UITimerGauge.h"

#include "host/objects/SceneObject.h"
#include "host/objects/Transform.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::UI::TimeLimit {

void UITimerGauge::SetRate(float rate) {
    SetWidthFromRate(rate);
    SetShaderParamFromRate(rate);
}

void UITimerGauge::SetWidthFromRate(float rate) {
    if (m_targetTransform) {
        const glm::vec3 scale = m_targetTransform->LocalScale();
        m_targetTransform->SetLocalScale({rate, scale.y, scale.z});
    }
}

void UITimerGauge::SetShaderParamFromRate(float rate) {
    // A sprite without a material is skipped too. The rate is not clamped: 0.25 is passed as
    // {0.25, 0, 0, 0}.
    if (const auto material = m_targetSprite ? m_targetSprite->OwnMaterial() : nullptr) {
        material->SetVector("_RectFillParam", {rate, 0, 0, 0});
    }
}

void UITimerGauge::SetActive(bool isActive) {
    m_rootObject->SetActive(isActive);
}

}  // namespace Fennic::Solvane::UI::TimeLimit
