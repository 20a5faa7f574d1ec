// Raises its event once for a flurry of runs, when the last of them lies a whole delay back:
//
//     {"$type": "DelayUniqueEvent", "m_delaySeconds": 0.5, "m_event": [{"to": "#bell", "call": "PlaySound"}]}
//
// The delay counts on the game's scaled clock. A reaction that is pending at the component's destruction never runs.
#pragma once

#include "game/devices/scene/events/DelayUniqueEventProcessor.h"
#include "game/devices/scene/events/SceneEvents.h"

namespace Fennic::Solvane::Event {

class DelayUniqueEvent final : public BaseSceneEvent, public Module::Generic::IRunner<> {
    HOST_TYPE(DelayUniqueEvent, BaseSceneEvent, HOST_FIELD(m_delaySeconds), HOST_FIELD(m_ignoreTimeScale),
              HOST_FIELD(m_timing), HOST_OPERATION(Run))

public:
    DelayUniqueEvent();

    void Run() override { m_processor.Run({}); }

private:
    float m_delaySeconds = 0.1f;
    bool m_ignoreTimeScale = false;  // the waits run on real time; the due time is still one of the scaled clock
    int m_timing = static_cast<int>(Host::FramePoint::UpdateLast);  // the `FramePoint` at which the event is raised

    DelayUniqueEventProcessor<Host::Unit> m_processor;
};

}  // namespace Fennic::Solvane::Event
