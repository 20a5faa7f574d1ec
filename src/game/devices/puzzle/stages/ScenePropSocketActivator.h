// Activates a socket that is switched off in a prop of the background scene, and notifies the event scene when the
// player puts something into it:
//
//     "m_eventOnReady": [{"to": "#lock", "call": "OnSceneReady"}]
//     {"$type": "ScenePropSocketActivator", "m_scenePropIndex": 0, "m_onInserted": [{"to": "#open", "call": "Play"}]}
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Fennic::Velin {
class EntityProp;
}

namespace Fennic::Solvane::Prop {

class ScenePropSocketActivator final : public Host::Component {
    HOST_TYPE(ScenePropSocketActivator, Host::Component, HOST_FIELD(m_scenePropIndex), HOST_FIELD(m_onInserted),
              HOST_OPERATION(OnSceneReady), HOST_OPERATION(OnSocketEntered))

public:
    /// Activates the first socket below the prop. Does nothing without such a prop or socket.
    void OnSceneReady();
    /// Raises the event, unless a normal sequence plays.
    void OnSocketEntered();

private:
    Host::Ref<Velin::EntityProp> FindTargetProp() const;

    int m_scenePropIndex = 0;  // index among the scene entities of the first background scene
    Host::AuthoredEvent<> m_onInserted;

    Host::Subscription m_listening;
};

}  // namespace Fennic::Solvane::Prop
