// Short ways to the parts of the platform's rig that the player drives and follows. The tracking space is the player's
// real room as it stands in the scene. Its origin is his eye.
//
//     const TrackingSpace::Jump jump;                 // what he holds is not flung by this
//     TrackingSpace::Root().SetPosition(eye);
#pragma once

#include "host/objects/Ref.h"

namespace Host {
class RigTeleport;
class Transform;
}  // namespace Host

namespace Fennic::Velin::TrackingSpace {

// These need the platform hub.

Host::Transform& Root();
Host::Transform& Head();
Host::Transform& LeftHand();
Host::Transform& RightHand();

/// For as long as it exists, moves of the tracking space do not count towards the speed of a throw.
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
