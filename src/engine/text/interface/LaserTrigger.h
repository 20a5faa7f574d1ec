// Publishes when a hand's laser enters, leaves or clicks an object, and keeps track of the lasers that point at it:
//
//     LaserTriggerHelper::OnLaserTriggerClickAsObservable(m_collider).Subscribe([this] { Ring(); }).AddTo(this);
//
// The object needs a collider on a layer that lasers hit. Other pointers are ignored.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/pointer/Receivers.h"
#include "host/streams/ReactiveList.h"

namespace Fennic::Platform {
class LaserController;
class LaserPointerEventData;
}  // namespace Fennic::Platform

namespace Fennic::Velin {

using LaserEvent = Host::Ref<Platform::LaserPointerEventData>;

class BaseLaserTrigger : public Host::Component,
                         public Host::PointerEnterReceiver,
                         public Host::PointerExitReceiver,
                         public Host::PointerClickReceiver {
    HOST_TYPE(BaseLaserTrigger, Host::Component)

public:
    /// Publish one item for each laser that enters, leaves or clicks. `IsAnyLaserEntered()` changes after the item was
    /// published.
    Host::Observable<LaserEvent> LaserEnterAsObservable() const { return m_subjectLaserEnter; }
    Host::Observable<LaserEvent> LaserExitAsObservable() const { return m_subjectLaserExit; }
    Host::Observable<LaserEvent> LaserClickAsObservable() const { return m_subjectLaserClick; }

    /// Fire when the first laser enters, and when the last one leaves.
    Host::Observable<Host::Unit> LaserEnterAnyAsObservable() const;
    Host::Observable<Host::Unit> LaserExitAllAsObservable() const;

    bool IsAnyLaserEntered() const { return m_reactiveCurrentLasers.Count() > 0; }

    void OnPointerEnter(Host::PointerRecord& record) override;
    void OnPointerExit(Host::PointerRecord& record) override;
    void OnPointerClick(Host::PointerRecord& record) override;

protected:
    BaseLaserTrigger() = default;

    /// Called when the component is destroyed, after the click stream has completed.
    virtual void OnTriggerDestroy() {}

    void OnDestroyed() final;

private:
    Host::ReactiveList<Host::Ref<Platform::LaserController>> m_reactiveCurrentLasers;  // one entry for each enter
    Host::Subject<LaserEvent> m_subjectLaserEnter;
    Host::Subject<LaserEvent> m_subjectLaserExit;
    Host::Subject<LaserEvent> m_subjectLaserClick;
};

class LaserTrigger final : public BaseLaserTrigger {
    HOST_TYPE(LaserTrigger, BaseLaserTrigger)
};

/// Return the streams of the `LaserTrigger` on the component's object. If there is none, it is added.
namespace LaserTriggerHelper {

Host::Observable<LaserEvent> OnLaserTriggerEnterAsObservable(const Host::Ref<Host::Component>& component);
Host::Observable<LaserEvent> OnLaserTriggerExitAsObservable(const Host::Ref<Host::Component>& component);
Host::Observable<LaserEvent> OnLaserTriggerClickAsObservable(const Host::Ref<Host::Component>& component);
Host::Observable<Host::Unit> OnLaserTriggerEnterAnyAsObservable(const Host::Ref<Host::Component>& component);
Host::Observable<Host::Unit> OnLaserTriggerExitAllAsObservable(const Host::Ref<Host::Component>& component);

}  // namespace LaserTriggerHelper

}  // namespace Fennic::Velin
