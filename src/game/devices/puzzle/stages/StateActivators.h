// Two small components that let the story's state decide about an object of a scene.
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::ConditionalObjects {

/// Shows or hides its own object by a file switch. It looks when it is created and when it is told to, and does not
/// follow the switch.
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

/// Passes an event on only while a local variable has a certain value.
class TriggerLocalVariable final : public Host::Component {
    HOST_TYPE(TriggerLocalVariable, Host::Component, HOST_FIELD(m_variableIndex), HOST_FIELD(m_variableValue),
              HOST_FIELD(m_isDeactivateOnPlay), HOST_FIELD(m_onValidEvent), HOST_OPERATION(TryPlayEvent))

public:
    void TryPlayEvent();

private:
    int m_variableIndex = 0;
    int m_variableValue = 0;
    bool m_isDeactivateOnPlay = false;  // switches its object off afterwards, and with it a trigger that sits there
    Host::AuthoredEvent<> m_onValidEvent;
};

}  // namespace Fennic::Solvane::Trigger
