// A prop whose content jumps out while a hand touches it, and sinks back afterwards:
//
//     {"$type": "JumpOutInteractable", "m_jumpOutContent": "#cap", "m_jumpOutAxis": [0, 1, 0]}
//
// The jump ends at the local position `m_jumpOutAxis` × `m_maxHeight`, wherever the content rests. So give the content
// a parent at its resting place.
#pragma once

#include "host/interaction/Interactable.h"
#include "host/tweens/Tween.h"

namespace Fennic::Solvane::Interaction {

class JumpOutInteractable final : public Host::Interactable {
    HOST_TYPE(JumpOutInteractable, Host::Interactable, HOST_FIELD(m_jumpOutContent), HOST_FIELD(m_maxHeight),
              HOST_FIELD(m_jumpOutAxis), HOST_FIELD(m_duration), HOST_FIELD(m_enterJumpOutEase),
              HOST_FIELD(m_exitJumpOutEase), HOST_FIELD(m_hoverAmplitude), HOST_FIELD(m_hoverDuration),
              HOST_OPERATION(CancelAnimation))

public:
    /// Stops the content where it is.
    void CancelAnimation() { m_tweener.Kill(); }

protected:
    void OnCreated() override;
    void OnHoverEntered(const Host::HoverEnterArgs& args) override;
    void OnHoverExited(const Host::HoverExitArgs& args) override;
    void OnSelectExited(const Host::SelectExitArgs& args) override;

private:
    void MoveContent(const glm::vec3& localPosition, Host::Ease ease);

    Host::Ref<Host::Transform> m_jumpOutContent;
    float m_maxHeight = 0.05f;         // metres
    glm::vec3 m_jumpOutAxis{0, 0, 1};  // in the space of the content's parent
    float m_duration = 0.25f;          // seconds for either way
    Host::Ease m_enterJumpOutEase = Host::Ease::OutCubic;
    Host::Ease m_exitJumpOutEase = Host::Ease::InCubic;
    float m_hoverAmplitude = 0.25f;  // of the hand's vibration, from 0 to 1
    float m_hoverDuration = 0.1f;    // seconds of that vibration

    glm::vec3 m_basePosition{0};
    Host::Tween m_tweener;
};

}  // namespace Fennic::Solvane::Interaction
