// A time limit without a display. When it runs out, a sequence plays and some objects are deactivated. It stands still
// while the system menu is open.
#pragma once

#include "game/interaction/parts/SocketSimpleAnimation.h"
#include "host/frame/PlayTime.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::MonitorInteraction {

class TimeLimitSequence final : public Host::Component, public Interaction::ITimeLimit {
    HOST_TYPE(TimeLimitSequence, Host::Component, HOST_FIELD(m_timeLimit), HOST_FIELD(m_sequenceOnTimeup),
              HOST_FIELD(m_DisableWhenTimeup), HOST_FIELD(m_CancelSE), HOST_OPERATION(StartTimer),
              HOST_OPERATION(CancelTimer))

public:
    /// Starts the countdown, or restarts it if it is running.
    void StartTimer();

    /// Stops the countdown and plays the sound, even if it was not running.
    void CancelTimer() override;

private:
    void OnFrame() override;

    float m_timeLimit = 0;  // in seconds
    Host::Ref<Velin::BaseSequenceComponent> m_sequenceOnTimeup;
    std::vector<Host::Ref<Host::SceneObject>> m_DisableWhenTimeup;
    Host::Ref<FNSound::FNSSource> m_CancelSE;  // optional
    Host::PlayTime m_playTime;
    std::optional<float> m_remaining;  // in seconds; absent while it is not running
};

}  // namespace Fennic::Solvane::MonitorInteraction
