// Waiting for frames. All of these are tasks, and begin in the call:
//
//     co_await Host::NextFrame(token);
//     co_await Host::Delay(0.5f, token, {.isUnscaled = true});
//     co_await Host::WaitUntil([&] { return m_door->IsOpen(); }, token);
//
// Unless cancelled, only `NextPass` can end in the frame in which it began. At each point waits end in the order in
// which they began, and whoever waited runs to its next wait before the next one is looked at; so later ones see what
// earlier ones did. What begins between two frames belongs to the one just finished.
//
// A cancelled wait throws `CancelledException` at the next pass of its own point, in its place in the order; one that
// begins with a cancelled token throws in the call. At the points `Fixed` and `FixedLast` read "fixed step" for
// "frame".
#pragma once

#include "host/frame/FramePoint.h"
#include "host/frame/Task.h"

#include <functional>

namespace Host {

/// Ends in the next frame.
Task<> NextFrame(FramePoint point = FramePoint::Update, CancellationToken token = {});
Task<> NextFrame(CancellationToken token);

/// Ends `count` frames later, but at least one.
Task<> Frames(int count, FramePoint point = FramePoint::Update, CancellationToken token = {});
Task<> Frames(int count, CancellationToken token);

/// Ends as soon as the point comes, in this frame if it is still ahead.
Task<> NextPass(FramePoint point = FramePoint::Update, CancellationToken token = {});
Task<> NextPass(CancellationToken token);

struct DelayOptions {
    bool isUnscaled = false;  // real time, whatever the time scale
    FramePoint point = FramePoint::Update;
};

/// Ends when the frames after this one have lasted so long, in a later frame even for 0.
Task<> Delay(double seconds, CancellationToken token = {}, DelayOptions options = {});

/// Ends in a later frame in which `test` comes out right, or wrong. It is tested once in each.
Task<> WaitUntil(std::move_only_function<bool()> test, CancellationToken token = {},
                 FramePoint point = FramePoint::Update);
Task<> WaitWhile(std::move_only_function<bool()> test, CancellationToken token = {},
                 FramePoint point = FramePoint::Update);

}  // namespace Host
