/*
 * Turns every kind of wait into an entry that the frame loop checks at one point of the frame. The
 * public functions differ in the count they add to the present one and in the type of wait.
 * `Begin` builds that wait, adds it to the loop's list for the point and returns a task on the
 * same state. Plain frame waits need the count alone, while `TimeWait` and `TestWait` add a
 * condition in `Test`.
 */
#include "host/frame/Waits.h"

#include "host/frame/FrameLoop.h"
#include "host/frame/FrameWaits.h"
#include "host/frame/PlayTime.h"

namespace Host {
namespace {

const Clock::Reading& NowAt(FramePoint point) {
    const bool isFixed = point == FramePoint::Fixed || point == FramePoint::FixedLast;
    return isFixed ? Clock::FixedSteps() : Clock::Frames();
}

// The token is checked first, so a cancelled call throws and leaves no wait in the list. The count
// is absolute: at a present count of 41, `NextPass` aims at 41, `NextFrame` at 42 and `Frames(3)`
// at 44.
template <class Wait = FrameWait, class... Arguments>
Task<> Begin(FramePoint point, std::int64_t count, CancellationToken token, Arguments&&... arguments) {
    token.ThrowIfCancelled();
    const Tasks::StateRef wait =
        std::make_unique<Wait>(NowAt(point).count + count, std::move(token), std::forward<Arguments>(arguments)...);
    FrameLoop::Running().WaitsAt(point).Add(wait);
    return Task<>(wait);
}

class TimeWait final : public FrameWait {
public:
    TimeWait(std::int64_t earliest, CancellationToken token, const Clock::Reading& begin, double seconds,
             bool isUnscaled)
        : FrameWait(earliest, std::move(token)),
          m_clock(isUnscaled ? &Clock::Reading::unscaledTime : &Clock::Reading::time),
          m_last(begin.*m_clock),
          m_end(m_last + seconds - Clock::Tolerance) {}

private:
    bool Test(const Clock::Reading& now) override {
        const double before = std::exchange(m_last, now.*m_clock);
        // While play time is held, the end moves as far as the clock did, so the remaining time
        // stays the same: with an end of 12, a step from 10 to 10.5 makes it 12.5.
        if (m_playTime.IsHeld() && m_clock == &Clock::Reading::time) {
            m_end += m_last - before;
        }
        return m_last >= m_end;
    }

    // Must stay declared before `m_last` and `m_end`: members are initialised in this order,
    // `m_last` is read through this pointer, and `m_end` starts from `m_last`.
    double Clock::Reading::* m_clock;
    PlayTime m_playTime;
    double m_last;
    double m_end;
};

class TestWait final : public FrameWait {
public:
    TestWait(std::int64_t earliest, CancellationToken token, std::move_only_function<bool()> test, bool wanted)
        : FrameWait(earliest, std::move(token)), m_test(std::move(test)), m_wanted(wanted) {}

private:
    bool Test(const Clock::Reading&) override { return m_test() == m_wanted; }

    std::move_only_function<bool()> m_test;
    bool m_wanted;
};

}  // namespace

Task<> NextFrame(FramePoint point, CancellationToken token) {
    return Begin(point, 1, std::move(token));
}

Task<> NextFrame(CancellationToken token) {
    return NextFrame(FramePoint::Update, std::move(token));
}

Task<> Frames(int count, FramePoint point, CancellationToken token) {
    return Begin(point, std::max(count, 1), std::move(token));
}

Task<> Frames(int count, CancellationToken token) {
    return Frames(count, FramePoint::Update, std::move(token));
}

Task<> NextPass(FramePoint point, CancellationToken token) {
    return Begin(point, 0, std::move(token));
}

Task<> NextPass(CancellationToken token) {
    return NextPass(FramePoint::Update, std::move(token));
}

Task<> Delay(double seconds, CancellationToken token, DelayOptions options) {
    return Begin<TimeWait>(options.point, 1, std::move(token), NowAt(options.point), seconds, options.isUnscaled);
}

Task<> WaitUntil(std::move_only_function<bool()> test, CancellationToken token, FramePoint point) {
    return Begin<TestWait>(point, 1, std::move(token), std::move(test), true);
}

Task<> WaitWhile(std::move_only_function<bool()> test, CancellationToken token, FramePoint point) {
    return Begin<TestWait>(point, 1, std::move(token), std::move(test), false);
}

}  // namespace Host
