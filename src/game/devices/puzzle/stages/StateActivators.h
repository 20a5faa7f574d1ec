// Two small components that react to the story's state: one shows or hides an object, and the other filters an event.
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::ConditionalObjects {

/// Shows or hides its own object depending on a file switch. It reads the switch when it is created and when
/// `SetActiveByFlag` is called, but does not follow later changes.
class ActivateWithFileFlag final : public Host::Component {
    HOST_TYPE(ActivateWithFileFlag, Host::Component, HOST_FIELD(m_flagID), HOST_FIELD(m_isActiveOnFlag),
              HOST_OPERATION(SetActiveByFlag))

public:
    void SetActiveByFlag();

protected:
    void OnCreated() override { SetActiveByFlag(); }

private:
    int m_flagID = 0;
    bool m_isActiveOnFlag = true;  // the value of the switch at which the object is active
};

}  // namespace Fennic::Solvane::ConditionalObjects

namespace Fennic::Solvane::Trigger {

/// Forwards an event only while a local variable has a certain value.
class TriggerLocalVariable final : public Host::Component {
    HOST_TYPE(TriggerLocalVariable, Host::Component, HOST_FIELD(m_variableIndex), HOST_FIELD(m_variableValue),
              HOST_FIELD(m_isDeactivateOnPlay), HOST_FIELD(m_onValidEvent), HOST_OPERATION(TryPlayEvent))

public:
    void TryPlayEvent();

private:
    int m_variableIndex = 0;
    int m_variableValue = 0;
    bool m_isDeactivateOnPlay = false;  // deactivates its object afterwards, including any trigger on it
    Host::AuthoredEvent<> m_onValidEvent;
};

}  // namespace Fennic::Solvane::Trigger
