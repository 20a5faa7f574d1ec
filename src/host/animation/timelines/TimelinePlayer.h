// Plays a timeline on the objects of its scene:
//
//     "$components": [ { "$type": "TimelinePlayer", "m_timeline": "Sample/Door/Timeline", "m_wrap": "Hold",
//                        "m_bindings": [ { "track": "Door", "to": "#door" } ] } ]
//
//     m_player->Play();
//     co_await m_player->StoppedAsObservable().FirstAsync(token);
//
// It runs in the animation step, after the animators, in scaled time. Calls that a behaviour or marker listener makes
// during the player's own step take effect at the end of that step. Animated values stay as they are after a run.
#pragma once

#include "host/animation/timelines/Timeline.h"
#include "host/animation/timelines/TimelineBehaviour.h"
#include "host/objects/Component.h"
#include "host/objects/types/Enum.h"
#include "host/streams/Stream.h"

#include <functional>
#include <memory>
#include <vector>

namespace Host {

/// What a player does at the end of its timeline.
HOST_ENUM(TimelineWrap,
          Hold,  // 0: it stays at the end and keeps playing
          Loop,  // 1: it starts again from the beginning
          None)  // 2: it stops

/// Receives the markers of timelines that play on its object.
class IMarkerListener {
public:
    virtual ~IMarkerListener() = default;

    /// Called when playback passes a marker. `origin` has the current time of the timeline, `notification` is the
    /// marker, `context` the player.
    virtual void OnNotify(const TimelineNode& origin, const TimelineMarker& notification,
                          const Ref<TimelinePlayer>& context) = 0;
};

struct TimelineBinding {
    HOST_TYPE(TimelineBinding, void, HOST_FIELD(track), HOST_FIELD(to))

    std::string track;  // name of the track
    Ref<Object> to;
};

class TimelinePlayer : public Component {
    HOST_TYPE(TimelinePlayer, Component, HOST_FIELD(m_timeline), HOST_FIELD(m_wrap), HOST_FIELD(m_bindings),
              HOST_OPERATION(Play), HOST_OPERATION(Pause), HOST_OPERATION(Resume), HOST_OPERATION(Stop))

public:
    TimelinePlayer();
    ~TimelinePlayer() override;

    /// The player's own copy of the timeline. Code may change its tracks and clips; call `Rebuild` afterwards. Null if
    /// the player has no timeline.
    Timeline* OwnTimeline();
    void SetTimeline(Ref<Timeline> timeline);

    TimelineWrap Wrap() const { return m_wrap; }
    void SetWrap(TimelineWrap wrap) { m_wrap = wrap; }

    TimelineBound Bound(std::string_view track) const;
    void Bind(const std::string& track, Ref<Object> to);

    /// Plays from the current time; if it is held at the end, from the beginning. A player that is switched off or has
    /// nothing to play publishes `StoppedAsObservable` in the next step, so that nobody waits for ever.
    void Play();
    void Pause();

    /// Continues after `Pause`.
    void Resume();

    /// Ends the run and rewinds to 0.
    void Stop();

    /// The current time in seconds. After `SetTime` the next step shows exactly that time, and skipped markers are not
    /// sent.
    double Time() const { return m_time; }
    void SetTime(double seconds);
    double Length();

    /// Ends the run and creates all behaviours again.
    void Rebuild();

    /// Whether the timeline plays, also while it is held at its end.
    bool IsPlaying() const { return m_state == State::Playing; }

    /// Whether `HoldTimelines` keeps it from moving on.
    bool IsHeld() const { return m_holds > 0; }

    // ---- Published inside the call that changes the state, and only if it really changes ----

    Observable<Ref<TimelinePlayer>> PlayedAsObservable() const { return m_onPlayed; }
    Observable<Ref<TimelinePlayer>> PausedAsObservable() const { return m_onPaused; }
    Observable<Ref<TimelinePlayer>> StoppedAsObservable() const { return m_onStopped; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class AnimationStep;
    friend Subscription HoldTimelines();

    enum class State { Stopped, Paused, Playing };

    /// Advances the time and runs the behaviours.
    void Step(double seconds);

    using Markers = std::vector<std::shared_ptr<TimelineMarker>>;

    /// Advances the time. Returns the markers that are passed.
    Markers MoveOn(double seconds);
    void Collect(double from, double to, bool isStart, Markers& passed) const;

    /// Makes the change now, or at the end of the running step.
    void WhenFree(std::function<void()> change);
    void Begin();
    void End();
    void MoveTo(double seconds);
    Task<> TellStoppedAsync();

    Ref<Timeline> m_timeline;
    TimelineWrap m_wrap = TimelineWrap::None;
    std::vector<TimelineBinding> m_bindings;

    std::shared_ptr<Timeline> m_own;  // created at first use
    std::unique_ptr<TimelineGraph> m_graph;
    State m_state = State::Stopped;
    double m_time = 0;
    bool m_isNewTime = true;  // true until a step has shown `m_time`
    bool m_isInFrame = false;
    int m_holds = 0;
    std::vector<std::function<void()>> m_changes;  // waiting for the end of the step
    Subject<Ref<TimelinePlayer>> m_onPlayed;
    Subject<Ref<TimelinePlayer>> m_onPaused;
    Subject<Ref<TimelinePlayer>> m_onStopped;
};

/// Freezes all timelines that play now, without calling `OnPaused`. Timelines that start later are not affected. They
/// continue when the returned subscription ends, unless another hold still freezes them.
Subscription HoldTimelines();

}  // namespace Host
