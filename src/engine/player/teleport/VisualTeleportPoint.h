// The marker of a teleport point: a mesh on the ground, and above it a title and one of three icons, which say that the
// point is locked, leads to another scene, or is just a place. The icon moves while the player aims at the point.
//
// The template "Player/TeleportPoint" shows how it is put together. Title, animation and joint may be left out.
#pragma once

#include "engine/player/teleport/BaseVisualTeleport.h"
#include "host/base/Color.h"

#include <string>

namespace Host {
class ClipPlayer;
class Material;
class TextVisual;
class Visual;
}  // namespace Host

namespace Fennic::Velin {

class VisualTeleportPoint final : public BaseVisualTeleport {
    HOST_TYPE(VisualTeleportPoint, BaseVisualTeleport, HOST_FIELD(m_stringTitle), HOST_FIELD(m_lookAtJointTransform),
              HOST_FIELD(m_markerMesh), HOST_FIELD(m_switchSceneIcon), HOST_FIELD(m_moveLocationIcon),
              HOST_FIELD(m_lockedIcon), HOST_FIELD(m_textTitle), HOST_FIELD(m_animation),
              HOST_FIELD(switchSceneAnimation), HOST_FIELD(moveLocationAnimation), HOST_FIELD(lockedAnimation))

public:
    /// A marker that is bound to no entity is never shown.
    void UpdateVisuals(bool isShown) override;

    /// A locked marker keeps its look, but its icon moves all the same.
    void Highlight(bool isHighlighted) override;

protected:
    void OnAwake() override;
    void OnLateFrame() override;

private:
    struct Icon {
        Host::Ref<Host::Visual> visual;
        const std::string& clip;
    };

    Icon IconOf(IconType type) const;
    void Show();
    void Hide();
    void SetLook(const Host::Ref<Host::Material>& material, const Host::Color& titleColor);

    std::string m_stringTitle;
    Host::Ref<Host::Transform> m_lookAtJointTransform;  // its forward axis is turned towards the player's head
    Host::Ref<Host::Visual> m_markerMesh;
    Host::Ref<Host::Visual> m_switchSceneIcon;
    Host::Ref<Host::Visual> m_moveLocationIcon;
    Host::Ref<Host::Visual> m_lockedIcon;
    Host::Ref<Host::TextVisual> m_textTitle;

    // The player of the icons' clips, and their names in it.
    Host::Ref<Host::ClipPlayer> m_animation;
    std::string switchSceneAnimation = "switch_scenes_idle";
    std::string moveLocationAnimation = "move_location_idle";
    std::string lockedAnimation = "locked_idle";

    bool m_locked = false;
};

}  // namespace Fennic::Velin
