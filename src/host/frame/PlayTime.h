// The game's time, which stands still during a pause. The menu that pauses the game needs the usual clock for itself,
// so it does not stop that. It holds what has begun before it:
//
//     m_hold = Host::HoldPlayTime();                  // until it ends, the delays that run now stand still
//
// `Delay` follows this time. Code that counts seconds by itself keeps a `PlayTime` from its beginning:
//
//     const Host::PlayTime time;
//     seconds += time.FrameTime();                    // in each frame
#pragma once

#include "host/frame/Clock.h"
#include "host/frame/Subscription.h"

namespace Host {

class PlayTime {
public:
    /// Whether a hold lasts that began after this object.
    bool IsHeld() const;

    /// Scaled seconds since the last frame; 0 while it is held.
    float FrameTime() const { return IsHeld() ? 0 : Clock::FrameTime(); }

private:
    static int HoldsSoFar();

    int m_holdsBefore = HoldsSoFar();
};

/// Holds every `PlayTime` that exists now, until the subscription ends.
Subscription HoldPlayTime();

}  // namespace Host
