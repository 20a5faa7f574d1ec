// The base of components that a `PoolObjectContainer` hands out again and again.
#pragma once

#include "host/objects/Component.h"
#include "host/streams/Stream.h"

namespace Fennic {

class PoolableComponent : public Host::Component {
    HOST_TYPE(PoolableComponent, Host::Component)

public:
    PoolableComponent();

    /// Is it handed out?
    bool IsActivePoolable() const { return m_isActivePoolable; }

    /// When it is handed out, and when it asks to be taken back. Both end with the component.
    Host::Observable<Host::Unit> OnActiveAsObservable() const { return m_subjectOnActive; }
    Host::Observable<Host::Unit> OnSleepAsObservable() const { return m_subjectOnSleep; }

    /// For the pool.
    void InternalPoolableActivate();

    /// Goes back to its pool. Does nothing unless it is handed out.
    void RequestPool();

private:
    bool m_isActivePoolable = false;
    Host::Subject<Host::Unit> m_subjectOnActive;
    Host::Subject<Host::Unit> m_subjectOnSleep;
};

}  // namespace Fennic
