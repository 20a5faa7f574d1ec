// Combines a quick series of `Run` calls into one event, which is raised `m_delaySeconds` after the last call:
//
//     {"$type": "DelayUniqueEvent", "m_delaySeconds": 0.5, "m_event": [{"to": "#bell", "call": "PlaySound"}]}
//
// The delay uses the game's scaled time. An event that is still pending when the component is destroyed is never
// raised.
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
    bool m_ignoreTimeScale = false;  // waits in real time, but the due time is still in scaled time
    int m_timing = static_cast<int>(Host::FramePoint::UpdateLast);  // the `FramePoint` at which the event is raised

    DelayUniqueEventProcessor<Host::Unit> m_processor;
};

}  // namespace Fennic::Solvane::Event
