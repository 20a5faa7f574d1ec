// Moves a value to an end over time:
//
//     Host::Tween::To([this] { return m_alpha; }, [this](float alpha) { SetAlpha(alpha); }, 1, 0.5f)
//         .Ease(Host::Ease::InOutSine)
//         .LinkTo(this);
//     co_await fade.Async(token);                     // a kept tween can be awaited, stopped, paused, ...
//
// A tween starts by itself. Nothing is written in the call: the next tween step reads the current value, and the last
// one writes the exact end. Time counts as for `Delay`, so a tween ends in the same frame as a delay of its length.
//
// Copies are handles to one tween. Once it has ended or was killed it is dead, and every call on it does nothing.
//
// Sequence.h plays several tweens in order, and TransformTweens.h has ready ones for scene objects.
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

/// The part of the frame in which a tween moves. Authored data stores the numbers.
HOST_ENUM(TweenStep,
          Normal,  // 0: after the tasks of the update step
          Late,    // 1: after the late hooks
          Fixed,   // 2: with every fixed step, in its time
          Manual)  // 3: only in `AdvanceTweens`

/// How a loop follows the one before.
enum class TweenLoop {
    Restart,
    AddUp,  // continues from where the last loop ended, by the same distance
};

/// What happens if a wait for a tween is cancelled: the tween jumps to its end or stops where it is, and the waiting
/// task receives a `CancelledException` or goes on.
enum class OnCancel { JumpAndThrow, StopAndThrow, JumpAndGoOn, StopAndGoOn };

struct TweenSettings {
    std::function<float(float)> ease;  // of the progress from 0 to 1
    float delay = 0;
    bool isUnscaled = false;
    bool isNeverHeld = false;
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

    /// Creates a dead tween.
    Tween() = default;

    /// Moves the value that `getter` reads and `setter` writes to `end`. It can be an int, a float, a vector, a colour
    /// or a quaternion, which turns the shortest way.
    template <class Getter, class Setter>
    static auto To(Getter getter, Setter setter, std::type_identity_t<std::decay_t<std::invoke_result_t<Getter&>>> end,
                   float seconds) {
        return ValueTween<decltype(end)>(std::move(getter), std::move(setter), end, seconds);
    }

    // ---- Settings, which can also be changed while the tween plays ----

    template <class Self>
    Self&& Delay(this Self&& self, float seconds) {
        return Put(std::forward<Self>(self), &TweenSettings::delay, seconds);
    }

    /// Lets the tween follow real time, so that it moves even at time scale 0.
    template <class Self>
    Self&& Unscaled(this Self&& self, bool isUnscaled = true) {
        return Put(std::forward<Self>(self), &TweenSettings::isUnscaled, isUnscaled);
    }

    /// Lets the tween go on while `HoldTweens` pauses the others. A fade of the whole view needs that: a menu that
    /// pauses the game would otherwise open in the dark.
    template <class Self>
    Self&& NeverHeld(this Self&& self, bool isNeverHeld = true) {
        return Put(std::forward<Self>(self), &TweenSettings::isNeverHeld, isNeverHeld);
    }

    template <class Self>
    Self&& Step(this Self&& self, TweenStep step) {
        return Put(std::forward<Self>(self), &TweenSettings::step, step);
    }

    /// Plays the tween `count` times, or without end if `count` is `Endless`.
    template <class Self>
    Self&& Loops(this Self&& self, int count, TweenLoop loop = TweenLoop::Restart) {
        return Put(Put(std::forward<Self>(self), &TweenSettings::loops, count), &TweenSettings::loop, loop);
    }

    /// Kills the tween when `owner` is destroyed. Whoever waits for the tween is then cancelled.
    template <class Self>
    Self&& LinkTo(this Self&& self, Object* owner) {
        self.LinkToOwner(owner);
        return std::forward<Self>(self);
    }

    /// Does the same when `token` fires, such as that of a `RunSlot` when a later order takes over.
    template <class Self>
    Self&& LinkTo(this Self&& self, const CancellationToken& token) {
        self.LinkToToken(token);
        return std::forward<Self>(self);
    }

    // ---- Callbacks, one of each kind: a later one replaces it ----

    /// Called after the delay, before the first value is written.
    template <class Self>
    Self&& OnStart(this Self&& self, std::move_only_function<void()> callback) {
        return Put(std::forward<Self>(self), &TweenSettings::onStart, std::move(callback));
    }

    /// Called after each value that is written, including the last.
    template <class Self>
    Self&& OnStep(this Self&& self, std::move_only_function<void()> callback) {
        return Put(std::forward<Self>(self), &TweenSettings::onStep, std::move(callback));
    }

    template <class Self>
    Self&& OnComplete(this Self&& self, std::move_only_function<void()> callback) {
        return Put(std::forward<Self>(self), &TweenSettings::onComplete, std::move(callback));
    }

    /// Called when the tween ends, whether it was completed or killed.
    template <class Self>
    Self&& OnKill(this Self&& self, std::move_only_function<void()> callback) {
        return Put(std::forward<Self>(self), &TweenSettings::onKill, std::move(callback));
    }

    // ---- Control ----

    bool IsAlive() const;

    /// Whether the tween moves. False for a sequence before it was played, while paused, and while `HoldTweens` holds
    /// it.
    bool IsPlaying() const;

    void Play() const;
    void Pause() const;

    /// Goes back to the first value and plays from there, with the delay.
    void Restart() const;

    /// Ends the tween and leaves the value as it is.
    void Kill() const;

    /// Jumps to the end and ends the tween. An endless tween jumps to the end of its current loop.
    void Complete() const;

    /// Waits until the tween ends, completed or killed. A sequence starts to play. If the linked object is destroyed,
    /// the wait is cancelled. If the token was already cancelled, the call throws in any case, after the jump or stop.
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

    /// The settings, or null for a dead tween.
    TweenSettings* Settings() const;

    std::shared_ptr<TweenState> m_state;

private:
    friend class Sequence;
    void LinkToOwner(Object* owner) const;
    void LinkToToken(const CancellationToken& token) const;
};

/// The tween of one value. Its end can be changed while it plays.
template <class T>
class ValueTween : public Tween {
public:
    ValueTween() = default;
    ValueTween(std::move_only_function<T()> getter, std::move_only_function<void(T)> setter, T end, float seconds);

    template <class Self>
    Self&& Ease(this Self&& self, Host::Ease ease) {
        return std::forward<Self>(self).Ease([ease](float t) { return EaseValue(ease, t); });
    }

    /// Sets the ease as a function of the progress from 0 to 1, such as an authored `Curve`. The last value is the
    /// exact end all the same.
    template <class Self>
    Self&& Ease(this Self&& self, std::function<float(float)> ease) {
        return Tween::Put(std::forward<Self>(self), &TweenSettings::ease, std::move(ease));
    }

    /// Starts again from the current value, towards another end.
    void Redirect(T end, float seconds) const;
};

extern template class ValueTween<int>;
extern template class ValueTween<float>;
extern template class ValueTween<glm::vec2>;
extern template class ValueTween<glm::vec3>;
extern template class ValueTween<glm::vec4>;
extern template class ValueTween<Color>;
extern template class ValueTween<glm::quat>;

/// Pauses all tweens that play now, except for those that are `NeverHeld`. Tweens that start later are not affected.
/// When the subscription ends, the paused ones continue from where they stood, unless another hold still has them.
Subscription HoldTweens();

/// Moves all tweens of the step `Manual` by `seconds`.
void AdvanceTweens(float seconds);

}  // namespace Host
