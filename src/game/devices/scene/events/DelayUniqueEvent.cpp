/*
 * Binds the processor to the component's fields through callbacks, so a changed delay counts from
 * the next request, and a changed time scale or timing from the next wait.
 */
#include "game/devices/scene/events/DelayUniqueEvent.h"

namespace Fennic::Solvane::Event {

using namespace Module::Generic;

DelayUniqueEvent::DelayUniqueEvent()
    : m_processor(Variable::Create(0.0f), Variable::Create(Host::Unit()),
                  Holder::Create([] { return static_cast<float>(Host::Clock::Time()); }),
                  Holder::Create([this] { return m_delaySeconds; }),
                  Holder::Create([this] { return m_ignoreTimeScale; }),
                  Holder::Create([this] { return static_cast<Host::FramePoint>(m_timing); }),
                  Runner::Create<Host::Unit>([this](Host::Unit) { Raise(); })) {
    // The processor's callbacks capture this component.
    WhenDestroyed([this] { m_processor.Dispose(); });
}

}  // namespace Fennic::Solvane::Event
