// What happens when a thing is put into a socket, as a key into its lock: the socket closes, a time limit is cancelled,
// objects vanish, a part slides in, and a sequence plays.
//
//     {"$type": "SocketSimpleAnimation", "m_Interactor": "#lock", "m_Collider": "#lock", "m_Target": "#seat",
//      "m_IsMoveOnEntered": true, "m_LocalOffset": [0, 0, 0.04], "m_MoveDuration": 0.5, "m_Sequence": "#opened"}
//
// To slide the thing itself, move the socket's attach transform. Disabling the component stops it at once.
#pragma once

#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/interaction/SocketInteractor.h"

#include <vector>

namespace FNSound {
class FNSSource;
}

namespace Fennic::Velin {
class BaseSequenceComponent;
}

namespace Fennic::Solvane::Interaction {

/// A countdown that plays a sequence when it runs out.
class ITimeLimit {
public:
    virtual ~ITimeLimit() = default;

    /// Stops the countdown, so that its sequence does not play.
    virtual void CancelTimer() = 0;
};

class SocketSimpleAnimation final : public Host::Component {
    HOST_TYPE(SocketSimpleAnimation, Host::Component, HOST_FIELD(m_Interactor), HOST_FIELD(m_Collider),
              HOST_FIELD(m_Target), HOST_FIELD(m_IsMoveOnEntered), HOST_FIELD(m_MoveDelay), HOST_FIELD(m_LocalOffset),
              HOST_FIELD(m_MoveDuration), HOST_FIELD(m_Sequence), HOST_FIELD(m_Timer), HOST_FIELD(m_DisableOnEntered),
              HOST_FIELD(m_SEOnEntered), HOST_FIELD(m_SEMoveBegin))

public:
    /// Starts the animation, unless it is running already. The socket calls this.
    void OnSelectEntered();

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    Host::Task<> PlaceAsync();
    void CloseSocket() const;
    Host::Task<> SlideAsync(Host::CancellationToken token);

    // The socket and the collider are needed, and the target for a move. All other references may be empty.
    Host::Ref<Host::SocketInteractor> m_Interactor;
    Host::Ref<Host::Collider> m_Collider;  // is switched off: the socket's own, as a rule
    Host::Ref<Host::Transform> m_Target;
    bool m_IsMoveOnEntered = false;
    float m_MoveDelay = 0.8f;    // seconds
    glm::vec3 m_LocalOffset{0};  // metres, in the space of the target's parent
    float m_MoveDuration = 0;    // seconds
    Host::Ref<Velin::BaseSequenceComponent> m_Sequence;
    Host::Ref<ITimeLimit> m_Timer;
    std::vector<Host::Ref<Host::SceneObject>> m_DisableOnEntered;
    Host::Ref<FNSound::FNSSource> m_SEOnEntered;
    Host::Ref<FNSound::FNSSource> m_SEMoveBegin;

    Host::RunSlot m_routine;
    bool m_isRunning = false;
};

}  // namespace Fennic::Solvane::Interaction
