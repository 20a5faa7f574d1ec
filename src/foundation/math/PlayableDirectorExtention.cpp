/*
 * Passes on the events of a timeline as streams, and lets a coroutine wait for a timeline's end.
 * What counts as the end depends on the wrap mode: a stop in every handled mode, and also standing
 * at the last moment when holding, or starting over when looping. The loop case compares the time
 * from frame to frame, the others wait for the first item of a stream.
 */
#include "foundation/math/PlayableDirectorExtention.h"

#include "host/animation/timelines/TimelinePlayer.h"
#include "host/frame/Waits.h"
#include "host/streams/TimeStreams.h"

namespace Fennic::PlayableDirectorExtention {
namespace {

using Host::Observable;
using Host::Unit;

/// One item as soon as it stands at its end, still playing.
Observable<Unit> HeldAtEnd(const Director& playable) {
    // A player that is gone gives false, which the filter drops.
    return Host::Watch(
               [playable] { return playable && playable->IsPlaying() && playable->Time() >= playable->Length(); })
        .Where([](bool isHeld) { return isHeld; })
        .AsUnit();
}

/// A loop has ended when time goes back, or stands still after it has once gone forward.
class LoopEnd {
public:
    explicit LoopEnd(double time) : m_lastTime(time) {}

    bool IsReached(double time) {
        // After a start at 0, the times 0, 0.5 and 0.5 end the loop only at the last one, as
        // nothing had moved before. The times 1.9 and 0.1 end it at once.
        const bool isReached = time < m_lastTime || (time == m_lastTime && m_hasMoved);
        // This has to come before `m_lastTime` is overwritten, or no movement would ever be seen.
        m_hasMoved |= time > m_lastTime;
        m_lastTime = time;
        return isReached;
    }

    /// The time stood still during a pause, and does so until the timeline's next step.
    void OnResumed() { m_hasMoved = false; }

private:
    double m_lastTime;
    bool m_hasMoved = false;
};

Host::Task<> WaitForNextLoopAsync(Director playable, Host::CancellationToken token) {
    bool isStopped = false;
    // The callbacks refer to `isStopped` and `end`, so each of these is declared before its
    // subscription and destroyed after it.
    const Host::Subscription stopping = playable->StoppedAsObservable().Subscribe([&] { isStopped = true; });
    LoopEnd end(playable->Time());
    const Host::Subscription resuming = playable->PlayedAsObservable().Subscribe([&] { end.OnResumed(); });
    // `IsReached` stands before `IsPlaying` because it also records the time, which has to happen
    // in frames without playing too. The player is tested anew, as it may have gone during the
    // wait.
    while (!isStopped && playable && !(end.IsReached(playable->Time()) && playable->IsPlaying())) {
        co_await Host::NextFrame(token);
        if (playable && playable->IsHeld()) {
            end.OnResumed();
        }
    }
}

}  // namespace

Observable<Director> PlayedAsObservable(const Director& src) {
    return src->PlayedAsObservable();
}

Observable<Director> PausedAsObservable(const Director& src) {
    return src->PausedAsObservable();
}

Observable<Director> StoppedAsObservable(const Director& src) {
    return src->StoppedAsObservable();
}

Observable<Director> PlayAsStream(const Director& src) {
    return Observable<Director>::Create([src](const Host::Emitter<Director>& emitter) {
        // The restart comes before the subscription below, so a stop raised here is not taken for
        // the end.
        if (src->IsPlaying()) {
            src->Stop();
        }
        src->Play();
        auto stopping = src->StoppedAsObservable().Take(1).Subscribe([emitter](const Director& stopped) {
            emitter.Publish(stopped);
            emitter.Complete();
        });
        return [src, stopping = std::move(stopping)]() mutable {
            // Ended first, so that the stop below is not published to a subscriber that is
            // leaving.
            stopping.End();
            if (src && src->IsPlaying()) {
                src->Stop();
            }
        };
    });
}

Host::Task<> WaitUntilTimelineEndAsync(Director playable, Host::CancellationToken cancellationToken) {
    Observable<Unit> end = playable->StoppedAsObservable().AsUnit();
    switch (playable->Wrap()) {
        case Host::TimelineWrap::Loop:
            co_await WaitForNextLoopAsync(playable, cancellationToken);
            co_return;
        case Host::TimelineWrap::Hold:
            end = HeldAtEnd(playable).Merge(end);
            break;
        case Host::TimelineWrap::None:
            break;
        default:
            co_return;
    }
    // If the player is destroyed, the stream completes without an item, and the default `Unit`
    // lets the wait end normally.
    co_await end.TakeUntilDestroyed(playable.Get()).FirstOrAsync(Unit(), cancellationToken);
}

}  // namespace Fennic::PlayableDirectorExtention
