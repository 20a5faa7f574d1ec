// Stops and resumes the work of each pause category, on behalf of `PauseSystem`:
//
//     Interaction             the hands and their lasers are gone
//     TimeScale               game time stands still; afterwards its scale is 1
//     Avatar                  the player's avatar is hidden
//     Video                   the first active film stands still
//     Sound                   nothing is heard, unless the next one is paused as well
//     SoundExceptSystemSE     only system sounds are heard
//     Animator                the timelines that were playing stand still; characters and props stop by themselves
//     Tween                   the tweens and delays that were running are held; new ones run
//     XRTKInteraction         the hands touch and take nothing; what they carry stands still, and sockets keep theirs
//     VelinGrabInteraction    the hands touch nothing, and the grip is not read
//     Locomotion              the player cannot walk, turn or teleport
//
// The other categories are only published, and the systems concerned stop themselves. A step whose platform, engine or
// sound manager does not exist yet is left out.
#pragma once

#include "host/frame/Subscription.h"
#include "host/objects/Object.h"
#include "host/objects/Ref.h"
#include "platform/PauseData.h"

#include <vector>

namespace Host {
class InteractionManager;
class Interactor;
class MoviePlayer;
}  // namespace Host

namespace Fennic::Velin {
class EntityAvatarParent;
}

namespace Fennic::Solvane::Pause {

class PauseImplement final : public Host::Object {
public:
    explicit PauseImplement(Host::Ref<Host::InteractionManager> interactionManager);

    /// Pauses one category when `state` is true, and resumes it otherwise.
    void ChangePauseState(PauseCategory category, bool state);

private:
    void PauseInteraction(bool isPaused);
    void PauseAvatar(bool isPaused);
    void PauseVideo(bool isPaused);
    void PauseSound(bool isPaused);
    void PauseSoundExceptSystemSE(bool isPaused);
    void PauseInteractors(bool isPaused);
    void PauseGrab(bool isPaused);
    void PauseLocomotion(bool isPaused);

    void UpdateHandColliders() const;

    Host::Ref<Host::InteractionManager> m_xrInteractionManger;
    std::vector<Host::Ref<Host::Interactor>> m_interactorsCache;

    // ---- What is needed to resume ----

    Host::Ref<Velin::EntityAvatarParent> m_hiddenAvatar;
    Host::Ref<Host::MoviePlayer> m_videoPlayer;
    float m_previousVideoPlaybackSpeed = 1;
    Host::Subscription m_timelineHold;
    Host::Subscription m_tweenHold;
    Host::Subscription m_playTimeHold;
    bool m_isAllSoundPauseEnabled = false;
    bool m_isAllExceptSystemSePauseEnabled = false;
    bool m_isInteractionPaused = false;
    bool m_isGrabPaused = false;
};

}  // namespace Fennic::Solvane::Pause
