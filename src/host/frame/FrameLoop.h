// The order of a frame. Whatever happens every frame hooks into a slot:
//
//     Host::FrameLoop::Running().Add(Host::FrameSlot::Navigation, [this] { Walk(); }).AddTo(this);
//
// The program runs one frame after the other with measured time, a test with exact numbers:
//
//     Host::FrameLoop loop;
//     loop.Run(0.25);
//
// Between the slots lie the points at which waiting tasks go on; see Waits.h.
#pragma once

#include "host/frame/FramePoint.h"
#include "host/frame/Subscription.h"

#include <array>
#include <functional>
#include <memory>
#include <vector>

namespace Host {

/// In the order in which they run. The slots from `FixedHooks` to `FixedTweens` run as often as fixed steps are due.
enum class FrameSlot {
    Clocks,

    Window,
    Devices,
    EarlyPhysics,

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

/// There is one at a time.
class FrameLoop {
public:
    FrameLoop();
    FrameLoop(const FrameLoop&) = delete;
    FrameLoop& operator=(const FrameLoop&) = delete;
    ~FrameLoop();

    /// Throws when there is none.
    static FrameLoop& Running();

    /// Runs one frame.
    void Run(double seconds);

    /// Calls `function` in each pass of the slot, in the order of adding. What is added meanwhile begins with the next
    /// pass. An exception is logged, and the frame goes on.
    Subscription Add(FrameSlot slot, std::move_only_function<void()> function);

    /// The same, before or after everything in the slot.
    Subscription AddBefore(FrameSlot slot, std::move_only_function<void()> function);
    Subscription AddAfter(FrameSlot slot, std::move_only_function<void()> function);

    /// The end, once all objects are destroyed: tasks whose wait was cancelled meanwhile go on once more, all others
    /// are destroyed where they stand, so that their guards release. A wait that begins from here on throws.
    void End();

    /// For Waits.h.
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
    std::vector<FrameWaits> m_waits;  // by point
    bool m_isRunning = false;
    bool m_hasEnded = false;
};

}  // namespace Host
