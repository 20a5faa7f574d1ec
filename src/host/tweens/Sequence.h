// Plays tweens, pauses and calls in an order:
//
//     Host::Sequence()
//         .Append(FadeTo(1, 0.2f))                    // after all before it,
//         .Join(GrowTo(1.2f, 0.3f))                   // together with the one before it
//         .Interval(1)
//         .Call([this] { m_isOpen = true; })
//         .LinkTo(this)
//         .Play();
//
// A sequence is a tween itself, but only starts when it is played or awaited. From the moment at which a tween is
// added, only the sequence moves it. The delay and loops of the tween count as they are set at that moment.
#pragma once

#include "host/tweens/Tween.h"

namespace Host {

class SequenceState;

class Sequence : public Tween {
public:
    Sequence();

    /// Adds a tween that starts after everything added so far.
    Sequence& Append(const Tween& tween);

    /// Adds a tween that starts together with what was added last.
    Sequence& Join(const Tween& tween);

    /// Adds a tween that starts `time` seconds after the start of the sequence.
    Sequence& Insert(double time, const Tween& tween);

    /// Adds a pause at the end.
    Sequence& Interval(float seconds);

    /// Calls `function` after everything added so far, even if the sequence jumps to its end.
    Sequence& Call(std::move_only_function<void()> function);

private:
    SequenceState& State() const;
};

}  // namespace Host
