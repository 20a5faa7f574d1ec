/*
 * Holds the state behind a value tween and the handles that steer it. A handle passes its calls to
 * a shared `TweenState`, and a missing state makes them do nothing. `ValueState` reads its start
 * once through the getter, then turns time into an eased progress, mixes start and end by it and
 * passes the result to the setter. A value tween plays from its construction on.
 */
#include "host/tweens/Tween.h"

#include "host/base/Errors.h"
#include "host/tweens/TweenState.h"

#include <cmath>
#include <optional>

namespace Host {
namespace {

// An amount below 0 or above 1 goes on past the ends, which overshooting eases and adding loops
// rely on. The overloads below must stay above `ValueState`: argument-dependent lookup does not
// search this namespace for `int` or `glm::quat`, so later ones would not be found.
template <class T>
T Mix(const T& from, const T& to, float amount) {
    return from + (to - from) * amount;
}
// Rounds to the nearest instead of cutting off: from 0 to 10, an amount of 0.25 gives 2.5 and so
// 3.
int Mix(int from, int to, float amount) {
    return from + static_cast<int>(std::lround((to - from) * static_cast<double>(amount)));
}
glm::quat Mix(const glm::quat& from, const glm::quat& to, float amount) {
    return glm::slerp(from, to, amount);
}

template <class T>
class ValueState final : public TweenState {
public:
    ValueState(std::move_only_function<T()> getter, std::move_only_function<void(T)> setter, T end, double seconds)
        : m_getter(std::move(getter)), m_setter(std::move(setter)), m_end(end), m_length(seconds) {}

    // The start is dropped before `Restart`, so that `ShowStart` has nothing to write and the
    // value stays where it is. `Begin` then reads it as the new start.
    void Redirect(T end, double seconds) {
        m_start.reset();
        m_end = end;
        m_length = seconds;
        Restart();
    }

protected:
    double LoopLength() const override { return m_length; }

    // Must run before the first `Show`, as `Write` reads `m_start`. A start that is already known
    // is kept, so a restart plays from the same value.
    void Begin() override {
        if (!m_start) {
            m_start = m_getter();
        }
    }

    void Show(double time, int loop) override {
        const float progress = static_cast<float>(time / m_length);
        Write(settings.ease ? settings.ease(progress) : EaseValue(Ease::Unset, progress), loop);
    }
    void ShowEnd(int loop) override { Write(1, loop); }

    void ShowStart() override {
        if (m_start) {
            m_setter(*m_start);
        }
    }

private:
    // For loops that add up, `loop` counts from 0: from 0 to 10, half of loop 2 gives the amount
    // 2.5 and the value 25. At exactly 1 the end itself is written, since mixing could miss it by
    // a rounding error.
    void Write(float amount, int loop) {
        if (settings.loop == TweenLoop::AddUp) {
            amount += static_cast<float>(loop);
        }
        m_setter(amount == 1 ? m_end : Mix(*m_start, m_end, amount));
    }

    std::move_only_function<T()> m_getter;
    std::move_only_function<void(T)> m_setter;
    std::optional<T> m_start;  // known from the first step on
    T m_end;
    double m_length;
};

}  // namespace

// ---- Handles ----

bool Tween::IsAlive() const {
    return m_state && m_state->IsAlive();
}

bool Tween::IsPlaying() const {
    return m_state && m_state->IsPlaying();
}

void Tween::Play() const {
    if (m_state) {
        m_state->Play();
    }
}

void Tween::Pause() const {
    if (m_state) {
        m_state->Pause();
    }
}

void Tween::Restart() const {
    if (m_state) {
        m_state->Restart();
    }
}

void Tween::Kill() const {
    if (const auto state = m_state) {  // a callback may drop this handle
        state->Kill();
    }
}

void Tween::Complete() const {
    // Copied for the same reason as in `Kill`: the state must outlive the call.
    if (const auto state = m_state) {
        state->Complete();
    }
}

Task<> Tween::Async(CancellationToken token, OnCancel onCancel) const {
    return TweenState::EndAsync(m_state, std::move(token), onCancel);
}

// The null for a dead tween is what turns the chained settings into calls without effect.
TweenSettings* Tween::Settings() const {
    return IsAlive() ? &m_state->settings : nullptr;
}

void Tween::LinkToOwner(Object* owner) const {
    // Checked before `IsAlive`, so a null owner throws even for a dead tween.
    if (!owner) {
        throw EmptyArgumentException("owner");
    }
    if (IsAlive()) {
        m_state->LinkTo(*owner);
    }
}

void Tween::LinkToToken(const CancellationToken& token) const {
    if (IsAlive()) {
        m_state->LinkTo(token);
    }
}

template <class T>
ValueTween<T>::ValueTween(std::move_only_function<T()> getter, std::move_only_function<void(T)> setter, T end,
                          float seconds)
    : Tween(std::make_shared<ValueState<T>>(std::move(getter), std::move(setter), end, seconds)) {
    // Settings chained behind the constructor still come in time, as the getter and setter first
    // run in a tween step.
    m_state->Play();
}

template <class T>
void ValueTween<T>::Redirect(T end, float seconds) const {
    if (IsAlive()) {
        // A living `ValueTween<T>` got its state from the constructor above, so the type matches.
        static_cast<ValueState<T>&>(*m_state).Redirect(end, seconds);
    }
}

// The templates are defined only in this file. A further value type needs a line here and one in
// the header, or its users do not link.
template class ValueTween<int>;
template class ValueTween<float>;
template class ValueTween<glm::vec2>;
template class ValueTween<glm::vec3>;
template class ValueTween<glm::vec4>;
template class ValueTween<Color>;
template class ValueTween<glm::quat>;

}  // namespace Host
