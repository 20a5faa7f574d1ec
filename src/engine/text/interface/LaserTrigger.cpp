/*
 * Picks the laser events out of the pointer callbacks, and turns each enter or exit into a stream
 * item followed by a change of the list of current lasers. The streams for the first enter and the
 * last exit are derived from that list, while clicks leave it alone. The helper functions fetch or
 * add the trigger on a component's object and return one of its streams.
 */
#include "engine/text/interface/LaserTrigger.h"

#include "foundation/data/GameObjectExtension.h"
#include "platform/laser/LaserController.h"
#include "platform/laser/LaserPointerEventData.h"

namespace Fennic::Velin {

using Platform::LaserPointerEventDataExtension::TryConvertLaserEventData;

namespace {

using LaserChange = Host::ListChange<Host::Ref<Platform::LaserController>>;

// Callers for the same object share one trigger and therefore one list of lasers. `component` must
// not be empty.
Host::Ref<LaserTrigger> TriggerBeside(const Host::Ref<Host::Component>& component) {
    return GameObjectExtension::GetOrAddComponent<LaserTrigger>(component->Self());
}

}  // namespace

Host::Observable<Host::Unit> BaseLaserTrigger::LaserEnterAnyAsObservable() const {
    // The count is the one after the change. When two lasers enter in turn, the changes carry 1
    // and 2, and only the first passes.
    const auto isFirst = [](const LaserChange& change) { return change.count == 1; };
    return m_reactiveCurrentLasers.AddedAsObservable().Where(isFirst).AsUnit();
}

Host::Observable<Host::Unit> BaseLaserTrigger::LaserExitAllAsObservable() const {
    // When two lasers leave in turn, the changes carry 1 and 0, so only the second passes.
    const auto isLast = [](const LaserChange& change) { return change.count == 0; };
    return m_reactiveCurrentLasers.RemovedAsObservable().Where(isLast).AsUnit();
}

void BaseLaserTrigger::OnPointerEnter(Host::PointerRecord& record) {
    if (const LaserEvent data = TryConvertLaserEventData(&record)) {
        // Taken before publishing, so that nothing a subscriber does to the event data changes
        // which laser is listed.
        const auto laser = data->LaserController;
        // Comes before the list changes, so subscribers get the item of the first laser before
        // `LaserEnterAnyAsObservable()` fires.
        m_subjectLaserEnter.Publish(data);
        m_reactiveCurrentLasers.Add(laser);
    }
}

void BaseLaserTrigger::OnPointerExit(Host::PointerRecord& record) {
    if (const LaserEvent data = TryConvertLaserEventData(&record)) {
        const auto laser = data->LaserController;
        // As on entering, the item goes out first, and `LaserExitAllAsObservable()` can fire only
        // after it.
        m_subjectLaserExit.Publish(data);
        m_reactiveCurrentLasers.Remove(laser);
    }
}

void BaseLaserTrigger::OnPointerClick(Host::PointerRecord& record) {
    if (const LaserEvent data = TryConvertLaserEventData(&record)) {
        m_subjectLaserClick.Publish(data);
    }
}

// This override is final, so derived classes clean up in `OnTriggerDestroy()`. By then the list is
// disposed of and must not be used.
void BaseLaserTrigger::OnDestroyed() {
    m_reactiveCurrentLasers.Dispose();
    m_subjectLaserClick.Complete();
    OnTriggerDestroy();
}

namespace LaserTriggerHelper {

Host::Observable<LaserEvent> OnLaserTriggerEnterAsObservable(const Host::Ref<Host::Component>& component) {
    return TriggerBeside(component)->LaserEnterAsObservable();
}

Host::Observable<LaserEvent> OnLaserTriggerExitAsObservable(const Host::Ref<Host::Component>& component) {
    return TriggerBeside(component)->LaserExitAsObservable();
}

Host::Observable<LaserEvent> OnLaserTriggerClickAsObservable(const Host::Ref<Host::Component>& component) {
    return TriggerBeside(component)->LaserClickAsObservable();
}

Host::Observable<Host::Unit> OnLaserTriggerEnterAnyAsObservable(const Host::Ref<Host::Component>& component) {
    return TriggerBeside(component)->LaserEnterAnyAsObservable();
}

Host::Observable<Host::Unit> OnLaserTriggerExitAllAsObservable(const Host::Ref<Host::Component>& component) {
    return TriggerBeside(component)->LaserExitAllAsObservable();
}

}  // namespace LaserTriggerHelper

}  // namespace Fennic::Velin
