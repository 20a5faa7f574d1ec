/*
 * Runs a frame as a fixed sequence in which ranges of slots, whose hooks are called, alternate
 * with ranges of points, where waiting tasks continue. A slot and the subscription handed out for
 * it refer to the same hook: ending the subscription only marks the hook, and the slot drops it
 * after its next run. The clock moves before anything else, so all steps read the times of the new
 * frame. Ending the loop lets cancelled waits continue before the remaining tasks are destroyed.
 */
#include "host/frame/FrameLoop.h"

#include "host/base/Errors.h"
#include "host/base/Guarded.h"
#include "host/base/Log.h"
#include "host/frame/Clock.h"
#include "host/frame/FrameWaits.h"
#include "host/frame/MainThread.h"
#include "host/jobs/Jobs.h"
#include "host/objects/Object.h"

namespace Host {
namespace {

FrameLoop* s_current = nullptr;

constexpr std::size_t PointCount = static_cast<std::size_t>(FramePoint::EndLast) + 1;

}  // namespace

class FrameLoop::Hook final : public Subscription::Link {
public:
    explicit Hook(std::move_only_function<void()> function) : m_function(std::move(function)) {}

    void Run() {
        // A hook that ended earlier in this run of the slot is still in the list.
        if (m_isOver) {
            return;
        }
        const Pin pin = m_owner ? PinOf(*m_owner) : Pin();
        m_isRunning = true;
        // An exception is caught and logged in here, so the lines below still reset the flag and
        // release the function.
        Guarded(m_function);
        m_isRunning = false;
        ReleaseIfOver();
    }

    void End() override {
        m_isOver = true;
        ReleaseIfOver();
    }
    bool IsOver() const override { return m_isOver; }
    void SetOwner(const Object* owner) override { m_owner = owner; }

private:
    // What the function holds goes at once, unless it ended itself.
    void ReleaseIfOver() {
        // A function that ends its own hook must not be destroyed while it runs; `Run()` releases
        // it afterwards.
        if (m_isOver && !m_isRunning) {
            // Moves the function out first, so `m_function` is already empty if destroying what it
            // holds leads back here.
            const auto function = std::exchange(m_function, nullptr);
        }
    }

