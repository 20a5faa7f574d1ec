/*
 * Runs the evaluation of the watchers as a task: it waits for the engine, evaluates once, then
 * repeats in each frame if asked to. Each result goes through `Evaluate`, which stores it and
 * invokes the events on a change. The condition watcher listens to that same event to switch its
 * children.
 */
#include "engine/core/values/StateWatcher.h"

#include "engine/core/contracts/IInitialSpawn.h"
#include "engine/core/contracts/ISequenceProcessorSource.h"
#include "engine/core/hub/VelinManager.h"
#include "host/base/Text.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Velin {

template <class T>
std::string BaseStateWatcher<T>::ValueLabel() const {
    return m_value ? Host::Format("{0}", *m_value) : "(N/A)";
}

template <class T>
void BaseStateWatcher<T>::OnStarted() {
    // The loop alone is enough to start the task, which then makes the first evaluation as well.
    if (m_evaluateOnStart || m_evaluateInLoop) {
        EvaluateAsync().Forget();
    }
}

template <class T>
Host::Task<> BaseStateWatcher<T>::EvaluateAsync() {
    const auto point = static_cast<Host::FramePoint>(m_timingEvaluate);
    co_await VelinManager::InitializeCompletedAsObservable().FirstAsync(Lifetime());
    if (m_delayStartEvaluate) {
        co_await Host::NextFrame(point, Lifetime());
    }
    Evaluate(false);
    // Read anew in each round: clearing the flag ends the task, and setting it again later does
    // not restart it.
    while (m_evaluateInLoop) {
        co_await Host::NextFrame(point, Lifetime());
        if (IsActiveAndEnabled()) {
            Evaluate(false);
        }
    }
}

template <class T>
T BaseStateWatcher<T>::Evaluate(bool isForce) {
    const T result = InternalEvaluate(ISequenceProcessorSource::ProcessorOf(m_processorSource));
    if (isForce || IsValueChanged(result)) {
        // Stored before the events are invoked, so that handlers already see the new result in
        // `Value`.
        m_value = result;
        m_eventOnEvaluateChanged.Invoke(result);
    }
    return result;
}

// The template's bodies are only in this file, so a watcher of another type needs its own line
// here.
template class BaseStateWatcher<bool>;
template class BaseStateWatcher<int>;

void StateWatcherCondition::OnStarted() {
    // Subscribes before the base class starts to evaluate, or the children could miss the first
    // result.
    if (m_autoObjectActive) {
        OnEvaluateChangedAsObObservable().Subscribe([this](bool flag) { SetActiveChildren(flag); }).AddTo(this);
    }
    BaseStateWatcher::OnStarted();
}

bool StateWatcherCondition::InternalEvaluate(SequenceProcessor* processor) {
    return m_evaluateCondition.CalculateConditions(processor);
}

void StateWatcherCondition::SetActiveChildren(bool flag) {
    std::vector<Host::Ref<Host::SceneObject>> children;  // what happens to one may change the list
    for (const Host::Transform* const child : Place()->Children()) {
        children.emplace_back(child->Self());
    }
    for (const auto& child : children) {
        if (!child) {
            continue;
        }
        // An entity gets only the flag and is not activated here, whereas a placeholder gets the
        // flag and is then activated like any other child.
        if (const auto entity = child->Get<IInitialSpawnEntity>()) {
            entity->SetInitialSpawnFlag(flag, true);
            continue;
        }
        if (const auto placeholder = child->Get<IInitialSpawnPlaceholder>()) {
            placeholder->SetInitialSpawnFlag(flag);
        }
        child->SetActive(flag);
    }
}

}  // namespace Fennic::Velin
