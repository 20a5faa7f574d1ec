// The state that all handles of one tween share. Only the tweens' own sources include this.
#pragma once

#include "host/frame/Clock.h"
#include "host/frame/Task.h"
#include "host/objects/Object.h"
#include "host/tweens/Tween.h"

#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <vector>

namespace Host {

/// The time that makes `PlayTo` jump to the end.
inline constexpr double AtTheEnd = std::numeric_limits<double>::infinity();

class TweenState : public std::enable_shared_from_this<TweenState> {
public:
    TweenState() = default;
    TweenState(const TweenState&) = delete;
    TweenState& operator=(const TweenState&) = delete;
    virtual ~TweenState() = default;

    TweenSettings settings;

    bool IsAlive() const { return m_isAlive; }
    bool IsPlaying() const;

    /// Whether the tween moves by itself, paused or not. False for the parts of a sequence.
    bool IsListed() const { return m_isListed; }

    void Play();
    void Pause() { m_isPaused = true; }
    void Restart();
    void Kill();
    void Complete();
    void LinkTo(Object& owner);
    void LinkTo(const CancellationToken& token);

    /// Holds the tween if it plays, or if only other holds keep it from playing. It continues when its last hold is
    /// gone.
    void HoldBy(std::weak_ptr<void> hold);

    static Task<> EndAsync(std::shared_ptr<TweenState> tween, CancellationToken token, OnCancel onCancel);

    /// Moves the tween by the time since its last step, if it plays. An exception ends it.
    void Step();
    void Advance(double seconds);

    /// Moves the tween to `time` seconds after its start. The delay is part of that time.
    void PlayTo(double time);

    /// The length in seconds with the delay and all loops; infinite for an endless tween.
    double TotalLength() const;

    /// Hands the tween over to a sequence, which alone moves it from then on.
    void BecomePart();

    /// Writes the first value again, as if the tween had not begun.
    void Rewind();

protected:
    virtual double LoopLength() const = 0;

    /// Called right before the first value is written, and again after `Rewind`.
    virtual void Begin() {}

    /// Writes the value for `time` seconds after the start of loop number `loop`.
    virtual void Show(double time, int loop) = 0;
    virtual void ShowEnd(int loop) = 0;

    /// Writes the value that the tween found when it began.
    virtual void ShowStart() = 0;

    virtual void KillParts() {}

    /// Calls `work`, which may do anything to this tween. Returns false if the tween was ended or restarted meanwhile.
    template <class F>
    bool GoesOnAfter(F&& work) {
        const int run = m_run;
        work();
        return run == m_run;
    }

private:
    struct Place {
        int loop = 0;
        double time = 0;  // since the start of that loop
        bool isEnd = false;
    };
    /// Returns the loop and the time within it. Both parameters count from the end of the delay. A jump to the end
    /// leads to the end of the loop that was playing at `before`.
    Place PlaceAt(double time, double before) const;

    void CountFromNow();
    bool GoesOnAfterCalling(std::move_only_function<void()>& callback);
    void Fail(const std::exception_ptr& failure);
    void Die(const std::function<void(TaskSource<>&)>& tellWaiting);

    bool m_isAlive = true;
    bool m_isListed = false;
    bool m_isPart = false;
    bool m_isPaused = false;
    bool m_hasBegun = false;
    bool m_hasEnded = false;  // the part of a sequence stays alive after its end, because it may be rewound
    int m_run = 0;            // grows with each restart and at the end, so that running code notices them
    double m_time = 0;
    Clock::Reading m_frames;  // the time up to which the tween has moved, on both clocks
    Clock::Reading m_fixedSteps;
    std::vector<std::weak_ptr<void>> m_holds;
    std::optional<TaskSource<>> m_ended;
    SubscriptionGroup m_links;
    std::shared_ptr<const std::vector<Pin>> m_owners;  // the linked objects, whose memory a callback may need
};

}  // namespace Host
