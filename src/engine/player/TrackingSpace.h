// Shortcuts to the transforms of the headset rig. The tracking space is the transform that places the player's real
// room in the scene; its origin belongs at the player's eye.
//
//     const TrackingSpace::Jump jump;                 // held things are not thrown by this move
//     TrackingSpace::Root().SetPosition(eye);
#pragma once

#include "host/objects/Ref.h"

namespace Host {
class RigTeleport;
class Transform;
}  // namespace Host

namespace Fennic::Velin::TrackingSpace {

// The transforms of the rig. They are available only while the platform hub exists.

Host::Transform& Root();
Host::Transform& Head();
Host::Transform& LeftHand();
Host::Transform& RightHand();

/// While a `Jump` exists, moving the tracking space does not add to the velocity of thrown things.
class [[nodiscard]] Jump {
public:
    Jump();
    Jump(const Jump&) = delete;
    Jump& operator=(const Jump&) = delete;
    ~Jump();

private:
    Host::Ref<Host::RigTeleport> m_teleport;  // empty when the rig has none
};

}  // namespace Fennic::Velin::TrackingSpace
