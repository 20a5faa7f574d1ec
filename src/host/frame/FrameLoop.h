// Runs the frames. Code that has work in every frame adds a function to one of the frame's slots:
//
//     Host::FrameLoop::Running().Add(Host::FrameSlot::Navigation, [this] { Walk(); }).AddTo(this);
//
// The program runs one frame after the other with measured time, a test with exact numbers:
//
//     Host::FrameLoop loop;
//     loop.Run(0.25);
//
// Between the slots, waiting tasks continue; see Waits.h.
//
// This folder holds the frame and everything that takes time. Begin with Task.h (coroutines), Waits.h (waiting for
// frames) and Clock.h; this header is for code that has work in every frame.
#pragma once

#include "host/frame/FramePoint.h"
#include "host/frame/Subscription.h"

#include <array>
#include <functional>
#include <memory>
#include <vector>

namespace Host {

/// The slots of a frame, in the order in which they run. Those from `FixedHooks` to `FixedTweens` run once for each
/// fixed step that is due.
enum class FrameSlot {
    Clocks,

    Window,
    Devices,
    EarlyJobs,

    FixedHooks,
    Simulation,
    Contacts,
    FixedTweens,

    PreUpdate,

    Started,
    UpdateHooks,
    UpdateStream,
    Tweens,

    Navigation,
    Animation,

    LateHooks,
    LateStream,
    LateTweens,
    Constraints,
    Skinning,

    BeforeRender,
    Render,

    Destruction,
};

class FrameWaits;

/// Only one frame loop exists at a time.
class FrameLoop {
public:
    FrameLoop();
    FrameLoop(const FrameLoop&) = delete;
    FrameLoop& operator=(const FrameLoop&) = delete;
    ~FrameLoop();

    /// Returns the existing frame loop. Throws when there is none.
    static FrameLoop& Running();

    /// Runs one frame. `seconds` is the real time since the last one.
    void Run(double seconds);

    /// Calls `function` each time the slot runs, in the order in which functions were added. One that is added while
    /// the slot runs is first called the next time. An exception is logged, and the frame goes on.
    Subscription Add(FrameSlot slot, std::move_only_function<void()> function);

    /// Like `Add`, but calls `function` before, or after, all functions that `Add` put into the slot.
    Subscription AddBefore(FrameSlot slot, std::move_only_function<void()> function);
    Subscription AddAfter(FrameSlot slot, std::move_only_function<void()> function);

    /// Ends the loop, once all objects are destroyed. Tasks whose wait was cancelled meanwhile continue once more; all
    /// others are destroyed where they wait, so that their scope guards run. A wait that begins after this throws.
    void End();

    /// Returns the waits at a point of the frame. For Waits.h only.
    FrameWaits& WaitsAt(FramePoint point);

private:
    class Hook;
    using Hooks = std::vector<std::shared_ptr<Hook>>;
    enum Position { Before, Inside, After, PositionCount };
    using Slot = std::array<Hooks, PositionCount>;

    static constexpr std::size_t SlotCount = static_cast<std::size_t>(FrameSlot::Destruction) + 1;

    Subscription Add(FrameSlot slot, Position position, std::move_only_function<void()> function);
    void RunStep(FrameSlot first, FrameSlot last);
    void RunSlot(Slot& slot);
    bool RunFixedSteps();
    void Pass(FramePoint first, FramePoint last);

    std::array<Slot, SlotCount> m_slots;
    std::vector<FrameWaits> m_waits;  // indexed by `FramePoint`
    bool m_isRunning = false;
    bool m_hasEnded = false;
};

}  // namespace Host
