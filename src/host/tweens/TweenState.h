// What the handles of one tween share. Only the tweens' own sources include this.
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

/// The time to which a tween is played by a jump.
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

    /// True while it moves by itself, paused or not.
    bool IsListed() const { return m_isListed; }

    void Play();
    void Pause() { m_isPaused = true; }
    void Restart();
    void Kill();
    void Complete();
    void LinkTo(Object& owner);

    /// If it plays, or would but for other holds, it stands still until the last of its holds is gone.
    void HoldBy(std::weak_ptr<void> hold);

    static Task<> EndAsync(std::shared_ptr<TweenState> tween, CancellationToken token, OnCancel onCancel);

    /// Moves it by the time that has passed since the last step, if it plays. A failure ends it.
    void Step();
    void Advance(double seconds);

    /// Moves it to `time` seconds after its start, the delay included.
    void PlayTo(double time);

    /// With delay and all loops; infinite for an endless one.
    double TotalLength() const;

    /// Hands it to a sequence, which alone moves it from then on.
    void BecomePart();

    /// Back to its first value, as if it had not begun.
    void Rewind();

protected:
    virtual double LoopLength() const = 0;

    /// Called right before the first value is written, again after it was rewound.
    virtual void Begin() {}

    /// Writes what holds `time` seconds after the start of loop number `loop`.
    virtual void Show(double time, int loop) = 0;
    virtual void ShowEnd(int loop) = 0;

    /// Writes what it found when it began.
    virtual void ShowStart() = 0;

    virtual void KillParts() {}

    /// Runs code that may do anything to this tween. False when it was ended or begun anew meanwhile.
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
    /// `time` counts from the end of the delay. A jump ends the loop that ran at `before`.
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
    bool m_hasEnded = false;  // a part lives on, because its sequence may bring it back
    int m_run = 0;            // grows whenever what is going on is called off
    double m_time = 0;
    Clock::Reading m_frames;  // up to when its time is counted, on both clocks
    Clock::Reading m_fixedSteps;
    std::vector<std::weak_ptr<void>> m_holds;
    std::optional<TaskSource<>> m_ended;
    SubscriptionGroup m_links;
    std::shared_ptr<const std::vector<Pin>> m_owners;  // linked ones, whose memory a callback may need until it returns
};

}  // namespace Host
