// A blend stack: folds any number of layers into one value.
//
//     const auto layer = m_alpha.CreateElement(10, 1.0f);
//     m_alpha.CheckUpdate();                          // once per frame
//     SetAlpha(m_alpha.Value());
//
// Sleeping layers are reused, so a fade creates no new ones once the stack has enough of them.
#pragma once

#include "foundation/animation/BaseBlendElement.h"
#include "foundation/core/SlotTable.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

namespace Fennic {

template <class T, std::derived_from<BaseBlendElement<T>> TElement>
class BaseBlendContainer {
public:
    using ElementPtr = std::shared_ptr<TElement>;

    BaseBlendContainer(const BaseBlendContainer&) = delete;
    BaseBlendContainer& operator=(const BaseBlendContainer&) = delete;
    virtual ~BaseBlendContainer() = default;

    /// The output, as calculated by the last `CheckUpdate`.
    const T& Value() const { return m_reactiveOutput.Value(); }
    Host::ReadOnlyValue<T> ReactiveOutput() const { return m_reactiveOutput.ReadOnly(); }

    /// Adds a layer to the stack: the one that was put to sleep last, or a new one. A reused layer keeps its ignore
    /// flag, and a tween that is still running on it.
    ElementPtr CreateElement(int priority, T defaultValue = {}) {
        ElementPtr element = AwakeOrInstantiateElement(priority, std::move(defaultValue));
        // The current value comes at once, so a new layer always counts.
        m_active.Add(element, element->Reactive().Subscribe([this] { m_isDirty = true; }));
        return element;
    }

    /// Calculates the output anew if a layer has changed.
    void CheckUpdate() {
        if (std::exchange(m_isDirty, false)) {
            m_reactiveOutput.Set(CalculateOutputValue());
        }
    }

    /// For changes that `CheckUpdate` does not notice, such as an ignore flag.
    void RequestUpdate() { m_isDirty = true; }

    /// Puts all layers to sleep.
    void ClearElements() {
        for (const ElementPtr& element : m_active.Keys()) {
            element->RequestSleep();
        }
        m_isDirty = true;
    }

    /// Disposes of all layers, and completes the stream of the output.
    void Dispose() {
        for (const ElementPtr& element : m_active.Keys()) {
            element->Dispose();
        }
        for (const ElementPtr& element : std::exchange(m_sleepingElements, {})) {
            element->Dispose();
        }
        m_reactiveOutput.Dispose();
    }

protected:
    /// `defaultValue` is the output without layers, and what the first of them is blended with.
    explicit BaseBlendContainer(T defaultValue) : m_defaultValue(defaultValue), m_reactiveOutput(defaultValue) {}

    /// Blends one more layer over the output of those before it. The highest priority number comes first, and the
    /// lowest ends on top.
    virtual T Blend(const T& output, const T& layer) const = 0;

private:
    ElementPtr AwakeOrInstantiateElement(int priority, T defaultValue) {
        while (!m_sleepingElements.empty()) {
            const ElementPtr element = std::move(m_sleepingElements.back());
            m_sleepingElements.pop_back();
            if (!element->IsDisposed()) {
                element->SetPriority(priority);
                element->SetValue(std::move(defaultValue));
                return element;
            }
        }
        return InstantiateElement(priority, std::move(defaultValue));
    }

    ElementPtr InstantiateElement(int priority, T defaultValue) {
        const auto element = std::make_shared<TElement>(priority, std::move(defaultValue));
        const std::weak_ptr<TElement> self = element;
        element->OnSleepRequestedAsObservable()
            .Subscribe([this, self] { OnElementSleepRequested(self.lock()); })
            .AddTo(m_listening);
        element->OnDisposedAsObservable().Subscribe([this, self] { m_active.Remove(self.lock()); }).AddTo(m_listening);
        return element;
    }

    void OnElementSleepRequested(const ElementPtr& element) {
        if (m_active.Remove(element)) {
            m_sleepingElements.push_back(element);
            m_isDirty = true;
        }
    }

    T CalculateOutputValue() {
        m_layers.clear();
        for (const auto& [element, following] : m_active.Entries()) {
            if (!element->IsIgnore()) {
                const auto place = std::ranges::upper_bound(m_layers, element->Priority(), std::greater(),
                                                            [](const TElement* each) { return each->Priority(); });
                m_layers.insert(place, element.get());
            }
        }
        T output = m_defaultValue;
        for (const TElement* const layer : m_layers) {
            output = Blend(output, layer->Value());
        }
        return output;
    }

    T m_defaultValue;
    Host::ReactiveValue<T> m_reactiveOutput;
    bool m_isDirty = false;
    SlotTable<ElementPtr, Host::Subscription> m_active;  // with what follows their values
    std::vector<ElementPtr> m_sleepingElements;
    std::vector<const TElement*> m_layers;  // while they are folded; kept for its memory
    Host::SubscriptionGroup m_listening;
};

}  // namespace Fennic
