// The marker of a teleport point: a mesh on the ground, and above it a title and one of three icons, for a locked
// point, a point that leads to another scene, and any other point. The icon is animated while the player aims at the
// point.
//
// The template "Player/TeleportPoint" is a complete example. Title, animation and joint may be missing.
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
    /// Shows or hides the marker. Without a teleport target it stays hidden.
    void UpdateVisuals(bool isShown) override;

    /// Changes the marker's look and animates its icon. A locked marker keeps its look.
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
    Host::Ref<Host::Transform> m_lookAtJointTransform;  // its forward axis turns towards the player's head
    Host::Ref<Host::Visual> m_markerMesh;
    Host::Ref<Host::Visual> m_switchSceneIcon;
    Host::Ref<Host::Visual> m_moveLocationIcon;
    Host::Ref<Host::Visual> m_lockedIcon;
    Host::Ref<Host::TextVisual> m_textTitle;

    // Plays the icons' animation clips, which are named below.
    Host::Ref<Host::ClipPlayer> m_animation;
    std::string switchSceneAnimation = "switch_scenes_idle";
    std::string moveLocationAnimation = "move_location_idle";
    std::string lockedAnimation = "locked_idle";

    bool m_locked = false;
};

}  // namespace Fennic::Velin
