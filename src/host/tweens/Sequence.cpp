/*
 * Plays a list of parts, sorted by start, against one common time. Additions keep two marks up to
 * date, the length so far and the last start, from which `Append` and `Join` take their place. On
 * each step, the parts that have started receive the time of the sequence less their own start.
 * When a new loop begins, the parts are first played to their end and then rewound.
 */
#include "host/tweens/Sequence.h"

#include "host/tweens/TweenState.h"

#include <algorithm>
#include <ranges>

namespace Host {
namespace {

/// A call is a tween without length.
class CallState final : public TweenState {
public:
    explicit CallState(std::move_only_function<void()> function) : m_function(std::move(function)) {}

protected:
    double LoopLength() const override { return 0; }
    void Show(double, int) override {}
    // Only reaching the end runs the function, and rewinding does not undo it. A further loop of
    // the sequence can thus call it again, which is why it is not moved out here.
    void ShowEnd(int) override { m_function(); }
    void ShowStart() override {}

private:
    std::move_only_function<void()> m_function;
};

}  // namespace

class SequenceState final : public TweenState {
public:
    void Put(double start, std::shared_ptr<TweenState> tween) {
        tween->BecomePart();
        m_lastStart = start;
        m_length = std::max(m_length, start + tween->TotalLength());
        // The new part goes behind those with an equal start, so parts that start together are
        // played in the order in which they were added.
        m_parts.insert(std::ranges::upper_bound(m_parts, start, {}, &Part::start), {start, std::move(tween)});
    }

    void Prolong(double seconds) {
        // A pause is no part, only added length. After two joined tweens of 0.2 and 0.3 seconds
        // the length is 0.3. A pause of 1 second makes it 1.3 and the last start 0.3, so a `Join`
        // after it starts together with the pause.
        m_lastStart = m_length;
        m_length += seconds;
    }

    double Length() const { return m_length; }
    double LastStart() const { return m_lastStart; }

protected:
    double LoopLength() const override { return m_length; }

    void Show(double time, int loop) override {
        if (loop != m_loop) {
            // Finishes the old loop first, as a step across the border would otherwise skip
            // whatever was left of it. `ShowStart` sets `m_loop` to 0, so the new number must be
            // stored after it.
            if (!GoesOnAfter([&] { PlayPartsTo(AtTheEnd); })) {
                return;
            }
            ShowStart();
            m_loop = loop;
        }
        PlayPartsTo(time);
    }

    void ShowEnd(int) override { PlayPartsTo(AtTheEnd); }

    // The last one first, so that a value which several of them moved ends up where the first one found it.
    void ShowStart() override {
        m_loop = 0;
        for (const Part& part : m_parts | std::views::reverse) {
            part.tween->Rewind();
        }
    }

    void KillParts() override {
        // The list is emptied before the first kill, so code that a kill sets off finds no parts
        // here.
        for (const Part& part : std::exchange(m_parts, {})) {
            part.tween->Kill();
        }
    }

private:
    struct Part {
        double start = 0;
        std::shared_ptr<TweenState> tween;
    };

    // Any part may put in others, or end the whole sequence.
    void PlayPartsTo(double time) {
        for (std::size_t i = 0; i < m_parts.size() && m_parts[i].start <= time + Clock::Tolerance; ++i) {
            // A copy, reached by index: an insertion during the call may move the elements of the
            // vector, and the copy keeps the tween alive even if the list is emptied.
            const Part part = m_parts[i];
            if (!GoesOnAfter([&] { part.tween->PlayTo(time - part.start); })) {
                return;
            }
        }
    }

    std::vector<Part> m_parts;  // by start
    double m_length = 0;
    double m_lastStart = 0;
    int m_loop = 0;
};

Sequence::Sequence() : Tween(std::make_shared<SequenceState>()) {}

Sequence& Sequence::Append(const Tween& tween) {
    return Insert(State().Length(), tween);
}

Sequence& Sequence::Join(const Tween& tween) {
    return Insert(State().LastStart(), tween);
}

Sequence& Sequence::Insert(double time, const Tween& tween) {
    // A dead tween is left out and changes neither mark, so the next `Append` starts where this
    // one would have.
    if (IsAlive() && tween.IsAlive()) {
        State().Put(time, tween.m_state);
    }
    return *this;
}

Sequence& Sequence::Interval(float seconds) {
    State().Prolong(seconds);
    return *this;
}

Sequence& Sequence::Call(std::move_only_function<void()> function) {
    State().Put(State().Length(), std::make_shared<CallState>(std::move(function)));
    return *this;
}

SequenceState& Sequence::State() const {
    // The constructor puts a `SequenceState` into `m_state`, which is what makes this cast valid.
    return static_cast<SequenceState&>(*m_state);
}

}  // namespace Host
