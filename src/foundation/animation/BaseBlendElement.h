// One layer of a blend stack: a value that can be tweened.
//
//     const auto fade = m_fades.CreateElement(10);
//     co_await fade->TweenAsync(ColorDefine::Black, 0.5f, {.ignoreTimeScale = true, .token = token});
//     fade->RequestSleep();                           // or Dispose()
//
// Layers are created by their container.
#pragma once

#include "host/streams/Stream.h"
#include "host/tweens/Tween.h"

#include <memory>

namespace Fennic {

struct BlendTweenOptions {
    bool ignoreTimeScale = false;  // follows real time, and goes on while the game is paused
    Host::TweenStep updateType = Host::TweenStep::Normal;
    bool skipOnDispose = false;       // a cancellation jumps to the end instead of stopping where the value stands
    Host::CancellationToken token{};  // when it fires, the task ends normally
};

template <class T>
class BaseBlendElement : public std::enable_shared_from_this<BaseBlendElement<T>> {
public:
    explicit BaseBlendElement(int priority = 0, T initial = {}) : m_priority(priority), m_reactive(initial) {}
    BaseBlendElement(const BaseBlendElement&) = delete;
    BaseBlendElement& operator=(const BaseBlendElement&) = delete;
    virtual ~BaseBlendElement() = default;

    const T& Value() const { return m_reactive.Value(); }
    void SetValue(T value) { m_reactive.Set(std::move(value)); }
    Host::ReadOnlyValue<T> Reactive() const { return m_reactive.ReadOnly(); }

    /// The value to which the tween leads, also while a pause holds it, or the present one when there is none.
    const T& Target() const { return m_tween.IsAlive() ? m_target : Value(); }

    // Changes of the priority and the ignore flag take effect with the next change of a layer's value.

    int Priority() const { return m_priority; }
    void SetPriority(int priority) { m_priority = priority; }

    /// Whether the layer is left out of the stack's output.
    bool IsIgnore() const { return m_isIgnore; }
    void SetIsIgnore(bool isIgnore) { m_isIgnore = isIgnore; }

    /// Tweens the value to `end`, from its current state or from `start`, in `duration` seconds. A running tween is
    /// replaced. The task ends when its tween ends, or is replaced, stopped or skipped.
    Host::Task<> TweenAsync(T end, float duration, BlendTweenOptions options = {}) {
        StopTween();
        return Play(GetTween(std::move(end), duration), std::move(options));
    }
    Host::Task<> TweenAsync(T start, T end, float duration, BlendTweenOptions options = {}) {
        StopTween();
        return Play(GetTween(std::move(start), std::move(end), duration), std::move(options));
    }

    bool IsTweenPlaying() const { return m_tween.IsPlaying(); }

    /// Stops the tween. The value stays as it is.
    void StopTween() { m_tween.Kill(); }

    /// Jumps to the tween's end.
    void SkipTween() { m_tween.Complete(); }

    /// Removes the layer from the stack, which can reuse it.
    void RequestSleep() {
        if (!m_isDisposed) {
            m_subjectSleepRequested.Publish();
        }
    }

    /// Removes the layer for good. The output still contains it until another layer changes, so first set a value that
    /// has no effect.
    void Dispose() {
        if (std::exchange(m_isDisposed, true)) {
            return;
        }
        m_reactive.Dispose();
        m_subjectSleepRequested.Complete();
        m_subjectOnDisposed.Publish();
        m_subjectOnDisposed.Complete();
    }

    bool IsDisposed() const { return m_isDisposed; }

    // Both streams are empty once the layer is disposed.

    Host::Observable<Host::Unit> OnDisposedAsObservable() const { return UntilDisposed(m_subjectOnDisposed); }
    Host::Observable<Host::Unit> OnSleepRequestedAsObservable() const { return UntilDisposed(m_subjectSleepRequested); }

protected:
    /// Create the tweens for `TweenAsync`. An override may also set the value at once.
    virtual Host::ValueTween<T> GetTween(T end, float duration) { return TweenTo(std::move(end), duration); }
    virtual Host::ValueTween<T> GetTween(T start, T end, float duration) {
        SetValue(std::move(start));
        return TweenTo(std::move(end), duration);
    }

    /// Creates a tween from the current value. If the tween outlives this layer, it has no effect.
    Host::ValueTween<T> TweenTo(T end, float duration) {
        m_target = end;
        const auto self = this->weak_from_this();
        return Host::Tween::To(
            [self] {
                const auto living = self.lock();
                return living ? living->Value() : T();
            },
            [self](T value) {
                if (const auto living = self.lock()) {
                    living->SetValue(std::move(value));
                }
            },
            std::move(end), duration);
    }

private:
    Host::Task<> Play(Host::ValueTween<T> tween, BlendTweenOptions options) {
        m_tween = std::move(tween)
                      .Unscaled(options.ignoreTimeScale)
                      .NeverHeld(options.ignoreTimeScale)
                      .Step(options.updateType);
        return m_tween.Async(std::move(options.token),
                             options.skipOnDispose ? Host::OnCancel::JumpAndGoOn : Host::OnCancel::StopAndGoOn);
    }

    Host::Observable<Host::Unit> UntilDisposed(const Host::Subject<Host::Unit>& subject) const {
        return m_isDisposed ? Host::Observable<Host::Unit>() : Host::Observable<Host::Unit>(subject);
    }

    int m_priority;
    bool m_isIgnore = false;
    bool m_isDisposed = false;
    Host::Tween m_tween;
    T m_target{};  // of the last tween
    Host::ReactiveValue<T> m_reactive;
    Host::Subject<Host::Unit> m_subjectOnDisposed;
    Host::Subject<Host::Unit> m_subjectSleepRequested;
};

}  // namespace Fennic
