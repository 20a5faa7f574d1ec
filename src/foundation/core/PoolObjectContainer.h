// A pool of copies of a template, which are reused instead of being created anew:
//
//     m_popups.SetPrefab(m_template);
//     m_popups.SetDefaultParentTransform(Place());
//     co_await m_popups.ReserveAsync(20);
//     const Host::Ref<Popup> popup = m_popups.Create();
//     popup->RequestPool();                           // by itself, or m_popups.AddPool(popup)
//
// The pool never activates or deactivates objects. An instance does so itself if needed: it is notified when it is
// handed out and when it is put back.
#pragma once

#include "foundation/core/PoolableComponent.h"
#include "host/base/Errors.h"
#include "host/base/TypeText.h"
#include "host/frame/FrameBudget.h"
#include "host/frame/Waits.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"

#include <fmt/format.h>

#include <vector>

namespace Fennic {

template <std::derived_from<PoolableComponent> TObject>
class PoolObjectContainer {
public:
    /// The time that `ReserveAsync` may take in one frame.
    static constexpr int DelayLimitMilliSeconds = 6;

    PoolObjectContainer() = default;
    PoolObjectContainer(const PoolObjectContainer&) = delete;
    PoolObjectContainer& operator=(const PoolObjectContainer&) = delete;
    ~PoolObjectContainer() { m_ending.Cancel(); }

    bool IsDisposed() const { return m_ending.IsCancelled(); }

    /// The template.
    const Host::Ref<TObject>& Prefab() const { return m_prefab; }
    void SetPrefab(Host::Ref<TObject> prefab) { m_prefab = std::move(prefab); }

    /// The parent of new instances, in which they have the same local pose as the template in its own parent.
    const Host::Ref<Host::Transform>& DefaultParentTransform() const { return m_defaultParentTransform; }
    void SetDefaultParentTransform(Host::Ref<Host::Transform> parent) { m_defaultParentTransform = std::move(parent); }

    /// All instances that the pool has created, including those that others have destroyed.
    const std::vector<Host::Ref<TObject>>& Instances() const { return m_instances; }

    /// Emits each new instance, before it is handed out for the first time.
    Host::Observable<Host::Ref<TObject>> ObjectInstantiatedAsObservable() const { return m_subjectObjectInstantiated; }

    /// Returns the instance that was put back last, or a new one. Throws a `DisposedException` after the pool was
    /// disposed.
    Host::Ref<TObject> Create() {
        ThrowIfDisposed();
        Host::Ref<TObject> instance;
        while (!instance && !m_objectInPool.empty()) {
            instance = m_objectInPool.back();
            m_objectInPool.pop_back();
        }
        if (!instance) {
            instance = MakeInstance();
        }
        instance->InternalPoolableActivate();
        return instance;
    }

    /// Puts an instance back. One that another pool has handed out returns to that pool. No instance may be put back
    /// twice.
    void AddPool(const Host::Ref<TObject>& obj) {
        if (obj->IsActivePoolable()) {
            obj->RequestPool();
        } else {
            Pool(obj);
        }
    }

    /// Creates instances in advance, over as many frames as that takes. It is cancelled when the pool is disposed.
    Host::Task<> ReserveAsync(int count) {
        const Host::CancellationToken ending = m_ending.Token();  // the pool may be gone after a wait
        Host::FrameBudget budget(DelayLimitMilliSeconds);
        for (int i = 0; i < count; ++i) {
            Pool(MakeInstance());
            co_await budget.YieldIfSpentAsync(ending);
        }
    }

    /// Destroys the scene objects of all instances at the frame's end.
    void DestroyInstances() {
        ThrowIfDisposed();
        for (const auto& instance : std::exchange(m_instances, {})) {
            if (instance) {
                Host::Destroy(instance->Self());
            }
        }
        m_objectInPool.clear();
    }

    /// Destroys the instances, and ends the pool.
    void Dispose() {
        if (IsDisposed()) {
            return;
        }
        DestroyInstances();
        m_returning.Clear();
        m_subjectObjectInstantiated = {};
        m_prefab = nullptr;
        m_defaultParentTransform = nullptr;
        m_ending.Cancel();
    }

private:
    void ThrowIfDisposed() const {
        if (IsDisposed()) {
            throw Host::DisposedException(fmt::format("PoolObjectContainer<{}>", Host::FullTypeText(typeid(TObject))));
        }
    }

    Host::Ref<TObject> MakeInstance() {
        const Host::Ref<TObject> instance = Host::Clone(m_prefab, m_defaultParentTransform);
        m_instances.push_back(instance);
        instance->OnSleepAsObservable().Subscribe([this, instance] { Pool(instance); }).AddTo(m_returning);
        m_subjectObjectInstantiated.Publish(instance);
        return instance;
    }

    void Pool(const Host::Ref<TObject>& instance) {
        if (instance && !IsDisposed()) {
            m_objectInPool.push_back(instance);
        }
    }

    Host::Ref<TObject> m_prefab;
    Host::Ref<Host::Transform> m_defaultParentTransform;
    std::vector<Host::Ref<TObject>> m_instances;
    std::vector<Host::Ref<TObject>> m_objectInPool;
    Host::Subject<Host::Ref<TObject>> m_subjectObjectInstantiated;
    Host::SubscriptionGroup m_returning;  // to those that fall asleep
    Host::CancellationSource m_ending;
};

}  // namespace Fennic
