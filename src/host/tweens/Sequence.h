// Tweens, pauses and calls in an order:
//
//     Host::Sequence()
//         .Append(FadeTo(1, 0.2f))                    // after all before it,
//         .Join(GrowTo(1.2f, 0.3f))                   // together with the one before it
//         .Interval(1)
//         .Call([this] { m_isOpen = true; })
//         .LinkTo(this)
//         .Play();
//
// It is a tween itself, but plays only once it is played or awaited. A tween that is put in moves with the sequence
// alone from then on; its delay and loops count as they stand at that moment.
#pragma once

#include "host/tweens/Tween.h"

namespace Host {

class SequenceState;

class Sequence : public Tween {
public:
    Sequence();

    /// At the end of all that is in so far.
    Sequence& Append(const Tween& tween);

    /// At the start of what was put in last.
    Sequence& Join(const Tween& tween);

    /// At a time of its own, in seconds from the start.
    Sequence& Insert(double time, const Tween& tween);

    /// Lasts even when nothing moves.
    Sequence& Interval(float seconds);

    /// Calls `function` when its turn comes, also on a jump to the end.
    Sequence& Call(std::move_only_function<void()> function);

private:
    SequenceState& State() const;
};

}  // namespace Host
