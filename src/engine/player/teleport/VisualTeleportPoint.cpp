/*
 * Draws a teleport point according to the state of its target. `UpdateVisuals` hides everything
 * and then, if asked, lets `Show` read the lock state, choose one icon and its clip, and set the
 * colours. `Highlight` works on that result: it swaps the look and starts or stops the clip. The
 * lock state is stored in `Show`, so a later change of the target appears only with the next
 * `UpdateVisuals`.
 */
#include "engine/player/teleport/VisualTeleportPoint.h"

#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/teleport/BaseEntityTeleport.h"
#include "engine/player/teleport/DataVisualTeleport.h"
#include "host/animation/clips/ClipPlayer.h"
#include "host/base/Errors.h"
#include "host/objects/Transform.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/Visual.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin {

void VisualTeleportPoint::OnAwake() {
    Hide();
}

void VisualTeleportPoint::OnLateFrame() {
    // The mesh is enabled in `Show` and disabled in `Hide`, so it tells whether the marker is
    // visible. A hidden marker does not turn.
    if (m_lookAtJointTransform && m_markerMesh->IsEnabled() && Platform::VRPlatformManager::HasInstance()) {
        const glm::vec3 joint = m_lookAtJointTransform->Position();
        m_lookAtJointTransform->LookAt(joint + PlayerMath::Flat(TrackingSpace::Head().Position() - joint));
    }
}

void VisualTeleportPoint::UpdateVisuals(bool isShown) {
    // Hiding first removes the icon of the previous state, since `Show` enables the new icon but
    // does not disable the others.
    Hide();
    if (isShown && m_teleport) {
        Show();
    }
}

void VisualTeleportPoint::Highlight(bool isHighlighted) {
    // Only the look depends on the lock. The icon of a locked point is animated as well.
    if (!m_locked) {
        const DataVisualTeleport& data = *m_dataVisual;
        SetLook(isHighlighted ? data.MaterialPointHighlighted : data.MaterialPointVisible,
                isHighlighted ? data.ColorTextHighlighted : data.ColorTextVisible);
    }
    if (!m_animation) {
        return;
    }
    if (isHighlighted) {
        m_animation->Play();
    } else {
        m_animation->Stop();
    }
}

// The returned clip name is a reference to a member, so the result must not outlive this
// component.
VisualTeleportPoint::Icon VisualTeleportPoint::IconOf(IconType type) const {
    switch (type) {
        case IconType::SwitchScene:
            return {m_switchSceneIcon, switchSceneAnimation};
        case IconType::MoveLocation:
            return {m_moveLocationIcon, moveLocationAnimation};
        case IconType::Locked:
            return {m_lockedIcon, lockedAnimation};
        default:
            throw Host::ArgumentOutOfRangeException("type", Host::EnumText(type), "IconType is out of range!");
    }
}

void VisualTeleportPoint::Show() {
    const DataVisualTeleport& data = *m_dataVisual;
    m_locked = m_teleport->IsLocked();
    SetLook(m_locked ? data.MaterialPointLocked : data.MaterialPointVisible,
            m_locked ? data.ColorTextLocked : data.ColorTextVisible);

    const IconType open = m_teleport->IsMoveScene() ? IconType::SwitchScene : IconType::MoveLocation;
    // The lock comes first: a locked point that leads to another scene shows the lock icon.
    const Icon icon = IconOf(m_locked ? IconType::Locked : open);
    m_markerMesh->SetEnabled(true);
    icon.visual->SetEnabled(true);
    if (m_animation) {
        // This only selects the clip. `Highlight` plays it.
        m_animation->SetClip(icon.clip);
    }
    if (m_textTitle) {
        m_textTitle->SetText(m_stringTitle);
        m_textTitle->SetEnabled(true);
    }
}

void VisualTeleportPoint::Hide() {
    const std::initializer_list<Host::Ref<Host::Component>> parts{m_markerMesh, m_switchSceneIcon, m_moveLocationIcon,
                                                                  m_lockedIcon, m_textTitle};
    for (const auto& part : parts) {
        if (part) {
            part->SetEnabled(false);
        }
    }
    if (m_animation) {
        m_animation->Stop();
    }
}

void VisualTeleportPoint::SetLook(const Host::Ref<Host::Material>& material, const Host::Color& titleColor) {
    // The material goes to all icons, hidden ones too. The mesh and the three icons are used
    // without a test and therefore must be set, unlike the title.
    for (const auto& visual : {m_markerMesh, m_switchSceneIcon, m_moveLocationIcon, m_lockedIcon}) {
        visual->SetSharedMaterial(material);
    }
    if (m_textTitle) {
        m_textTitle->SetColor(titleColor);
    }
}

}  // namespace Fennic::Velin
