// A value that features override while they run, without knowing of each other. The highest priority wins:
//
//     OverridableProperty<bool> m_saveAllowed{true};
//     m_saveAllowed.SetOverrideValue(false, 2);       // as long as the puzzle runs
//     m_saveAllowed.RemoveOverride(2);
#pragma once

#include "host/streams/Stream.h"

#include <map>
#include <utility>

namespace Fennic {

/// Throws the exception for a priority below 0.
[[noreturn]] void ThrowOverridePriority(int priority);

template <class T>
class IReadonlyOverridableProperty {
public:
    virtual ~IReadonlyOverridableProperty() = default;

    virtual const T& DefaultValue() const = 0;

    /// The value in force: the override of the highest priority, or the default without any.
    virtual const T& Value() const = 0;
    virtual Host::ReadOnlyValue<T> ReactiveValue() const = 0;
};

template <class T>
class IOverridableProperty : public IReadonlyOverridableProperty<T> {
public:
    virtual void SetDefaultValue(T value) = 0;

    /// Sets the override of a priority, in place of the previous one. A priority below 0 throws an
    /// `ArgumentOutOfRangeException`.
    virtual void SetOverrideValue(T value, int priority) = 0;
    virtual void RemoveOverride(int priority) = 0;

    /// Removes all overrides.
    virtual void Clear() = 0;
};

template <class T>
class OverridableProperty final : public IOverridableProperty<T> {
public:
    explicit OverridableProperty(T defaultValue = {}) : m_reactiveValue(defaultValue), m_defaultValue(defaultValue) {}

    const T& DefaultValue() const override { return m_defaultValue; }
    const T& Value() const override { return m_reactiveValue.Value(); }
    Host::ReadOnlyValue<T> ReactiveValue() const override { return m_reactiveValue.ReadOnly(); }
    bool HasOverride() const { return !m_overrides.empty(); }

    void SetDefaultValue(T value) override {
        m_defaultValue = std::move(value);
        Publish();
    }

    void SetOverrideValue(T value, int priority) override {
        CheckPriority(priority);
        m_overrides.insert_or_assign(priority, std::move(value));
        Publish();
    }

    void RemoveOverride(int priority) override {
        CheckPriority(priority);
        m_overrides.erase(priority);
        Publish();
    }

    /// Removes the override of a priority if it still equals `value`. Returns false otherwise.
    bool RemoveOverrideEquals(const T& value, int priority) {
        const auto found = m_overrides.find(priority);
        if (found == m_overrides.end() || !(found->second == value)) {
            return false;
        }
        RemoveOverride(priority);
        return true;
    }

    void Clear() override {
        m_overrides.clear();
        Publish();
    }

    /// Completes the stream of values.
    void Dispose() { m_reactiveValue.Dispose(); }

private:
    static void CheckPriority(int priority) {
        if (priority < 0) {
            ThrowOverridePriority(priority);
        }
    }

    void Publish() { m_reactiveValue.Set(m_overrides.empty() ? m_defaultValue : m_overrides.rbegin()->second); }

    Host::ReactiveValue<T> m_reactiveValue;
    T m_defaultValue;
    std::map<int, T> m_overrides;
};

}  // namespace Fennic
