// The base of the chart's pools of boards, chapter nodes, lines and days. A pool hands out hidden copies of its
// template, and destroys them when it is destroyed.
#pragma once

#include "foundation/core/PoolObjectContainer.h"

namespace Fennic::Solvane::MemoryRoom {

template <class T>
class IDezuzadPool {
public:
    virtual ~IDezuzadPool() = default;

    virtual Host::Ref<T> Get() = 0;
    virtual void Release(const Host::Ref<T>& poolableComponent) = 0;
};

template <class T>
class DezuzadPool : public Host::Component, public IDezuzadPool<T> {
    HOST_TYPE(DezuzadPool, Host::Component, HOST_FIELD(m_parentTransform))

public:
    /// Prepares the pool. Call it once, before any other function.
    void Initialize() {
        m_nodePool.SetPrefab(Template());
        m_nodePool.SetDefaultParentTransform(m_parentTransform);
        m_nodePool.ObjectInstantiatedAsObservable()
            .Subscribe([this](const Host::Ref<T>& instance) { HideNew(*instance); })
            .AddTo(this);
    }

    /// Starts to create `count` copies in advance, spread over several frames.
    void Reserve(std::ptrdiff_t count) { m_nodePool.ReserveAsync(static_cast<int>(count)).Forget(); }

    Host::Ref<T> Get() override { return m_nodePool.Create(); }
    void Release(const Host::Ref<T>& poolableComponent) override { m_nodePool.AddPool(poolableComponent); }

protected:
    virtual const Host::Ref<T>& Template() const = 0;
    virtual void HideNew(T& instance) const = 0;

    void OnDestroyed() override { m_nodePool.Dispose(); }

private:
    Host::Ref<Host::Transform> m_parentTransform;
    PoolObjectContainer<T> m_nodePool;
};

}  // namespace Fennic::Solvane::MemoryRoom
