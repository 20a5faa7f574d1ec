// Passes the three events of a dive transition's clip on to whoever plays the transition. It sits beside the animator,
// and the clip calls its operations by name: "OnFadeout", "OnPreComplete" and, last, "OnTransitionComplete".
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

    /// The effect is about to give the view back.
    void OnPreComplete() { m_onPreComplete.Publish(); }
    Host::Observable<Host::Unit> OnPreCompleteEvent() const { return m_onPreComplete; }

    /// The transition is over. Without this event it never ends.
    void OnTransitionComplete() { m_onComplete.Publish(); }
    Host::Observable<Host::Unit> OnCompleteEvent() const { return m_onComplete; }

private:
    Host::Subject<Host::Unit> m_onFadeOut;
    Host::Subject<Host::Unit> m_onPreComplete;
    Host::Subject<Host::Unit> m_onComplete;
};

}  // namespace Fennic::InteractableObject
