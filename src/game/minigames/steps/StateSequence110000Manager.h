// Plays a sequence once the player has held a world object for long enough, while the controller of that hand vibrates:
//
//     { "$type": "StateSequence110000Manager", "m_interactable": "#pin", "m_timer": 2,
//       "m_hapticsPower": [[0, 0.1], [1, 0.8]], "m_onfinishHold": "#dive" }
//
// If the player lets go, the time starts again from 0. The component works only once, and only if it has a sequence.
#pragma once

#include "host/animation/clips/Curve.h"
#include "host/frame/PlayTime.h"
#include "host/objects/Component.h"

namespace FNSound {
class FNSSource;
}

namespace Fennic::InteractableObject {
class InteractableObject;
}

namespace Fennic::Velin {
class BaseSequenceComponent;
}

namespace Fennic::Solvane::StateSequence {

class StateSequence110000Manager final : public Host::Component {
    HOST_TYPE(StateSequence110000Manager, Host::Component, HOST_FIELD(m_hapticsPower), HOST_FIELD(m_timer),
              HOST_FIELD(m_tickInterbal), HOST_FIELD(m_interactable), HOST_FIELD(m_holdStartSound),
              HOST_FIELD(m_onfinishHold))

protected:
    void OnFrame() override;

private:
    void Pulse() const;

    Host::Curve m_hapticsPower;  // the vibration's amplitude over the hold's progress, both from 0 to 1
    float m_timer = 0;           // seconds for which the object must be held; a negative value disables this component
    float m_tickInterbal = 0.05f;  // seconds between two pulses, and the length of each
    Host::Ref<InteractableObject::InteractableObject> m_interactable;
    Host::Ref<FNSound::FNSSource> m_holdStartSound;  // may be empty
    Host::Ref<Velin::BaseSequenceComponent> m_onfinishHold;

    Host::PlayTime m_playTime;
    bool m_isHeld = false;
    float m_holdTimer = 0;    // seconds of the present hold
    float m_vibrateTick = 0;  // seconds since the last pulse
    bool m_holdFinished = false;
};

}  // namespace Fennic::Solvane::StateSequence