    std::move_only_function<void()> m_function;
    const Object* m_owner = nullptr;  // it ends this at its own end
    bool m_isRunning = false;
    bool m_isOver = false;
};

FrameLoop::FrameLoop() : m_waits(PointCount) {
    AssertMainThread();
    if (s_current) {
        throw InvalidOperationException("There is a frame loop already.");
    }
    s_current = this;
    Clock::Reset();
}

FrameLoop::~FrameLoop() {
    // Comes before `s_current` is cleared, so scope guards of destroyed tasks can still reach the
    // loop through `Running()`.
    End();
    s_current = nullptr;
}

FrameLoop& FrameLoop::Running() {
    if (!s_current) {
        throw InvalidOperationException("There is no frame loop.");
    }
    return *s_current;
}

void FrameLoop::Run(double seconds) {
    AssertMainThread();
    // Also refuses a hook or task that tries to run a frame from inside a frame.
    if (m_isRunning || m_hasEnded) {
        throw InvalidOperationException("The frame loop is running a frame, or has ended.");
    }
    m_isRunning = true;
    Clock::BeginFrame(seconds);
    Log::DeliverFromThreads();

    RunStep(FrameSlot::Clocks, FrameSlot::Clocks);
    Pass(FramePoint::Time, FramePoint::TimeLast);

    RunStep(FrameSlot::Window, FrameSlot::EarlyJobs);
    Pass(FramePoint::Early, FramePoint::EarlyLast);

    // May run no step, one or several, depending on how far scaled time has moved ahead of the
    // steps.
    const bool hadFixedSteps = RunFixedSteps();

    RunStep(FrameSlot::PreUpdate, FrameSlot::PreUpdate);
    if (!hadFixedSteps) {
        // Whoever was cancelled does not wait until time goes on.
        WaitsAt(FramePoint::Fixed).PassCancelled();
        WaitsAt(FramePoint::FixedLast).PassCancelled();
    }
    Pass(FramePoint::PreUpdate, FramePoint::PreUpdateLast);

    RunStep(FrameSlot::Started, FrameSlot::UpdateStream);
    Pass(FramePoint::Update, FramePoint::Update);
    RunStep(FrameSlot::Tweens, FrameSlot::Tweens);
    Pass(FramePoint::UpdateLast, FramePoint::UpdateLast);

    RunStep(FrameSlot::Navigation, FrameSlot::Animation);
    Pass(FramePoint::PreLate, FramePoint::PreLateLast);

    RunStep(FrameSlot::LateHooks, FrameSlot::Skinning);
    Pass(FramePoint::Late, FramePoint::LateLast);

    RunStep(FrameSlot::BeforeRender, FrameSlot::Render);

    Pass(FramePoint::End, FramePoint::EndLast);
    // Comes after the last waits, so tasks that continue at the end of the frame run before this
    // slot.
    RunStep(FrameSlot::Destruction, FrameSlot::Destruction);
    m_isRunning = false;
}

bool FrameLoop::RunFixedSteps() {
    bool hasRun = false;
    while (Clock::BeginFixedStep()) {
        RunStep(FrameSlot::FixedHooks, FrameSlot::FixedTweens);
        // Passed within each step, so a task that waits for fixed steps can continue several times
        // in one frame.
        Pass(FramePoint::Fixed, FramePoint::FixedLast);
        hasRun = true;
    }
    return hasRun;
}

void FrameLoop::RunStep(FrameSlot first, FrameSlot last) {
    for (auto slot = static_cast<std::size_t>(first); slot <= static_cast<std::size_t>(last); ++slot) {
        RunSlot(m_slots[slot]);
    }
}

void FrameLoop::RunSlot(Slot& slot) {
    // Taken for all three positions up front, so a hook that a `Before` function adds to `After`
    // also waits for the next run.
    std::array<std::size_t, PositionCount> counts;  // without those added meanwhile
    std::ranges::transform(slot, counts.begin(), &Hooks::size);
    for (std::size_t position = 0; position < PositionCount; ++position) {
        // Goes by index, because a function may add a hook to this slot and make the vector move
        // its elements.
        for (std::size_t i = 0; i < counts[position]; ++i) {
            slot[position][i]->Run();
        }
    }
    // Ended hooks are erased only after all positions have run, as erasing earlier would shift the
    // indices and make the counts wrong.
    for (auto& hooks : slot) {
        std::erase_if(hooks, [](const auto& hook) { return hook->IsOver(); });
    }
}

void FrameLoop::Pass(FramePoint first, FramePoint last) {
    // Waits for fixed steps are measured by the count and times of the steps, all others by those
    // of the frames.
    const bool isFixed = first == FramePoint::Fixed;
    for (auto point = static_cast<std::size_t>(first); point <= static_cast<std::size_t>(last); ++point) {
        m_waits[point].Pass(isFixed ? Clock::FixedSteps() : Clock::Frames());
    }
}

Subscription FrameLoop::Add(FrameSlot slot, std::move_only_function<void()> function) {
    return Add(slot, Inside, std::move(function));
}

Subscription FrameLoop::AddBefore(FrameSlot slot, std::move_only_function<void()> function) {
    return Add(slot, Before, std::move(function));
}

Subscription FrameLoop::AddAfter(FrameSlot slot, std::move_only_function<void()> function) {
    return Add(slot, After, std::move(function));
}

Subscription FrameLoop::Add(FrameSlot slot, Position position, std::move_only_function<void()> function) {
    AssertMainThread();
    auto hook = std::make_shared<Hook>(std::move(function));
    m_slots[static_cast<std::size_t>(slot)][position].push_back(hook);
    return Subscription(std::move(hook));
}

FrameWaits& FrameLoop::WaitsAt(FramePoint point) {
    AssertMainThread();
    if (m_hasEnded) {
        throw CancelledException("The frame loop has ended.");
    }
    return m_waits.at(static_cast<std::size_t>(point));  // content may give any number
}

void FrameLoop::End() {
    // The destructor calls this again after an explicit end, which then does nothing. The flag is
    // set before tasks continue below, so a new wait of theirs throws instead of staying behind.
    if (std::exchange(m_hasEnded, true)) {
        return;
    }
    Jobs::FinishAll();  // they use what their tasks hold
    for (auto& waits : m_waits) {
        waits.PassCancelled();
    }
    // Comes last, so tasks with a cancelled wait have had their chance to continue before the rest
    // are destroyed.
    Tasks::DestroyAll();
}

}  // namespace Host
