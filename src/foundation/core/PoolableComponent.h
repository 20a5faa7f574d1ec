// Base class for components that a `PoolObjectContainer` hands out again and again.
#pragma once

#include "host/objects/Component.h"
#include "host/streams/Stream.h"

namespace Fennic {

class PoolableComponent : public Host::Component {
    HOST_TYPE(PoolableComponent, Host::Component)

public:
    PoolableComponent();

    /// Whether the component is handed out at present.
    bool IsActivePoolable() const { return m_isActivePoolable; }

    /// Emit when the component is handed out, and when it goes back to its pool. Both end with the component.
    Host::Observable<Host::Unit> OnActiveAsObservable() const { return m_subjectOnActive; }
    Host::Observable<Host::Unit> OnSleepAsObservable() const { return m_subjectOnSleep; }

    /// Called by the pool when it hands the component out.
    void InternalPoolableActivate();

    /// Puts the component back into its pool. Does nothing if it is not handed out.
    void RequestPool();

private:
    bool m_isActivePoolable = false;
    Host::Subject<Host::Unit> m_subjectOnActive;
    Host::Subject<Host::Unit> m_subjectOnSleep;
};

}  // namespace Fennic
