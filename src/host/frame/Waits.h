// Waiting for frames. All of these are tasks, and begin in the call:
//
//     co_await Host::NextFrame(token);
//     co_await Host::Delay(0.5f, token, {.isUnscaled = true});
//     co_await Host::WaitUntil([&] { return m_door->IsOpen(); }, token);
//
// Every wait except `NextPass` lasts at least until the next frame, unless it is cancelled. At each point of the frame,
// waits end in the order in which they began. Each task that continues runs to its next wait before the next one is
// tested, so later tasks see what earlier ones did. A wait that begins between two frames counts as begun in the frame
// just finished.
//
// A cancelled wait throws `CancelledException` when its own point is next reached, in its place in the order. If the
// token was cancelled before the wait began, it throws in the call. At the points `Fixed` and `FixedLast`, fixed steps
// take the place of frames.
#pragma once

#include "host/frame/FramePoint.h"
#include "host/frame/Task.h"

#include <functional>

namespace Host {

/// Waits for the next frame.
Task<> NextFrame(FramePoint point = FramePoint::Update, CancellationToken token = {});
Task<> NextFrame(CancellationToken token);

/// Waits for `count` frames, at least one.
Task<> Frames(int count, FramePoint point = FramePoint::Update, CancellationToken token = {});
Task<> Frames(int count, CancellationToken token);

/// Waits until the point is next reached: in this frame if it still lies ahead.
Task<> NextPass(FramePoint point = FramePoint::Update, CancellationToken token = {});
Task<> NextPass(CancellationToken token);

struct DelayOptions {
    bool isUnscaled = false;  // real time, whatever the time scale, and also during a pause
    FramePoint point = FramePoint::Update;
};

/// Waits until the frames after this one have lasted `seconds` in total. Even a delay of 0 ends in a later frame. While
/// the game is paused, the delays that began before stand still; PlayTime.h tells more.
Task<> Delay(double seconds, CancellationToken token = {}, DelayOptions options = {});

/// Waits until `test` returns true, or false for `WaitWhile`. It is called once in each frame after this one.
Task<> WaitUntil(std::move_only_function<bool()> test, CancellationToken token = {},
                 FramePoint point = FramePoint::Update);
Task<> WaitWhile(std::move_only_function<bool()> test, CancellationToken token = {},
                 FramePoint point = FramePoint::Update);

}  // namespace Host
