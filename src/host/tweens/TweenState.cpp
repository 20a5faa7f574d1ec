/*
 * Takes a tween through its delay, loops and end, and tells its callbacks and waiting tasks. Time
 * arrives through `Step` or `Advance` and reaches `PlayTo`, which gets the position from `PlaceAt`
 * and lets the subclass write the value. Subclass code and callbacks may kill or restart the
 * tween, so `GoesOnAfter` compares `m_run` around them and `PlayTo` stops if it has changed. A
 * tween that is not a part finishes through `Die`.
 */
#include "host/tweens/TweenState.h"

#include "host/base/Errors.h"
#include "host/base/FirstFailure.h"
#include "host/base/Guarded.h"
#include "host/base/Log.h"
#include "host/tweens/TweenList.h"

#include <algorithm>

namespace Host {
namespace {

bool IsHeld(const std::weak_ptr<void>& hold) {
    return !hold.expired();
}

}  // namespace

// ---- Control ----

bool TweenState::IsPlaying() const {
    return m_isListed && !m_isPaused && std::ranges::none_of(m_holds, IsHeld);
}

void TweenState::Play() {
    m_isPaused = false;
    if (m_isAlive && !m_isListed && !m_isPart) {
        m_isListed = true;
        CountFromNow();
        TweenList::Running().Add(shared_from_this());
    }
}

void TweenState::Restart() {
    if (m_isAlive) {
        Rewind();
        // `Play` resets the clocks only for an unlisted tween. Without this, a listed one would
        // start its new run with the time since its last step.
        CountFromNow();
        m_holds.clear();
        Play();
    }
}

void TweenState::Kill() {
    if (m_isAlive) {
        Die([](TaskSource<>& ended) { ended.SetResult(); });
    }
}

void TweenState::Complete() {
    const auto self = shared_from_this();
    try {
        PlayTo(AtTheEnd);
    } catch (...) {
        Kill();
        throw;
    }
}

void TweenState::LinkTo(Object& owner) {
    // The list is copied, not changed in place, because a running `PlayTo` may share the old one.
    auto owners = m_owners ? *m_owners : std::vector<Pin>();
    owners.push_back(PinOf(owner));
    m_owners = std::make_shared<const std::vector<Pin>>(std::move(owners));
    LinkTo(owner.Lifetime());
}

void TweenState::LinkTo(const CancellationToken& token) {
    m_links.Add(token.Register([this] { Die([](TaskSource<>& ended) { ended.SetCancelled(); }); }));
}

void TweenState::HoldBy(std::weak_ptr<void> hold) {
    std::erase_if(m_holds, std::not_fn(IsHeld));
    if (m_isListed && !m_isPaused && !settings.isNeverHeld) {
        m_holds.push_back(std::move(hold));
    }
}

void TweenState::BecomePart() {
    m_isListed = false;
    m_isPart = true;
}

Task<> TweenState::EndAsync(std::shared_ptr<TweenState> tween, CancellationToken token, OnCancel onCancel) {
    const bool jumps = onCancel == OnCancel::JumpAndThrow || onCancel == OnCancel::JumpAndGoOn;
    const bool throws = onCancel == OnCancel::JumpAndThrow || onCancel == OnCancel::StopAndThrow;
    const auto cutShort = [&] { jumps ? tween->Complete() : tween->Kill(); };

    // A token that is cancelled beforehand throws whatever `onCancel` says. `throws` counts only
    // for a cancellation during the wait.
    if (token.IsCancelled()) {
        if (tween) {
            cutShort();
        }
        token.ThrowIfCancelled();
    }
    if (!tween || !tween->m_isAlive || tween->m_hasEnded) {
        co_return;
    }
    if (!tween->m_isListed) {
        tween->Play();
    }
    if (!tween->m_ended) {
        tween->m_ended.emplace();
    }
    bool isCancelled = false;
    const Subscription cancelling = token.Register([&] {
        // The flag comes first, because `cutShort` can complete the very task that is awaited
        // below.
        isCancelled = true;
        cutShort();
    });
    co_await tween->m_ended->Async();
    if (isCancelled && throws) {
        throw CancelledException();
    }
}

// ---- Movement ----

void TweenState::Step() {
    const bool isFixed = settings.step == TweenStep::Fixed;
    const Clock::Reading now = isFixed ? Clock::FixedSteps() : Clock::Frames();
    // The reading advances even while the tween is paused or held, since only `Advance` asks
    // `IsPlaying`. That time is therefore not made up later.
    const Clock::Reading before = std::exchange(isFixed ? m_fixedSteps : m_frames, now);
    Advance(settings.isUnscaled ? now.unscaledTime - before.unscaledTime : now.time - before.time);
}

void TweenState::Advance(double seconds) {
    if (!IsPlaying()) {
        return;
    }
    try {
        PlayTo(m_time + seconds);
    } catch (...) {
        Guarded([&] { Fail(std::current_exception()); });  // whoever hears of its end may fail, too
    }
}

void TweenState::PlayTo(double time) {
    // A callback may drop the last other pointer to this tween, and `Die` resets `m_owners`. These
    // copies keep both in memory until the call returns.
    const auto self = shared_from_this();
    const auto owners = m_owners;

    const double before = std::exchange(m_time, time);
    if (!m_isAlive || m_hasEnded || time < settings.delay - Clock::Tolerance) {
        return;
    }
    // `m_hasBegun` is set before the calls, so a nested `PlayTo` does not begin the tween twice.
    if (!std::exchange(m_hasBegun, true) && !(GoesOnAfter([&] { Begin(); }) && GoesOnAfterCalling(settings.onStart))) {
        return;
    }
    const Place place = PlaceAt(time - settings.delay, before - settings.delay);
    if (!GoesOnAfter([&] { place.isEnd ? ShowEnd(place.loop) : Show(place.time, place.loop); }) ||
        !GoesOnAfterCalling(settings.onStep) || !place.isEnd) {
        return;
    }
    // Set before `onComplete`, so that a nested `PlayTo` returns early. If the callback restarts
    // the tween, the code below must not kill it.
    m_hasEnded = true;
    if (!GoesOnAfterCalling(settings.onComplete)) {
        return;
    }
    // A part stays alive, so its waiting tasks are told here and the source is removed. A later
    // run then gets a new one.
    if (!m_isPart) {
        Kill();
    } else if (const auto ended = std::exchange(m_ended, std::nullopt)) {
        ended->SetResult();
    }
}

TweenState::Place TweenState::PlaceAt(double time, double before) const {
    const double length = LoopLength();
    const int loops = std::max(settings.loops, 1);
    const bool isEndless = settings.loops == Tween::Endless && length > Clock::Tolerance;
    if (!isEndless && time >= length * loops - Clock::Tolerance) {
        return {.loop = loops - 1, .isEnd = true};
    }
    const bool isJump = time == AtTheEnd;
    // With a length of 2 and 3 loops, time 5 gives loop 2 and time 1 within it; from time 6 on,
    // the branch above reports the end. The tolerance counts a time just short of a boundary as
    // the next loop, and the `max` below turns the tiny negative rest into 0.
    const int loop = static_cast<int>((std::max(isJump ? before : time, 0.0) + Clock::Tolerance) / length);
    // Loop 0 skips the product, because 0 times an infinite length would be NaN.
    return {.loop = loop, .time = std::max(loop == 0 ? time : time - loop * length, 0.0), .isEnd = isJump};
}

void TweenState::Rewind() {
    ++m_run;
    m_time = 0;
    m_hasEnded = false;
    if (std::exchange(m_hasBegun, false) && m_isAlive) {
        ShowStart();
    }
}

double TweenState::TotalLength() const {
    const double length = LoopLength();
    const bool isEndless = settings.loops == Tween::Endless && length > Clock::Tolerance;
    return isEndless ? AtTheEnd : settings.delay + length * std::max(settings.loops, 1);
}

void TweenState::CountFromNow() {
    m_frames = Clock::Frames();
    m_fixedSteps = Clock::FixedSteps();
}

// The callback may replace itself, or end the tween and thereby all its callbacks.
bool TweenState::GoesOnAfterCalling(std::move_only_function<void()>& callback) {
    // Moved out while it runs, so that replacing the callback does not destroy the function being
    // executed. A nested call finds it empty and goes on.
    auto running = std::exchange(callback, nullptr);
    if (!running) {
        return true;
    }
    const bool goesOn = GoesOnAfter(running);
    if (m_isAlive && !callback) {
        callback = std::move(running);
    }
    return goesOn;
}

// ---- The end ----

void TweenState::Fail(const std::exception_ptr& failure) {
    if (m_ended) {
        Die([&](TaskSource<>& ended) { ended.SetError(failure); });
    } else {
        Log::Exception(failure);
        Kill();
    }
}

// The state is final before any outside code runs, so a `Kill` from `onKill` does nothing. A
// failure is rethrown only after the parts, `onKill` and the waiting tasks have had their turn.
void TweenState::Die(const std::function<void(TaskSource<>&)>& tellWaiting) {
    ++m_run;
    m_isAlive = false;
    m_isListed = false;
    m_links.Clear();
    m_owners.reset();
    auto onKill = std::exchange(settings, {}).onKill;

    FirstFailure failure;
    failure.Catch([&] { KillParts(); });
    if (onKill) {
        failure.Catch(onKill);
    }
    if (m_ended) {
        failure.Catch([&] { tellWaiting(*m_ended); });
    }
    failure.Rethrow();
}

}  // namespace Host
