// Places a menu where the player looks when it opens. The panels below it lie `m_distance` ahead, along z:
//
//     { "$template": "Menus/Anchor", "$active": false, "$children": [ { "$template": "Menus/Frame" } ] }
//
// The menu stands upright, and leans towards him only if he looks steeply up or down. If a wall, the floor or a table
// is in its place, it opens before that, as much smaller as it is nearer: it looks the same, and can be reached.
//
// It then stays where it is, and with `m_followsGaze`, it comes to a player who has lost it from sight: the headset may
// have lain on a table when the menu opened, or he has put it down there, and on again elsewhere. Whoever turns back
// finds the menu where it was. The box and the log do not follow him, since he may lay them aside while he uses a thing
// of the world. They come when he pushes a stick: he has forgotten them, and cannot walk while they are open.
#pragma once

#include "engine/scenes/wiring/BaseFetcherWithOffset.h"

#include <glm/vec2.hpp>

namespace Fennic::Solvane {

class MenuAnchor final : public Velin::BaseFetcherWithOffset {
    HOST_TYPE(MenuAnchor, BaseFetcherWithOffset, HOST_FIELD(m_distance), HOST_FIELD(m_size),
              HOST_FIELD(m_steepestUpright), HOST_FIELD(m_followsGaze))

protected:
    void OnEnabled() override;
    void OnLateFrame() override;
    std::optional<Host::ScaledPose> InternalGetFetchTarget() const override;

private:
    void FollowGaze(const Host::ScaledPose& here);
    bool IsInSight(const Host::ScaledPose& place) const;

    float m_distance = 1.2f;       // from the eyes to the panels, in metres
    glm::vec2 m_size{0.9f, 0.8f};  // of the largest panel, in metres
    float m_steepestUpright = 30;  // how steeply he can look up or down before the menu leans, in degrees
    bool m_followsGaze = false;

    float m_secondsLost = 0;                        // since he has last seen it, in real time
    std::optional<Host::ScaledPose> m_formerPlace;  // from which it has come to him
};

}  // namespace Fennic::Solvane
