// Publishes the three events of a dive transition's clip. It must be on the animator's object, and the clip must call
// its functions by name: "OnFadeout", "OnPreComplete" and, last, "OnTransitionComplete".
#pragma once

#include "host/objects/Component.h"
#include "host/streams/Stream.h"

namespace Fennic::InteractableObject {

class MemoryDiveTransitionAnimEventReciver final : public Host::Component {
    HOST_TYPE(MemoryDiveTransitionAnimEventReciver, Host::Component, HOST_OPERATION(OnFadeout),
              HOST_OPERATION(OnPreComplete), HOST_OPERATION(OnTransitionComplete))

public:
    /// The effect has covered the view.
    void OnFadeout() { m_onFadeOut.Publish(); }
    Host::Observable<Host::Unit> OnFadeOutEvent() const { return m_onFadeOut; }

    /// The effect is about to uncover the view.
    void OnPreComplete() { m_onPreComplete.Publish(); }
    Host::Observable<Host::Unit> OnPreCompleteEvent() const { return m_onPreComplete; }

    /// The transition has ended. If the clip never calls this, the transition never ends.
    void OnTransitionComplete() { m_onComplete.Publish(); }
    Host::Observable<Host::Unit> OnCompleteEvent() const { return m_onComplete; }

private:
    Host::Subject<Host::Unit> m_onFadeOut;
    Host::Subject<Host::Unit> m_onPreComplete;
    Host::Subject<Host::Unit> m_onComplete;
};

}  // namespace Fennic::InteractableObject
