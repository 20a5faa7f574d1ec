// A time limit that nobody sees: when it runs out, a sequence plays and some objects vanish. It goes by game time, and
// so counts on behind the system menu.
#pragma once

#include "game/interaction/parts/SocketSimpleAnimation.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::MonitorInteraction {

class TimeLimitSequence final : public Host::Component, public Interaction::ITimeLimit {
    HOST_TYPE(TimeLimitSequence, Host::Component, HOST_FIELD(m_timeLimit), HOST_FIELD(m_sequenceOnTimeup),
              HOST_FIELD(m_DisableWhenTimeup), HOST_FIELD(m_CancelSE), HOST_OPERATION(StartTimer),
              HOST_OPERATION(CancelTimer))

public:
    /// Counts from now, also when it runs already.
    void StartTimer();

    /// Plays the sound, also when it does not run.
    void CancelTimer() override;

private:
    void OnFrame() override;

    float m_timeLimit = 0;  // in seconds
    Host::Ref<Velin::BaseSequenceComponent> m_sequenceOnTimeup;
    std::vector<Host::Ref<Host::SceneObject>> m_DisableWhenTimeup;
    Host::Ref<FNSound::FNSSource> m_CancelSE;  // optional
    std::optional<double> m_EnableTime;        // when it was started; none while it does not run
};

}  // namespace Fennic::Solvane::MonitorInteraction
