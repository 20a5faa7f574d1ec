// Chooses where the companion turns her head and eyes: ahead, to the player's face, or to what he holds.
//
//     m_lookAt.Update(IsPlayerFollowing());           // in every frame
//
// It leaves her gaze alone while any sequence plays, because that may direct it itself.
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Enum.h"

namespace Host {
class Transform;
}

namespace Fennic::Velin {
class CharaAnimController;
}

namespace Fennic::Solvane::Lily {

class LillyLookAtManager {
public:
    /// With `Auto` she looks at what the player holds, or else at his face, but only while she follows him.
    HOST_INNER_ENUM(Mode, Auto, FrontOnly, PlayerFaceOnly)
    enum class Target { Front, PlayerFace, GrabItem_L, GrabItem_R };

    explicit LillyLookAtManager(const Host::Ref<Velin::CharaAnimController>& anim);

    void SetMode(Mode mode) { m_mode = mode; }

    /// Makes the next update apply its choice even if that has not changed.
    void OnFinishSequence() { m_nextForceUpdate = true; }

    void Update(bool isPlayerFollowing);

    /// Chooses a target now, and applies it if it is a new one or `forcedUpdate` is set.
    void UpdateLookAt(bool isPlayerFollowing, bool forcedUpdate);

private:
    Target ChooseTarget(bool isPlayerFollowing) const;

    /// An empty `target` makes her look ahead.
    void LookAt(const Host::Ref<Host::Transform>& target) const;

    Host::Ref<Velin::CharaAnimController> m_anim;
    Mode m_mode = Mode::Auto;
    Target m_nowLookAt = Target::Front;
    bool m_nextForceUpdate = false;
};

}  // namespace Fennic::Solvane::Lily
