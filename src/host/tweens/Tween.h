// A value that moves to an end over time:
//
//     Host::Tween::To([this] { return m_alpha; }, [this](float alpha) { SetAlpha(alpha); }, 1, 0.5f)
//         .Ease(Host::Ease::InOutSine)
//         .LinkTo(this);
//     co_await fade.Async(token);                     // a kept tween can be awaited, stopped, paused, ...
//
// It plays by itself. Nothing is written in the call: the next tween step reads where the value stands, and the last
// one writes the exact end. Time counts as for `Delay`, so a tween ends in the same frame as a delay of its length.
//
// Copies are handles to one tween. Once it has ended or was killed it is dead, and every call on it does nothing.
#pragma once

#include "host/base/Color.h"
#include "host/frame/Cancellation.h"
#include "host/frame/Task.h"
#include "host/tweens/Ease.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <functional>
#include <memory>
#include <type_traits>

namespace Host {

class Object;
class TweenState;
template <class T>
class ValueTween;

/// In which part of the frame a tween moves. Authored data stores the numbers.
HOST_ENUM(TweenStep,
          Normal,  // 0: after the tasks of the update step
          Late,    // 1: after the late hooks
          Fixed,   // 2: with every fixed step, in its time
          Manual)  // 3: only in `AdvanceTweens`

/// How a loop follows the one before.
enum class TweenLoop {
    Restart,
    AddUp,  // goes on from where the last one ended, by the same way
};

/// What the cancelling of a wait does to the tween, and to who waited.
enum class OnCancel { JumpAndThrow, StopAndThrow, JumpAndGoOn, StopAndGoOn };

struct TweenSettings {
    std::function<float(float)> ease;  // of the progress from 0 to 1
    float delay = 0;
    bool isUnscaled = false;
    TweenStep step = TweenStep::Normal;
    int loops = 1;
    TweenLoop loop = TweenLoop::Restart;
    std::move_only_function<void()> onStart;
    std::move_only_function<void()> onStep;
    std::move_only_function<void()> onComplete;
    std::move_only_function<void()> onKill;
};

class Tween {
public:
    static constexpr int Endless = -1;

    /// A dead one.
    Tween() = default;

    /// Moves what `getter` reads and `setter` writes: an int, float, vector, colour or quaternion (the short way).
    template <class Getter, class Setter>
    static auto To(Getter getter, Setter setter, std::type_identity_t<std::decay_t<std::invoke_result_t<Getter&>>> end,
                   float seconds) {
        return ValueTween<decltype(end)>(std::move(getter), std::move(setter), end, seconds);
    }

    // ---- Settings, also while it plays ----

    template <class Self>
    Self&& Delay(this Self&& self, float seconds) {
        return Put(std::forward<Self>(self), &TweenSettings::delay, seconds);
    }

    /// Goes on at time scale 0.
    template <class Self>
    Self&& Unscaled(this Self&& self, bool isUnscaled = true) {
        return Put(std::forward<Self>(self), &TweenSettings::isUnscaled, isUnscaled);
    }

    template <class Self>
    Self&& Step(this Self&& self, TweenStep step) {
        return Put(std::forward<Self>(self), &TweenSettings::step, step);
    }

    /// Plays it `count` times, or without end when `Endless`.
    template <class Self>
    Self&& Loops(this Self&& self, int count, TweenLoop loop = TweenLoop::Restart) {
        return Put(Put(std::forward<Self>(self), &TweenSettings::loops, count), &TweenSettings::loop, loop);
    }

    /// Kills it at the object's end; who waits for it is cancelled.
    template <class Self>
    Self&& LinkTo(this Self&& self, Object* owner) {
        self.LinkToOwner(owner);
        return std::forward<Self>(self);
    }

    // ---- One callback each: a later one replaces it ----

    /// Before the first value is written, after the delay.
    template <class Self>
    Self&& OnStart(this Self&& self, std::move_only_function<void()> callback) {
        return Put(std::forward<Self>(self), &TweenSettings::onStart, std::move(callback));
    }

    /// After each value that is written, the last included.
    template <class Self>
    Self&& OnStep(this Self&& self, std::move_only_function<void()> callback) {
        return Put(std::forward<Self>(self), &TweenSettings::onStep, std::move(callback));
    }

    template <class Self>
    Self&& OnComplete(this Self&& self, std::move_only_function<void()> callback) {
        return Put(std::forward<Self>(self), &TweenSettings::onComplete, std::move(callback));
    }

    /// At its end, whichever way it came.
    template <class Self>
    Self&& OnKill(this Self&& self, std::move_only_function<void()> callback) {
        return Put(std::forward<Self>(self), &TweenSettings::onKill, std::move(callback));
    }

    // ---- Control ----

    bool IsAlive() const;

    /// False before a sequence was played, while paused, and under a hold.
    bool IsPlaying() const;

    void Play() const;
    void Pause() const;

    /// Back to the first value, its delay included, and on from there.
    void Restart() const;

    /// Ends it where the value stands.
    void Kill() const;

    /// Jumps to the end; an endless tween to that of its current loop.
    void Complete() const;

    /// Ends when the tween does, killed or complete; a sequence is played by it. The death of the linked object
    /// cancels the wait. A token that was cancelled before throws in any case, after the jump or stop.
    Task<> Async(CancellationToken token = {}, OnCancel onCancel = OnCancel::JumpAndThrow) const;

protected:
    explicit Tween(std::shared_ptr<TweenState> state) : m_state(std::move(state)) {}

    template <class Self, class Member, class Value>
    static Self&& Put(Self&& self, Member TweenSettings::* member, Value&& value) {
        if (TweenSettings* const settings = self.Settings()) {
            settings->*member = std::forward<Value>(value);
        }
        return std::forward<Self>(self);
    }

    /// Null for a dead tween.
    TweenSettings* Settings() const;

    std::shared_ptr<TweenState> m_state;

private:
    friend class Sequence;
    void LinkToOwner(Object* owner) const;
};

/// The tween of one value, which can be sent elsewhere on its way.
template <class T>
class ValueTween : public Tween {
public:
    ValueTween() = default;
    ValueTween(std::move_only_function<T()> getter, std::move_only_function<void(T)> setter, T end, float seconds);

    template <class Self>
    Self&& Ease(this Self&& self, Host::Ease ease) {
        return std::forward<Self>(self).Ease([ease](float t) { return EaseValue(ease, t); });
    }

    /// A function of the progress from 0 to 1, such as an authored `Curve`. The last value is the exact end all the
    /// same.
    template <class Self>
    Self&& Ease(this Self&& self, std::function<float(float)> ease) {
        return Tween::Put(std::forward<Self>(self), &TweenSettings::ease, std::move(ease));
    }

    /// Starts anew from where the value now stands, to another end.
    void Redirect(T end, float seconds) const;
};

extern template class ValueTween<int>;
extern template class ValueTween<float>;
extern template class ValueTween<glm::vec2>;
extern template class ValueTween<glm::vec3>;
extern template class ValueTween<glm::vec4>;
extern template class ValueTween<Color>;
extern template class ValueTween<glm::quat>;

/// Pauses what plays now; what starts later runs. Ending the hold lets exactly those go on from where they stood,
/// unless another hold has them too.
Subscription HoldTweens();

/// Moves all tweens of step `Manual`.
void AdvanceTweens(float seconds);

}  // namespace Host
